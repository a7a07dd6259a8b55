import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoaderService } from '#core/feedback/loader.service';
import { nameHtml } from '#core/feedback/markup';
import { ToastService } from '#core/feedback/toast.service';
import { UserSignIn } from '#core/models/account/user-sign-in';
import { judge } from '#core/remote/api-reply';
import { AfterLogin, LoginExtra, UserService } from '#session/data/user.service';

const REFUSED = 'Sorry, your email & password was incorrect or your account is not active. Please try again.';

/** Signs in with what somebody typed and leads on from there. Resolves with the reason when the service refuses. */
export function injectPasswordSignIn() {
  const userService = inject(UserService);
  return async (credentials: UserSignIn, extra?: LoginExtra, after?: AfterLogin): Promise<string | undefined> => {
    const reply = await userService.login(credentials, extra);
    // Here `message` is the text for the user, and `error` may be a bare mark.
    if (!reply || reply.error) return reply?.message || REFUSED;
    const verdict = judge(reply, 'any');
    if (verdict.is === 'done') await userService.handleAfterLogin(verdict.data, credentials, after);
    return verdict.is === 'refused' ? verdict.error || REFUSED : undefined;
  };
}

/** The first sign-in to a new account, which exists now: if this fails, the next try is made where everybody signs in. */
export function injectFirstSignIn() {
  const loader = inject(LoaderService);
  const navigation = inject(NavController);
  const signIn = injectPasswordSignIn();
  const toast = inject(ToastService);
  return async (...login: Parameters<typeof signIn>): Promise<void> => {
    const refusal = await loader.hold(() => signIn(...login)).catch(() => '');
    if (refusal === undefined) return;
    if (refusal) toast.danger(nameHtml(refusal));
    await navigation.navigateRoot('/authentication-login');
  };
}
