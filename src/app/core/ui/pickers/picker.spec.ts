import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { wordsOf } from '../../../../testing/words';
import { Picker, PickerResult, PickerRow } from './picker';

test('of thousands of rows a few are drawn, and "all" means each that matches and can be chosen', async () => {
  const clients = Array.from({ length: 5000 }, (_, id) => ({ id, name: `<i>Zoë</i> ${id}` }));
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const picker = TestBed.createComponent(Picker<(typeof clients)[0]>);
  const inputs = {
    title: 'Select clients',
    emptyText: 'No client found',
    allLabel: 'All clients',
    isMany: true,
    rows: clients,
    look: ({ name }: { name: string }): PickerRow => ({ title: name }),
    isOff: ({ id }: { id: number }) => id === 13,
  };
  for (const [name, value] of Object.entries(inputs)) picker.componentRef.setInput(name, value);
  let result: PickerResult | undefined;
  picker.componentInstance.closed.subscribe((closed) => (result = closed));
  const screen = picker.nativeElement as HTMLElement;
  const happens = async (selector: string, name: string, detail: object) => {
    screen.querySelector(selector)?.dispatchEvent(new CustomEvent(name, { detail }));
    await picker.whenStable();
  };

  await picker.whenStable();
  await happens('ion-searchbar', 'ionInput', { value: 'ZOE 13' });
  const rows = screen.querySelectorAll('ion-item');
  expect([rows.length, wordsOf(rows[1]!)]).toEqual([1 + 15, 'Zoë 13']);
  await happens('ion-checkbox', 'ionChange', { checked: true });
  expect(screen.querySelector('ion-checkbox')).toHaveProperty('checked', true);
  screen.querySelector<HTMLElement>('[name=arrow-back-outline]')?.click();
  const matching = clients.map(({ id }) => `${id}`).filter((id) => id.startsWith('13') && id !== '13');
  expect(result).toEqual({ selectedIds: matching, isChanges: true });
});
