import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN, formatDate } from '#core/format/dates';
import { formatPrice, subtractMoney, sumMoney, toCents } from '#core/format/money';
import { withoutTags } from '#core/format/plain-text';
import { Invoice, InvoiceCharge } from '#core/models/payments/invoice';
import { InvoicePreview, PreviewBody, SaveBody } from '../data/invoice-bodies';
import { fromSavedLine } from '../data/invoice-lines';
import { newInvoice } from '../data/invoice-rules';

/** A mail that has gone out is not sent again by the next edit. */
function mailOf({ email_to_client, email_option, scheduletime, is_sent_mail }: Invoice) {
  const isAhead =
    email_option === Invoice.SEND_EMAIL_SCHEDULE && (scheduletime ?? '') > formatDate(businessNow(), DATE_TIME_PATTERN);
  return { email_to_client: email_to_client && (!is_sent_mail || isAhead), email_option, scheduletime };
}

export const formOf = (stored = newInvoice()) => ({
  stored,
  reference: stored.reference ?? '',
  note: stored.note ?? '',
  date: stored.date,
  due_date: stored.due_date,
  /** Empty for a new invoice until it is chosen. */
  tax_deduct_type: stored.tax_deduct_type ?? '',
  mail: mailOf(stored),
  items: (stored.listitem ?? []).map(fromSavedLine),
});
export type InvoiceForm = ReturnType<typeof formOf>;

export const isMailedNow = ({ mail }: InvoiceForm) =>
  mail.email_to_client && mail.email_option !== Invoice.SEND_EMAIL_SCHEDULE;

export interface EditedInvoice {
  readonly invoice: Invoice;
  readonly items: readonly InvoiceCharge[];
  readonly enableBusinessName: boolean;
}

const contentOf = ({ invoice, items, enableBusinessName }: EditedInvoice, amount: 'charge' | 'original_cost') => ({
  ...(invoice.id && { invoice_id: invoice.id }),
  due_date: invoice.due_date,
  reference: invoice.reference,
  message: invoice.note,
  tax_deduct_type: invoice.tax_deduct_type,
  enable_business_name: enableBusinessName,
  invoice_charges: items.map((item) => ({
    id: item.id,
    type: item.type,
    description: item.description,
    charge: item[amount],
  })),
});

export function saveBody(edited: EditedInvoice): SaveBody {
  const { invoice } = edited;
  const email_option = invoice.email_to_client ? invoice.email_option : Invoice.SEND_EMAIL_NOW;
  return {
    ...contentOf(edited, 'original_cost'),
    client_id: invoice.client_id,
    invoice_date: invoice.invoiceDateTime,
    email_to_client: invoice.email_to_client,
    email_option,
    scheduletime: email_option === Invoice.SEND_EMAIL_SCHEDULE ? invoice.scheduletime : null,
  };
}

/** Unlike a save, it sends the amounts as they are shown: without tax when that is exclusive. */
export function previewBody(edited: EditedInvoice): PreviewBody {
  const { invoice } = edited;
  return {
    ...contentOf(edited, 'charge'),
    cid: invoice.client_id,
    invoice_date: invoice.originDate,
    email_to_client: invoice.is_sent_mail,
    email_option: Invoice.SEND_EMAIL_NOW,
    scheduletime: null,
    business_data_name: null,
    business_data_value: null,
  };
}

/** The preview names the currency by its code, so the amounts lose their currency mark. */
export const cleanPreview = (data: InvoicePreview): InvoicePreview => ({
  ...data,
  charges: data.charges?.map((line) => ({ ...line, charge: String(line.charge ?? '').replace('&pound;', '') })),
  total: figuresOf(data.total),
  paid_amount: figuresOf(data.paid_amount),
  total_amount_due: figuresOf(data.total_amount_due),
});

/**
 * With exclusive tax the server sees only rounded net amounts, and two costs can share one: at 10%, 49.99 and 50.00 are
 * both 45.45. Up to a cent for each line is therefore corrected to the total that will be saved.
 */
export function withExactTotal(data: InvoicePreview, { invoice, items }: EditedInvoice): InvoicePreview {
  const error = subtractMoney(invoice.total, data.total);
  const isRounding = !!error && Math.abs(toCents(error)) <= items.length;
  if (invoice.tax_deduct_type !== Invoice.TAX_DEDUCT_TYPE_EXCLUSIVE || !isRounding) return data;
  const corrected = (amount: string | null | undefined) => formatPrice(sumMoney([amount, error]));
  return {
    ...data,
    tax: data.tax && corrected(data.tax),
    total: corrected(data.total),
    total_amount_due: corrected(data.total_amount_due),
  };
}

function figuresOf(price: string | null | undefined): string | null {
  const [, mark = '', figures] = /^(\D*)(\d(?:[\d.,]*\d)?)/.exec(withoutTags(price)) ?? [];
  return figures ? (/[-−]/.test(mark) ? '-' : '') + figures : null;
}
