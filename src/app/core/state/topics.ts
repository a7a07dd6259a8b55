import { signal } from '@angular/core';

/**
 * What a step can change. The step names its topics in `changes`; a list or record names those that it `follows`, and
 * loads again after each of their changes.
 *
 * - `money`: a charge, a payment, a refund, or the schedule of one.
 * - `holdings`: the packages, memberships and products that clients hold.
 * - `events`: a session or class, and who attends it.
 * - `bookings`: what a client has booked, or waits for.
 * - `windows`: when trainers are available.
 * - `method`: a client's card, bank account or direct-debit account.
 */
export type Topic = 'money' | 'holdings' | 'events' | 'bookings' | 'windows' | 'method';

const counts = {
  money: signal(0),
  holdings: signal(0),
  events: signal(0),
  bookings: signal(0),
  windows: signal(0),
  method: signal(0),
} satisfies Record<Topic, unknown>;

/** The changes that got no answer. Each may have changed anything. */
const unanswered = signal(0);

/** How often these have changed, or may have, since the app was started. */
export const changesOf = (topics: readonly Topic[]): number =>
  topics.reduce((count, topic) => count + counts[topic](), unanswered());

/**
 * Whether the work resolves with a result, as a step or dialog does after its change, or a change got no answer meanwhile:
 * a copy that was made before is old then.
 */
export async function mayHaveChanged(work: Promise<unknown> | undefined): Promise<boolean> {
  const before = unanswered();
  return !!(await work) || before !== unanswered();
}

/** Called by `StateService.changed` alone. */
export function countChange(topics: readonly Topic[]): void {
  for (const topic of topics) counts[topic].update((count) => count + 1);
}

/** Called by `StateService.unanswered` alone. */
export const countUnanswered = (): void => unanswered.update((count) => count + 1);
