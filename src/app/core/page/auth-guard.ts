import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { isAuthenticateRoute } from '../format/route-kinds';
import { AuthenticationService } from './authentication.service';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';
import type { Access, Mode } from './pages';

const KIOSK = '/setting-kiosk';

export interface Visitor {
  readonly mode: Mode;
  readonly isAllowed: (permission: string) => boolean;
  /** False for the owner, who holds every permission, also those that hide something. */
  readonly isStaff?: boolean;
}

export function isOpenTo({ mode, permissions, hiddenBy }: Access, visitor: Visitor): boolean {
  if (mode && mode !== visitor.mode) return false;
  if (visitor.mode === 'client') return true;
  if (hiddenBy && visitor.isStaff && visitor.isAllowed(hiddenBy)) return false;
  return !permissions || permissions.some(visitor.isAllowed);
}

/** Where somebody without a session begins. */
export function signInPath(authentication: AuthenticationService): string {
  return authentication.isRememberUser() ? '/authentication-remembers' : '/authentication-login';
}

/** Opens a page to those who are signed in and whose mode and permissions fit; redirects everybody else. */
export function authGuard(access: Access = {}): CanActivateFn {
  return () => {
    const router = inject(Router);
    const authentication = inject(AuthenticationService);
    if (!authentication.isUserLogined()) return router.parseUrl(signInPath(authentication));
    const storage = inject(StorageService);
    const user = storage.getUser();
    const visitor: Visitor = {
      mode: storage.isClientApp() ? 'client' : 'trainer',
      isAllowed: (permission) => user.isAllowed(permission),
      isStaff: !!user.trainer_id,
    };
    return isOpenTo(access, visitor) || router.parseUrl('/tabs/dashboard');
  };
}

/**
 * While the device serves as a kiosk, every navigation is redirected there, also after a restart and from the browser's
 * history. Only the trainer's password or the end of the session clears the flag.
 */
export function unlessKiosk(guard: CanActivateFn): CanActivateFn {
  return (route, state) => {
    const authentication = inject(AuthenticationService);
    const isKiosk = inject(StorageService).getNativeStorage(StorageKeys.KIOSK_KEY);
    // At the end of a session the storage is cleared only after the navigation to the sign-in page.
    const isEnding = authentication.isLoggingOut() && isAuthenticateRoute(state.url);
    if (!isKiosk || isEnding || !authentication.isUserLogined()) return guard(route, state);
    return state.url === KIOSK || inject(Router).parseUrl(KIOSK);
  };
}

/** History navigation must not take a signed-in user back to a sign-in page. */
export const guestGuard: CanActivateFn = () => {
  const router = inject(Router);
  const isReturn = router.currentNavigation()?.trigger === 'popstate';
  return !isReturn || !inject(AuthenticationService).isUserLogined() || router.parseUrl('/tabs');
};
