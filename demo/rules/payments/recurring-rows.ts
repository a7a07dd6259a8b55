/*
 * Turns a recurring payment schedule into the row that a list shows, with its state, pause and
 * periods already put into words. The pause is read from the linked membership if there is one,
 * otherwise from the schedule itself. The dates derived from it feed the note in the name, the
 * action flags and the pause texts, so these agree with each other.
 */
import { format } from 'date-fns';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import type { Clock } from '../../engine/clock';
import type { BusinessRecord } from '../../records/business';
import type { Db } from '../../records/db';
import type { RecurringPaymentRecord } from '../../records/recurring-payments';
import { addPeriods, fromText } from '../dates';
import { escape, flag } from '../texts';
import { priceText } from './money';
import { isPausedOn, periodAnswers, periodsOf } from './periods';

const FAILED_ICON = ' <i class="glyphicon glyphicon-exclamation-sign"></i>';

export const longDay = (day: string) => format(fromText(day), 'dd MMMM, yyyy');
/**
 * Turns an exclusive end into the last day included: "2024-03-10" gives "2024-03-09".
 */
export const dayBefore = (day: string) => addPeriods(day, RecurringPeriod.DAY_NUM_TYPE, -1);

/** A schedule as the list has it: its state is worded inside `name`. A linked one pauses with its membership. */
export function recurringRow(db: Db, clock: Clock, business: BusinessRecord, schedule: RecurringPaymentRecord) {
  const { id, state, term_count, term_period, unlimited, category_id } = schedule;
  const isRunning = state === 'running';
  const membership = db.client_memberships.get(schedule.client_membership_id);
  const pausing = membership ?? schedule;
  const isPaused = isRunning && isPausedOn(pausing, clock.day());
  // Days compare as text, which works for "yyyy-MM-dd"; an empty start is never ahead.
  const isPauseAhead = isRunning && pausing.pause_date_from > clock.day();
  // `pause_date_to` is the first day after the pause, so the day before it is shown. It is empty
  // for a pause without an end, and `lastDay` then stays empty too.
  const lastDay = pausing.pause_date_to && longDay(dayBefore(pausing.pause_date_to));
  const range = isPaused || isPauseAhead ? longDay(pausing.pause_date_from) + (lastDay && ` to ${lastDay}`) : '';
  // A failed period that was deleted no longer marks the schedule.
  const hasFailed = periodsOf(db, schedule).some((period) => period.state === 'failed' && !period.deleted);
  const linked = membership && `linked to membership${isPaused ? ', paused' : ''}`;
  // A running schedule without a membership has no note, and the name then gets no second line.
  const note = isRunning ? linked : `(${state})`;
  const period = RecurringPeriod.REPEAT_TYPES.find((type) => type.id === term_period);
  return {
    id,
    category_id,
    name: `<span>${escape(schedule.name)}${hasFailed ? FAILED_ICON : ''}${note ? `<br>${note}` : ''}</span>`,
    date: longDay(schedule.start_date),
    amount: priceText(business, schedule.amount),
    term: unlimited ? period?.rolloverTitle : `${term_count} ${period?.durationTitle}`,
    status: isRunning ? 'edit' : '',
    actions: {
      mode: isRunning ? (membership ? '' : 'cancel') : 'delete',
      is_active: flag(isRunning),
      is_paused: flag(isPaused && !membership),
      future_pause: flag(isPauseAhead && !membership),
    },
    pause_info_params: {
      paused_until: isPaused ? `paused (until ${lastDay || 'resumed'})` : '',
      will_be_paused: isPauseAhead ? `will be paused from ${range}` : '',
      modal_already_paused: range,
    },
    recurring_payments_list: periodAnswers(db, business, schedule),
  };
}
