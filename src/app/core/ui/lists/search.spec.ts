import { TestBed } from '@angular/core/testing';
import { Search } from './search';

test('letters typed while the last ones are being searched stay, and a list can empty the box', async () => {
  const search = TestBed.createComponent(Search);
  search.componentRef.setInput('text', 'Ana');
  await search.whenStable();
  const bar = (search.nativeElement as HTMLElement).querySelector('ion-searchbar')!;
  expect(bar.value).toBe('Ana');

  bar.value = 'Ana Cost';
  bar.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'Ana Cos' } }));
  await search.whenStable();
  expect([search.componentInstance.text(), bar.value]).toEqual(['Ana Cos', 'Ana Cost']);

  search.componentRef.setInput('text', '');
  await search.whenStable();
  expect(bar.value).toBe('');
});
