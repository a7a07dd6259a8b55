import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { signInPath } from '#core/page/auth-guard';
import { toRoutes } from '#core/page/route-table';
import { AuthenticationService } from '#core/remote/authentication.service';
import { StorageService } from '#core/storage/storage.service';
import { trainerLanding } from '#session/data/landing';
import { routes as signIn } from '#sign-in/routes';

/** Decided here, since a guard runs only after the code of its page has loaded. */
function startPath(): string {
  const authentication = inject(AuthenticationService);
  if (!authentication.isUserLogined()) return signInPath(authentication);
  return inject(StorageService).isClientApp() ? '/tabs/dashboard' : trainerLanding(false);
}

/** The first bundle knows only the ways into an account. */
export const firstRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: startPath },
  ...toRoutes(signIn),
  { path: '', loadChildren: () => import('./routes').then((m) => m.routes) },
];
