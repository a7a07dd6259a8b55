/*
 * Compares three ways of choosing clients for the same user: booking them for an event, writing to
 * its attendees, and the list for filtering. The dialogs are replaced by a mock, so the lists are
 * read from the inputs they would have received. Staff limited to their own clients get a
 * different list from each.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { DialogService } from '#core/feedback/dialog.service';
import { User } from '#core/models/account/user';
import { Event } from '#core/models/calendar/event';
import { Client } from '#core/models/clients/client';
import { StorageService } from '#core/storage/storage.service';
import { serve } from '../../../testing/service';
import { injectReferenceLists } from '../data/reference-lists';
import { injectAttendees } from '../widgets/attendees';
import { injectMessageAttendees } from './message-attendees';

/**
 * Covers both dialogs: the booking one is given loadClients, the composer is given clients.
 */
interface Inputs {
  readonly clients: readonly Client[];
  readonly loadClients: (isForced: boolean) => Promise<readonly Client[]>;
}

const clients = [
  { id: '1', trainer_id: '7' },
  { id: '2', trainer_id: '8' },
  { id: '3', trainer_id: '8' },
];
const record = { id: '5', event_clients: [{ client_id: '2' }] };
/**
 * Writes a list as its ids, with a dash after a disabled client, so '1 2-' means that 2 is listed
 * but disabled.
 */
const idsOf = (list: readonly Client[]) => list.map(({ id, disabled }) => id + (disabled ? '-' : '')).join(' ');

// For the limited trainer 7, booking keeps client 2 of another trainer because that client already
// attends, writing leaves the client out, and filtering lists everyone but disables the others.
it.each([
  ['the owner', {}, ['1 2 3', '1 2 3', '1 2 3']],
  ['staff', { trainer_id: '7', trainer_permissions: {} }, ['1 2 3', '1 2 3', '1 2 3']],
  [
    'staff limited to their own clients',
    { trainer_id: '7', trainer_permissions: { ACCESS_ASSIGNED_CLIENTS_DATA: 1 } },
    ['1 2-', '1', '1 2- 3-'],
  ],
])('whom %s can book, write to and filter by', async (_, user, expected) => {
  const open = vi.fn<(dialog: unknown, inputs: Inputs) => Promise<void>>().mockResolvedValue();
  TestBed.configureTestingModule({ providers: [provideRouter([]), { provide: DialogService, useValue: { open } }] });
  TestBed.inject(StorageService).setUser(new User(user));
  serve({ clients, event: { 5: record } });
  const { choose, write, references } = TestBed.runInInjectionContext(() => ({
    choose: injectAttendees({ isOwnOnly: true }),
    write: injectMessageAttendees(),
    references: injectReferenceLists(),
  }));
  await choose(record);
  await write(new Event(record));
  // The calls are told apart by their order, so choose has to finish before write starts.
  const [[, booking], [, message]] = open.mock.calls as [[unknown, Inputs], [unknown, Inputs]];
  const shown = [await booking.loadClients(true), message.clients, await references.clients()];
  expect(shown.map(idsOf)).toEqual(expected);
});
