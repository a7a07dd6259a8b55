import { html } from '#core/format/markup';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { rowsFor, Rows, SettingRow } from '#core/ui/settings/rows';
import { ServiceEditor } from './service-editor';
import { costSpecial, CreditsForm, ServiceForm } from './service-form';

const { link, note, number, select, text } = rowsFor<ServiceForm>();

export const periodOptions = (title: 'durationTitle' | 'rolloverTitle' | 'periodTitle') =>
  RecurringPeriod.REPEAT_TYPES.map((period) => ({ id: period.id, name: period[title] }));

export function trainerRow(editor: ServiceEditor): SettingRow<ServiceForm> {
  const options = editor.trainers().map(({ id, first_name, last_name }) => ({
    id,
    name: [first_name, last_name].filter(Boolean).join(' '),
  }));
  return select('assigned_by_trainer_id', 'Assigned by trainer', options);
}

export const familyRow = (editor: ServiceEditor) =>
  link('Share with family members', () => editor.openFamilyMemberSelection(), {
    value: ({ familyMembersSelected }) => `${familyMembersSelected.length} members selected`,
  });

export const nameRows = ({ kind }: ServiceEditor): Rows<ServiceForm> => [
  text('name', `${kind.word} name`, { isRequired: true }),
  text('description', `${kind.word} description`, { lines: 2, maxLength: 500 }),
];

export const categoryRow = ({ kind, slice }: ServiceEditor) =>
  select('service_category_id', `${kind.word} category`, [{ id: '', name: 'Other' }, ...slice.categories.setting], {
    tooltip: `Sort into different display categories, useful if you have many ${kind.title}`,
  });

export const paymentCategoryRow = ({ kind, paymentCategories }: ServiceEditor) =>
  select('payment_category_id', 'Payment category', paymentCategories(), {
    tooltip: `Payments received for this '${kind.word}' will be categorized using the 'Payment Category' chosen`,
  });

interface PriceOptions {
  readonly unit?: string;
  readonly changed?: () => void;
}

export const priceRow = ({ currency }: ServiceEditor, options: PriceOptions & { off?: () => boolean } = {}) =>
  number('price', 'Price', { decimal: true, prefix: currency.sign(), ...options });

/** A template's price beside "Free", which an emptied price switches on. */
export function freePriceRows(editor: ServiceEditor<CreditsForm>, { unit, changed }: PriceOptions = {}) {
  const { form } = editor;
  return [
    priceRow(editor, { unit, off: () => form.isFreeItem, changed: () => (form.isFreeItem ||= !form.price) }),
    rowsFor<CreditsForm>().toggle('isFreeItem', 'Free', { changed }),
  ];
}

/** The price for one client, with the codes that the template allows. */
export function discountedPriceRows(editor: ServiceEditor, options: PriceOptions = {}, label = 'Price') {
  const { form, currency } = editor;
  const codes = form.assignDiscountCodes.map(({ id, fullStr }) => ({ id, name: fullStr }));
  return [
    priceRow(editor, options),
    note(() => html`${label}: <b>${currency.price(costSpecial(form))}</b> with discount applied`, {
      when: () => form.assignDiscountId,
    }),
    select('assignDiscountId', 'Discount code', [{ id: '', name: 'Choose discount code' }, ...codes], {
      when: () => codes.length,
      changed: options.changed,
    }),
  ];
}

export const makePaymentRow = (editor: ServiceEditor, changed?: (isOn: boolean) => void) =>
  rowsFor<ServiceForm & { isMakePayment: boolean }>().toggle(
    'isMakePayment',
    `Make a payment ${editor.storedText}`.trim(),
    { when: (form) => !editor.isDisabledPayment && costSpecial(form) > 0, changed: (_, isOn) => changed?.(isOn) },
  );
