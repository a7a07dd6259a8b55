import { TestBed } from '@angular/core/testing';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { ClientsChoice } from '../data/choice';
import { LoadClients } from './client-picker.widget';
import { injectPickClients, isActiveMainAccount } from './pick-clients';

const clients = [
  { id: '1', status: 'active' },
  { id: '2', status: 'active', parent_family_account_id: '1' },
  { id: '3', status: 'lead' },
].map((record) => new Client(record));

function setUp(choice?: ClientsChoice) {
  const open = vi.fn((_component: unknown, _inputs: { loadClients: LoadClients }) => Promise.resolve(choice));
  TestBed.configureTestingModule({
    providers: [
      { provide: ClientService, useValue: { getList: () => Promise.resolve(clients) } },
      { provide: DialogService, useValue: { open } },
    ],
  });
  return { open, pick: TestBed.runInInjectionContext(injectPickClients) };
}

test('a reload lifts the filter, so that a new client is always offered', async () => {
  const { open, pick } = setUp();
  await pick.one(null, { only: isActiveMainAccount });
  const { loadClients } = open.mock.calls[0]![1];
  expect([await loadClients(false), await loadClients(true)]).toEqual([[clients[0]], clients]);
});

test('whom the user may not choose is not offered after a reload either', async () => {
  const { open, pick } = setUp();
  await pick.many([], { within: ({ id }) => id !== '3' });
  expect(await open.mock.calls[0]![1].loadClients(true)).toEqual(clients.slice(0, 2));
});

test.each([
  [{ selectedIds: [], isChanges: true }, []],
  [{ selectedIds: ['1'], isChanges: false }, undefined],
  [undefined, undefined],
])('closed with %j, a picker of several gives %j', async (choice, ids) => {
  const { pick } = setUp(choice);
  expect([await pick.many(['1']), await pick.members(clients, ['1'])]).toEqual([ids, ids]);
});
