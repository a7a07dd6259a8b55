import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { ClientMembershipRecord, ClientPackageRecord, ClientProductRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { MembershipRecord, OfferRecord, PackageRecord, ProductRecord } from '../../records/services';
import { cents, fromCents } from '../payments/money';
import { recordPayment } from '../payments/payments';
import { periodsOf } from '../payments/periods';
import { chargeStoredMethod } from '../payments/stored-methods';
import { money } from '../texts';
import { DiscountChoice, discounted, discountFor } from './discounts';
import { checkStock, giveMembership, givePackage, giveProduct, MembershipBilling } from './selling';

/** Pays with the client's stored method. */
export const STORED = 'stored';

/** Prices in the `details` of a sale are those before the discount. A sale that is refused changes nothing. */
export interface Sale extends DiscountChoice {
  readonly client_id: string;
  /** `STORED`, or the type of a payment that has arrived, such as "paypal". Without it the client is only charged. */
  readonly pay?: string;
  /** The price that the client has agreed to. */
  readonly shown?: unknown;
}

export function sellPackage(
  db: Db,
  clock: Clock,
  sale: Sale,
  offer: PackageRecord,
  details: Partial<ClientPackageRecord> = {},
) {
  const { price, close } = openSale(db, clock, sale, offer, details.owing ?? offer.total_cost);
  const held = givePackage(db, clock, sale.client_id, offer, { ...details, owing: price });
  close(held.id, price);
  return held;
}

export function sellProduct(
  db: Db,
  clock: Clock,
  sale: Sale & { readonly ignoresStock?: boolean },
  offer: ProductRecord,
  details: Partial<ClientProductRecord> = {},
) {
  if (!sale.ignoresStock) checkStock(offer);
  const { price, close } = openSale(db, clock, sale, offer, details.product_price ?? offer.product_price);
  const held = giveProduct(db, clock, sale.client_id, offer, { ...details, product_price: price });
  close(held.id, price);
  return held;
}

/**
 * With `upfront_paid` all periods are paid at once. Otherwise the stored method is linked and pays each period as it
 * starts, and any other payment is for the first one.
 */
export function sellMembership(
  db: Db,
  clock: Clock,
  sale: Sale & MembershipBilling,
  offer: MembershipRecord,
  details: Partial<ClientMembershipRecord> = {},
) {
  const { upfront_paid, term_count = offer.term_count, unlimited_membership = offer.unlimited_membership } = details;
  if (upfront_paid && unlimited_membership) throw new Refusal('A membership without an end cannot be paid at once');
  // A discount comes off what is paid in one go: a period, or the whole term.
  const periods = upfront_paid ? term_count : 1;
  const fullPrice = fromCents(cents(details.owing ?? offer.payment_amount) * periods);
  const { price, close } = openSale(db, clock, sale, offer, fullPrice);
  const upfront_paid_amount = upfront_paid ? price : '';
  const isLinked = !upfront_paid && cents(price) > 0 && (sale.isLinked || sale.pay === STORED);
  const terms = { ...details, owing: fromCents(Math.round(cents(price) / periods)), upfront_paid_amount };
  const held = giveMembership(db, clock, sale.client_id, offer, terms, { ...sale, isLinked });
  const first = periodsOf(db, held).find(({ deleted }) => !deleted);
  close(held.id, isLinked ? '0' : price, first?.id);
  return held;
}

/** The service works out the price itself, and refuses a sale for which the screen has shown another one. */
export function checkShown(price: string, shown: unknown): void {
  if (shown !== undefined && shown !== null && cents(money(shown)) !== cents(price))
    throw new Refusal(`The price is ${price}, not ${money(shown)}`);
}

/** Checks the discount and the card before anything is handed over; `close` then records the use and the payment. */
function openSale(db: Db, clock: Clock, sale: Sale, offer: OfferRecord, fullPrice: string) {
  const { client_id, pay } = sale;
  const discount = discountFor(db, clock, client_id, offer, sale);
  const price = discounted(fullPrice, discount);
  checkShown(price, sale.shown);
  const type = pay === STORED && cents(price) ? chargeStoredMethod(db, client_id) : pay;
  const close = (held_id: string, amount: string, for_id = held_id) => {
    if (discount) {
      const saved = fromCents(cents(fullPrice) - cents(price));
      db.discount_uses.add({ discount_id: discount.id, client_id, service_id: offer.id, for_id: held_id, saved });
    }
    if (!type || !cents(amount)) return;
    recordPayment(db, clock, {
      client_id,
      amount,
      type,
      for_id,
      category_id: offer.payment_category_id,
      notes: offer.name,
    });
  };
  return { price, close };
}
