/*
 * Checks which client ids are asked for, with and without the limit to a trainer's own clients.
 * Both services are stubbed, and the trainer is set in the real state service.
 */
import { TestBed } from '@angular/core/testing';
import { ClientService } from '#core/data/client.service';
import { Client } from '#core/models/clients/client';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { injectOwnClients } from './own-clients';

const clients = [
  { id: '1', trainer_id: '7' },
  { id: '2', trainer_id: '8' },
  { id: '3', trainer_id: '7' },
].map((record) => new Client(record));

// Trainer 7 has clients 1 and 3, so choosing 2 and 3 leaves 3. Choosing only 2 must give an empty
// list, as `undefined` would ask for every client.
test.each([
  [false, [], undefined],
  [false, ['2'], ['2']],
  [true, [], ['1', '3']],
  [true, ['2', '3'], ['3']],
  [true, ['2'], []],
])('limited to own clients: %s, chosen: %j, asked for: %j', async (isLimited, chosen, asked) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: BusinessService, useValue: { trainerAllowed: () => isLimited } },
      { provide: ClientService, useValue: { getAll: () => Promise.resolve(clients) } },
    ],
  });
  TestBed.inject(StateService).globalState.user.trainer_id = '7';
  // The function calls `inject`, which works only inside an injection context.
  const own = TestBed.runInInjectionContext(injectOwnClients);
  expect(await own.among(chosen)).toEqual(asked);
});
