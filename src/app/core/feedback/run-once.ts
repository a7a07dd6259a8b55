import { inject } from '@angular/core';
import { AlertService } from './alert.service';
import { injectRun, Outcome, Step } from './run';

/**
 * `run` for a step that must not happen twice, such as taking a payment. After a lost answer nobody knows whether it
 * happened, so the next try asks first, unless it `isRepeatable` (an update by id). Only one step runs at a time, and
 * none after a step with `next` is done: that one is the last of its page or dialog.
 */
export function injectRunOnce() {
  const alert = inject(AlertService);
  const run = injectRun();
  let isUncertain = false;
  let isOver = false;
  let isRunning = false;

  const mayRepeat = () =>
    alert.confirm({
      header: 'Send again?',
      message: 'The last attempt got no answer and may have gone through. Check that first, or it may count twice.',
      yes: 'Send again',
      no: 'Cancel',
      isDanger: true,
    });

  async function outcome<T>(step: Step<T>, isRepeatable = false): Promise<Outcome<T>> {
    if (isOver || isRunning) return { is: 'declined' };
    isRunning = true;
    return attempt(step, isRepeatable).finally(() => (isRunning = false));
  }

  async function attempt<T>(step: Step<T>, isRepeatable: boolean): Promise<Outcome<T>> {
    if (isUncertain && !isRepeatable && !(await mayRepeat())) return { is: 'declined' };
    const result = await run.outcome(step);
    if (result.is === 'lost') isUncertain = true;
    if (result.is === 'done' && step.next) isOver = true;
    return result;
  }

  const runOnce = async <T>(step: Step<T>, isRepeatable = false): Promise<void> =>
    void (await outcome(step, isRepeatable));
  /** For another way of doing the same thing, such as paying through PayPal. */
  const mayGoOn = async () => !isUncertain || !!(await mayRepeat());
  return Object.assign(runOnce, { mayGoOn, outcome });
}
