/*
 * Turns a package template into an editable form, and the form into what is sent: a template body
 * or a client's assignment. The editor's rows change one shared form object, and dropRuledOut
 * clears the switches that a change has made impossible. ASSIGNMENT_RULES guard the assignment
 * before getAssignClientParams maps it, and that mapping tests the switches again, so a count or
 * period left behind by a switched-off option is not sent.
 */
import { addDays } from 'date-fns';
import { businessNow } from '#core/format/business-time';
import { formatDate, isFuture, parseDate } from '#core/format/dates';
import { isTrue } from '#core/format/checks';
import { roundMoney } from '#core/format/money';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { Flag } from '#core/models/record';
import { ServicePackage } from '#core/models/services/service-package';
import { Rule } from '#core/ui/form/rules';
import { PackageAssignment, PackageBody } from '../../data/service-bodies';
import * as shared from '../service-form';

export interface PackageForm extends shared.CreditsForm {
  packageDurationEditable: boolean;
  /**
   * 0 stands for no duration; the template's rows write it when the duration is switched off.
   */
  package_term_count: number | null;
  package_term_period: string;

  allow_expiry_date_ts: boolean;
  /** "yyyy-MM-dd" while it is edited. */
  expiry_date_ts: string;
  auto_renew: boolean;
  /**
   * Read by the page in the callback it hands to editor.assign, to decide whether the payment form
   * opens.
   */
  isMakePayment: boolean;
  /** No control sets it: it is passed on from the template. */
  readonly collect_pay_now_for_package: boolean;
  /** The price of this package is split into recurring payments. */
  collect_reccuring_payment_now_for_package: boolean;
  collect_pay_now_for_package_count: number | null;
  /**
   * Holds a period's id, while the assignment sends that period's title.
   */
  collect_pay_now_for_package_period: string;
  /** A renewal is collected in full, or split. */
  collect_pay_for_auto_renew_package: boolean;
  collect_reccuring_payment_for_auto_renew_package: boolean;
  reccuring_payment_for_package_count: number | null;
  reccuring_payment_for_package_period: string;
}

type Template = Partial<ServicePackage> & { readonly collect_pay_now_for_package?: Flag };

const { WEEKLY_NUM_TYPE, REPEAT_TYPES } = RecurringPeriod;

/**
 * `today` defaults to the business's clock, so the expiry is counted from the business's day. A
 * count of 4 with a period id of "7" gives an expiry 28 days after it.
 */
export function packageForm(template: Template, opening: shared.Opening, today = businessNow()): PackageForm {
  // A template without a count opens as one with no duration: the expiry switch is off and its
  // date is an empty string.
  const count = template.package_term_count ?? 0;
  const period = template.package_term_period || WEEKLY_NUM_TYPE;
  // The shared fields are spread first so that those below override them. A total cost of 0 opens
  // as an empty price, and a template without an id starts with no discount limit.
  return {
    ...shared.serviceForm(template, opening),
    ...shared.creditFields(template),
    description: template.package_description ?? '',
    price: template.total_cost || null,
    ...(!template.id && { allow_limit_discount: null }),
    packageDurationEditable: count > 0,
    package_term_count: count,
    package_term_period: period,
    allow_expiry_date_ts: count > 0,
    // A period's id is its length in days.
    expiry_date_ts: count > 0 ? formatDate(addDays(today, count * parseInt(period))) : '',
    auto_renew: false,
    isMakePayment: !!opening.paysAtOnce && !!template.total_cost,
    collect_pay_now_for_package: isTrue(template.collect_pay_now_for_package),
    collect_reccuring_payment_now_for_package: false,
    collect_pay_now_for_package_count: null,
    collect_pay_now_for_package_period: WEEKLY_NUM_TYPE,
    collect_pay_for_auto_renew_package: false,
    collect_reccuring_payment_for_auto_renew_package: false,
    reccuring_payment_for_package_count: null,
    reccuring_payment_for_package_period: WEEKLY_NUM_TYPE,
  };
}

/** A package renews when its credits run out, which unlimited ones and those that expire never do. */
export const disableAutoRenew = (form: PackageForm): boolean =>
  form.sessionUnlimited || form.classUnlimited || form.allow_expiry_date_ts;

/** Switches off what a change of the price, the code, the credits or the expiry has ruled out. */
export function dropRuledOut(form: PackageForm): void {
  // Renewal depends on credits and expiry, not on the price, so it is settled before the price
  // check can return. A free package may still renew.
  if (disableAutoRenew(form)) form.auto_renew = false;
  // With nothing to pay, the four payment switches are cleared. They are reset in the form and not
  // just hidden, because the page and getAssignClientParams read them from there.
  if (shared.costSpecial(form) > 0) return;
  form.isMakePayment = false;
  form.collect_reccuring_payment_now_for_package = false;
  form.collect_pay_for_auto_renew_package = false;
  form.collect_reccuring_payment_for_auto_renew_package = false;
}

/** One of `count` shares of the price that is sent. How a code affects the payments is up to the server. */
export const getCostRecurring = (form: PackageForm, count: number | null): number =>
  count ? roundMoney((form.price ?? 0) / count) : 0;

/**
 * Both switches are needed: auto_renew can go off while the split stays set, as dropRuledOut
 * clears the split only when there is nothing to pay.
 */
const isRenewalSplit = (form: PackageForm) => form.auto_renew && form.collect_reccuring_payment_for_auto_renew_package;
const NO_SPLIT_COUNT = 'Please enter the number of split payments';

export const ASSIGNMENT_RULES: readonly Rule<PackageForm>[] = [
  shared.NAME_RULE,
  {
    field: 'expiry_date_ts',
    // An empty date is caught before it would be parsed, and no date is looked at while the expiry
    // is switched off.
    isBroken: (form) => form.allow_expiry_date_ts && !(form.expiry_date_ts && isFuture(parseDate(form.expiry_date_ts))),
    message: 'Expiry date must be greater than today',
  },
  {
    field: 'collect_pay_now_for_package_count',
    // Null and 0 both count as missing, but only while the split is switched on.
    isBroken: (form) => form.collect_reccuring_payment_now_for_package && !form.collect_pay_now_for_package_count,
    message: NO_SPLIT_COUNT,
  },
  {
    field: 'reccuring_payment_for_package_count',
    isBroken: (form) => isRenewalSplit(form) && !form.reccuring_payment_for_package_count,
    message: NO_SPLIT_COUNT,
  },
];

/**
 * The count is sent as it stands, whatever packageDurationEditable says, so the form must already
 * hold 0 when there is no duration.
 */
export const packageBody = (form: PackageForm): PackageBody => ({
  ...shared.templateBody(form),
  ...shared.creditsBody(form),
  total_cost: shared.priceOf(form),
  package_description: form.description,
  package_term_period: form.package_term_period,
  package_term_count: form.package_term_count,
  share_with: shared.shareWith(form),
});

/**
 * An id that REPEAT_TYPES lacks gives undefined.
 */
const rolloverTitle = (period: string) => REPEAT_TYPES.find(({ id }) => id === period)?.rolloverTitle;

/**
 * The expiry is read as midnight UTC and sent in seconds, so "1970-01-02" would become 86400;
 * without an expiry it is null. The conditional spreads leave a key out altogether when its switch
 * is off. `owing` is the price in the form, 0 when that is empty.
 */
export const getAssignClientParams = (form: PackageForm, client_id: string): PackageAssignment => ({
  client_id,
  package_id: form.id,
  expiry_date_ts: form.allow_expiry_date_ts ? Date.parse(`${form.expiry_date_ts}T00:00:00Z`) / 1000 : null,
  renew: form.auto_renew,
  custom_fields: {
    package_name: form.name,
    package_description: form.description,
    ...shared.creditsBody(form),
    owing: form.price ?? 0,
    ...shared.trainerAndDiscount(form),
  },
  share_with: shared.shareWith(form),
  ...(form.collect_pay_now_for_package && { collect_pay_now_for_package: 1 }),
  ...(form.collect_reccuring_payment_now_for_package && {
    collect_pay_now_for_package_count: form.collect_pay_now_for_package_count,
    collect_pay_now_for_package_period: rolloverTitle(form.collect_pay_now_for_package_period),
  }),
  ...(form.auto_renew && form.collect_pay_for_auto_renew_package && { collect_pay_for_auto_renew: 1 }),
  ...(isRenewalSplit(form) && {
    reccuring_payment_for_package_count: form.reccuring_payment_for_package_count,
    reccuring_payment_for_package_period: rolloverTitle(form.reccuring_payment_for_package_period),
  }),
});
