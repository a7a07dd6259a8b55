/*
 * Changes, ends and rolls forward the memberships that clients hold, and lists their credit
 * renewals. The held record, its periods and its linked schedule have to agree, so a change of
 * terms rewrites all three, and a cancellation drops the uncharged periods and cancels the
 * schedule. Records are changed in place. The daily state follows from comparing stored days with
 * the clock's today, where an empty day means that none is set.
 */
import { addDays } from 'date-fns';
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { ClientMembershipRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { Flag } from '../../records/table';
import { addPeriods, fromText, toDay } from '../dates';
import { addCharge } from '../payments/payments';
import { cancelSchedule, checkTerm, layOutPeriods, periodsOf, scheduleOf } from '../payments/periods';
import { flag } from '../texts';
import { creditUses, useText } from './held-packages';
import { membershipCredits, renewalOn } from './holdings';

type Held = ClientMembershipRecord;
type Terms = Partial<Pick<Held, 'start_date' | 'term_count' | 'unlimited_membership' | 'owing'>>;

/** How many renewals are listed ahead for a membership without an end. */
const AHEAD = 12;

/** New terms hold for the periods that have not been charged, and for the linked schedule. */
export function changeTerms(db: Db, clock: Clock, held: Held, changes: Terms): void {
  // Changed values win over held ones. A key that is present but undefined would win too, so
  // callers must leave out what does not change.
  const { start_date, term_count, unlimited_membership, owing, term_period } = { ...held, ...changes };
  const periods = periodsOf(db, held);
  // Counts up to the last period with a state, gaps included: charged, empty, charged, empty gives
  // 3. Without any it is -1 + 1 = 0. This and the loop below need the periods in order from the
  // start date.
  const charged = periods.findLastIndex(({ state }) => state) + 1;
  const isMoved = start_date !== held.start_date;
  const isNewTerm = term_count !== held.term_count || unlimited_membership !== held.unlimited_membership;
  checkTerm(term_period, term_count, !!unlimited_membership);
  if (held.upfront_paid && (isNewTerm || owing !== held.owing))
    throw new Refusal('This membership has been paid in full');
  if (isMoved && charged) throw new Refusal('This membership has already started');
  // With 4 periods charged, a term of 4 is still accepted and 3 is refused. These refusals come
  // before the first write, so they leave the records as they were.
  if (!unlimited_membership && term_count < charged) throw new Refusal(`${charged} periods have already been charged`);

  for (const [index, period] of periods.entries()) {
    if (period.state) continue;
    if (!unlimited_membership && index >= term_count) db.periods.remove({ id: period.id });
    if (owing !== held.owing) period.amount = owing;
    // Both ends are counted from the start date, so the end of period 2 is the start of period 3,
    // without a gap or an overlap.
    period.from = addPeriods(start_date, term_period, index);
    period.to = addPeriods(start_date, term_period, index + 1);
  }
  if (isMoved) held.pause_date_from = held.pause_date_to = '';
  Object.assign(held, changes, {
    end_date: unlimited_membership ? '' : addPeriods(start_date, term_period, term_count),
  });
  // Needs the new terms on the held record, so it comes after the assignment.
  if (!held.upfront_paid) layOutPeriods(db, clock, held);
  const schedule = scheduleOf(db, held.id);
  if (schedule) Object.assign(schedule, { start_date, term_count, unlimited: unlimited_membership, amount: owing });
}

/** What has been charged stays. */
export function cancelMembership(db: Db, clock: Clock, held: Held): void {
  Object.assign(held, { type: 'cancelled', updated_date: clock.time(), schedule_cancellation_date: '' });
  held.pause_date_from = held.pause_date_to = '';
  db.periods.remove({ of_id: held.id, state: '' });
  unlink(db, held);
}

/**
 * Tells whether there was a schedule to cancel; having none is no error.
 */
export function unlink(db: Db, held: Held): boolean {
  const schedule = scheduleOf(db, held.id);
  if (schedule) cancelSchedule(db, schedule);
  return !!schedule;
}

/** Runs after the periods that fell due have been charged. */
export function catchUpMemberships(db: Db, clock: Clock): void {
  const today = clock.day();
  // The first test matters, as an empty text sorts before every day and would count as come.
  const hasCome = (day: string) => !!day && day <= today;
  for (const held of db.client_memberships.where({ type: 'active' })) {
    const { end_date, schedule_cancellation_date: cancelled } = held;
    for (const period of db.periods.where({ of_id: held.id, is_charge_kept: 1 })) {
      // A cancellation on the period's first day already stops its charge: cancelled on 10 May, a
      // period from 10 May is passed over and one from 9 May is charged.
      if (!hasCome(period.from) || (cancelled && cancelled <= period.from)) continue;
      // Cleared so that the next run does not charge the period again. The charge is dated at the
      // period's start, not at the time of the run.
      period.is_charge_kept = 0;
      addCharge(db, held.client_id, `${period.from} 00:00:00`, period.amount, held.membership_name, period.id);
    }
    if (hasCome(held.pause_date_to)) held.pause_date_from = held.pause_date_to = '';
    // Whichever day is earlier decides; where both are the same, the membership finishes and is
    // not cancelled.
    if (hasCome(cancelled) && (!end_date || cancelled < end_date)) cancelMembership(db, clock, held);
    else if (hasCome(end_date)) Object.assign(held, { type: 'finished', updated_date: `${end_date} 00:00:00` });
  }
}

/** The renewals of one kind of credit, each up to its last day. */
export function renewPeriods(db: Db, clock: Clock, held: Held, is_class: Flag) {
  const [total, period] = is_class
    ? [held.count_classes, held.count_classes_period]
    : [held.count_sessions, held.count_sessions_period];
  const ends = [
    held.end_date,
    held.schedule_cancellation_date,
    held.type === 'cancelled' && held.updated_date.slice(0, 10),
  ];
  // Days sort as text, so the first one left is the earliest end. Without an end the list runs 12
  // renewals past today, or past the start date if that is still to come.
  const end =
    ends.filter(Boolean).sort()[0] ||
    addPeriods(clock.day() > held.start_date ? clock.day() : held.start_date, period, AHEAD);
  const uses = creditUses(db, { client_membership_id: held.id }, is_class);
  const renewals = [];
  // A total of 0 lists nothing, while -1, which is unlimited, still goes through.
  for (let from = held.start_date; total && from < end;) {
    const { to } = renewalOn(held.start_date, period, from);
    const left_credits = membershipCredits(db, held, { is_class, date: from });
    // A renewal runs up to but not including its end, so the last day shown is one day earlier:
    // from 1 March to 1 April shows 31 March. The last renewal is cut at the membership's end if
    // it has one.
    renewals.push({
      renew_period_from: from,
      renew_period_to: toDay(addDays(fromText(to < end || !ends.some(Boolean) ? to : end), -1)),
      is_unlimited: flag(left_credits < 0),
      left_credits,
      available_credits: Math.max(0, total),
      used_events_f: uses
        .filter(({ event }) => from <= event.date && event.date < to)
        .map((use) => useText(db, use, held.client_id))
        .join('<br>'),
    });
    from = to;
  }
  return { is_unlimited_period: flag(!ends.some(Boolean)), renew_periods: renewals };
}
