/*
 * Lays out the billing periods of memberships and recurring payments, charges them when they start
 * and collects the money from the stored method. A payable is either a membership or a schedule; a
 * schedule linked to a membership owns no periods but collects the membership's. layOutPeriods
 * creates the periods, settleDuePeriods moves each due one from an empty state to 'completed', and
 * collect then makes it 'paid' or 'failed'. catchUpPeriods runs all this for every payable and
 * afterwards ends the schedules that are done.
 */
import { format } from 'date-fns';
import { businessMidnight } from '#core/format/business-time';
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { BusinessRecord } from '../../records/business';
import type { ClientMembershipRecord, PeriodRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { RecurringPaymentRecord } from '../../records/recurring-payments';
import { addPeriods, fromText } from '../dates';
import { flag } from '../texts';
import { cents } from './money';
import { addCharge, recordPayment, takePayment } from './payments';
import { payTypeOf, storedMethod } from './stored-methods';

/** How many periods are created ahead for what has no end. */
const AHEAD = 12;
/**
 * Applies to fixed terms only; endless ones grow by AHEAD.
 */
const MOST_PERIODS = 1000;
const RETRY_DAYS = 7;

type Payable = ClientMembershipRecord | RecurringPaymentRecord;
type Schedule = RecurringPaymentRecord;

/**
 * Goes by the member's presence alone, so a schedule must never get a `membership_id`. The return
 * type is left to be inferred, because that is what lets callers read the membership's own fields;
 * declaring it boolean would lose this.
 */
const isMembership = (payable: Payable) => 'membership_id' in payable;
const isEndless = (payable: Payable) => (isMembership(payable) ? payable.unlimited_membership : payable.unlimited);

/** In order. A schedule that is linked to a membership has the membership's. */
export const periodsOf = (db: Db, payable: Payable): PeriodRecord[] =>
  db.periods
    .where({ of_id: (!isMembership(payable) && payable.client_membership_id) || payable.id })
    .sort((a, b) => a.from.localeCompare(b.from));

/** The running schedule that collects the periods of a membership, or is their owner itself. */
export const scheduleOf = (db: Db, of_id: string): Schedule | undefined =>
  db.recurring_payments.find(
    ({ id, client_membership_id, state }) => state === 'running' && (client_membership_id || id) === of_id,
  );

/**
 * The end day is no longer paused: from the 10th to the 15th covers the 10th to the 14th. Without
 * an end the pause stays open.
 */
export const isPausedOn = ({ pause_date_from: from, pause_date_to: to }: Payable, day: string): boolean =>
  !!from && from <= day && (!to || day < to);

/**
 * Unlike a pause, a suspension includes its last day, and it holds for all of the client's
 * schedules.
 */
const isSuspendedOn = (db: Db, { client_id }: Schedule, day: string): boolean =>
  db.debit_suspensions.where({ client_id }).some(({ from, until }) => from <= day && (!until || day <= until));

export function checkTerm(term_period: string, term_count: number, isEndlessTerm: boolean): void {
  // Written as a negated comparison below, so that a `term_period` which is not a number is
  // refused too.
  const isCount = isEndlessTerm || (term_count >= 1 && term_count <= MOST_PERIODS);
  if (!(Number(term_period) >= 1) || !isCount) throw new Refusal('Please enter a valid term');
}

/** Adds the periods that are missing at the end. Those that start on an `excluded` day are deleted from the outset. */
export function layOutPeriods(db: Db, clock: Clock, payable: Payable, excluded: readonly string[] = []): void {
  const { id: of_id, start_date, term_period, term_count } = payable;
  const known = periodsOf(db, payable);
  const today = clock.day();
  // Counts the running period as well, so an endless payable has 12 periods that end after today,
  // the current one among them.
  let ahead = known.filter(({ to }) => to > today).length;
  // Numbering goes on from the count of known periods. Deleted ones must therefore stay in the
  // records with their flag, or the next period would be laid over an existing one.
  for (let index = known.length; isEndless(payable) ? ahead < AHEAD : index < term_count; index++) {
    // Both ends are worked out from the start date, so each period ends on the day that the next
    // one starts.
    const [from, to] = [addPeriods(start_date, term_period, index), addPeriods(start_date, term_period, index + 1)];
    if (to > today) ahead++;
    db.periods.add({
      of_id,
      from,
      to,
      amount: isMembership(payable) ? payable.owing : payable.amount,
      state: '',
      skip_charge: 0,
      skip_credits: 0,
      deleted: flag(excluded.includes(from)),
      stop_failed_charges: 0,
      final_date_of_retry: '',
      last_try: '',
    });
  }
}

/** A schedule of its own gets its periods; what is due is collected at once. */
export function addSchedule(
  db: Db,
  clock: Clock,
  details: Pick<Schedule, 'client_id' | 'name' | 'start_date' | 'term_count' | 'term_period' | 'amount'> &
    Partial<Schedule>,
  excluded: readonly string[] = [],
): Schedule {
  checkTerm(details.term_period, details.term_count, !!details.unlimited);
  // Checked before anything is stored, so a refusal leaves no schedule behind.
  if (!storedMethod(db, details.client_id)) throw new Refusal('There is no card or bank account to pay with');
  const schedule = db.recurring_payments.add({
    unlimited: 0,
    category_id: '',
    state: 'running',
    pause_date_from: '',
    pause_date_to: '',
    client_membership_id: '',
    ...details,
  });
  // A linked schedule stops here: its periods belong to the membership and are settled with it.
  // Those already 'completed' are not collected afterwards.
  if (!schedule.client_membership_id) {
    layOutPeriods(db, clock, schedule, excluded);
    settleDuePeriods(db, clock, schedule);
  }
  return schedule;
}

/** From now on the membership's periods are paid with the stored method. */
export function linkSchedule(db: Db, clock: Clock, held: ClientMembershipRecord, category_id: string): Schedule {
  const { id: client_membership_id, client_id, start_date, term_count, term_period } = held;
  const terms = { start_date, term_count, term_period, unlimited: held.unlimited_membership, amount: held.owing };
  return addSchedule(db, clock, { ...terms, client_id, name: held.membership_name, category_id, client_membership_id });
}

/** Stops the collecting. A linked membership goes on, and its periods are only charged. */
export function cancelSchedule(db: Db, schedule: Schedule): void {
  schedule.state = 'cancelled';
  // Periods that have a state stay as history. For a linked schedule nothing matches, since its
  // periods carry the membership's id.
  db.periods.remove({ of_id: schedule.id, state: '' });
}

/** What the periods are charged for: memberships, and schedules of their own. */
const payablesOf = (db: Db): Payable[] => [
  ...db.client_memberships.where({ type: 'active', upfront_paid: 0 }),
  ...db.recurring_payments.where({ state: 'running', client_membership_id: '' }),
];

function isToCharge(payable: Payable, { from, state, deleted, skip_charge }: PeriodRecord): boolean {
  // A period that starts on the cancellation date itself is no longer charged.
  const end = isMembership(payable) ? payable.schedule_cancellation_date : '';
  return !state && !deleted && !skip_charge && !(end && from >= end);
}

/** The next period that costs the client something. */
export function nextCharge(db: Db, clock: Clock, client_id: string): PeriodRecord | undefined {
  const today = clock.day();
  // payablesOf leaves out linked schedules, so a period is not found twice, once through each
  // owner.
  return payablesOf(db)
    .filter((payable) => payable.client_id === client_id)
    .flatMap((payable) =>
      periodsOf(db, payable).filter(
        (period) =>
          period.from > today &&
          isToCharge(payable, period) &&
          !isPausedOn(payable, period.from) &&
          cents(period.amount) > 0,
      ),
    )
    .sort((a, b) => a.from.localeCompare(b.from))[0];
}

/** A membership's period is charged when it starts, and a schedule collects it. A declined one is tried once a day. */
export function settleDuePeriods(db: Db, clock: Clock, payable: Payable): void {
  const today = clock.day();
  const schedule = scheduleOf(db, payable.id);
  for (const period of periodsOf(db, payable).filter(({ from, deleted }) => from <= today && !deleted)) {
    if (period.state === 'failed') {
      // Tried at most once a day and up to the final day inclusive. After a failure on the 1st,
      // the final day is the 8th.
      const isRetried = !period.stop_failed_charges && period.last_try < today && today <= period.final_date_of_retry;
      if (schedule && isRetried) collect(db, clock, schedule, period);
      continue;
    }
    if (!isToCharge(payable, period)) continue;
    if (isPausedOn(payable, period.from)) {
      // Kept on the period, so that ending the pause does not charge it afterwards.
      period.skip_charge = 1;
      continue;
    }
    // Set before collecting, because collect takes a 'failed' state for a retry and replaces this
    // one with its own result.
    period.state = 'completed';
    if (isMembership(payable)) {
      // Only memberships leave a charge. When 49.00 is then collected, charge and payment cancel
      // out; when it is declined, the client owes 4900 cents, as failed payments do not count in
      // the balance.
      addCharge(db, payable.client_id, `${period.from} 00:00:00`, period.amount, payable.membership_name, period.id);
    }
    // A halted period stays 'completed' without a payment and is not collected once the halt is
    // over. For a membership the charge remains on the account.
    const isHalted = !schedule || isPausedOn(schedule, period.from) || isSuspendedOn(db, schedule, period.from);
    if (!isHalted && cents(period.amount)) collect(db, clock, schedule, period);
  }
}

const paymentFor = ({ client_id, category_id, name }: Schedule, { amount, id }: PeriodRecord) => ({
  client_id,
  category_id,
  amount,
  notes: name,
  for_id: id,
});

/** The first failure is kept as a failed payment and starts the week of retries. */
function collect(db: Db, clock: Clock, schedule: Schedule, period: PeriodRecord): void {
  const isRetry = period.state === 'failed';
  // The first attempt is dated to the start of the period, even if it is settled later. A retry
  // passes no date and keeps what newPayment sets.
  const payment = { ...paymentFor(schedule, period), ...(!isRetry && { date: `${period.from} 00:00:00` }) };
  // Noted before the attempt, so that a declined one counts as today's try.
  period.last_try = clock.day();
  try {
    takePayment(db, clock, payment);
    period.state = 'paid';
  } catch (reason) {
    if (!(reason instanceof Refusal)) throw reason;
    // The period stays 'failed' with its old final date, so retries do not extend the week.
    if (isRetry) return;
    const method = storedMethod(db, schedule.client_id);
    // The status keeps this out of the balance and stops recordPayment from mailing a receipt. The
    // type is empty when the method is gone.
    recordPayment(db, clock, { ...payment, type: method ? payTypeOf(method) : '', status: 'failed' });
    Object.assign(period, { state: 'failed', final_date_of_retry: clock.day(RETRY_DAYS) });
  }
}

/** A retry by hand, which tells why it fails. */
export function retryPeriod(db: Db, clock: Clock, period: PeriodRecord): void {
  const schedule = scheduleOf(db, period.of_id);
  if (!schedule) throw new Refusal('The recurring payment of this period has ended');
  // A refusal goes straight to the caller and leaves the period as it was, since the state is set
  // only after the payment succeeds.
  takePayment(db, clock, paymentFor(schedule, period));
  period.state = 'paid';
}

export function catchUpPeriods(db: Db, clock: Clock): void {
  for (const payable of payablesOf(db)) {
    // Fixed terms got all their periods at the start, so only endless ones are topped up.
    if (isEndless(payable)) layOutPeriods(db, clock, payable);
    settleDuePeriods(db, clock, payable);
  }
  // Comes after the settling, so that a period which has just failed keeps its schedule running.
  for (const schedule of db.recurring_payments.where({ state: 'running' })) {
    // A failed period stays open even when its week of retries is over, because retryPeriod needs
    // a running schedule. Without one, a schedule whose last period ends today is finished.
    const isOpen = ({ to, state, deleted }: PeriodRecord) => to > clock.day() || (state === 'failed' && !deleted);
    if (db.client_memberships.get(schedule.client_membership_id)?.type === 'cancelled') cancelSchedule(db, schedule);
    else if (!periodsOf(db, schedule).some(isOpen)) schedule.state = 'finished';
  }
}

/** The periods as they travel, keyed by position from 1. */
export function periodAnswers(db: Db, { timezone }: BusinessRecord, payable: Payable) {
  const periods = periodsOf(db, payable);
  // All periods share one owner, so the first one is enough to look up the schedule, for a
  // membership and for a linked schedule alike.
  const isCollected = !!periods[0] && !!scheduleOf(db, periods[0].of_id);
  // The state becomes a set of flags, of which at most one is 1. A period without a state reads as
  // paused when it lies in a pause or has `skip_charge` without being deleted, so it still does
  // after the pause has ended.
  const answers = periods.map(({ id, from, to, amount, state, final_date_of_retry: last, ...period }) => ({
    id,
    membership_owing_id: id,
    from: businessMidnight(from, timezone),
    to: businessMidnight(to, timezone),
    amount,
    payment_amount: amount,
    susp_fee: period.susp_fee ?? '0.00',
    ...Object.fromEntries(
      ['completed', 'paid', 'pending', 'submited', 'failed'].map((name) => [name, flag(state === name)]),
    ),
    deleted: period.deleted,
    skip_charge: period.skip_charge,
    skip_credits: period.skip_credits,
    is_skipped_period: flag(state === 'failed' && !!period.deleted),
    is_paused_period: flag(!state && (isPausedOn(payable, from) || (!!period.skip_charge && !period.deleted))),
    recurring_item_paid: flag(state === 'paid'),
    disable_retry: flag(state === 'failed' && !isCollected),
    stop_failed_charges: period.stop_failed_charges,
    final_date_of_retry: state === 'failed' && last ? format(fromText(last), 'dd MMM yyyy') : '',
    membership_is_not_editable: flag(isMembership(payable) && payable.type !== 'active'),
  }));
  // Positions follow the start dates, and deleted periods take up a number too.
  return Object.fromEntries(answers.map((answer, index) => [index + 1, answer]));
}
