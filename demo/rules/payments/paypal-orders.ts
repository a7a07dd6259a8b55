/*
 * Lets a client pay for bookings, store items or a free amount with PayPal, in two steps. orderFor
 * prices the request and keeps both the request and the amount in an open order. Once the money is
 * there, payOrder reads them back and hands over what was bought. Each kind of purchase in
 * PURCHASES supplies a `price` and a `deliver`, and time can pass between the two, so delivery may
 * still refuse. The paid amount is then booked as the client's credit.
 */
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import { recordsOf } from '../../records/db';
import { newPayment, PaypalOrderRecord } from '../../records/finances';
import type { ClientRecord } from '../../records/people';
import type { PackageRecord, ProductRecord } from '../../records/services';
import { bookTogether, checkClass, priceFor } from '../bookings/booking';
import { isPaypalOpen, offerOf, termsFor } from '../bookings/booking-terms';
import { eventOf } from '../calendar/events';
import { cents, fromCents, sum } from './money';
import { withReceipts } from './receipts';
import { bookSession, checkSessionBooking, planFrom } from '../bookings/session-booking';
import { discounted, discountFor } from '../services/discounts';
import { Sale, sellPackage, sellProduct } from '../services/sales';
import { checkStock } from '../services/selling';
import { idsFrom, money, text } from '../texts';

type Request = Readonly<Record<string, unknown>>;

interface Purchase {
  /** What it costs now; refuses what is not available. */
  readonly price: (db: Db, clock: Clock, client: ClientRecord, request: Request) => string;
  /** Hands it over, once it is paid. */
  readonly deliver: (db: Db, clock: Clock, client: ClientRecord, request: Request, amount: string) => void;
}

const TYPE = 'paypal';
const NOT_HERE = 'This cannot be paid with PayPal';

/** What can be paid on PayPal's pages, by the `type` of the request. */
const PURCHASES = new Map<string, Purchase>([
  ['class', classes((request) => [text(request.book_class_id)])],
  ['mutilclass', classes((request) => idsFrom(text(request.booked_classes_ids).split(',')))],
  [
    'session',
    {
      // Sees to it that the client may book sessions before the plan is priced.
      price: (db, clock, client, request) => {
        checkSessionBooking(db, client);
        return planFrom(db, clock, client, sessionData(request)).price;
      },
      // The plan is made afresh from the stored request, but the amount handed on is the one that
      // was paid, not the plan's price.
      deliver: (db, clock, client, request, amount) => {
        const plan = planFrom(db, clock, client, sessionData(request));
        bookSession(db, clock, client, plan, { by: 'payment', amount, payment: { type: TYPE } });
      },
    },
  ],
  ['package', storeItem((db, { package_id }) => db.packages.get(package_id), 'total_cost', sellPackage)],
  ['product', storeItem((db, { product_id }) => db.products.get(product_id), 'product_price', sellProduct)],
  [
    'paynow',
    {
      // The client names the amount. orderFor refuses 0 or less.
      price: (db, clock, client, request) => money(request.amount),
      // Adds a payment without any charge, so it lowers the client's balance: 50.00 takes 5000
      // cents off it.
      deliver: (db, clock, { id: client_id }, { notes }, amount) => {
        db.payments.add({ ...newPayment(clock.time()), client_id, amount, type: TYPE, notes: text(notes) });
      },
    },
  ],
]);

/**
 * Falls back to an empty object when either level is missing, so planFrom always has something to
 * read.
 */
const sessionData = ({ book_session_data }: Request) => ((book_session_data as Request)?.session_data ?? {}) as Request;

/**
 * Must stay a function declaration, like storeItem: PURCHASES calls both while the module loads,
 * before their place is reached, and a `const` could not be used yet.
 */
function classes(idsOf: (request: Request) => readonly string[]): Purchase {
  return {
    price: (db, clock, client, request) => {
      const events = idsOf(request).map((id) => eventOf(db, id));
      // One class that is full, closed to the client or not payable by PayPal refuses the whole
      // order, before anything is added up.
      for (const event of events) {
        checkClass(db, clock, client, event);
        if (!termsFor(db, client, offerOf(event)).isPaypalAllowed) throw new Refusal(NOT_HERE);
      }
      // Added in cents: 10.10 and 20.20 give 1010 + 2020 = 3030, so "30.30".
      return fromCents(sum(events.map((event) => priceFor(db, client, event))));
    },
    deliver: (db, clock, client, request, amount) => bookTogether(db, clock, client, idsOf(request), amount, TYPE),
  };
}

/**
 * `price` is the name of the member that holds the price, and the type makes sure that the offer
 * has it as a string.
 */
function storeItem<Price extends string, Offer extends (PackageRecord | ProductRecord) & Record<Price, string>>(
  find: (db: Db, request: Request) => Offer | undefined,
  price: Price,
  sell: (db: Db, clock: Clock, sale: Sale, offer: Offer) => unknown,
): Purchase {
  // Runs for the order and again for the delivery, so that sale, stock and discount are checked
  // both times.
  const quote = (db: Db, clock: Clock, { id: client_id }: ClientRecord, request: Request) => {
    const offer = find(db, request);
    if (!offer?.allow_purchase) throw new Refusal('This item is not on sale');
    // Only offers that have this member are checked for stock.
    if ('stock_turned_on' in offer) checkStock(offer);
    // Both members are sent as false when there is no code.
    const sale = {
      client_id,
      pay: TYPE,
      discount_id: request.discount_id || '',
      promocode: request.discount_code || '',
    };
    return { offer, sale, amount: discounted(offer[price], discountFor(db, clock, client_id, offer, sale)) };
  };
  return {
    price: (...order) => quote(...order).amount,
    deliver: (db, clock, client, request, paid) => {
      const { offer, sale, amount } = quote(db, clock, client, request);
      // If an item was ordered at 20.00 and now costs 25.00, this refusal makes payOrder book the
      // 20.00 as credit instead.
      if (amount !== paid) throw new Refusal('The price has changed since the order was made');
      sell(db, clock, sale, offer);
    },
  };
}

export function orderFor(db: Db, clock: Clock, client: ClientRecord, request: Request): PaypalOrderRecord {
  const purchase = PURCHASES.get(text(request.type));
  if (!purchase || !isPaypalOpen(db, client)) throw new Refusal(NOT_HERE);
  // Pricing also checks that the purchase is possible, so no order is stored for what is refused
  // here.
  const amount = purchase.price(db, clock, client, request);
  if (cents(amount) <= 0) throw new Refusal('There is nothing to pay');
  return db.paypal_orders.add({ client_id: client.id, request, amount, state: 'open' });
}

/** Called when PayPal has the money. What can no longer be delivered becomes credit of the client. */
export function payOrder(all: Db, clock: Clock, order: PaypalOrderRecord): void {
  const db = recordsOf(all, order.business_id);
  const client = db.clients.get(order.client_id)!;
  const { request, amount } = order;
  // Set before the delivery, as the money has arrived whether or not the delivery succeeds.
  order.state = 'paid';
  try {
    withReceipts(db, clock, client, () =>
      PURCHASES.get(text(request.type))!.deliver(db, clock, client, request, amount),
    );
  } catch (reason) {
    // Only a Refusal is turned into credit, with its message as the note. Any other error is
    // passed on.
    if (!(reason instanceof Refusal)) throw reason;
    db.payments.add({ ...newPayment(clock.time()), client_id: client.id, amount, type: TYPE, notes: reason.message });
  }
}
