import { signal } from '@angular/core';

/**
 * What a step can change. The step names its topics in `changes`; a list or record names those that it `follows`, and
 * loads again after each of their changes.
 *
 * - `money`: a charge, a payment, a refund, or the schedule of one.
 * - `holdings`: the packages, memberships and products that clients hold.
 * - `events`: a session or class, and who attends it.
 * - `bookings`: what a client has booked, or waits for.
 * - `method`: a client's card, bank account or direct-debit account.
 */
export type Topic = 'money' | 'holdings' | 'events' | 'bookings' | 'method';

const counts = {
  money: signal(0),
  holdings: signal(0),
  events: signal(0),
  bookings: signal(0),
  method: signal(0),
} satisfies Record<Topic, unknown>;

/** The changes that got no answer. Each may have changed anything. */
const unanswered = signal(0);

/** How often these have changed, or may have, since the app was started. */
export const changesOf = (topics: readonly Topic[]): number =>
  topics.reduce((count, topic) => count + counts[topic](), unanswered());

/** Whether a change got no answer during the work: a copy that was made before is old then. */
export async function hasLostAnswer(work: () => Promise<unknown>): Promise<boolean> {
  const before = unanswered();
  await work();
  return before !== unanswered();
}

/** The same, or the work resolves with a result: a dialog over the copy that closes with one after its change. */
export async function mayHaveChanged(work: () => Promise<unknown>): Promise<boolean> {
  let result: unknown;
  const isLost = await hasLostAnswer(async () => (result = await work()));
  return isLost || !!result;
}

/** Called by `StateService.changed` alone. */
export function countChange(topics: readonly Topic[]): void {
  for (const topic of topics) counts[topic].update((count) => count + 1);
}

/** Called by `StateService.unanswered` alone. */
export const countUnanswered = (): void => unanswered.update((count) => count + 1);
