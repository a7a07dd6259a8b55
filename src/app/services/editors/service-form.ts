import { findById } from '#core/base/records-by-id';
import { toBit } from '#core/format/checks';
import { applyDiscount } from '#core/format/money';
import { Trainer } from '#core/models/account/trainer';
import { Event } from '#core/models/calendar/event';
import { PromoCode } from '#core/models/services/promo-code';
import { Services } from '#core/models/services/services';
import { required } from '#core/ui/form/rules';
import type { Assigning } from '../data/assigning';
import { enabledCodes, Purchasable } from '../data/purchasing';

/** What the editors of memberships, packages and products all hold, for a template and for its assignment. */
export interface ServiceForm extends Purchasable {
  readonly id?: string;
  name: string;
  description: string;
  /** Before any discount; of a membership, for one period. */
  price: number | null;
  service_category_id: string;
  payment_category_id: string;

  assigned_by_trainer_id: string;
  familyMembersSelected: readonly string[];
  assignDiscountCodes: readonly PromoCode[];
  assignDiscountId: string;
}

/** Memberships and packages. */
export interface CreditsForm extends ServiceForm {
  isFreeItem: boolean;
  sessionUnlimited: boolean;
  count_sessions: number | null;
  classUnlimited: boolean;
  count_classes: number | null;
}

/** Where an editor was opened from. */
export interface Opening {
  /** The category that the list shows, which a new template starts in. */
  readonly categoryId: string | null;
  /** Who is credited with an assignment at first. */
  readonly trainerId: string;
  readonly client?: Assigning['client'];
  /** "Make a payment" starts on, unless it costs nothing. */
  readonly paysAtOnce?: boolean;
}

type Template = Partial<Omit<ServiceForm, 'price'>>;

/** Every field gets a value, since a live record follows only those that it starts with. */
export function serviceForm(template: Template, { categoryId, trainerId, client }: Opening): ServiceForm {
  const listed = categoryId === Services.OTHER_CATEGORY_ID ? '' : categoryId;
  return {
    id: template.id,
    name: template.name ?? '',
    description: template.description ?? '',
    price: null,
    service_category_id: (template.id ? template.service_category_id : listed) || '',
    payment_category_id: template.payment_category_id || '',
    website_route_store: template.website_route_store,
    allow_purchase: !!template.allow_purchase,
    allowDiscount: !!template.allowDiscount,
    discounts_ids: template.discounts_ids ?? [],
    allowLimitDisccountPerClient: !!template.allowLimitDisccountPerClient,
    allow_limit_discount: template.allow_limit_discount ?? null,
    assigned_by_trainer_id: trainerId,
    familyMembersSelected: client?.familyAccounts?.map(({ id }) => id) ?? [],
    assignDiscountCodes: [],
    assignDiscountId: '',
  };
}

export const creditFields = (template: Partial<CreditsForm>) => ({
  isFreeItem: !!template.isFreeItem,
  sessionUnlimited: !!template.sessionUnlimited,
  count_sessions: template.sessionUnlimited ? 0 : (template.count_sessions ?? null),
  classUnlimited: !!template.classUnlimited,
  count_classes: template.classUnlimited ? 0 : (template.count_classes ?? null),
});

export const NAME_RULE = required<ServiceForm>('name');

export const hasNoCredits = (form: CreditsForm): boolean =>
  !form.sessionUnlimited && !form.count_sessions && !form.classUnlimited && !form.count_classes;

/** The price that the client pays: after the chosen code, in whole cents, never below 0. */
export const costSpecial = ({ price, assignDiscountCodes, assignDiscountId }: ServiceForm): number =>
  applyDiscount(price, findById(assignDiscountCodes, assignDiscountId));

/** Of the template: none for "Free", whatever stands in the field. */
export const priceOf = ({ price, isFreeItem }: ServiceForm): number => (isFreeItem ? 0 : (price ?? 0));

export const creditsBody = (form: CreditsForm) => ({
  count_classes: form.classUnlimited ? Event.UNLIMITED_VALUE : form.count_classes,
  count_sessions: form.sessionUnlimited ? Event.UNLIMITED_VALUE : form.count_sessions,
});

export const shareWith = ({ familyMembersSelected: ids }: ServiceForm) => (ids.length ? ids : null);

/** The keys that the save of every kind of template has. */
export function templateBody(form: ServiceForm) {
  const codes = enabledCodes(form);
  const isLimited = form.allowDiscount && codes.length > 0 && form.allowLimitDisccountPerClient;
  return {
    ...(form.id && { id: form.id }),
    name: form.name,
    allow_purchase: toBit(form.allow_purchase),
    discounts_ids: form.allowDiscount ? codes : null,
    allow_limit_discount: isLimited ? form.allow_limit_discount : 0,
    payment_category_id: form.payment_category_id,
    service_category_id: form.service_category_id,
  };
}

/** The optional keys of every assignment's `custom_fields`. */
export const trainerAndDiscount = ({ assigned_by_trainer_id, assignDiscountId }: ServiceForm) => ({
  ...(assigned_by_trainer_id !== Trainer.NO_ASSIGNED_TRAINER.id && { assigned_by_trainer_id }),
  ...(assignDiscountId && { discount_id: assignDiscountId }),
});
