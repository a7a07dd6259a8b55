/*
 * For each business in METHODS, adds a client with the payment methods listed there and then five
 * recurring payments: one cancelled, one paused, one with a pause to come, one without an end and
 * one whose latest charge failed. The failed one is made by changing the period and the payment
 * that addSchedule has created for today.
 */
import { recordsOf } from '../../records/db';
import type { RecurringPaymentRecord } from '../../records/recurring-payments';
import { addSchedule, cancelSchedule } from '../../rules/payments/periods';
import { BaseSample, HASH } from '../base';
import { addNeighbour } from '../other-businesses';
import { ACH, BANK, CARD, Method } from '../payment-methods';

/** At each of these businesses, regular@ has recurring payments in every state. The first method is the default. */
const METHODS: Readonly<Record<string, readonly Method[]>> = {
  lakeside: [
    CARD,
    { ...CARD, brand: 'MasterCard', last_digits: '4444', exp_month: 7 },
    { ...ACH, need_stripe_js_verification: 1 },
  ],
  westgate: [{ ...BANK, gateway: 'gocardless', mandate_status: 'active' }],
  bridge: [CARD, { ...BANK, gateway: 'gocardless', mandate_status: 'active' }],
  dunes: [{ ...CARD, gateway: 'ezidebit' }],
};

export function addRecurringPaymentsSample({ all, clock }: BaseSample) {
  for (const [webaddr, methods] of Object.entries(METHODS)) {
    // The business has to exist already, as the lookup is not checked.
    const db = recordsOf(all, all.businesses.find({ webaddr })!.id);
    const { id: client_id } = addNeighbour(db, clock, HASH, 'regular', webaddr, ...methods);
    // Ten terms of seven days unless details say otherwise.
    const add = (name: string, days: number, amount: string, details: Partial<RecurringPaymentRecord> = {}) =>
      addSchedule(db, clock, {
        client_id,
        name,
        amount,
        start_date: clock.day(days),
        term_count: 10,
        term_period: '7',
        ...details,
      });

    cancelSchedule(db, add('Summer bootcamp', -17, '35.00'));
    // Paused since five days ago with no end date, whereas the towel service has a pause that
    // begins in four days and ends on day 18.
    add('Nutrition coaching', -17, '25.00', { pause_date_from: clock.day(-5) });
    add('Towel service', -10, '6.50', { pause_date_from: clock.day(4), pause_date_to: clock.day(18) });
    // Unlimited, so term_count is 0 in place of the default ten.
    add('Locker', -40, '15.00', { term_period: '30', term_count: 0, unlimited: 1 });

    // Its latest charge was declined today, and is tried again tomorrow.
    const training = add('Personal training', -14, '60.00');
    // A start on day -14 with seven-day terms puts the third period exactly on today. With a start
    // that is not a multiple of seven days ago, nothing would be found and the next line would
    // throw.
    const declined = db.periods.find({ of_id: training.id, from: clock.day() })!;
    Object.assign(declined, { state: 'failed', final_date_of_retry: clock.day(7) });
    // The payment points to its period by for_id. Both records are marked, so that period and
    // payment tell the same story.
    db.payments.find({ for_id: declined.id })!.status = 'failed';
  }
  return {};
}
