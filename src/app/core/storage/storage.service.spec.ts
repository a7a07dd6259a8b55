import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { User } from '../models/account/user';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from './storage.service';

let storage: StorageService;
beforeEach(() => {
  localStorage.clear();
  storage = TestBed.inject(StorageService);
});

test.each([
  ['null', null],
  ['undefined', null],
  ['', null],
  ['123', 123],
  ['true', true],
  ['{"a":[1]}', { a: [1] }],
  ['{"a":', '{"a":'],
  ['K40718812', 'K40718812'],
])('the stored text %s reads as %o', (text, value) => {
  localStorage.setItem('key', text);
  expect(storage.getNativeStorage('key')).toEqual(value);
});

test.each([
  [{ a: 1 }, '{"a":1}'],
  [null, 'null'],
  [5, '5'],
  ['text', 'text'],
])('%o is stored as %s', (value, text) => {
  storage.setNativeStorage('key', value);
  expect(localStorage.getItem('key')).toBe(text);
});

test('a screen follows the user, the mode and a filter', () => {
  const shown = computed(() => [
    storage.getUser().first,
    storage.getUserField('default_session_duration'),
    storage.isClientApp(),
    storage.getNativeStorage(StorageKeys.CALENDER_CLIENT_FILTER_KEY),
  ]);
  expect(shown()).toEqual([undefined, null, false, null]);
  storage.setUser(new User({ first: 'Mia', default_session_duration: 0 }));
  storage.setModule(User.CLIENT_MODULE);
  storage.setNativeStorage(StorageKeys.CALENDER_CLIENT_FILTER_KEY, ['7']);
  expect(shown()).toEqual(['Mia', null, true, ['7']]);
  storage.clearNativeStorage();
  expect(shown()).toEqual([undefined, null, false, null]);
});

test('what another tab has noted is known here, and not replaced by an older copy', () => {
  expect(storage.getNativeStorage(StorageKeys.DOUBTS_KEY)).toBeNull();
  const init = { key: StorageKeys.DOUBTS_KEY, newValue: '[{"what":"charge"}]' };
  dispatchEvent(new StorageEvent('storage', init));
  expect(storage.getNativeStorage(StorageKeys.DOUBTS_KEY)).toEqual([{ what: 'charge' }]);
});

test('on a full device a value holds until the next start', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError');
  });
  storage.setNativeStorage(StorageKeys.DOUBTS_KEY, [1]);
  storage.setToken('K7');
  expect([storage.getNativeStorage(StorageKeys.DOUBTS_KEY), storage.getToken()]).toEqual([[1], 'K7']);
  vi.restoreAllMocks();
});

test('the key-value store keeps values as they are, until one or all are cleared', async () => {
  const day = new Date(0);
  await storage.set('days', [day]);
  await storage.setLatestUpdateTime('days', 7);
  expect([await storage.get('days'), await storage.getLatestUpdateTime('days')]).toEqual([[day], 7]);
  await storage.clear('days');
  expect([await storage.get('days'), await storage.getLatestUpdateTime('days')]).toEqual([null, 7]);
  await storage.clear();
  expect(await storage.getLatestUpdateTime('days')).toBeNull();
});
