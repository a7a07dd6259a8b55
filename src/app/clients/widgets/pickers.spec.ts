import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { VaccineService } from '#core/data/vaccine.service';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { wordsOf } from '../../../testing/words';
import { ClientSelectionComponent } from './client-selection.dialog';
import { ClientSingleSelectionComponent } from './client-single-selection.dialog';
import { SelectClientComponent } from './select-client.dialog';

const clients = [
  { id: '10', first: 'Ada', last: 'Abbott', status: 'active' },
  { id: '9', first: 'Ben', last: 'Baxter', status: 'lead' },
  { id: '3', first: 'Cleo', last: 'Carver', status: 'archived' },
  { id: '4', first: 'Dev', last: 'Dutt', status: 'active', disabled: true },
].map((record) => new Client(record));

async function open(component: Type<unknown>, inputs: object, answer?: boolean) {
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: DialogRef, useValue: Object.assign(new DialogRef(), { close }) },
      { provide: AlertService, useValue: { confirm: () => Promise.resolve(answer) } },
      { provide: VaccineService, useValue: { isEnabled: () => Promise.resolve(false) } },
    ],
  });
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries({ clients, ...inputs })) fixture.componentRef.setInput(name, value);
  const settle = async () => {
    await new Promise((resolve) => setTimeout(resolve));
    await fixture.whenStable();
  };
  const all = (selector: string) => [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector)];
  const find = (selector: string, text: string) => all(selector).find((element) => wordsOf(element).includes(text))!;
  await settle();
  await settle();
  return {
    close,
    rows: () => all('app-list :is(app-tick, app-list-row)').map((row) => wordsOf(row)),
    tap: (selector: string, text = '') => (find(selector, text).click(), settle()),
    tick: (text: string) => {
      find('ion-checkbox', text).dispatchEvent(new CustomEvent('ionChange', { detail: { checked: true } }));
      return settle();
    },
  };
}

const APPLY = 'ion-button.foot';

test.each([
  [true, [[{ selectedIds: ['3', '9', '10'], isChanges: true }]]],
  [false, [[{ selectedIds: ['3', '9'], isChanges: false }]]],
  [undefined, []],
])('members: an archived one is not listed but stays ticked; answer %s', async (answer, closings) => {
  const picker = await open(SelectClientComponent, { selectedIds: [9, 3], isConfirmHasChanges: true }, answer);
  await picker.tick('Ada');
  expect(picker.rows()).toEqual(['BB Ben Baxter (prospect)', 'AA Ada Abbott', 'DD Dev Dutt']);
  await picker.tap(APPLY);
  expect(picker.close.mock.calls).toEqual(closings);
});

test('"All clients" ticks everybody of the tab, and nobody else', async () => {
  const picker = await open(ClientSelectionComponent, { isShowSelectAll: true });
  await picker.tick('All clients');
  await picker.tap(APPLY);
  expect(picker.close).toHaveBeenCalledWith({ selectedIds: ['4', '10'], isChanges: true });
});

test.each([
  ['Ada', { selectedId: '10', client: clients[0] }],
  ['All clients', { selectedId: '' }],
])('one client: the former choice comes first, and a tap on %s closes', async (row, result) => {
  const inputs = { selectedId: '9', isDismissAfterSelect: true, isShowSelectAll: true };
  const picker = await open(ClientSingleSelectionComponent, inputs);
  expect(picker.rows()[0]).toBe('BB Ben Baxter (active lead)');
  await picker.tap('button.body', row);
  expect(picker.close).toHaveBeenCalledWith(result);
});
