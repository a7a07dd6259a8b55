import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Deed, DoubtsService } from '#core/feedback/doubts.service';
import { injectRun, Step } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { ApiActionResult, ApiReply, judge } from '#core/models/api-reply';
import { injectPasswordSignIn } from './password-sign-in';

interface NewAccount extends Step<ApiActionResult> {
  readonly once: Deed;
  /** Asks for the account itself, where a sign-in does not tell: the same login may open older ones. */
  readonly find?: () => Promise<ApiReply<ApiActionResult> | undefined>;
}

/**
 * Makes an account and signs in to it. While an answer is missing, the page stays as it is, and the next try first
 * finds out whether the account is there, so nobody gets two, and nothing that was entered is lost.
 */
export function injectNewAccount() {
  const doubts = inject(DoubtsService);
  const navigation = inject(NavController);
  const run = injectRun();
  const signIn = injectPasswordSignIn();
  const toast = inject(ToastService);

  return async (account: NewAccount, ...[credentials, extra, after]: Parameters<typeof signIn>): Promise<void> => {
    const settle = () => doubts.settle(account.once);
    const enter = async ({ find, lost }: Pick<NewAccount, 'find' | 'lost'>) => {
      const send = async () => {
        if (find && judge(await find(), 'success').is !== 'done') return { error: true };
        const refusal = await signIn(credentials, extra, after, settle);
        return refusal === undefined ? { result: true as const } : { error: refusal };
      };
      const outcome = await run.outcome({ send, done: null, refused: null, lost });
      if (outcome.is === 'lost') doubts.note(account.once);
      return outcome;
    };
    if (doubts.find(account.once) && (await enter({ find: account.find })).is !== 'refused') return;
    settle();
    if (!(await run(account))) return;
    // In doubt until it is signed in to: the app may be closed before.
    doubts.note(account.once);
    const lost = 'Your account is ready, but you are not signed in yet. Please try again.';
    const outcome = await enter({ lost });
    if (outcome.is !== 'refused') return;
    // It takes the place of the news that the account was created.
    toast.danger(`Your account is ready, but you are not signed in yet:\n${outcome.error}`);
    await navigation.navigateRoot('/authentication-login');
  };
}
