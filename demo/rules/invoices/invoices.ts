/*
 * Keeps invoices with their lines and settings, and works out what is owed on them. Totals and
 * paid sums are added up from lines and payments at each call, so an invoice's status follows a
 * new payment without being updated. A new invoice gets its number from nextInvoice, and
 * addInvoice then moves the numbering on and stores the lines.
 */
import { Invoice } from '#core/models/payments/invoice';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import { ByClient, ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import type { InvoiceLineRecord, InvoiceRecord } from '../../records/invoices';
import type { Row } from '../../records/table';
import { dayText, inWords } from '../dates';
import { fromCents, sum } from '../payments/money';
import { nameOf } from '../services/holdings';
import { text } from '../texts';

/**
 * An invoice before it is stored, without the keys of Row; a preview works on this alone.
 */
export type InvoiceFields = Omit<InvoiceRecord, keyof Row>;
/**
 * The invoice's id is left out because replaceLines fills it in.
 */
export type Line = Omit<InvoiceLineRecord, keyof Row | 'invoice_id'>;

const DEFAULTS = {
  from_name: InvoiceSettings.BUSINESS_NAME,
  tax_deduct_type: InvoiceSettings.INCLUSIVE,
  invoice_personal_id_minimal: 1,
};

/**
 * In an answer, the key that holds a line's item depends on its type: a product's id goes under
 * store_products_clients_id. Each kind that can be billed needs an entry here.
 */
const LINE_IDS = {
  event: 'events_clients_id',
  package: 'packages_clients_id',
  membership: 'membership_client_owings_id',
  product: 'store_products_clients_id',
};

export function settingsOf(db: Db): InvoiceSettings {
  // The first call adds the settings with their defaults, so even reading them can write.
  // addInvoice changes the numbering directly on what this returns.
  return (db.invoice_settings.all()[0] ?? db.invoice_settings.add({ settings: new InvoiceSettings(DEFAULTS) }))
    .settings;
}

/** What a new invoice takes from the settings. */
export function nextInvoice(db: Db) {
  // The larger number wins: a minimum of 8 and a start of 100 give 100, while a start of 5 changes
  // nothing. Nothing is reserved yet, so a preview can show the number without using it up.
  const settings = settingsOf(db);
  return {
    number: Math.max(settings.invoice_personal_id_minimal, settings.invoice_personal_id_start ?? 0),
    prefix: settings.add_prefix_invoice_number ? settings.prefix_invoice_number : '',
    is_sent_mail: 0 as const,
  };
}

/** The number of a removed invoice is never given again. */
export function addInvoice(db: Db, fields: InvoiceFields, lines: readonly Line[]): InvoiceRecord {
  // Counts on from the number really used: after 100 the minimum is 101, which also carries a
  // higher start forward.
  settingsOf(db).invoice_personal_id_minimal = fields.number + 1;
  const invoice = db.invoices.add(fields);
  replaceLines(db, invoice, lines);
  return invoice;
}

export function replaceLines(db: Db, { id: invoice_id }: InvoiceRecord, lines: readonly Line[]): void {
  // The old lines go first, since removing them later would take the new ones along. Callers must
  // pass every line that is to stay.
  db.invoice_lines.remove({ invoice_id });
  for (const line of lines) db.invoice_lines.add({ ...line, invoice_id });
}

/** Requests name an invoice by its number, which the general check of ownership cannot look up. */
export function invoiceFor({ db, sees }: ByTrainer | ByClient, number: unknown): InvoiceRecord {
  // Both sides are compared as texts, and the prefix is not part of the number.
  const invoice = db.invoices.find((row) => String(row.number) === text(number));
  // An invoice whose client is gone counts as missing, so the code that follows can rely on the
  // client.
  if (!invoice || !db.clients.get(invoice.client_id)) throw new Refusal('This invoice no longer exists');
  if (!sees(invoice)) throw new Refusal(NO_PERMISSION);
  return invoice;
}

export const linesOf = (db: Db, { id }: InvoiceRecord) => db.invoice_lines.where({ invoice_id: id });
/**
 * The client must match as well as the invoice, so a payment recorded for another client is not
 * counted.
 */
export const paymentsOf = (db: Db, { id, client_id }: InvoiceRecord) =>
  db.payments.where({ invoice_id: id, client_id, status: '' });

/** In cents. */
export const totalOf = (lines: readonly Line[]) => sum(lines.map(({ charge }) => charge));
export const paidOf = (db: Db, invoice: InvoiceRecord) => sum(paymentsOf(db, invoice).map(({ amount }) => amount));

/** Cents as "1,250.00". */
export const figures = (amount: number) => fromCents(amount).replace(/\B(?=(\d{3})+\.)/g, ',');

export function statusOf(db: Db, invoice: InvoiceRecord): string {
  const paid = paidOf(db, invoice);
  // Tested first, so an invoice with a total of 0 is paid without any payment. Of 100.00, a
  // payment of 40.00 gives 'partially_paid'.
  if (paid >= totalOf(linesOf(db, invoice))) return 'paid';
  return paid ? 'partially_paid' : 'not_paid';
}

const commonAnswer = (db: Db, invoice: InvoiceRecord) => ({
  id: String(invoice.number),
  client_id: invoice.client_id,
  client_name: nameOf(db, invoice.client_id),
  due_date: invoice.due_date,
  total: figures(totalOf(linesOf(db, invoice))),
});

export function invoiceAnswer(db: Db, invoice: InvoiceRecord) {
  const { prefix, date, reference, note, tax_deduct_type, is_sent_mail, scheduletime } = invoice;
  // Used only until the invoice is sent; after that, is_sent_mail decides the answer, whatever the
  // schedule says.
  const unsent = scheduletime ? `Scheduled for ${inWords(scheduletime)}` : Invoice.NOT_EMAILED;
  return {
    ...commonAnswer(db, invoice),
    prefix_id: prefix,
    date: dayText(date),
    reference,
    note,
    tax_deduct_type,
    paid: figures(paidOf(db, invoice)),
    status: Invoice.EMAIL_STATES[statusOf(db, invoice)],
    is_sent_mail,
    email_status: is_sent_mail ? Invoice.EMAILED : unsent,
    ...(scheduletime && { email_to_client: 1, email_option: Invoice.SEND_EMAIL_SCHEDULE, scheduletime }),
    listitem: linesOf(db, invoice).map(({ type, description, charge, for_id }) => ({
      type,
      description,
      charge,
      ...(type && { [LINE_IDS[type]]: for_id || null }),
    })),
  };
}

/**
 * Unlike invoiceAnswer, this joins the prefix to the number and gives the date and the status as
 * plain stored or computed words, not as display texts.
 */
export const ownInvoiceAnswer = (db: Db, invoice: InvoiceRecord) => ({
  ...commonAnswer(db, invoice),
  number: invoice.prefix + invoice.number,
  invoice_date: invoice.date,
  status: statusOf(db, invoice),
  paid_amount: figures(paidOf(db, invoice)),
  emailed: !!invoice.is_sent_mail,
});
