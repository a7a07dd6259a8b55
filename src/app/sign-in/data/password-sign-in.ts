import { inject } from '@angular/core';
import { UserSignIn } from '#core/models/account/user-sign-in';
import { judge } from '#core/models/api-reply';
import { AfterLogin, LoginExtra, UserService } from '#session/data/user.service';

const REFUSED = 'Sorry, your email & password was incorrect or your account is not active. Please try again.';

/**
 * Signs in with a typed password and opens the next page. Resolves with the reason when the server refuses. `onAnswer` runs
 * before the user changes.
 */
export function injectPasswordSignIn() {
  const userService = inject(UserService);
  return async (
    credentials: UserSignIn,
    extra?: LoginExtra,
    after?: AfterLogin,
    onAnswer?: () => void,
  ): Promise<string | undefined> => {
    const reply = await userService.login(credentials, extra);
    if (reply) onAnswer?.();
    // Here `message` is the text for the user, and `error` may be a bare mark.
    if (!reply || reply.error) return reply?.message || REFUSED;
    const verdict = judge(reply);
    if (verdict.is === 'done') await userService.handleAfterLogin(verdict.data, credentials, after);
    return verdict.is === 'refused' ? verdict.error || REFUSED : undefined;
  };
}
