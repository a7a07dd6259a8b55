import { inject } from '@angular/core';
import { AlertService, Question } from '#core/feedback/alert.service';

/**
 * Asks a question that names an amount, and reads it once more after "Yes": if it would read differently by then, because a
 * price has risen while it was open, it is asked anew. So what is charged is what was named.
 *
 * `now` comes from what was read just before, `read` reads that again; without a question there is nothing to agree to.
 * `agreed` is what the user has said yes to already. Resolves with the question that was agreed to.
 */
export function injectConfirmAmount() {
  const alert = inject(AlertService);

  return async (
    now: Question | undefined,
    read: () => Promise<Question | undefined>,
    agreed?: Question,
  ): Promise<Question | undefined> => {
    while (now && String(now.message) !== String(agreed?.message)) {
      const subHeader = agreed && 'This has changed just now';
      if (!(await alert.confirm({ ...now, subHeader }))) return undefined;
      [agreed, now] = [now, await read()];
    }
    return now;
  };
}
