/*
 * Settles the bookings of an event and builds the answers shown before and after that work. A
 * single client goes through `reconcile`, which turns the request into means with `meansFrom` and
 * passes them to `settle`; `finish` does the rest of the event at once and takes its means from
 * `costOf`. The titles that announce finishing use `costOf` too, so a change there reaches both.
 * The bookings carry the shared state: `is_reconciled` takes one out of those left, and
 * `unreconcile` puts it back. Balances count debt as positive, so credit is read with the sign
 * turned.
 */
import { ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { EventClientRecord, EventRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import type { ClientRecord } from '../../records/people';
import { creditFrom, firstCredit } from './event-clients';
import { bookingsOf, isLateCancelled } from './events';
import { clientMembershipAnswer, clientPackageAnswer, holdingChoices } from '../services/holdings';
import { sendMail } from '../messaging/mails';
import { balanceOf, cents, fromCents, priceText, sum } from '../payments/money';
import { MANUAL_TYPES, paymentTypes } from '../payments/payment-methods';
import { fullName } from '../accounts/people';
import { chargedFor, isSettled, Means, ownPayments, priceOf, reverse, settle } from '../payments/settlement';
import { chargeStoredMethod, payTypeOf, storedMethod } from '../payments/stored-methods';
import { escape, flag, money, text } from '../texts';

/**
 * `reconcile` refuses any other spelling, and `finish` writes two of these values itself.
 */
export const ATTENDANCE = ['attended', 'cancelled', 'no show'];

/**
 * Both parts must hold: the client made the booking and has paid for it. `reconcile` then keeps
 * that payment instead of settling again.
 */
const isPaidByClient = ({ booked_by_client, paid_by }: EventClientRecord) =>
  !!booked_by_client && (paid_by === 'payment' || paid_by === 'incredit');

/** A client on the reconcile page, with all that it could be reconciled with. */
export function reconcileClientAnswer(call: ByTrainer, event: EventRecord, booking: EventClientRecord) {
  const { db, business, sees } = call;
  const client = db.clients.get(booking.client_id)!;
  const isShown = sees(client);
  const charged = chargedFor(db, booking);
  // A reconciled booking shows what it was charged, even if that is 0. One that is neither
  // reconciled nor charged shows the price of the event as a proposal.
  const isCharged = booking.is_reconciled || cents(charged) > 0;
  // In cents: a balance of -2500 is a credit of 2500 and goes out as `client_balance` 25. It stays
  // 0 for a client whom the caller does not see.
  const credit = isShown ? -balanceOf(db, client.id) : 0;
  return {
    id: client.id,
    client_id: client.id,
    event_id: event.id,
    event_client_id: booking.id,
    firstlast: fullName(client),
    photo_filename: client.photo,
    color: client.color,
    charged: isCharged ? charged : priceOf(event),
    client_balance: credit / 100,
    in_credit: creditBesides(booking, charged, credit),
    is_booked: booking.booked_by_client,
    booked_paid: isPaidByClient(booking) ? 1 : 0,
    client_package_id: booking.client_package_id,
    membership_owing_id: booking.client_membership_id,
    ...choicesOf(db, event, booking),
    checkin_attendance: booking.checkin_attendance,
    attendance: booking.attendance,
    is_reconciled: booking.is_reconciled,
    reconcile_header_text: isLateCancelled(booking) ? 'Cancelled too late' : '',
    ...storedMethodOf(call, client, isShown),
    client_payment_types: Object.fromEntries(paymentTypes(business).map(({ value, title }) => [value, title])),
    parent_family_account_id: client.parent_family_account_id,
    client_email: isShown ? client.email : '',
    email_receipt: 0,
    trainers_enable_reconcile_strict_credits: business.settings.strict_balance_for_trainers,
  };
}

/** A booking that was paid from the client's credit says how much of it; an online payment took none. */
function creditBesides({ paid_by }: EventClientRecord, charged: string, credit: number): string {
  if (paid_by === 'incredit') return charged;
  // Other bookings show the whole credit of the client, or an empty text when there is none.
  return paid_by !== 'payment' && credit > 0 ? fromCents(credit) : '';
}

function choicesOf(db: Db, event: EventRecord, booking: EventClientRecord) {
  const { packages, memberships } = holdingChoices(db, booking.client_id, event, booking);
  // An empty list becomes null, not an empty object.
  const keyed = <T extends { id: string }>(rows: T[]) =>
    rows.length ? Object.fromEntries(rows.map((row) => [row.id, row])) : null;
  return {
    packages: keyed(packages.map((held) => clientPackageAnswer(db, held))),
    memberships: keyed(memberships.map((held) => clientMembershipAnswer(db, held, event.date))),
  };
}

function storedMethodOf({ db, business }: ByTrainer, { id }: ClientRecord, isShown: boolean) {
  // Without `isShown` no method is looked up, so the texts stay empty and `no_clientpay` is 1
  // wherever the business has a payment gateway.
  const method = isShown ? storedMethod(db, id) : undefined;
  const kind = method?.kind === 'card' ? 'card' : 'bank account';
  return {
    clientpay_type: method ? payTypeOf(method) : '',
    clientpay_text: method ? `Pay with the stored ${kind} ending ${method.last_digits}` : '',
    clientpay_text_type: method ? kind : '',
    no_clientpay: business.payment_gateway && !method ? 1 : 0,
    need_stripe_js_verification: db.payment_methods.find({ client_id: id, need_stripe_js_verification: 1 }) ? 1 : 0,
  };
}

/** One client once: attendance, and what it costs. */
export function reconcile(call: ByTrainer, event: EventRecord, booking: EventClientRecord): void {
  const { db, clock, body } = call;
  checkStarted(call, event);
  if (booking.is_reconciled) throw new Refusal('This client is already reconciled');
  const attendance = text(body.reconcile_attendance);
  if (!ATTENDANCE.includes(attendance)) throw new Refusal('Choose an attendance');
  // A place that the client has paid for keeps its settlement unless `nocharge` is sent.
  if (flag(body.nocharge) || !isPaidByClient(booking)) {
    // Worked out before `reverse`, so that a refusal in `meansFrom` leaves the earlier settlement
    // standing.
    const means = meansFrom(call, event, booking);
    reverse(db, booking);
    settle(db, clock, booking, means);
  }
  Object.assign(booking, { attendance, is_reconciled: 1 });
  // Empty notes leave the present ones alone. They belong to the event, so a note sent with a
  // later client replaces the one before.
  if (text(body.reconcile_private_notes)) event.reconcile_private_notes = text(body.reconcile_private_notes);
}

function checkStarted({ clock }: ByTrainer, event: EventRecord): void {
  // An event that starts at this very moment passes.
  if (event.date > clock.time()) throw new Refusal('This event has not started yet');
}

function meansFrom(call: ByTrainer, event: EventRecord, booking: EventClientRecord): Means {
  const { db, body } = call;
  const isFree = flag(body.nocharge);
  // `nocharge` comes first: no credit is looked up, and the charge below is 0.00.
  const credit = isFree ? undefined : creditFrom(db, event, booking, body);
  if (credit) return credit;
  const amount = isFree ? '0.00' : money(body.amount);
  // Charge and payment are two amounts: a place may cost 20.00 while the client pays 50.00 now.
  // With a new payment the debt check below is not reached.
  if (flag(body['new-payment'])) return { by: 'payment', amount, payment: paymentFrom(call, booking) };
  if (isShortOf(call, booking, amount)) throw new Refusal('This client does not have enough credit');
  return { by: '', amount };
}

function paymentFrom({ db, business, clock, body, may }: ByTrainer, { client_id }: EventClientRecord) {
  if (!may('MAKE_PAYMENT_ON_RECONCILE_FORM')) throw new Refusal(NO_PERMISSION);
  const type = text(body.type);
  const amount = money(body.payment_amount);
  if (cents(amount) <= 0) throw new Refusal('Please enter the paid amount');
  if (!paymentTypes(business).some(({ value }) => value === type)) throw new Refusal('Please choose a payment type');
  // Types that are not manual draw on the stored method. This follows the checks of permission,
  // amount and type, so none of those refusals can come after a charge.
  if (!(type in MANUAL_TYPES)) chargeStoredMethod(db, client_id);
  const email_receipt = flag(body.email_receipt);
  // Empty without a wish for a receipt or without an email, and then no mail goes out.
  const receiver = email_receipt && db.clients.get(client_id)!.email;
  if (receiver) sendMail(db, clock, receiver, 'Receipt', `We received ${priceText(business, amount)}.`);
  // Takes the first ten characters of the sent date, or else today, and sets the time to midnight.
  const date = `${text(body.payment_date_f).slice(0, 10) || clock.day()} 00:00:00`;
  return { type, amount, date, category_id: text(body.category_id), email_receipt };
}

/** Where the business is strict, its staff may not leave a client in debt. */
function isShortOf({ db, business, user }: ByTrainer, { client_id }: EventClientRecord, amount: string): boolean {
  const isStrict = business.settings.strict_balance_for_trainers && !user.is_owner;
  // A credit of 15.00 against a charge of 20.00 is short, as 1500 < 2000; exactly 20.00 is enough.
  // A charge of zero passes even for a client in debt.
  return !!isStrict && cents(amount) > 0 && -balanceOf(db, client_id) < cents(amount);
}

/**
 * Clearing `is_reconciled` brings the booking back into `leftToReconcile`. The `reconcile_status`
 * of the event is not changed here.
 */
export function unreconcile(db: Db, booking: EventClientRecord): void {
  reverse(db, booking);
  Object.assign(booking, { attendance: '', is_reconciled: 0 });
}

/**
 * What finishing costs a client who is left: the credit that the reconcile list shows, else a charge without a payment.
 * A late cancellation costs the same; a cancelled event and a place that is settled cost nothing.
 */
function costOf(db: Db, event: EventRecord, booking: EventClientRecord): Means | undefined {
  if (event.cancelled || isSettled(db, booking)) return undefined;
  const amount = priceOf(event);
  // A price of zero gives no means at all, so `finish` skips `settle` for it.
  return firstCredit(db, event, booking) ?? (cents(amount) ? { by: '', amount } : undefined);
}

export const leftToReconcile = (db: Db, event: EventRecord) =>
  bookingsOf(db, event).filter(({ is_reconciled }) => !is_reconciled);

export function finish(call: ByTrainer, event: EventRecord): void {
  const { db, clock } = call;
  checkStarted(call, event);
  const rest = leftToReconcile(db, event);
  const isShort = (booking: EventClientRecord) => {
    const cost = costOf(db, event, booking);
    // Means without an `amount` are not measured against the balance.
    return !!cost && 'amount' in cost && isShortOf(call, booking, cost.amount);
  };
  // Looks at all clients before the first one is settled, so this refusal leaves no event half
  // finished.
  if (rest.some(isShort)) throw new Refusal('There are clients whose credit does not cover this event');
  for (const booking of rest) {
    // Worked out anew for each: a family may share its last credit.
    const cost = costOf(db, event, booking);
    // Without a cost the booking is still marked below, so a cancelled event ends with its
    // remaining bookings reconciled and no new charge.
    if (cost) settle(db, clock, booking, cost);
    // A late cancellation is recorded as cancelled although it costs the same as coming.
    booking.attendance = event.cancelled || isLateCancelled(booking) ? 'cancelled' : 'attended';
    booking.is_reconciled = 1;
  }
  // The value that `isReconciled` looks for; it is set even when no booking was left.
  event.reconcile_status = '2';
}

/** What finishing would record, a line for each client. The app cuts the amount off by its parentheses. */
export function finishTitles({ db, business }: ByTrainer, event: EventRecord): string[] {
  return leftToReconcile(db, event).map((booking) => {
    const cost = costOf(db, event, booking);
    // Means with an `id` are shown by the name of the package or membership, the others by their
    // amount.
    const charge = cost && ('id' in cost ? holdingText(db, cost.id) : `charge (${priceText(business, cost.amount)})`);
    // Without a cost the line tells how the place was paid before, and `no charge` comes last.
    // Names are escaped because the line is HTML.
    return `<b>${escape(nameOf(db, booking))}</b>: ${charge || paidText(db, booking) || 'no charge'}`;
  });
}

/**
 * Empty when nothing was paid, which lets the callers go on with `||`. A plain `paid` is left for
 * places without a package or membership to name.
 */
const paidText = (db: Db, { paid_by, client_package_id, client_membership_id }: EventClientRecord): string =>
  holdingText(db, client_package_id || client_membership_id) || (paid_by ? 'paid' : '');

/**
 * The id does not tell which table it belongs to, so both are asked and a package wins.
 */
function holdingText(db: Db, id: string): string {
  const held = db.client_packages.get(id)?.package_name;
  const membership = db.client_memberships.get(id)?.membership_name;
  return held ? `package ${escape(held)}` : membership ? `membership ${escape(membership)}` : '';
}

const nameOf = (db: Db, { client_id }: EventClientRecord) => fullName(db.clients.get(client_id)!);

/** Who came, and what it cost: the list on the page of a reconciled event. */
export function attendanceAnswer({ db, business }: ByTrainer, event: EventRecord) {
  return bookingsOf(db, event).map((booking) => {
    const charged = chargedFor(db, booking);
    // A charge of zero gives an empty text, so that the title falls back to `paidText`.
    const amount = cents(charged) ? `charged ${priceText(business, charged)}` : '';
    const reconcile_title = amount || paidText(db, booking);
    return { client_name: nameOf(db, booking), reconcile_title, attendance: booking.attendance };
  });
}

/** What unreconciling would give back. */
export function unreconcileInfo(db: Db, event: EventRecord) {
  const reconciled = bookingsOf(db, event).filter(({ is_reconciled }) => is_reconciled);
  // Bookings without such a name drop out; the others are joined by commas, each as the client and
  // what was used.
  const heldBy = (name: (booking: EventClientRecord) => string | undefined) =>
    reconciled.flatMap((booking) => (name(booking) ? [`${nameOf(db, booking)}: ${name(booking)}`] : [])).join(', ');
  return {
    event_type: event.is_class ? 'class' : 'session',
    reconcile_events_clients: reconciled.map((booking) => {
      // A booking marked as paid by payment but with none of its own gets
      // `is_multibooking_payment`. Several payments are added up, 10.00 and 5.00 to 15.00, while
      // `clientpay_type` is that of the first.
      const payments = ownPayments(db, booking);
      return {
        firstlast: nameOf(db, booking),
        attendance: booking.attendance,
        clientpay_type: payments[0]?.type ?? '',
        event_client_id: booking.id,
        is_multibooking_payment: booking.paid_by === 'payment' && !payments.length ? 1 : 0,
        client_package_id: booking.client_package_id,
        client_membership_id: booking.client_membership_id,
        charged: chargedFor(db, booking),
        payment_amount: fromCents(sum(payments.map(({ amount }) => amount))),
      };
    }),
    package_note: heldBy(({ client_package_id }) => db.client_packages.get(client_package_id)?.package_name),
    membership_note: heldBy(
      ({ client_membership_id }) => db.client_memberships.get(client_membership_id)?.membership_name,
    ),
  };
}
