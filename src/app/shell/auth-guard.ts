import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { AuthenticationService } from '#core/remote/authentication.service';
import { StorageService } from '#core/storage/storage.service';
import { isOpenTo, Mode } from './tab-rules';

export interface Access {
  readonly mode?: Mode;
  /** Staff need one of these: the same that the button to the page tests. */
  readonly permissions?: readonly string[];
}

/** Opens a page to those who are signed in and whose mode and permissions fit; others are led to where they may be. */
export function authGuard(access: Access = {}): CanActivateFn {
  return () => {
    const router = inject(Router);
    const authentication = inject(AuthenticationService);
    if (!authentication.isUserLogined()) {
      return router.parseUrl(authentication.isRememberUser() ? '/authentication-remembers' : '/authentication-login');
    }
    const storage = inject(StorageService);
    const viewer = {
      mode: storage.isClientApp() ? 'client' : 'trainer',
      isAllowed: (permission: string) => storage.getUser().isAllowed(permission),
    } as const;
    return isOpenTo(access, viewer) || router.parseUrl('/tabs/dashboard');
  };
}
