import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoaderService } from '#core/feedback/loader.service';
import { User } from '#core/models/account/user';
import { AuthenticationService } from '#core/page/authentication.service';
import { StorageService } from '#core/storage/storage.service';
import { LoginExtra, UserService } from '#session/data/user.service';

/** The other account may belong to another business than the brand's. */
const NO_BRAND = { brand_name: User.DEFAULT_BRAND_NAME, diff_account_id: undefined };

/**
 * Switches to another account. The old session ends at once; its token is only sent to show the server who asks.
 * Without `isBackToMenu` the answer decides where a trainer lands.
 */
export function injectSwitch() {
  const storage = inject(StorageService);
  const authentication = inject(AuthenticationService);
  const navigation = inject(NavController);
  const userService = inject(UserService);
  const loader = inject(LoaderService);
  const covered = (work: () => Promise<void>) => loader.hold(() => loader.hold(work, 'isShowLoadingCover'));

  return async (account: LoginExtra, { isBackToMenu = true } = {}): Promise<void> => {
    const token = storage.getToken();
    await covered(async () => {
      // Ionic would reuse the pages in its stack for the next account, with all that they show.
      await navigation.navigateRoot('/authentication-login', { animated: false, replaceUrl: true });
      await authentication.handleLogout();
    });
    // Called here, since it also hides the busy layer, which must stay during the login.
    authentication.finishLogout();
    await covered(async () => {
      const reply = await userService.login(null, { ...account, ...NO_BRAND, reload: true, token });
      if (reply) await userService.handleAfterLogin({ ...reply.data, ...(isBackToMenu && { reload: true }) });
    });
  };
}
