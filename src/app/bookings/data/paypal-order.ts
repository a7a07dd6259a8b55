import { classDeed } from '#calendar/data/booking-rules';
import { SessionBooking } from '#calendar/data/event-bodies';
import { Deed } from '#core/feedback/doubts.service';
import { Environment } from '#core/base/environment';
import { StoreKindKey } from '#core/models/services/store-setting';

export interface PaypalDiscount {
  readonly discount_id?: string | false | null;
  readonly discount_code?: string | false | null;
}

/** What an order pays for. */
export type PaypalOrderData = { readonly name?: string } & (
  | { readonly type: 'class'; readonly book_class_id: string }
  | { readonly type: 'session'; readonly book_session_data: SessionBooking }
  | { readonly type: 'mutilclass'; readonly booked_classes_ids: string }
  | { readonly type: 'paynow'; readonly amount: number | string }
  | ({ readonly type: 'product'; readonly product_id: string } & PaypalDiscount)
  | ({ readonly type: 'package'; readonly package_id: string } & PaypalDiscount)
);

/** Buying one item of the store, however it is paid for. */
export const purchaseDeed = (type: StoreKindKey, id: string): Deed => [type, id];

/** Equal for all payments for the same thing: with or without a discount, for a class alone or together with others. */
export function deedOf(data: PaypalOrderData): Deed {
  switch (data.type) {
    case 'class':
      return classDeed(data.book_class_id);
    case 'mutilclass':
      return classDeed(data.booked_classes_ids.split(','));
    case 'session': {
      const { trainer_id, date, time } = data.book_session_data.session_data;
      return ['session', `${trainer_id} ${date} ${time}`];
    }
    case 'package':
      return purchaseDeed('package', data.package_id);
    case 'product':
      return purchaseDeed('product', data.product_id);
    case 'paynow':
      return ['paynow'];
  }
}

export interface PaypalOrder {
  readonly order_id: string;
  readonly amount: number;
  readonly currency: string;
  readonly return_url: string;
  readonly cancel_url: string;
  /** The business's PayPal account. */
  readonly paypal_email: string;
}

export interface PaypalCheckoutOutcome {
  readonly status: 'success' | 'failed' | 'canceled';
  readonly orderId: string;
  readonly type: PaypalOrderData['type'];
}

const FIRST_VERSION_WITH_BUTTONS = [6, 5, 3];

export function isPaypalV2Available(version: string | undefined): boolean {
  if (!version) return false;
  const parts = version.split('.').map((part) => parseInt(part, 10) || 0);
  const difference = FIRST_VERSION_WITH_BUTTONS.map((least, index) => (parts[index] ?? 0) - least).find(Boolean);
  return (difference ?? 0) >= 0;
}

export const isSandboxAccount = (email: string | undefined) => !!email && email === Environment.PAYPAL_SANDBOX_ACCOUNT;

const CHECKOUT_PATH = '/cgi-bin/webscr?';

/** A Payments Standard request. */
export function checkoutAddress(order: PaypalOrder, name: string | undefined, isSandbox: boolean): string {
  const fields = {
    no_note: 1,
    no_shipping: 1,
    cmd: '_xclick',
    amount: order.amount,
    currency_code: order.currency,
    return: order.return_url,
    cancel_return: order.cancel_url,
    business: order.paypal_email,
    item_number: order.order_id,
    item_name: name ?? '',
    notify_url: `${Environment.BASE_URL}/clients/onlinepay/ipnaccepter/`,
    quantity: 1,
  };
  const query = Object.entries(fields).map(([field, value]) => `${field}=${encodeURIComponent(value)}`);
  return (isSandbox ? Environment.PAYPAL_SANDBOX_URL : Environment.PAYPAL_URL) + CHECKOUT_PATH + query.join('&');
}

/** Follows the pages of one web checkout, to tell a completed payment from an abandoned one. */
export class CheckoutTrail {
  isCompleted = false;

  /** Notes a loaded page; true when it ends the checkout. */
  visit(address: string, { return_url, cancel_url }: PaypalOrder): boolean {
    // The first page's address contains both return addresses and the item's name, so the tests below would match it.
    if (address.includes(CHECKOUT_PATH) && address.includes('cmd=_xclick')) return false;
    if (address.includes('cancel=true')) {
      this.isCompleted = false;
      return true;
    }
    // A browser hides the addresses of PayPal's own pages, so reaching the return address counts as completed too.
    const isReturn = !!return_url && address.startsWith(return_url) && !address.startsWith(cancel_url);
    this.isCompleted ||= isReturn || address.includes('done');
    return isReturn || address.startsWith(Environment.BASE_URL);
  }
}
