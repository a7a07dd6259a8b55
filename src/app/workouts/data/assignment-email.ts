import { computed, inject, signal } from '@angular/core';
import { injectRun, Step } from '#core/feedback/run';
import { anything } from '#core/models/api-reply';
import { WorkoutService } from './workout.service';

/** The text of the e-mail that goes out with an assigned plan: the service's own, until the trainer has typed another. */
export function injectAssignmentEmail() {
  const run = injectRun();
  const workoutService = inject(WorkoutService);
  const typed = signal<string | undefined>(undefined);
  const loaded = signal<string | undefined>(undefined);

  async function load(failures?: Pick<Step<unknown>, 'refused' | 'lost'>): Promise<string | undefined> {
    const send = () => workoutService.getWorkoutClientsAssignedEmail();
    const answer = await run({ send, expect: anything, done: null, busy: null, ...failures });
    if (answer) loaded.set(typeof answer.data === 'string' ? answer.data : '');
    return loaded();
  }
  // A failure concerns only who sends the e-mail, and is told then.
  const first = load({ refused: null, lost: null });

  return {
    /** What the editor shows. */
    text: computed(() => typed() ?? loaded() ?? ''),
    type: (text: string) => typed.set(text),
    /** What is sent. Waits for the text; nothing when it does not come, or the plan would be mailed without a word. */
    toSend: async () => typed() ?? loaded() ?? (await first) ?? load(),
  };
}
