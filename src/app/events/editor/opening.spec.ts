/*
 * Checks whom clientsOf offers, depending on the user's limits and on whether the event has an id.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { User } from '#core/models/account/user';
import { StorageService } from '#core/storage/storage.service';
import { serve } from '../../../testing/service';
import { eventForm } from './event-form';
import { injectOpening } from './opening';

/**
 * Both parts are needed: without a staff id or without the permission the list is not narrowed.
 */
const limited = { trainer_id: '7', trainer_permissions: { ACCESS_ASSIGNED_CLIENTS_DATA: 1 } };

it.each([
  ['the owner, for a saved event', {}, '5', ['1', '2', '3']],
  ['limited staff, for a new event', limited, '', ['1', '2', '3']],
  ['limited staff, for a saved event: their own, and who is booked', limited, '5', ['1', '2']],
])('the editor offers clients to %s', async (_, user, id, offered) => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(StorageService).setUser(new User(user));
  serve({ clients: ['7', '8', '8'].map((trainer_id, at) => ({ id: String(at + 1), trainer_id })) });
  const { clientsOf } = TestBed.runInInjectionContext(injectOpening);
  // Client 2 belongs to trainer 8 but is booked, so user 7 still gets it; client 3, also of
  // trainer 8, drops out.
  const clients = await clientsOf(Object.assign(eventForm(), { id, clientIdsCore: ['2'] }), true);
  expect(clients.map((client) => client.id)).toEqual(offered);
});
