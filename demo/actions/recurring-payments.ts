/*
 * Manages recurring payments: creating schedules, changing their amount or category, pausing,
 * resuming, cancelling and deleting them, and editing single periods. A schedule must be running
 * to be changed, and must be cancelled before it can be deleted. Pausing, resuming and cancelling
 * are refused for schedules linked to a membership, but the amount and category can be changed for
 * those as well. Periods can be edited as long as their state is empty.
 */
import { businessTime } from '#core/format/business-time';
import { Client } from '#core/models/clients/client';
import { ByTrainer, client, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import type { Body } from '../engine/action';
import type { RecurringPaymentRecord } from '../records/recurring-payments';
import { dayFrom, toDay } from '../rules/dates';
import { cents } from '../rules/payments/money';
import { addSchedule, cancelSchedule, periodsOf, scheduleOf } from '../rules/payments/periods';
import { dayBefore, longDay, recurringRow } from '../rules/payments/recurring-rows';
import { sliceOf } from '../rules/payments/statements';
import { flag, idOrNone, idsFrom, int, money, text } from '../rules/texts';

const RIGHT = 'MAKE_PAYMENT_ON_RECONCILE_FORM';

/**
 * An unknown id is refused with the same words as a schedule that has ended.
 */
function running({ db }: ByTrainer, id: unknown): RecurringPaymentRecord {
  const schedule = db.recurring_payments.get(id);
  if (schedule?.state !== 'running') throw new Refusal('This recurring payment has ended');
  return schedule;
}

function unlinked(call: ByTrainer): RecurringPaymentRecord {
  const schedule = running(call, call.body.id);
  if (schedule.client_membership_id) throw new Refusal('Please change the membership that this payment is linked to');
  return schedule;
}

/**
 * Only a period with an empty state that belongs to a recurring payment passes. Deleted ones pass
 * as well, which the request to resume a period depends on.
 */
function openPeriod({ db, body }: ByTrainer) {
  const period = db.periods.get(body.id);
  if (!period || period.state || !scheduleOf(db, period.of_id))
    throw new Refusal('This period can no longer be changed');
  return period;
}

/**
 * Zero and negative amounts are both refused, as the amount is to be collected again and again.
 */
function amountFrom(value: unknown): string {
  const amount = money(value);
  if (cents(amount) <= 0) throw new Refusal('Please enter an amount above 0');
  return amount;
}

/**
 * No category is a valid choice and comes back as an empty id. Only an id that is given has to
 * exist.
 */
function categoryFrom({ db }: ByTrainer, value: unknown): string {
  const id = idOrNone(value);
  if (id && !db.payment_categories.get(id)) throw new Refusal('No such payment category');
  return id;
}

/** The choices for the first day of a pause, and for the first day after it, by date. */
function pauseChoices({ db, clock }: ByTrainer, schedule: RecurringPaymentRecord) {
  // The day in `to` is the first one after the period. For a period from the 1st to the 8th, the
  // end choice has the 8th as its key and the 7th as its label. If today is the 3rd, that period
  // offers an end but no start, because it has already begun.
  const periods = periodsOf(db, schedule).filter(({ to }) => to > clock.day());
  const ahead = periods.filter(({ from }) => from > clock.day());
  return {
    periods_dates_from: Object.fromEntries(ahead.map(({ from }) => [from, longDay(from)])),
    periods_dates_to: Object.fromEntries(periods.map(({ to }) => [to, longDay(dayBefore(to))])),
  };
}

/** The periods that a pause has passed over stay uncharged, and show as skipped. */
function setPause({ db }: ByTrainer, schedule: RecurringPaymentRecord, from: string, to: string): void {
  // Runs before the dates are replaced, so periods passed over by the former pause are marked
  // first. Otherwise a new pause or a resumption would leave them without that mark.
  for (const period of periodsOf(db, schedule)) if (period.skip_charge) period.deleted = 1;
  // Two empty dates mean no pause; a start with an empty end means a pause without a set end.
  Object.assign(schedule, { pause_date_from: from, pause_date_to: to });
}

/**
 * Ties a change to one value of mode. Several changes are plain assignments, and void keeps their
 * value from becoming the answer.
 */
const manage = (mode: string, change: (call: ByTrainer) => void) =>
  when(
    { mode },
    trainer(RIGHT, (call) => void change(call)),
  );

export const recurringPayments: Room = {
  get: {
    [Client.RECURRING_PAYMENTS_REQUEST]: trainerOrClient(
      'CLIENTS_FINANCE',
      ({ db, clock, business, body, clientFor }) => {
        // Reversed before slicing, so the schedules stored last come first.
        const schedules = db.recurring_payments.where({ client_id: clientFor(body.cid).id }).reverse();
        return sliceOf(schedules, body).map((schedule) => recurringRow(db, clock, business, schedule));
      },
    ),
    client_recurring_payments: client(({ db, user }) =>
      db.recurring_payments.where({ client_id: user.id }).map((schedule) => ({
        id: schedule.id,
        name: schedule.name,
        payment_start_date: `${schedule.start_date} 00:00:00`,
        payment_term_period: Number(schedule.term_period),
        payment_amount: schedule.amount,
        term_count: schedule.term_count,
        status: schedule.state,
      })),
    ),
    [Client.PAYMENT_PERIODS_DATES_REQUEST]: trainer((call) =>
      pauseChoices(call, running(call, call.body.rec_payment_id)),
    ),
  },

  set: {
    [Client.RECURRING_PAYMENT_REQUEST]: trainer(RIGHT, (call) => {
      const { db, clock, business, body, clientFor } = call;
      const data = (body.recurring_data ?? {}) as Body;
      const [name, start_date] = [text(data.name), dayFrom(data.payment_start_date)];
      // A start today is allowed, one in the past is not.
      if (!name || start_date < clock.day()) throw new Refusal('Please enter a name, and a start date from today on');
      // A key has the form "start-end". Only the part before the dash counts: it is read as a time
      // and turned into a day in the business's time zone, so the zone can decide which day is
      // left out.
      const excluded = idsFrom(body.recurring_excluded_timeframes).map((key) =>
        toDay(businessTime(int(key.split('-')[0]), business.timezone)),
      );
      const details = {
        client_id: clientFor(body.client_id).id,
        name,
        start_date,
        term_count: int(data.payment_term_count),
        term_period: text(data.payment_term_period),
        unlimited: flag(data.unlimited_payment),
        amount: amountFrom(data.payment_amount),
        category_id: categoryFrom(call, data.payment_category_id),
      };
      return { success: addSchedule(db, clock, details, excluded).id };
    }),
    [Client.RECURRING_PAYMENT_AMOUNT_REQUEST]: trainer(RIGHT, (call) => {
      // Both are checked before the first write, so a bad amount changes nothing.
      const [schedule, amount] = [running(call, call.body.id), amountFrom(call.body.payment_amount)];
      schedule.amount = amount;
      const membership = call.db.client_memberships.get(schedule.client_membership_id);
      // A linked membership has to carry the same amount, or the two would disagree about what is
      // owed.
      if (membership) membership.owing = amount;
      // Periods that already have a state keep the amount they were handled with; only the open
      // ones take the new one.
      for (const period of periodsOf(call.db, schedule)) if (!period.state) period.amount = amount;
    }),
    [Client.RECURRING_PAYMENT_CATEGORY_REQUEST]: trainer(RIGHT, (call) => {
      running(call, call.body.id).category_id = categoryFrom(call, call.body.payment_category_id);
    }),

    [Client.MANAGE_RECURRING_PAYMENT_REQUEST]: [
      manage(Client.MANAGE_CANCEL_RECURRING, (call) => cancelSchedule(call.db, unlinked(call))),
      manage(Client.MANAGE_RESUME_RECURRING, (call) => setPause(call, unlinked(call), '', '')),
      manage(Client.MANAGE_PAUSE_RECURRING, (call) => {
        const [schedule, today] = [unlinked(call), call.clock.day()];
        // Without chosen dates the pause begins today and lasts until someone resumes the payment.
        if (!flag(call.body.set_pause_dates)) return setPause(call, schedule, today, '');
        const [from, to] = [text(call.body.pause_from_id), text(call.body.pause_to_id)];
        // The choices are worked out afresh, so dates that were offered earlier but have since
        // passed are refused.
        const { periods_dates_from: starts, periods_dates_to: ends } = pauseChoices(call, schedule);
        const start = from === 'today' ? today : starts[from] && from;
        // The start is today or the first day of a coming period, and the end must be on offer and
        // later. With a start on the 8th, an end on the 8th is refused, as the pause would cover
        // no day.
        if (!start || !ends[to] || to <= start) throw new Refusal('Please choose the dates of the pause');
        setPause(call, schedule, start, to);
      }),
      manage(Client.MANAGE_DELETE_RECURRING, ({ db, body }) => {
        const schedule = db.recurring_payments.get(body.id);
        // A running schedule has to be cancelled first, which leaves the ending to cancelSchedule.
        if (!schedule || schedule.state === 'running') throw new Refusal('Please cancel this recurring payment first');
        // The periods go together with the schedule, as they refer to it through of_id and would
        // otherwise be left without an owner.
        db.periods.remove({ of_id: schedule.id });
        db.recurring_payments.remove({ id: schedule.id });
      }),
    ],

    [Client.RECURRING_PAYMENT_LIST_REQUEST]: [
      manage(Client.MANAGE_SAVE_PAYMENT_PERIOD, (call) => (openPeriod(call).amount = money(call.body.new_price))),
      manage(Client.MANAGE_DELETE_PAYMENT_PERIOD, (call) => (openPeriod(call).deleted = 1)),
      manage(Client.MANAGE_RESUME_PAYMENT_PERIOD, (call) => {
        const period = openPeriod(call);
        // A period that begins today counts as begun and can no longer be brought back.
        if (period.from <= call.clock.day()) throw new Refusal('This period has already begun');
        // skip_charge has to be cleared along with deleted: setPause marks periods that still have
        // it as deleted, so the next pause would undo the resumption.
        Object.assign(period, { deleted: 0, skip_credits: 0, skip_charge: 0 });
      }),
    ],
  },
};
