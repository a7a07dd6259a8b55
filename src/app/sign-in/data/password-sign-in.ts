import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoaderService } from '#core/feedback/loader.service';
import { serverHtml } from '#core/format/server-html';
import { ToastService } from '#core/feedback/toast.service';
import { UserSignIn } from '#core/models/account/user-sign-in';
import { Failed, judge } from '#core/remote/api-reply';
import { AfterLogin, LoginExtra, UserService } from '#session/data/user.service';

const REFUSED = 'Sorry, your email & password was incorrect or your account is not active. Please try again.';

/** Signs in with a typed password and opens the next page. Resolves with the reason when the server refuses. */
export function injectPasswordSignIn() {
  const userService = inject(UserService);
  return async (credentials: UserSignIn, extra?: LoginExtra, after?: AfterLogin): Promise<string | undefined> => {
    const reply = await userService.login(credentials, extra);
    // Here `message` is the text for the user, and `error` may be a bare mark.
    if (!reply || reply.error) return reply?.message || REFUSED;
    const verdict = judge(reply);
    if (verdict.is === 'done') await userService.handleAfterLogin(verdict.data, credentials, after);
    return verdict.is === 'refused' ? verdict.error || REFUSED : undefined;
  };
}

/** Signs in to an account that was just created. A failure opens the login page, since a second sign-up is refused. */
export function injectFirstSignIn() {
  const loader = inject(LoaderService);
  const navigation = inject(NavController);
  const signIn = injectPasswordSignIn();
  const toast = inject(ToastService);
  return async (...login: Parameters<typeof signIn>): Promise<void> => {
    const failure = await loader
      .hold(() => signIn(...login))
      .catch((error: unknown) => {
        if (error instanceof Failed) return error.message;
        throw error;
      });
    if (failure === undefined) return;
    // It takes the place of the news that the account was created.
    toast.danger(serverHtml(`Your account is ready, but you are not signed in yet:<br>${failure}`));
    await navigation.navigateRoot('/authentication-login');
  };
}
