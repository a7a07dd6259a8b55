import { inject } from '@angular/core';
import { LoaderService } from '#core/feedback/loader.service';
import { AuthenticationService } from '#core/remote/authentication.service';
import { StorageService } from '#core/storage/storage.service';
import { LoginExtra, UserService } from '#session/data/user.service';

/**
 * Leaves the present account for another one. The old session is over as soon as this is called; its token only proves
 * to the service who asks. Without `isBackToMenu` the answer decides where a trainer lands.
 */
export function injectSwitch() {
  const storage = inject(StorageService);
  const authentication = inject(AuthenticationService);
  const userService = inject(UserService);
  const loader = inject(LoaderService);

  return async (account: LoginExtra, { isBackToMenu = true } = {}): Promise<void> => {
    const token = storage.getToken();
    await authentication.handleLogout();
    // Now, or it would take the busy layer away in the middle of the login.
    authentication.finishLogout();
    const reply = await loader.hold(() => userService.login(null, { ...account, reload: true, token }));
    if (reply) await userService.handleAfterLogin({ ...reply.data, ...(isBackToMenu && { reload: true }) });
  };
}
