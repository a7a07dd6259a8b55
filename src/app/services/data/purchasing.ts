import { ServiceType } from '#core/data/service-cate.service';
import { isTrue } from '#core/format/checks';
import { User } from '#core/models/account/user';
import { DiscountType } from '#core/models/services/promo-code';
import { Purchasing, ServiceDiscount } from '#core/models/services/purchasing';
import { Services } from '#core/models/services/services';

/** What the purchasing controls read and write of an editor's live record. */
export interface Purchasable extends Omit<Purchasing, 'active_clients' | 'allow_limit_discount'> {
  allow_limit_discount: number | null;
  allow_once_off_purchase?: boolean;
  readonly id?: string | null;
  readonly isFreeItem?: boolean;
  readonly website_route_store?: string;
  readonly disableAllowDisccount?: boolean;
  readonly showOnceOffPurchase?: boolean;
  readonly upFrontPrice?: string;
  readonly unlimited_membership?: boolean;
}

/** Those of a service that are not switched off. */
export const enabledCodes = ({ discounts_ids }: Pick<Purchasable, 'discounts_ids'>): readonly ServiceDiscount[] =>
  discounts_ids.filter(({ is_enabled }) => isTrue(is_enabled));

/** PayPal takes single payments only, so it can't collect a membership. */
export function canSellOnline(
  type: ServiceType,
  isFree: boolean | undefined,
  user: Pick<User, 'has_clientpay_no_paypal' | 'has_paypal_clientpay'>,
): boolean {
  return !!(isFree || user.has_clientpay_no_paypal || (user.has_paypal_clientpay && type !== Services.MEMBERSHIP_TYPE));
}

/** "SUMMER (10%)". `gap` stands between the number and its unit. */
export function codeText({ promocode = '', discount = 0, type }: ServiceDiscount, sign = '', gap = ''): string {
  return `${promocode} (${discount}${gap}${type === DiscountType.PERCENT ? '%' : sign})`;
}
