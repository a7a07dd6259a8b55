/*
 * Describes the rows of the membership editor as data, one list for a template and one for an
 * assignment to a client. Both lists share the term and credit rows and take the common ones from
 * the shared module. Labels and units are worked out when a list is built, so it has to be rebuilt
 * after the form changes, while conditions and change handlers are functions that run later. Those
 * handlers write to the form to keep fields that depend on each other in step.
 */
import { toPeriodName } from '#core/models/value-parsers';
import { BusinessService } from '#core/rules/business.service';
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { ServiceEditor } from '../service-editor';
import { costSpecial } from '../service-form';
import * as shared from '../shared-rows';
import { MembershipForm, StartSettings, totalPayment } from './membership-form';
import { startRuleRows } from './start-rule-rows';

type Editor = ServiceEditor<MembershipForm>;
export type Gateway = Pick<BusinessService, 'isSpecialPaymentGateway' | 'isIncludeDebitSuccess' | 'isIncludePaysmart'>;

const { caption, date, heading, inline, note, number, select, toggle } = rowsFor<MembershipForm>();

const CARRY_OVER = 'Carry over any unused sessions/classes into future periods (accumulate)';
const CARRY_OVER_HINT = 'Unused sessions/classes expire at end of membership';

function termRows({ form }: Editor, business: Gateway): Rows<MembershipForm> {
  // Both layouts edit the same term_period and differ in the wording of the options. With rollover
  // on there is no number of periods to enter.
  const period = (title: 'durationTitle' | 'rolloverTitle') =>
    select('term_period', 'Period', shared.periodOptions(title), {
      // Overwrites the credit periods too, even ones chosen separately before: picking '30' here
      // sets all three to '30'.
      changed: () => (form.count_sessions_period = form.count_classes_period = form.term_period),
    });
  const count = number('term_count', 'Number of periods');
  return [
    heading(),
    inline(
      'Membership duration',
      form.unlimited_membership ? [period('rolloverTitle'), 'rollover'] : [count, period('durationTitle')],
      { isRequired: true },
    ),
    toggle('unlimited_membership', 'Rollover', {
      // Rollover has no full cost to pay at once and hides that switch, so turning it on clears
      // payNow. Turning it off leaves payNow as it was.
      changed: (_, isOn) => (form.payNow &&= !isOn),
    }),
    number('minimal_term', 'Minimum contract term', {
      // The gateway condition matches the one the page gives to membershipRules, so the minimum is
      // not checked for a gateway that never shows it.
      when: () => form.unlimited_membership && business.isSpecialPaymentGateway(),
      unit: business.isIncludeDebitSuccess() ? 'month' : toPeriodName(form.term_period),
    }),
  ];
}

/**
 * Field names are put together from the kind: 'classes' gives count_classes and
 * count_classes_period. Switching to unlimited hides the number but does not clear it.
 */
function creditRows(title: string, kind: 'sessions' | 'classes'): Rows<MembershipForm> {
  const unlimited = kind === 'sessions' ? 'sessionUnlimited' : 'classUnlimited';
  const period = select(`count_${kind}_period`, `Period of ${kind}`, shared.periodOptions('periodTitle'));
  return [
    heading(title),
    toggle(unlimited, 'Unlimited'),
    inline('', [number(`count_${kind}`, `Number of ${kind}`), 'per', period], { when: (form) => !form[unlimited] }),
  ];
}

/**
 * Built once and used in both lists, which works because these rows get the form passed to their
 * conditions instead of holding on to one.
 */
const CREDIT_ROWS = [...creditRows('Sessions', 'sessions'), ...creditRows('Classes', 'classes')];

const perPeriod = ({ term_period }: MembershipForm) => `per ${toPeriodName(term_period)}`;

/**
 * Choosing a free item sets the price to 0, and undoing that choice does not bring the old price
 * back. The settings matter to the start rule rows alone and may be empty.
 */
export function templateRows(editor: Editor, business: Gateway, settings: StartSettings): Rows<MembershipForm> {
  const { form } = editor;
  return [
    ...shared.nameRows(editor),
    ...startRuleRows(settings),
    ...termRows(editor, business),
    heading(),
    shared.categoryRow(editor),
    ...shared.freePriceRows(editor, { unit: perPeriod(form), changed: () => form.isFreeItem && (form.price = 0) }),
    shared.paymentCategoryRow(editor),
    ...CREDIT_ROWS,
    heading(),
    toggle('is_accumulate_membership', CARRY_OVER, {
      tooltip: CARRY_OVER_HINT,
      whileOn: [
        toggle('is_accumulate_membership_has_expire', 'Expire unused credits', {
          tooltip: "The periods refer to the chosen 'Membership Duration",
          whileOn: [number('accumulate_membership_expire_periods', 'After', { unit: 'periods' })],
        }),
      ],
    }),
  ];
}

export function assignmentRows(editor: Editor, business: Gateway): Rows<MembershipForm> {
  const { form, client, currency } = editor;
  // Uses the cost after the code, so a code that takes 100 down to 0 makes linking impossible.
  const canLink = () => editor.canChargeStored && !business.isIncludeDebitSuccess() && costSpecial(form) > 0;
  const term = `${form.term_count ?? 0} ${toPeriodName(form.term_period)}`;
  return [
    shared.trainerRow(editor),
    shared.familyRow(editor),
    date('assignDate', 'Start date', { isRequired: true }),
    heading(),
    ...shared.nameRows(editor),
    ...termRows(editor, business),
    heading(),
    // A hidden switch must not stay on.
    ...shared.discountedPriceRows(editor, {
      unit: perPeriod(form),
      // Can turn the linked schedule off but never on: a price change that makes linking possible
      // again leaves the choice to the user.
      changed: () => (form.connect_rec_payment &&= canLink()),
    }),
    ...CREDIT_ROWS,
    heading('', { when: () => form.is_accumulate_membership }),
    caption(CARRY_OVER, { tooltip: CARRY_OVER_HINT }),
    note(`Unused credits expire after ${form.accumulate_membership_expire_periods ?? 0} period(s)`, {
      when: () => form.is_accumulate_membership_has_expire,
    }),
    heading(),
    note(
      'This client does not yet have any payment method stored. Set this up first if you also want to collect payments with this membership',
      { when: () => !client?.force_clientpay_type },
    ),
    toggle('connect_rec_payment', `Setup linked ${client?.gatewayName ?? ''} payment schedule`, {
      when: canLink,
      off: () => form.payNow,
      whileOn: [
        select('payment_category_id', 'Payment category', editor.paymentCategories()),
        note(
          "This will charge client's stored payment method as per the membership's payment terms. The recurring payments are listed below.",
        ),
      ],
    }),
    toggle('payNow', `Pay now ${currency.sign()}${totalPayment(form)} full membership cost for ${term}?`, {
      // The full cost is a number of periods times a price, so it makes no sense with rollover,
      // which has no such number.
      when: () => !editor.isDisabledPayment && !form.unlimited_membership,
      // Paying everything up front takes the place of the linked schedule. The new value is not
      // looked at, so a change in either direction clears the link.
      changed: () => (form.connect_rec_payment = false),
    }),
  ];
}
