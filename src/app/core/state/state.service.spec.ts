import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { User } from '../models/account/user';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';
import { itemState } from './item-state';
import { managedClientSlices } from './slices/clients';
import { StateService } from './state.service';

function open(module: string) {
  localStorage.clear();
  const storage = TestBed.inject(StorageService);
  storage.setUser(new User({ first: 'Mia', date_format: 'DD/MM/YYYY', currency_sign: '$' }));
  storage.setModule(module);
  return TestBed.inject(StateService);
}

test.each(['pts', User.CLIENT_MODULE])('the state in the mode "%s" at the start and after a rebuild', (module) => {
  const state = open(module);
  const expected = ['Mia', 'DD/MM/YYYY', '$'];
  const shown = computed(() => {
    const { user, dateFormat, currencySign } = state.globalState;
    return [user.first, dateFormat, currencySign];
  });
  expect(shown()).toEqual(expected);
  Object.assign(state.globalState, { isLoadingScreen: true });
  state.globalState.dateFormat = 'YYYY';
  state.initialState();
  expect(shown()).toEqual(expected);
  expect(state.globalState.isLoadingScreen).toBe(false);
});

test('a rebuild keeps the brand only when asked to', () => {
  const state = open('pts');
  state.brand.id = '5';
  state.initialState(true);
  expect(state.brand.id).toBe('5');
  state.initialState();
  expect(state.brand.id).toBeUndefined();
});

test('a screen follows when the slices of another client take the place of the former ones', () => {
  const { management } = open('pts').clientsState;
  management.searchStr = 'mi';
  management.notes.items = [{ id: '1', created_date: '2026-03-02', note_body: 'Knee' }];
  const shown = computed(() => [management.searchStr, management.notes.items.length]);
  expect(shown()).toEqual(['mi', 1]);
  Object.assign(management, managedClientSlices());
  expect(shown()).toEqual(['mi', 0]);
});

test('a record is stale until it was loaded, and again when its time is over', () => {
  const item = itemState({ timeRefresh: StorageKeys.TIME_REFRESH_1MINS });
  const at = (lastestUpdateTime: number) => {
    item.lastestUpdateTime = lastestUpdateTime;
    return item.isExpired(1_000_000);
  };
  expect([at(0), at(940_000), at(939_999)]).toEqual([true, false, true]);
});
