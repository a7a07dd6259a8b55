import { inject } from '@angular/core';
import { LoaderService } from '#core/feedback/loader.service';
import { ToastService } from '#core/feedback/toast.service';
import { SignOnWindow } from '#core/native/sign-on-window';
import { judge } from '#core/models/api-reply';
import { UserService } from '#session/data/user.service';

const MARK = 'authtoken';

/** Signs in on the page of the brand's own service, which ends at an address that holds the token. */
export function injectSingleSignOn() {
  const userService = inject(UserService);
  const signOnWindow = inject(SignOnWindow);
  const loader = inject(LoaderService);
  const toast = inject(ToastService);

  const findPage = async () => {
    const verdict = judge(await loader.hold(() => userService.ssoLogin()), 'success');
    const address = verdict.is === 'done' && verdict.data.sso_url_redirect;
    if (address) return address;
    if (verdict.is !== 'ended') toast.danger('Incorrect SSO URL');
    return undefined;
  };
  const isLast = (address: string) => {
    if (address.includes(`${MARK}/`)) return true;
    if (address.includes(MARK)) {
      toast.danger('Unable to login - incorrect or expired session token. Please try again.');
    }
    return false;
  };

  return async (): Promise<void> => {
    const address = await signOnWindow.open(findPage(), isLast);
    if (!address) return;
    const sso_auth_token = address.slice(address.indexOf(`${MARK}/`) + MARK.length + 1);
    const verdict = judge(await loader.hold(() => userService.login(null, { sso_auth_token })));
    if (verdict.is === 'done') await userService.handleAfterLogin(verdict.data);
    else if (verdict.is === 'refused') toast.danger('Sorry, something went wrong. Cannot login with SSO account.');
  };
}
