import { TestBed } from '@angular/core/testing';
import { User } from '../models/account/user';
import { SupportChat } from '../native/support-chat';
import { StateService } from '../state/state.service';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';
import { AuthenticationService } from './authentication.service';

const leaveChat = vi.fn(() => Promise.resolve());

function open() {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [{ provide: SupportChat, useValue: { logout: leaveChat } }] });
  const storage = TestBed.inject(StorageService);
  storage.setToken('token');
  storage.setUser(new User({ id: '1', currency_sign: '$' }));
  return { storage, authentication: TestBed.inject(AuthenticationService), state: TestBed.inject(StateService) };
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  leaveChat.mockClear();
});
afterEach(() => vi.useRealTimers());

test('a sign-out keeps what belongs to the device, and nothing of the session', async () => {
  const { storage, authentication } = open();
  const accounts = [{ key: '1', name: 'Mia' }];
  storage.setNativeStorage(User.REMEMBER_USERS_REQUEST, accounts);
  storage.setNativeStorage(StorageKeys.DEVICE_UNIQUE_ID, 'K1');
  storage.setNativeStorage(StorageKeys.CALENDER_CATEGORY_FILTER_KEY, ['1']);
  storage.setModule('pts');
  await storage.set('trainers', ['1']);

  await authentication.handleLogout();
  expect(storage.getNativeStorage(User.REMEMBER_USERS_REQUEST)).toEqual(accounts);
  expect(storage.getNativeStorage(StorageKeys.DEVICE_UNIQUE_ID)).toBe('K1');
  expect(Object.keys(localStorage).toSorted()).toEqual([
    StorageKeys.DEVICE_UNIQUE_ID,
    StorageKeys.OLD_COPIES_KEY,
    User.REMEMBER_USERS_REQUEST,
  ]);
  expect([storage.getToken(), storage.getModule(), await storage.get('trainers')]).toEqual([null, null, null]);
  expect(leaveChat).toHaveBeenCalledOnce();
});

test("a client's sign-out leaves the support chat alone", async () => {
  const { storage, authentication } = open();
  storage.setModule(User.CLIENT_MODULE);
  await authentication.handleLogout();
  expect(leaveChat).not.toHaveBeenCalled();
});

test('the state is rebuilt a second later, the brand kept', async () => {
  const { authentication, state } = open();
  state.brand.name = 'halvora';
  const { dashboardState } = state;
  await authentication.handleLogout();
  expect(state.dashboardState).toBe(dashboardState);
  vi.advanceTimersByTime(1000);
  expect(state.dashboardState).not.toBe(dashboardState);
  expect([state.brand.name, state.globalState.user.id]).toEqual(['halvora', undefined]);
});

test('a new session does not lose its first page to the rebuild of the last one', async () => {
  const { authentication, state } = open();
  await authentication.handleLogout();
  authentication.finishLogout();
  state.globalState.currencySign = '£';
  vi.advanceTimersByTime(1000);
  expect(state.globalState.currencySign).toBe('£');
});

test.each([
  ['both', true, true, true],
  ['a token alone', true, false, false],
  ['a user alone', false, true, false],
])('signed in with %s', (_, hasToken, hasUser, expected) => {
  const { storage, authentication } = open();
  if (!hasToken) storage.clearNativeStorage(StorageKeys.TOKEN_KEY);
  if (!hasUser) storage.clearNativeStorage(StorageKeys.USER_LOGINED_KEY);
  expect(authentication.isUserLogined()).toBe(expected);
});

test('accounts are remembered while the list holds one', () => {
  const { storage, authentication } = open();
  const isRemembered = (list?: unknown[]) => {
    if (list) storage.setNativeStorage(User.REMEMBER_USERS_REQUEST, list);
    return authentication.isRememberUser();
  };
  expect([isRemembered(), isRemembered([]), isRemembered([{}])]).toEqual([false, false, true]);
});
