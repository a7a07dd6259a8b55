/*
 * Puts together what an invoice says and renders it as a preview, a page, a PDF or a mail. compose
 * gathers texts and amounts into one object, and the renderers take their figures from it without
 * reckoning again, so they agree. Saved invoices enter through composeSaved, which reads their
 * lines and payments, while an unsaved one goes straight to compose. Amounts are reckoned in cents
 * and become texts only in the result.
 */
import { Invoice } from '#core/models/payments/invoice';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import type { Clock } from '../../engine/clock';
import type { BusinessRecord } from '../../records/business';
import type { Db } from '../../records/db';
import type { InvoiceRecord } from '../../records/invoices';
import type { ClientRecord } from '../../records/people';
import { dayText } from '../dates';
import { sendMail } from '../messaging/mails';
import { cents } from '../payments/money';
import { pdf } from '../pdf';
import { escape } from '../texts';
import { figures, InvoiceFields, Line, linesOf, paidOf, settingsOf, totalOf } from './invoices';

/** The tax within an amount, both in cents. Half a cent rounds away from zero. */
const taxIn = (amount: number, rate: number) =>
  Math.sign(amount) * Math.round(Number(((Math.abs(amount) * rate) / (100 + rate)).toPrecision(15)));

/**
 * Drops empty and false parts, so an optional part can be written as a condition followed by its
 * text, and a later join leaves no stray comma or blank line.
 */
const given = (...texts: readonly (string | false)[]) => texts.filter((part): part is string => !!part);
/**
 * Escaping comes before the line breaks are put in; the other way round, the break tags would be
 * escaped as well and show up as text.
 */
const markup = (texts: readonly string[]) => escape(texts.join('\n')).replaceAll('\n', '<br>');

/** What the settings put on invoices and receipts alike. */
export function letterhead(db: Db, business: BusinessRecord, client: ClientRecord) {
  const settings = settingsOf(db);
  // Relies on one trainer being marked as the owner. Without one, this throws as soon as the
  // settings ask for the owner's name or email.
  const owner = db.trainers.find({ is_owner: 1 })!;
  const { address, city, state, zip } = business;
  // One address is taken as a whole: a gap in the billing address is not filled from the other
  // one.
  const clientAddress = client.use_billing_address
    ? given(client.billing_address, client.billing_city, client.billing_state, client.billing_zip)
    : given(client.address, client.city, client.state, client.zip);
  return {
    logo: settings.show_logo ? business.logo : '',
    from:
      settings.from_name === InvoiceSettings.FIRST_LAST
        ? `${owner.first_name} ${owner.last_name}`
        : business.business_name,
    address: settings.include_addr ? { address, city, state, zip } : undefined,
    phone: settings.include_phone ? business.phone : '',
    email: settings.include_email ? owner.email : '',
    clientAddress: settings.include_client_addr ? clientAddress.join(', ') : '',
    registration: settings.business_data ? `${settings.business_data_name} ${settings.business_data_value}` : '',
  };
}

/**
 * An address that the settings leave out becomes an empty list, whose empty join is dropped, so no
 * blank line remains.
 */
export const senderOf = ({ from, address, phone, email }: ReturnType<typeof letterhead>) =>
  given(from, given(...Object.values(address ?? {})).join(', '), phone, email);

/** What an invoice says. The preview, the saved document, the PDF and the mail are all made from this. */
export function compose(
  db: Db,
  business: BusinessRecord,
  invoice: InvoiceFields,
  lines: readonly Line[],
  paid: number,
) {
  const settings = settingsOf(db);
  // The client must exist. invoiceFor refuses an invoice whose client is gone, which keeps this
  // true for invoices found by number.
  const client = db.clients.get(invoice.client_id)!;
  const head = letterhead(db, business, client);
  const isExclusive = invoice.tax_deduct_type === Invoice.TAX_DEDUCT_TYPE_EXCLUSIVE;
  // A charge contains its tax, and an exclusive invoice shows the two apart. At a rate of 10, a
  // charge of 110.00 is 11000 cents, and 11000 * 10 / 110 gives 1000 of tax, so the row shows
  // 100.00. For other tax types the row keeps the full charge.
  const lineTax = ({ charge }: Line) => (isExclusive ? taxIn(cents(charge), invoice.tax_rate) : 0);
  // Adds up the full charges. Exclusive tax is rounded line by line before it is summed, so the
  // rows and the tax together give exactly this total; otherwise the tax is worked out once, from
  // the total.
  const total = totalOf(lines);
  return {
    invoice: String(invoice.number),
    prefix_invoice: invoice.prefix,
    ...head,
    bill_to: (invoice.enable_business_name && client.client_business_name) || `${client.first} ${client.last}`,
    clientEmail: client.email,
    date: dayText(invoice.date),
    due_date: invoice.due_date && dayText(invoice.due_date),
    currency: business.currency,
    rows: lines.map((line) => [line.description, figures(cents(line.charge) - lineTax(line))] as const),
    notes: given(invoice.reference && `Reference: ${invoice.reference}`, invoice.note, head.registration),
    tax_name: invoice.tax_name,
    tax: figures(isExclusive ? lines.reduce((tax, line) => tax + lineTax(line), 0) : taxIn(total, invoice.tax_rate)),
    total: figures(total),
    paid_amount: figures(paid),
    total_amount_due: figures(total - paid),
    instructions: settings.include_payment_details ? settings.payment_details : '',
  };
}

type Parts = ReturnType<typeof compose>;

/**
 * Payments are read at each call, so the amount due follows a payment made after the invoice was
 * saved.
 */
export const composeSaved = (db: Db, business: BusinessRecord, invoice: InvoiceRecord) =>
  compose(db, business, invoice, linesOf(db, invoice), paidOf(db, invoice));

/**
 * The registration is left out because the notes already carry it. Descriptions, notes, address
 * and payment details are escaped here, while the parts passed on by the spread stay plain texts.
 */
export const previewAnswer = ({ clientAddress, registration, rows, notes, instructions, ...parts }: Parts) => ({
  ...parts,
  client_invoice_address: clientAddress ? { billing_address: markup([clientAddress]) } : undefined,
  charges: rows.map(([description, charge]) => ({ description: escape(description), charge })),
  message_notes: markup(notes),
  payment_details: markup([instructions]),
});

/**
 * The wording shared by the page, the PDF and the mail. The amount due must stay last in sums,
 * because invoiceView sets the last one as a heading.
 */
const wordsOf = (parts: Parts) => ({
  title: `Tax Invoice #${parts.prefix_invoice}${parts.invoice}`,
  dates: given(`Invoice date: ${parts.date}`, parts.due_date && `Due date: ${parts.due_date}`),
  from: senderOf(parts),
  to: given(parts.bill_to, parts.clientAddress, parts.clientEmail),
  head: ['Description', `Amount ${parts.currency}`] as const,
  sums: [
    [`Includes ${parts.tax_name} of`, parts.tax],
    ['Total', parts.total],
    ['Less amount paid', parts.paid_amount],
    [`Amount due ${parts.currency}`, parts.total_amount_due],
  ] as const,
});

/**
 * Returns one piece of HTML without line breaks between its sections. A missing logo or missing
 * instructions leave nothing behind, not even a heading.
 */
export function invoiceView(parts: Parts): string {
  const { title, dates, from, to, head, sums } = wordsOf(parts);
  const section = (heading: string, texts: readonly string[]) => `<p><b>${heading}</b><br>${markup(texts)}</p>`;
  // Both cells are escaped here, so callers must hand over plain texts; escaping them earlier
  // would show the entities.
  const row = ([what, amount]: readonly [string, string], tag = 'td') =>
    `<tr><${tag} align="left" height="28">${escape(what)}</${tag}><${tag} align="right" nowrap>${escape(amount)}</${tag}></tr>`;
  return given(
    parts.logo && `<img alt="invoice logo" height="64" src="${escape(parts.logo)}">`,
    `<h2>${escape(title)}</h2><p>${markup(dates)}</p>`,
    section('From:', from) + section('Bill To:', to),
    `<table width="100%">${row(head, 'th')}${parts.rows.map((line) => row(line)).join('')}</table><hr>`,
    `<table width="100%">${sums.map((line, index) => row(line, index === sums.length - 1 ? 'th' : 'td')).join('')}</table>`,
    `<p>${markup(parts.notes)}</p>`,
    parts.instructions && section('Payment info', [parts.instructions]),
  ).join('');
}

export function invoicePdf(db: Db, parts: Parts) {
  // The parts carry only the logo's address, while the PDF needs the bytes. If no stored file has
  // that address, the PDF is made without them.
  const logo = db.files.find({ address: parts.logo });
  const { title, dates, from, to, head, sums } = wordsOf(parts);
  return pdf(
    title,
    [
      dates.join('\n'),
      { heading: 'From:' },
      from.join('\n'),
      { heading: 'Bill To:' },
      to.join('\n'),
      { head, rows: parts.rows, figures: 1 },
      { rows: sums, figures: 1 },
      ...parts.notes,
      ...(parts.instructions ? [{ heading: 'Payment info' }, parts.instructions] : []),
    ],
    logo?.bytes,
  );
}

export function mailInvoice(db: Db, clock: Clock, business: BusinessRecord, invoice: InvoiceRecord) {
  // Cleared before the address is looked up, so an invoice that cannot be mailed for want of one
  // does not stay scheduled either.
  invoice.scheduletime = '';
  const email = db.clients.get(invoice.client_id)?.email;
  // This is an answer and not a refusal, so saving a new invoice still succeeds for a client
  // without an email.
  if (!email) return { is_sent: false, status: 'This client has no email address' };
  const parts = composeSaved(db, business, invoice);
  const { title, dates, sums } = wordsOf(parts);
  // Rows and sums become plain lines, such as 'Total 110.00'.
  const amounts = [...parts.rows, ...sums].map((line) => line.join(' '));
  sendMail(
    db,
    clock,
    email,
    `${title} from ${parts.from}`,
    given(...dates, ...amounts, ...parts.notes, parts.instructions).join('\n'),
  );
  // Set after sendMail has returned, so an error thrown there does not leave the invoice marked as
  // sent.
  invoice.is_sent_mail = 1;
  return { is_sent: true, status: Invoice.EMAILED };
}
