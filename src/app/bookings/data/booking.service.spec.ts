import { TestBed } from '@angular/core/testing';
import { User } from '#core/models/account/user';
import { ClientSettings } from '#core/models/settings/client-settings';
import { StateService } from '#core/state/state.service';
import { BookingService } from './booking.service';

it.each([
  ['a client', {}, {}, false, true],
  ['a family member, who pays through the master account', { parent_family_account_id: '4' }, {}, false, false],
  ['a client from whom the store is hidden', {}, { hide_store: 1 }, false, false],
  ['a client of a business without one', {}, { mywebsite_show_clients_store: 0 }, false, false],
  ['a client, while there is nothing to buy', {}, {}, true, false],
])('a booking offers the store to %s: case %#', (_, user, settings, noStoreAvailable, isOffered) => {
  const state = TestBed.inject(StateService);
  state.globalState.user = new User(user);
  state.globalState.clientSettings = new ClientSettings({ mywebsite_show_clients_store: 1, ...settings });
  state.storeState.setting.noStoreAvailable = noStoreAvailable;
  expect(TestBed.inject(BookingService).isStoreOpen()).toBe(isOffered);
});
