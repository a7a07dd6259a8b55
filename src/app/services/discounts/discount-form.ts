/*
 * Turns a stored discount, or none at all, into a form record, checks that record before saving
 * and builds the request body from it. discountForm settles absent values first, so
 * discountProblem and discountBody can work from the form alone. The selected ids sit on the form
 * under the enum's own values, which lets the target lists be filled, filtered and sent by key.
 */
import { isEmpty, isTrue } from '#core/format/checks';
import { toDay } from '#core/format/day';
import { pick } from '#core/format/objects';
import { DiscountType } from '#core/models/services/promo-code';
import { toDecimal } from '#core/models/value-parsers';
import { DiscountDetails } from '../data/discount.service';

export enum DiscountTargetType {
  PACKAGES = 'packages',
  MEMBERSHIPS = 'memberships',
  PRODUCTS = 'products',
}

export type PerTarget<T> = Record<DiscountTargetType, T>;

export interface DiscountForm extends PerTarget<readonly string[]> {
  readonly id: string | undefined;
  name: string;
  promocode: string;
  discount: number | null;
  type: string;
  limit_discount_per_user: boolean;
  allow_limit_discount: number | null;
  allow_limit_date: boolean;
  discount_start_date: string;
  discount_end_date: string;
  enable_discount: boolean;
}

/** A new discount, without `details`, applies to everything on offer. */
export function discountForm(
  offers: PerTarget<readonly { readonly id: string }[]>,
  details?: DiscountDetails,
): DiscountForm {
  const known = details?.discount;
  // Without details all offered ids are taken; with details just the ones marked as selected, and
  // a kind absent from details gives an empty list.
  const idsOf = (kind: DiscountTargetType) =>
    (details ? (details[kind] ?? []).filter(({ is_selected }) => isTrue(is_selected)) : offers[kind]).map(({ id }) =>
      String(id),
    );
  // A falsy limit such as 0 leaves the switch off and the field null, so the two agree when the
  // form opens.
  const limit = toDecimal(known?.allow_limit_discount);
  return {
    id: known?.id,
    name: known?.name ?? '',
    promocode: known?.promocode ?? '',
    discount: toDecimal(known?.discount) || null,
    type: known?.type ?? DiscountType.PERCENT,
    packages: idsOf(DiscountTargetType.PACKAGES),
    memberships: idsOf(DiscountTargetType.MEMBERSHIPS),
    products: idsOf(DiscountTargetType.PRODUCTS),
    limit_discount_per_user: !!limit,
    allow_limit_discount: limit || null,
    allow_limit_date: !!known?.start_date && !!known.end_date,
    discount_start_date: toDay(known?.start_date),
    discount_end_date: toDay(known?.end_date),
    enable_discount: !known || isTrue(known.enable_discount),
  };
}

/** Why the form can't be saved: a toast's text, '' where the marked fields say it, or nothing. */
export function discountProblem(form: DiscountForm): string | undefined {
  const { discount_start_date: start, discount_end_date: end } = form;
  if (form.allow_limit_date && (!start || !end)) return 'Please select start date & end date';
  // A start and an end on the same day pass.
  if (form.allow_limit_date && end < start) return 'End date must be greater than start date';
  if (isEmpty(form.name) || isEmpty(form.promocode)) return '';
  if (!form.discount) return 'Unable to add discount code, please enter correct "Promo code" and "Discount" values.';
  // Exactly 100 passes, and the ceiling does not apply to the other types.
  if (form.type === DiscountType.PERCENT && form.discount > 100) return 'A discount cannot be more than 100%';
  return undefined;
}

/** An option that is off is expressed by leaving its members out. */
export function discountBody(form: DiscountForm) {
  // A stored id is sent back, while a new discount gets a subscription type instead. A limit that
  // is switched on without a number is sent as 1.
  const { id, name, promocode, discount, type, discount_start_date, discount_end_date } = form;
  // With packages ['3'] and the other two lists empty, the body holds packages and neither of the
  // other keys.
  const targets = Object.values(DiscountTargetType).filter((kind) => form[kind].length);
  return {
    name,
    promocode,
    discount,
    type,
    isGlobalDiscount: '1',
    ...(id ? { id } : { subscription_type: 'global' }),
    ...pick(form, targets),
    ...(form.enable_discount && { enable_discount: 'on' }),
    ...(form.limit_discount_per_user && {
      limit_discount_per_user: 'on',
      allow_limit_discount: form.allow_limit_discount || 1,
    }),
    ...(form.allow_limit_date && { allow_limit_date: 'on', discount_start_date, discount_end_date }),
  };
}
