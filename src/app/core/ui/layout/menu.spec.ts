import { TestBed } from '@angular/core/testing';
import { wordsOf } from '../../../../testing/words';
import { DialogRef, DialogService } from '../../feedback/dialog.service';
import { injectMenu, Menu, MenuEntry } from './menu';

const entries: readonly MenuEntry<'edit' | 'copy' | 'remove'>[] = [
  { key: 'edit', label: 'Edit' },
  { key: 'copy', label: 'Copy', shown: false },
  { key: 'remove', label: 'Remove', off: 'It has been paid' },
];

test('a menu shows what can be done, and why something can not', async () => {
  const close = vi.fn();
  const open = vi.fn((_: unknown, inputs: object) => {
    const menu = TestBed.createComponent(Menu);
    for (const [name, value] of Object.entries(inputs)) menu.componentRef.setInput(name, value);
    menu.detectChanges();
    const rows = Array.from((menu.nativeElement as HTMLElement).querySelectorAll('ion-item'));
    expect(rows.map((row) => [wordsOf(row), row.disabled])).toEqual([
      ['Edit', false],
      ['Remove It has been paid', true],
      ['Cancel', false],
    ]);
    rows[0]?.click();
    return Promise.resolve(close.mock.lastCall?.[0]);
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogRef, useValue: Object.assign(new DialogRef(), { close }) },
      { provide: DialogService, useValue: { open } },
    ],
  });
  expect(await TestBed.runInInjectionContext(injectMenu)('Note', entries)).toBe('edit');
});
