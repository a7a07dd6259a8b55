/*
 * Runs the guard inside a real router and compares the URL at which the navigation ends. Each
 * visit starts from what local storage holds: the session, the module and the user are written
 * there first, and the guard then reads them through its services. One guarded page stands beside
 * open ones, to which the guard may redirect.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Route, Router } from '@angular/router';
import { Trainer } from '../models/account/trainer';
import { User } from '../models/account/user';
import { StorageService } from '../storage/storage.service';
import { authGuard } from './auth-guard';
import { Access } from './pages';

@Component({ template: '' })
class Page {}

const { CLIENTS_PERMISSION, PACKAGES_PERMISSION, PRODUCTS_PERMISSION } = Trainer;
/**
 * The trainer id makes this user staff, and the products permission is the only one granted. The
 * user {} has no trainer id and so counts as the owner, for whom hiddenBy has no effect.
 */
const staff = { trainer_id: '2', trainer_permissions: { [PRODUCTS_PERMISSION]: 1 } };
const HOME = '/tabs/dashboard';

/** Who is signed in, whom the page is for, and where the way there ends. */
const cases: [string, user: object | null, module: string, Access, string][] = [
  ['nobody', null, '', {}, '/authentication-login'],
  ['a trainer', {}, 'pts', {}, '/page'],
  ['a trainer at a page for clients', {}, 'pts', { mode: 'client' }, HOME],
  ['a client at a page for trainers', {}, User.CLIENT_MODULE, { mode: 'trainer' }, HOME],
  ['staff without the right', staff, 'pts', { permissions: [CLIENTS_PERMISSION] }, HOME],
  ['staff with one of the rights', staff, 'pts', { permissions: [PACKAGES_PERMISSION, PRODUCTS_PERMISSION] }, '/page'],
  ['a client who has a trainer', staff, User.CLIENT_MODULE, { permissions: [CLIENTS_PERMISSION] }, '/page'],
  ['staff from whom it is hidden', staff, 'pts', { hiddenBy: PRODUCTS_PERMISSION }, HOME],
  ['the owner, from whom nothing is hidden', {}, 'pts', { hiddenBy: PRODUCTS_PERMISSION }, '/page'],
];

async function visit(access: Access): Promise<string> {
  // Only "page" gets the guard. The redirect targets must exist as routes too, or the navigation
  // would fail instead of ending there.
  const open = (path: string): Route => ({ path, component: Page });
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { ...open('page'), canActivate: [authGuard(access)] },
        ...['authentication-login', 'authentication-remembers', 'tabs/dashboard'].map(open),
      ]),
    ],
  });
  await TestBed.inject(Router).navigateByUrl('/page');
  return TestBed.inject(Router).url;
}

beforeEach(() => localStorage.clear());

// The client with a trainer carries the staff record as well, yet gets in: for clients the guard
// decides before it looks at permissions.
test.each(cases)('%s', async (_, user, module, access, url) => {
  if (user) {
    // The user is stored as JSON text inside the record, so it is encoded before the loop writes
    // it.
    const stored = { token: 'token', module, user_logined: JSON.stringify(user) };
    for (const [key, text] of Object.entries(stored)) localStorage.setItem(`korvane_${key}`, text);
  }
  expect(await visit(access)).toBe(url);
});

test('whoever has been here before is led to the remembered accounts', async () => {
  // Without a token the guard looks for remembered accounts, and one entry is enough to change the
  // sign-in page.
  localStorage.setItem(User.REMEMBER_USERS_REQUEST, '[{"name":"Mia"}]');
  expect(await visit({})).toBe('/authentication-remembers');
});

test('signing out closes the page at once', async () => {
  localStorage.setItem('korvane_token', 'token');
  localStorage.setItem('korvane_user_logined', '{}');
  expect(await visit({})).toBe('/page');
  const router = TestBed.inject(Router);
  // The router ignores a navigation to the URL it is already on, so the page must be left before
  // the guard can run again.
  await router.navigateByUrl(HOME);
  // Only the storage is cleared, with the same services still alive: the guard has to ask for the
  // session on each navigation, not keep an earlier answer.
  TestBed.inject(StorageService).clearNativeStorage();
  await router.navigateByUrl('/page');
  expect(router.url).toBe('/authentication-login');
});
