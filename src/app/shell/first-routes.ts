import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { signInPath } from '#core/page/auth-guard';
import { page } from '#core/page/pages';
import { toRoutes } from '#core/page/route-table';
import { AuthenticationService } from '#core/page/authentication.service';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { trainerLanding } from '#session/data/landing';
import { loadFirstPage } from '#sign-in/data/first-page';

/** Decided here, since a guard runs only after the code of its page has loaded. */
function startPath(): string {
  const authentication = inject(AuthenticationService);
  if (!authentication.isUserLogined()) return signInPath(authentication);
  return inject(StorageService).isClientApp() ? '/tabs/dashboard' : trainerLanding(false);
}

export const loadRest = () => import('./routes');

/** Fetches the second bundle early: at the start when there is a session, else when the user begins to type. */
export function expectSession(): void {
  // A failure is shown by the navigation that needs it.
  const load = () => void loadRest().catch(() => undefined);
  if (localStorage.getItem(StorageKeys.TOKEN_KEY)) load();
  else addEventListener('input', load, { once: true });
}

/**
 * The sign-in page is the only one in the first bundle. Avoid further `import()`s there: code that one of them shares
 * with the second bundle is split off into files of its own.
 */
export const firstRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: startPath },
  ...toRoutes({ '/authentication-login': page('guest', loadFirstPage) }),
  { path: '', loadChildren: () => loadRest().then((m) => m.routes) },
];
