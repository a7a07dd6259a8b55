/*
 * Manages recurring direct debits and their suspensions for clients with an account at one of two
 * gateways. Handlers pass through `accountHolder`, which ties the request to a client who has that
 * gateway, before they change a schedule or suspension. Both gateways store suspensions through
 * `addSuspension`, where an empty end means an open one. Where one request code covers several
 * actions, `when` picks the handler by a field of the body.
 */
import { PaymentGateway as Gateway } from '#core/models/payments/payment-gateway';
import { parse } from 'date-fns';
import { ByTrainer, Refusal, Right, Room, trainer, when } from '../engine/action';
import type { PaymentGatewayId } from '../records/business';
import { addPeriods, dayFrom, toDay } from '../rules/dates';
import {
  dayBefore,
  debitsuccessAccount,
  endSchedule,
  openSuspensions,
  runningSchedules,
} from '../rules/payments/debit-accounts';
import { cents } from '../rules/payments/money';
import { addSchedule, cancelSchedule } from '../rules/payments/periods';
import { flag, int, money, text } from '../rules/texts';

const FINANCES: Right = ['FINANCES', 'CLIENTS_FINANCE'];

/**
 * Serves as lookup and guard at once: the id is returned only if the client has a payment method
 * at this gateway.
 */
function accountHolder({ db, body, clientFor }: ByTrainer, gateway: PaymentGatewayId): string {
  const client_id = clientFor(body.client_id).id;
  if (!db.payment_methods.find({ client_id, gateway })) throw new Refusal('This client has no direct-debit account');
  return client_id;
}

function futureDay({ clock }: ByTrainer, sent: unknown): string {
  const day = dayFrom(sent);
  // Today is refused as well. An empty day sorts before every other text and so fails the same
  // check.
  if (day <= clock.day()) throw new Refusal('The start date must be in the future');
  return day;
}

function addSuspension(
  { db }: ByTrainer,
  client_id: string,
  from: string,
  until: string,
  fee: unknown,
  frequency: unknown,
): void {
  if (until && until < from) throw new Refusal('A suspension must not end before it starts');
  const others = db.debit_suspensions.where({ client_id });
  // Two spans overlap when each starts no later than the other ends, and an empty end counts as
  // endless. End days are included: beside a suspension from the 10th to the 20th, a new one may
  // start on the 21st but not on the 20th.
  if (others.some((other) => (!other.until || from <= other.until) && (!until || other.from <= until))) {
    throw new Refusal('The account is already suspended in this time');
  }
  db.debit_suspensions.add({ client_id, from, until, fee: money(fee), fee_frequency: text(frequency), note: '' });
}

/**
 * The id must match together with the client, so a suspension of another client is not found.
 */
function suspensionOf(call: ByTrainer) {
  const suspension = call.db.debit_suspensions.find({
    id: text(call.body.ds_schedule_id),
    client_id: accountHolder(call, 'debitsuccess'),
  });
  if (!suspension) throw new Refusal('This suspension no longer exists');
  return suspension;
}

function suspendDebitsuccess(call: ByTrainer): void {
  const { db, body } = call;
  const [client_id, from] = [accountHolder(call, 'debitsuccess'), futureDay(call, body.effective_date)];
  // The first running schedule sets the length of a payment cycle, so without one there is nothing
  // to measure the suspension by.
  const period = runningSchedules(db, client_id)[0]?.term_period;
  if (!period) throw new Refusal('There is no recurring payment to suspend');
  const cycles = Math.min(int(body.NumberOfPaymentCycles), 1000);
  // The end day belongs to the suspension, hence the day before the next cycle: with monthly
  // periods, two cycles from 1 March reach 1 May and end on 30 April. Without the cycle mode the
  // end stays open.
  const until = flag(body.ds_suspension_cycle_mode) ? dayBefore(addPeriods(from, period, cycles)) : '';
  addSuspension(call, client_id, from, until, body.susp_fee, body.SuspensionFeeFrequency);
}

/** The new schedule takes over from the running ones. One that collects for a membership goes on. */
function addDebitsuccessSchedule(call: ByTrainer) {
  const { db, clock, body } = call;
  const [client_id, start_date] = [accountHolder(call, 'debitsuccess'), futureDay(call, body.MinimumEffectiveDate)];
  const amount = money(body.Installment);
  if (!cents(amount)) throw new Refusal('The amount must be above 0');
  const picked = parse(text(body.PreviousScheduleEndDatePicker), 'dd MMMM yyyy', clock.now());
  // Text that does not fit the format parses to an invalid date, whose time is NaN. The former
  // schedules then end on the day before the new one starts.
  const lastDay = Number.isNaN(picked.getTime()) ? dayBefore(start_date) : toDay(picked);
  // The running schedules are collected before the new one is added, so that it cannot be among
  // those ended below.
  const former = runningSchedules(db, client_id).filter(({ client_membership_id }) => !client_membership_id);
  const category_id = debitsuccessAccount(db, clock, client_id).payment_category_id;
  addSchedule(db, clock, {
    client_id,
    name: 'Recurring payment',
    start_date,
    amount,
    category_id,
    term_period: text(body.PaymentFrequency),
    term_count: 0,
    unlimited: 1,
  });
  for (const schedule of former) endSchedule(db, schedule, lastDay);
  return { success: { success: true } };
}

/** A client's account at DebitSuccess or Paysmart. */
export const directDebit: Room = {
  get: {
    [Gateway.DEBITSUCCESS_SUB_ACCOUNTS_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) =>
      db.ds_sub_accounts
        .where({ client_id: clientFor(body.client_id).id })
        .map(({ id, status, customer_data }) => ({ id, status, clientpay_debitsuccess_data: { customer_data } })),
    ),
  },

  set: {
    [Gateway.DEBITSUCCESS_PAYMENT_CATEGORY_REQUEST]: trainer(FINANCES, (call) => {
      const { db, body } = call;
      const [client_id, category_id] = [accountHolder(call, 'debitsuccess'), text(body.payment_category_id)];
      // The category is checked before the account row is replaced. An empty id is accepted and
      // leaves the account without a category.
      if (category_id && !db.payment_categories.get(category_id)) throw new Refusal('This category no longer exists');
      db.ds_accounts.remove({ client_id });
      db.ds_accounts.add({ client_id, category_id });
      // Running schedules carry their own category, so they have to be changed along with the
      // account.
      for (const schedule of runningSchedules(db, client_id)) schedule.category_id = category_id;
    }),
    [Gateway.DEBITSUCCESS_RECURRING_PAYMENT_REQUEST]: trainer(
      'MAKE_PAYMENT_ON_RECONCILE_FORM',
      addDebitsuccessSchedule,
    ),
    [Gateway.DEBITSUCCESS_RECURRING_SUSPEND_REQUEST]: trainer(FINANCES, (call) => {
      // The search runs within this client's running schedules, so the id of another client's
      // schedule finds nothing.
      const schedule = runningSchedules(call.db, accountHolder(call, 'debitsuccess')).find(
        ({ id }) => id === text(call.body.ds_schedule_id),
      );
      if (!schedule) throw new Refusal('This schedule is no longer running');
      cancelSchedule(call.db, schedule);
    }),
    [Gateway.MANAGE_DEBITSUCCESS_SUSPENSION_REQUEST]: [
      when({ mode: Gateway.ADD_ACTION }, trainer(FINANCES, suspendDebitsuccess)),
      when(
        { mode: 'save_note' },
        trainer(FINANCES, (call) => void (suspensionOf(call).note = text(call.body.note))),
      ),
      when(
        { mode: 'delete' },
        trainer(FINANCES, (call) => call.db.debit_suspensions.remove({ id: suspensionOf(call).id })),
      ),
    ],
    [Gateway.MANAGE_PAYSMART_SUSPENSION_REQUEST]: [
      when(
        { action: Gateway.ADD_ACTION },
        trainer(FINANCES, (call) => {
          const { body } = call;
          // The mark for an unlimited suspension wins over any end date sent with it. In the same
          // way a fee counts only when its own mark is set, and is 0 otherwise.
          const until = flag(body.is_unlimited_suspension) ? '' : dayFrom(body.suspension_end_date);
          const fee = flag(body.show_suspension_fee) ? body.suspension_fee : 0;
          addSuspension(
            call,
            accountHolder(call, 'paysmart'),
            futureDay(call, body.suspension_start_date),
            until,
            fee,
            body.suspension_fee_frequency,
          );
        }),
      ),
      when(
        { action: 'remove' },
        trainer(FINANCES, (call) => {
          // The request names no suspension, so the first open one of this client is removed.
          const [suspension] = openSuspensions(call.db, call.clock, accountHolder(call, 'paysmart'));
          if (!suspension) throw new Refusal('This payment is not suspended');
          call.db.debit_suspensions.remove({ id: suspension.id });
        }),
      ),
    ],
  },
};
