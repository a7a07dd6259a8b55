/*
 * Works out an item's price before and after a discount. A code of a known type is applied to the
 * undiscounted price and takes the place of the item's own total, so the two reductions do not add
 * up.
 */
import { applyDiscount, subtractMoney, toAmount } from '#core/format/money';
import { AppliedCode, StoreChoices, StoreItem, StoreMembership } from '#core/models/services/store-item';

export const DISCOUNT_TYPES = { PERCENT: 'percent', AMOUNT: 'amount' } as const;

export interface Price {
  /** Before any discount. */
  readonly price: number;
  readonly total: number;
  readonly discountPrice: number;
  readonly isFullDiscount: boolean;
}

/** What the client pays: for a membership one period, or with "Pay now" the whole term. */
export function priceOf(item: StoreItem, { code, isPayNow }: Partial<Pick<StoreChoices, 'code' | 'isPayNow'>>): Price {
  const isWholeTerm = isPayNow && item instanceof StoreMembership;
  const price = isWholeTerm ? toAmount(item.membership_full_cost) : item.price;
  const isReduced = isKnownType(code);
  const total = isReduced ? applyDiscount(price, code) : isWholeTerm ? item.totalFullCost : item.total;
  // Only a code makes a full discount: 60 off 50 gives a total of 0 and a discount of 50.
  return { price, total, discountPrice: subtractMoney(price, total), isFullDiscount: isReduced && total === 0 };
}

const isKnownType = (code?: AppliedCode) =>
  code?.type === DISCOUNT_TYPES.PERCENT || code?.type === DISCOUNT_TYPES.AMOUNT;
