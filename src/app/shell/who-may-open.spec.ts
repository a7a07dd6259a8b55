/*
 * Works out from the real guards who may open each page, and compares the result with the table
 * MAY_OPEN. It flattens the page tree so that a page carries its hosts' guards too, then runs
 * those guards as different users and words the outcome. Rights are found by trial: taking one
 * away shows whether it is needed, adding one shows whether it is enough. A second test does the
 * same walk with the kiosk flag set.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, CanActivateFn, provideRouter, RouterStateSnapshot } from '@angular/router';
import { User } from '#core/models/account/user';
import { toRoutes } from '#core/page/route-table';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { MAY_OPEN } from '../../testing/who-may-open';
import { PAGES } from './room-tables';

const RIGHTS = [
  ...['CLIENTS', 'CLIENTS_FINANCE', 'CLIENTS_PACKAGES_MEMBERSHIPS', 'PACKAGES', 'MEMBERSHIPS', 'PRODUCTS'],
  ...['SESSION_TEMPLATES', 'CLASS_TEMPLATES', 'FINANCES', 'MESSAGING', 'KIOSK', 'PERMISSIONS', 'SETTINGS'],
];
/**
 * Unlike the rights above, these take access away when they are set.
 */
const LIMITS = ['HIDE_CLIENT_SERVICES', 'HIDE_PAYMENT_INTEGRATION_TAB', 'ONLY_SHOW_ASSIGNED_CLIENTS_INFO'];

/** Each page with its guards and those of the hosts that it lies in. */
function guardedPages(host = '', outer: readonly CanActivateFn[] = []): [string, readonly CanActivateFn[]][] {
  // Calls itself for a page that is a host, passing on the guards gathered so far, outermost
  // first. A page is listed with its full address.
  return toRoutes(PAGES, host).flatMap(({ path, canActivate = [] }) => {
    const address = `${host}/${path}`;
    const guards = [...outer, ...(canActivate as CanActivateFn[])];
    return [[address, guards], ...(PAGES[address]?.isHost ? guardedPages(address, guards) : [])];
  });
}

/**
 * Replaces the user of an earlier call, so one test can try many visitors in a row.
 */
function signIn(module: string, user: object): void {
  const storage = TestBed.inject(StorageService);
  storage.setToken('token');
  storage.setModule(module);
  storage.setUser(new User(user));
}

/**
 * Only a plain true counts as open; a redirect or a promise counts as closed. Of the snapshots the
 * guards get nothing but the address.
 */
const isOpen = (address: string, guards: readonly CanActivateFn[]) =>
  guards.every(
    (guard) =>
      TestBed.runInInjectionContext(() =>
        guard({} as ActivatedRouteSnapshot, { url: address } as RouterStateSnapshot),
      ) === true,
  );

/** Tries the page as all kinds of visitors, and words the outcome as the table does. */
function whoMayOpen(address: string, guards: readonly CanActivateFn[]): string {
  const isOpenTo = (module: string, user: object) => {
    signIn(module, user);
    return isOpen(address, guards);
  };
  // The trainer_id is what makes this user staff. Each right given is set to 1, and the others are
  // absent.
  const isOpenToStaff = (...rights: string[]) =>
    isOpenTo('pts', { trainer_id: '2', trainer_permissions: Object.fromEntries(rights.map((right) => [right, 1])) });

  // The visitor without an account must come first, while the storage is still empty, for the
  // sign-ins below fill it.
  TestBed.inject(StorageService).clearNativeStorage();
  if (isOpen(address, guards)) return 'anybody';
  const clients = isOpenTo(User.CLIENT_MODULE, {}) ? ['clients'] : [];
  // Tried without a trainer_id, thus as the owner. A page closed to the owner is not tried with
  // staff; the result is then clients, or empty when they are kept out too.
  if (!isOpenTo('pts', {})) return clients.join();
  // A right is needed when staff with all the other rights are still kept out.
  const needed = RIGHTS.filter((right) => !isOpenToStaff(...RIGHTS.filter((other) => other !== right)));
  // If the needed rights are not enough, the page also asks for one of several. For PRODUCTS
  // together with PACKAGES or MEMBERSHIPS, the needed list holds PRODUCTS, the other two each open
  // the page, and the text is "PRODUCTS + PACKAGES / MEMBERSHIPS".
  const oneOf = isOpenToStaff(...needed) ? [] : RIGHTS.filter((right) => isOpenToStaff(...needed, right));
  const rights = [...needed, ...(oneOf.length ? [oneOf.join(' / ')] : [])].join(' + ');
  // Staff get every right here, so a refusal can only come from the limit.
  const limits = LIMITS.filter((limit) => !isOpenToStaff(...RIGHTS, limit)).map((limit) => `but not ${limit}`);
  return [...clients, rights ? `trainers with ${rights}` : 'trainers', ...limits].join(', ');
}

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
});

it('opens each page to those whom it is meant for, and to nobody else', () => {
  const found = guardedPages().map(([address, guards]) => [address, whoMayOpen(address, guards)]);
  expect(Object.fromEntries(found)).toEqual(Object.fromEntries(MAY_OPEN));
});

it('opens nothing but the kiosk while the device serves as one', () => {
  // Signed in as an owner, so that pages are closed because of the kiosk flag and not for want of
  // an account.
  signIn('pts', {});
  TestBed.inject(StorageService).setNativeStorage(StorageKeys.KIOSK_KEY, true);
  const open = guardedPages().filter(([address, guards]) => isOpen(address, guards));
  expect([...new Set(open.map(([address]) => address))]).toEqual(['/setting-kiosk']);
});
