/*
 * Settles whether a client may use a discount on an item and what the item then costs. A request's
 * choice is resolved to one record, which has to pass the link to the offer, its dates and two
 * limits on use; the first check that fails throws a Refusal. The record, or undefined where none
 * was asked for, is what the price is then worked out with.
 */
import { applyDiscount } from '#core/format/money';
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import type { DiscountRecord } from '../../records/discounts';
import type { OfferRecord } from '../../records/services';
import { idOrNone, text } from '../texts';

/** A discount as a request names it. The id counts where both are sent. */
export interface DiscountChoice {
  readonly discount_id?: unknown;
  readonly promocode?: unknown;
}

/** The discount that this client may have on this item today; nothing when none is asked for. */
export function discountFor(
  db: Db,
  clock: Clock,
  client_id: string,
  offer: OfferRecord,
  choice: DiscountChoice,
): DiscountRecord | undefined {
  const [id, code] = [idOrNone(choice.discount_id), text(choice.promocode).toLowerCase()];
  if (!id && !code) return undefined;
  const discount = db.discounts.find(
    (row) => !row.is_archived && row.is_active && (id ? row.id === id : row.promocode.toLowerCase() === code),
  );
  if (!discount || !db.service_discounts.find({ discount_id: discount.id, service_id: offer.id, is_enabled: 1 })) {
    throw new Refusal('This promo code is not valid for this item');
  }
  if (clock.day() < discount.start_date) throw new Refusal('This promo code is not valid yet');
  // The last day itself still counts, and an empty end_date sets no end.
  if (discount.end_date && clock.day() > discount.end_date) throw new Refusal('This promo code has expired');
  const uses = db.discount_uses.where({ client_id, discount_id: discount.id });
  const onThisItem = uses.filter(({ service_id }) => service_id === offer.id);
  // The discount's own limit counts this client's uses on all items, the offer's limit only those
  // on this one.
  if (isReached(discount.allow_limit_discount, uses) || isReached(offer.allow_limit_discount, onThisItem)) {
    throw new Refusal('This promo code has been used already');
  }
  return discount;
}

/**
 * A limit of 0 is no limit; with a limit of 1, one earlier use is enough to refuse.
 */
const isReached = (limit: number, uses: readonly unknown[]) => limit > 0 && uses.length >= limit;

export const discounted = (price: string, discount?: DiscountRecord): string =>
  applyDiscount(price, discount).toFixed(2);
