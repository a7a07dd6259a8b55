/*
 * A client's running schedules and open suspensions are turned into the account data that the app
 * shows, in a different shape for each of two gateways. Both shapes draw on runningSchedules and
 * openSuspensions, so they agree on what is current. endSchedule is the part that changes records:
 * it shortens or cancels a schedule, and the end date it sets is then shown in place of the
 * computed one. Days are year-first strings, so comparing them as text compares the dates, and an
 * empty end means open-ended.
 */
import { format } from 'date-fns';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import type { RecurringPaymentRecord as Schedule } from '../../records/recurring-payments';
import { addPeriods, fromText } from '../dates';
import { escape, flag } from '../texts';
import { priceText } from './money';
import { cancelSchedule, periodsOf } from './periods';

export const dayBefore = (day: string) => addPeriods(day, '1', -1);

/**
 * An empty day stays empty, which leaves an open end blank instead of formatting an invalid date.
 */
const shown = (day: string) => day && format(fromText(day), 'dd MMM yyyy');
const frequencyOf = ({ term_period }: Schedule) =>
  RecurringPeriod.REPEAT_TYPES.find(({ id }) => id === term_period)?.rolloverTitle ?? '';
/**
 * The last day is the one before a further period would start: three monthly periods from 1 March
 * would continue on 1 June, so the term ends on 31 May.
 */
const lastDayOf = ({ unlimited, start_date, term_period, term_count }: Schedule) =>
  unlimited ? '' : dayBefore(addPeriods(start_date, term_period, term_count));

/** The one of a membership comes first: the app looks for it there. */
export const runningSchedules = (db: Db, client_id: string) =>
  db.recurring_payments
    .where({ client_id, state: 'running' })
    .sort((a, b) => Number(!a.client_membership_id) - Number(!b.client_membership_id));

/**
 * A suspension still counts on its last day. Its start isn't tested, so one that begins later is
 * included.
 */
export const openSuspensions = (db: Db, clock: Clock, client_id: string) =>
  db.debit_suspensions.where({ client_id }).filter(({ until }) => !until || until >= clock.day());

/** Nothing is collected after `lastDay`. */
export function endSchedule(db: Db, schedule: Schedule, lastDay: string): void {
  // A schedule that would start only after the last day has nothing to collect, so it is cancelled
  // as a whole.
  if (schedule.start_date > lastDay) return cancelSchedule(db, schedule);
  let count = 1;
  // Counts the periods that start on or before the last day. For a monthly schedule from 1 January
  // that ends on 15 March, the starts in January, February and March fit and April doesn't, so the
  // count is 3.
  while (addPeriods(schedule.start_date, schedule.term_period, count) <= lastDay) count++;
  // A fixed term with fewer periods ends sooner anyway and must not be lengthened.
  if (!schedule.unlimited && schedule.term_count < count) return;
  // The period that contains the last day stays; only those that begin later go.
  db.periods.remove(({ of_id, from }) => of_id === schedule.id && from > lastDay);
  Object.assign(schedule, { unlimited: 0, term_count: count, end_date: lastDay });
}

/**
 * Two rows become an object with the keys 1 and 2, and no rows an empty object.
 */
const keyedFromOne = <T>(rows: readonly T[]) => Object.fromEntries(rows.map((row, index) => [index + 1, row]));

export function debitsuccessAccount(db: Db, clock: Clock, client_id: string) {
  const schedules = runningSchedules(db, client_id);
  const suspensions = openSuspensions(db, clock, client_id);
  // The category stored with the account wins; without one, that of the first running schedule is
  // used.
  const category = db.payment_categories.get(
    db.ds_accounts.find({ client_id })?.category_id ?? schedules[0]?.category_id,
  );
  // Testing the first schedule is enough to know whether a membership is connected, because
  // runningSchedules puts those with one in front.
  return {
    payment_category_id: category?.id ?? '',
    payment_category_name: category?.name ?? '',
    has_membership_connected: flag(!!schedules[0]?.client_membership_id),
    ds_schedules: keyedFromOne(
      schedules.map((schedule) => {
        // A date set by endSchedule can fall inside a period, so it takes precedence over the end
        // computed from the term.
        const lastDay = schedule.end_date ?? lastDayOf(schedule);
        const minimalTerm = db.client_memberships.get(schedule.client_membership_id)?.minimal_term;
        return {
          ds_id: schedule.id,
          payment_frequency: frequencyOf(schedule),
          start_date: shown(schedule.start_date),
          end_date: shown(lastDay),
          installment: schedule.amount,
          is_active_today: flag(schedule.start_date <= clock.day() && (!lastDay || clock.day() <= lastDay)),
          has_connected_membership: flag(!!schedule.client_membership_id),
          membership_minimal_term: minimalTerm ? `${minimalTerm} payments` : '',
          membership_client_id: schedule.client_membership_id,
        };
      }),
    ),
    ds_suspensions: keyedFromOne(
      suspensions.map(({ id, from, until, fee }) => ({
        ds_id: id,
        start_date: shown(from),
        end_date: shown(until),
        installment: fee,
      })),
    ),
    ds_susp_notes: Object.fromEntries(suspensions.map(({ id, note }) => [id, note])),
  };
}

/** The account began with its first schedule, whose length is its minimum term. */
export function debitsuccessTerm(db: Db, client_id: string) {
  const first = db.recurring_payments.find({ client_id });
  // A schedule that is unlimited or was given an end date reports no term, only the start.
  const isFixed = first && !first.unlimited && !first.end_date;
  return { DateAccountStarted: first?.start_date, ...(isFixed && { Term: first.term_count, TermType: 'Payments' }) };
}

export function paysmartAccount(db: Db, clock: Clock, client_id: string) {
  const [suspension] = openSuspensions(db, clock, client_id);
  // Each schedule adds four pairs. flatMap removes just one level, so the pairs themselves stay
  // whole.
  const rows = runningSchedules(db, client_id).flatMap((schedule) => [
    ['Payment', escape(schedule.name)],
    [
      'Amount',
      `${priceText(db.businesses.get(schedule.business_id)!, schedule.amount)} ${frequencyOf(schedule).toLowerCase()}`,
    ],
    ['Start date', shown(schedule.start_date)],
    ['Next period', shown(periodsOf(db, schedule).find(({ from }) => from > clock.day())?.from ?? '')],
  ]);
  // The agreement row is added only if there is a schedule to agree to. Its value is markup, and
  // the schedule's name is escaped above.
  if (rows.length) rows.push(['agreement', 'The account holder has agreed to the <b>Direct Debit Request</b>.']);
  if (suspension)
    rows.push(['Suspended', `${shown(suspension.from)} to ${shown(suspension.until) || 'further notice'}`]);
  return {
    clientpay_paysmart_prepared_data: rows.map(([name, value]) => ({ name, value })),
    clientpay_paysmart_data: suspension
      ? { suspension_date: suspension.from, suspension_end_date: suspension.until }
      : {},
  };
}
