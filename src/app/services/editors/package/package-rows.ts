/*
 * Describes the package editor as two lists of rows, one for a template and one for a client's
 * assignment, with the credit rows in both. Rows refer to PackageForm fields by name. One choice
 * affects another through the callbacks: `changed` writes to the form, while `when` and `off` read
 * it. What the client can be charged through comes from the page as a Splitting.
 */
import { html } from '#core/format/markup';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { toPeriodName } from '#core/models/value-parsers';
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { ServiceEditor } from '../service-editor';
import { costSpecial } from '../service-form';
import * as shared from '../shared-rows';
import { disableAutoRenew, dropRuledOut, getCostRecurring, PackageForm } from './package-form';

type Editor = ServiceEditor<PackageForm>;

/** Whether the client's payments can be split. */
export interface Splitting {
  /**
   * Concerns only the split made at the assignment; the split of renewals asks the editor instead.
   */
  readonly isShowAllowPayNow: boolean;
  /**
   * True rules out both splits, the one made now and the one for renewals.
   */
  readonly isWithoutSubRecurring: boolean;
}

const { date, heading, inline, note, number, select, toggle } = rowsFor<PackageForm>();

/**
 * Each id has to exist in RecurringPeriod.REPEAT_TYPES as well, or the assignment finds no title
 * to send for it.
 */
const REPEAT_COLLECT_PAY_TYPES = [
  { id: RecurringPeriod.WEEKLY_NUM_TYPE, name: 'weeks' },
  { id: RecurringPeriod.FORTNIGHT_NUM_TYPE, name: 'fortnights' },
  { id: RecurringPeriod.WEEK4_NUM_TYPE_PACKAGE, name: '4 weeks' },
  { id: RecurringPeriod.MONTHLY_NUM_TYPE, name: 'months' },
];

/**
 * Unlimited credits rule out auto renewal, so both switches run dropRuledOut. The counts do not
 * affect it and need no callback.
 */
const CREDIT_ROWS = [
  heading('Sessions'),
  toggle('sessionUnlimited', 'Unlimited', { changed: dropRuledOut }),
  number('count_sessions', 'Number of sessions', { when: (form) => !form.sessionUnlimited }),
  heading('Classes'),
  toggle('classUnlimited', 'Unlimited', { changed: dropRuledOut }),
  number('count_classes', 'Number of classes', { when: (form) => !form.classUnlimited }),
];

export const templateRows = (editor: Editor): Rows<PackageForm> => [
  ...shared.nameRows(editor),
  heading(),
  shared.categoryRow(editor),
  ...shared.freePriceRows(editor),
  shared.paymentCategoryRow(editor),
  ...CREDIT_ROWS,
  heading(),
  toggle('packageDurationEditable', 'Package duration', {
    // The count has to return to 0 here because packageBody sends it without looking at this
    // switch. Switching on leaves it at 0 until a number is entered.
    changed: (form, isOn) => {
      if (!isOn) Object.assign(form, { package_term_count: 0, package_term_period: RecurringPeriod.WEEKLY_NUM_TYPE });
    },
    whileOn: [
      inline('', [
        number('package_term_count', 'Number of periods'),
        select('package_term_period', 'Period', shared.periodOptions('durationTitle')),
      ]),
    ],
  }),
];

/**
 * The share is worked out from the plain price, so the note says so once a discount is chosen.
 */
const discountNote = (form: PackageForm) => (form.assignDiscountId ? ' (before discount)' : '');

/**
 * `of` is the common prefix of two form fields, and `as const` keeps their literal names so that
 * they can index the form. With a price of 100 and a count of 4 the note shows 25 per period;
 * while the count is null or 0 there is no note.
 */
function splitRows({ currency }: Editor, of: 'collect_pay_now_for_package' | 'reccuring_payment_for_package') {
  const [count, period] = [`${of}_count`, `${of}_period`] as const;
  return [
    inline('Split payment period', [
      number(count, 'Number of payments'),
      select(period, 'Period', REPEAT_COLLECT_PAY_TYPES),
    ]),
    note(
      (form) =>
        html`<b>${currency.price(getCostRecurring(form, form[count]))}</b> per
          ${toPeriodName(form[period])}${discountNote(form)}`,
      { when: (form) => form[count] },
    ),
  ];
}

/**
 * Any gateway other than Stripe is described as a bank account, and without a gateway the label
 * names no method.
 */
function splitNowLabel(gateway: string | undefined): string {
  const label = 'Create split recurring payments to pay for the package';
  if (!gateway) return label;
  return `${label} ${gateway === PaymentGateway.STRIPE ? '(use stored card)' : '(use bank account)'}`;
}

/**
 * `form` is taken from the editor once and captured by callbacks below, so rows built here belong
 * to that form object; if the editor got another one, they would have to be built again.
 */
export function assignmentRows(editor: Editor, splitting: Splitting): Rows<PackageForm> {
  const { form, client } = editor;
  const isNotAllowAutoRenew = () => costSpecial(form) <= 0;
  return [
    shared.trainerRow(editor),
    shared.familyRow(editor),
    heading(),
    ...shared.nameRows(editor),
    ...shared.discountedPriceRows(editor, { changed: () => dropRuledOut(form) }),
    ...CREDIT_ROWS,
    heading(),
    toggle('allow_expiry_date_ts', 'Set this package to expire after a certain date', {
      // Expiry and auto renewal lock each other out: this switch is off while the package renews,
      // and the renewal is off while an expiry is set. One has to be cleared before the other can
      // be chosen.
      off: () => form.auto_renew,
      changed: dropRuledOut,
      whileOn: [date('expiry_date_ts', 'Expiry date')],
    }),
    heading(),
    shared.makePaymentRow(editor, (isOn) => (form.collect_reccuring_payment_now_for_package &&= !isOn)),
    toggle('collect_reccuring_payment_now_for_package', splitNowLabel(client?.paymentGateway), {
      when: () => splitting.isShowAllowPayNow && !splitting.isWithoutSubRecurring,
      // `&&=` can only clear the flag. Choosing the split drops the immediate payment, and the
      // payment row above does the reverse, while switching either off leaves the other as it was.
      changed: (_, isOn) => (form.isMakePayment &&= !isOn),
      whileOn: splitRows(editor, 'collect_pay_now_for_package'),
    }),
    heading('Auto renew'),
    toggle('auto_renew', 'Automatically renew this package when it runs out', {
      tooltip:
        'This will reassign the same package to the client when it runs out, however it will not automatically collect the payment owed for it',
      off: disableAutoRenew,
      whileOn: [
        toggle(
          'collect_pay_for_auto_renew_package',
          'Also collect the full payment due from their card, upon package renewal',
          {
            when: () => editor.canChargeStored,
            off: isNotAllowAutoRenew,
            // Full and split collection of a renewal exclude each other in the same way, yet both
            // may be off, and then a renewal collects nothing.
            changed: (_, isOn) => (form.collect_reccuring_payment_for_auto_renew_package &&= !isOn),
          },
        ),
        toggle(
          'collect_reccuring_payment_for_auto_renew_package',
          'Create split recurring payments to pay for the packages renewed',
          {
            // Allowed sub-accounts are not enough here, unlike for the split above: the editor
            // must be able to charge a stored method.
            when: () => editor.canChargeStored && !splitting.isWithoutSubRecurring,
            off: isNotAllowAutoRenew,
            changed: (_, isOn) => (form.collect_pay_for_auto_renew_package &&= !isOn),
            whileOn: splitRows(editor, 'reccuring_payment_for_package'),
          },
        ),
      ],
    }),
    note('Unable to auto-renew this package because it either uses unlimited credits or has an expiry date', {
      when: disableAutoRenew,
    }),
  ];
}
