/*
 * A card or bank account is saved for one of two gateways, together with what it is to pay for: a
 * purchase, a schedule or a membership. The input is read and checked first, then storeMethod
 * saves the method and runs the payment step as a callback. That order lets a purchase use the new
 * method, and a refusal in the callback brings the former methods back. Code that may refuse
 * because of the payment therefore belongs inside the callback.
 */
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Body, ByClient, ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import { sellMembership, sellPackage, sellProduct, STORED } from '../services/sales';
import { startOfPurchase } from '../services/store';
import { flag, int, money, text } from '../texts';
import { bankFrom, cardFrom, storeMethod } from './capture';
import { DEBITSUCCESS_FORM } from './payment-methods';
import { addSchedule, cancelSchedule, linkSchedule, scheduleOf } from './periods';

type Caller = ByTrainer | ByClient;

/**
 * Anything but an object becomes an empty one, so a missing part of the request leads to a refusal
 * further on and not to a type error.
 */
const record = (value: unknown): Body => (value && typeof value === 'object' ? (value as Body) : {});

export function saveDebitsuccess(call: Caller): void {
  const { db, clock, body } = call;
  const client_id = call.clientFor(body.client_id).id;
  const method = body.mode === PaymentGateway.CREDIT_CARD ? cardFrom(call, body) : bankFrom(body);
  // The keys of the form's default fields serve as the list of required billing fields.
  const billing = billingFrom(body, Object.keys(DEBITSUCCESS_FORM.debitsuccess_default_extra_client_fields));
  storeMethod(call, client_id, 'debitsuccess', { ...method, billing }, () => {
    // The first of the three that the request names is carried out and the rest are ignored. If it
    // names none, just the method is saved.
    if (body.store_membership_id) buyWithStoredMethod(call, body.store_membership_id, body.store_membership_start_date);
    else if (body.payment_start_date) schedulePayment(call, client_id, 'Recurring payment', body);
    else if (body.membership_client_id) {
      // The search includes the client's id, so a membership held by someone else is not found.
      const held = db.client_memberships.find({ id: text(body.membership_client_id), client_id });
      if (!held) throw new Refusal('Membership not found');
      // A membership that already has a schedule keeps it; a second one would collect twice.
      if (!scheduleOf(db, held.id)) linkSchedule(db, clock, held, '');
    }
  });
}

export function savePaysmart(call: Caller): void {
  const { db, body } = call;
  const client_id = call.clientFor(body.client_id).id;
  const [details, payment] = [record(body.paydetails), record(body.recpayment)];
  if (!flag(record(body.authorisation).accept_onditions)) throw new Refusal('Please accept the conditions');
  // The presence of the key decides, even if its value is empty: such a request is read as a card
  // and refused as one.
  const method = 'ccnumber' in details ? cardFrom(call, details) : bankFrom(details);
  const billing = billingFrom(record(body.extra), [
    'Address',
    'Suburb',
    'State',
    'PostCode',
    'Mobile',
    'Birthday',
    'birthday_year',
  ]);
  // The old schedules are collected before the callback adds a new one, which would otherwise be
  // in this list and be cancelled with them.
  const replaced = flag(body.update_mode) ? db.recurring_payments.where({ client_id, state: 'running' }) : [];
  storeMethod(call, client_id, 'paysmart', { ...method, billing }, () => {
    if (body.store_membership_id)
      buyWithStoredMethod(call, body.store_membership_id, body.start_date, body.discount_id);
    else schedulePayment(call, client_id, text(payment.payment_name), payment);
  });
  // This runs only once storeMethod has succeeded. A refusal throws before it, and the old
  // schedules go on.
  for (const schedule of replaced) cancelSchedule(db, schedule);
}

/** At these gateways the store sends no purchase of its own. The price is the catalogue's, whatever was sent. */
export function buyWithStoredMethod(call: Caller, id: unknown, startDate?: unknown, discountId?: unknown): void {
  const { db, clock } = call;
  if (!call.isClient) throw new Refusal(NO_PERMISSION);
  // The buyer is the signed-in client, not an id from the request.
  const sale = { client_id: call.user.id, pay: STORED, discount_id: text(discountId) };
  // The id is looked up in three tables, and a membership wins over a package and a package over a
  // product.
  const [membership, bundle, product] = [db.memberships.get(id), db.packages.get(id), db.products.get(id)];
  if (membership)
    sellMembership(db, clock, sale, membership, { start_date: startOfPurchase(db, clock, membership, startDate) });
  else if (bundle) sellPackage(db, clock, sale, bundle);
  else if (product) sellProduct(db, clock, sale, product);
  else throw new Refusal('This item is no longer available');
}

/** Every running direct debit has its contract; the newest comes first. */
export const contractsOf = (db: Db, client_id: string) =>
  db.recurring_payments.where({ client_id, state: 'running' }).reverse();

function schedulePayment({ db, clock, isClient, may }: Caller, client_id: string, name: string, sent: Body): void {
  // Clients are turned away here, whatever they sent, and a trainer needs the permission. As this
  // runs inside the callback, the refusal also undoes the stored method.
  if (isClient || !may('MAKE_PAYMENT_ON_RECONCILE_FORM')) throw new Refusal(NO_PERMISSION);
  const start_date = text(sent.payment_start_date);
  // Today is allowed. An empty date sorts before any day, so it is refused as well.
  if (start_date < clock.day()) throw new Refusal('The start date must not be in the past');
  addSchedule(db, clock, {
    client_id,
    name,
    start_date,
    term_count: int(sent.payment_term_count),
    term_period: text(sent.payment_term_period),
    unlimited: flag(sent.unlimited_payment),
    amount: money(sent.payment_amount),
  });
}

function billingFrom(sent: Body, keys: readonly string[]): Record<string, string> {
  // The refusal names the first empty field in the order of the keys. Fields outside the list are
  // not kept.
  const lacking = keys.find((key) => !text(sent[key]));
  if (lacking) throw new Refusal(`The billing address lacks: ${lacking}`);
  return Object.fromEntries(keys.map((key) => [key, text(sent[key])]));
}
