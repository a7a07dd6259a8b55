/*
 * Converts a membership between its stored record, the editor's form and two request bodies, one
 * for the template and one for giving it to a client. membershipForm fills the form for both uses,
 * and membershipBody or assignmentBody reads it back. Prices, credits, sharing and codes go
 * through the shared service form, so this code adds the term, rollover and start rule. The start
 * date rules form a list of their own because a template has no start date to check.
 */
import { toBit } from '#core/format/checks';
import { isPast, parseDate } from '#core/format/dates';
import { multiplyMoney } from '#core/format/money';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { ServiceMembership } from '#core/models/services/service-membership';
import {
  detectMembershipEnforceStartDate,
  StartRuleForm,
  StartRuleList,
  startRulePayload,
  StoredStartRule,
} from '#core/rules/membership-start';
import { required, Rule } from '#core/ui/form/rules';
import { MembershipAssignment, MembershipBody } from '../../data/service-bodies';
import * as shared from '../service-form';
import { PreviewPeriod } from './period-preview';

/** What the editor reads of the client-area settings. */
export interface StartSettings extends StoredStartRule {
  readonly membership_enforce_start_date_array?: StartRuleList;
}

export interface MembershipForm extends shared.CreditsForm, StartRuleForm {
  unlimited_membership: boolean;
  term_count: number | null;
  term_period: string;
  minimal_term: number | null;
  count_sessions_period: string;
  count_classes_period: string;
  is_accumulate_membership: boolean;
  is_accumulate_membership_has_expire: boolean;
  accumulate_membership_expire_periods: number | null;
  /** The template follows the business's start rule. */
  isUseGlobalSetting: boolean;

  assignDate: string;
  connect_rec_payment: boolean;
  payNow: boolean;
}

/**
 * The order of the spreads matters: later entries replace earlier ones of the same name, so the
 * membership's own price and description must stay below the shared fields.
 */
export function membershipForm(
  template: Partial<ServiceMembership>,
  opening: shared.Opening,
  settings?: StartSettings,
): MembershipForm {
  // An empty rule on the template means that it follows the business, so the settings' rule is
  // shown instead once they are there.
  const isUseGlobalSetting = !template.membership_enforce_start_date;
  // The fallback also serves as the period of the session and class credits when these have none
  // stored.
  const term_period = template.term_period || RecurringPeriod.WEEKLY_NUM_TYPE;
  return {
    ...shared.serviceForm(template, opening),
    ...shared.creditFields(template),
    // Until the settings list the weekdays, a stored rule is kept as it is.
    ...detectMembershipEnforceStartDate(template, undefined),
    membership_enforce_day_of_week: template.membership_enforce_day_of_week ?? '',
    ...(settings && startRule(isUseGlobalSetting ? settings : template, settings)),
    isUseGlobalSetting,
    description: template.membership_description ?? '',
    price: template.payment_amount || null,
    unlimited_membership: !!template.unlimited_membership,
    term_count: template.term_count ?? null,
    term_period,
    minimal_term: template.minimal_term ?? null,
    count_sessions_period: template.count_sessions_period || term_period,
    count_classes_period: template.count_classes_period || term_period,
    is_accumulate_membership: !!template.is_accumulate_membership,
    is_accumulate_membership_has_expire: !!template.is_accumulate_membership_has_expire,
    accumulate_membership_expire_periods: template.accumulate_membership_expire_periods || null,
    allow_once_off_purchase: !!template.allow_once_off_purchase,
    showOnceOffPurchase: false,
    upFrontPrice: '',
    assignDate: '',
    connect_rec_payment: false,
    payNow: false,
  };
}

/**
 * The rule may be the template's or the settings' own, but the list of weekdays comes from the
 * settings either way.
 */
export const startRule = (rule: StoredStartRule, settings: StartSettings): StartRuleForm =>
  detectMembershipEnforceStartDate(rule, settings.membership_enforce_start_date_array);

/**
 * The caller decides once, when building the list, whether the minimum term is checked. The number
 * of periods may be 0 but not null, and rollover lifts that requirement.
 */
export const membershipRules = (hasMinimalTerm: boolean): readonly Rule<MembershipForm>[] => [
  shared.NAME_RULE,
  required('term_count', (form) => !form.unlimited_membership && form.term_count === null),
  {
    field: 'minimal_term',
    // An empty minimum counts as 0 and passes, so the field is optional; -1 is refused.
    isBroken: (form) => hasMinimalTerm && form.unlimited_membership && (form.minimal_term ?? 0) < 0,
    message: 'Number of Minimum Contract Term not be less than 0',
  },
];

export const START_DATE_RULES: readonly Rule<MembershipForm>[] = [
  { field: 'assignDate', isBroken: ({ assignDate }) => !assignDate, message: 'Membership start date is required' },
  {
    field: 'assignDate',
    // An empty date is left to the rule above, so it does not break both. Without linked payments
    // a past start is accepted.
    isBroken: (form) => !!form.assignDate && form.connect_rec_payment && isPast(parseDate(form.assignDate)),
    message: 'Membership start date not be smalless than today',
  },
];

/** The cost of all periods, after the chosen code. */
export const totalPayment = (form: MembershipForm): number =>
  multiplyMoney(shared.costSpecial(form), form.term_count ?? 0);

/**
 * One term_period is sent under three names, so a period of '30' appears in payment_period,
 * term_period and term_period_unlimited alike. The minimum term goes out as null without rollover,
 * even if the form still holds a number. The start rule is added only when the template has its
 * own; spreading false adds nothing.
 */
export const membershipBody = (form: MembershipForm): MembershipBody => ({
  ...shared.templateBody(form),
  ...shared.creditsBody(form),
  payment_amount: shared.priceOf(form),
  payment_period: form.term_period,
  count_sessions_period: form.count_sessions_period,
  count_classes_period: form.count_classes_period,
  membership_description: form.description,
  term_period: form.term_period,
  term_count: form.term_count,
  minimal_term: form.unlimited_membership ? form.minimal_term : null,
  allow_once_off_purchase: toBit(form.allow_once_off_purchase),
  unlimited_membership: toBit(form.unlimited_membership),
  term_period_unlimited: form.term_period,
  is_accumulate_membership: toBit(form.is_accumulate_membership),
  is_accumulate_membership_has_expire: toBit(form.is_accumulate_membership_has_expire),
  accumulate_membership_expire_periods: form.accumulate_membership_expire_periods,
  share_with: shared.shareWith(form),
  ...(!form.isUseGlobalSetting && startRulePayload(form)),
});

/**
 * The amount owing is taken from the price before any code, not from costSpecial. Periods are sent
 * by exclusion: with periods a and b and only b skipped, excluded_timeframes is ['b'], and without
 * a preview it is empty. The rollover fields are left out entirely when rollover is off.
 */
export const assignmentBody = (
  form: MembershipForm,
  client_id: string,
  periods: readonly PreviewPeriod[],
): MembershipAssignment => ({
  client_id,
  membership_id: form.id,
  start_date: form.assignDate,
  connect_rec_payment: form.connect_rec_payment,
  payment_category_id: form.payment_category_id,
  custom_fields: {
    membership_name: form.name,
    membership_description: form.description,
    term_count: form.term_count,
    term_period: form.term_period,
    owing: form.price,
    ...shared.creditsBody(form),
    count_sessions_period: form.count_sessions_period,
    count_classes_period: form.count_classes_period,
    ...(form.unlimited_membership && { unlimited_membership: 1, minimal_term: form.minimal_term }),
    excluded_timeframes: periods.filter(({ isSkipped }) => isSkipped).map(({ id }) => id),
    ...shared.trainerAndDiscount(form),
  },
  share_with: shared.shareWith(form),
});
