import { isSet } from '#core/format/checks';
import { toAmount } from '#core/format/money';
import { renderStartDate } from '#core/rules/membership-start';
import { AppliedCode, StoreChoices, StoreItem, StoreMembership } from '#core/models/services/store-item';
import { StoreKindKey, StoreSetting } from '#core/models/services/store-setting';
import { Price, priceOf } from './price';
import { STORE_KINDS } from './store-kinds';

/** How the business takes money from this client. */
export interface Checkout {
  readonly setting: StoreSetting;
  readonly isPaysmart: boolean;
  /** The business takes one-off payments only through PayPal. */
  readonly isOnceOffByPaypal: boolean;
  /** The business's time. */
  readonly now: Date;
}

/** An item with those of the client's choices that will reach the server. Page, question and request all read it. */
export interface Purchase extends Price {
  readonly type: StoreKindKey;
  readonly item: StoreItem;
  readonly promoCode: string;
  readonly code?: AppliedCode;
  /** The client's code is valid, but the way of paying cannot carry it. */
  readonly isCodeLost: boolean;
  readonly paypal: 'never' | 'choice' | 'only';
  /** Paid through the Paysmart exchange, in place of the buy request. */
  readonly isByPaysmart: boolean;
  readonly isAllowPayNow: boolean;
  readonly isPayNow: boolean;
  readonly isStartFree: boolean;
  /** Memberships only. */
  readonly startDate?: string;
}

const FREE_START: readonly unknown[] = ['any_date', '', null];

/**
 * Paysmart's exchange never takes "Pay now". With a stored method it takes the item's id and nothing else, so there the
 * code and the chosen start are dropped too.
 */
export function purchaseOf(type: StoreKindKey, item: StoreItem, choices: StoreChoices, checkout: Checkout): Purchase {
  const membership = item instanceof StoreMembership ? item : undefined;
  const hasFullCost = toAmount(membership?.membership_full_cost) > 0;
  const isAllowPayNow = hasFullCost && !membership?.unlimited_membership && !checkout.isPaysmart;
  const isPayNow = isAllowPayNow && choices.isPayNow;
  const wanted = priceOf(item, { code: choices.code, isPayNow });
  const paypal = wanted.total > 0 && STORE_KINDS[type].hasPaypal ? paypalRule(checkout) : 'never';
  const isByPaysmart = checkout.isPaysmart && paypal === 'never' && wanted.price !== 0 && !wanted.isFullDiscount;
  const isIdOnly = isByPaysmart && !checkout.setting.clientpay_is_empty;
  const code = isIdOnly ? undefined : choices.code;
  const isStartFree = !isIdOnly && FREE_START.includes(membership?.membership_enforce_start_date);
  return {
    ...priceOf(item, { code, isPayNow }),
    type,
    item,
    promoCode: choices.promoCode,
    code,
    isCodeLost: code !== choices.code,
    paypal,
    isByPaysmart,
    isAllowPayNow,
    isPayNow,
    isStartFree,
    startDate:
      membership && ((isStartFree ? choices.startDate : undefined) ?? renderStartDate(membership, checkout.now)),
  };
}

function paypalRule({ setting, isPaysmart, isOnceOffByPaypal }: Checkout): Purchase['paypal'] {
  if (!setting.paypal_enabled) return 'never';
  const hasNoOtherWay = setting.only_paypal && !setting.account_owner_trainer_has_pay_method_connected;
  return hasNoOtherWay || isPaysmart || isOnceOffByPaypal ? 'only' : 'choice';
}

export const firstChoices = (item: StoreItem): StoreChoices =>
  Object.assign(new StoreChoices(), {
    isPayNow: item instanceof StoreMembership && isSet(item.membership_once_off_purchase),
  });
