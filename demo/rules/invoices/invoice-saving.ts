/*
 * Turns a trainer's request into the fields and lines of an invoice, then saves or previews them.
 * Both ways pass through readInvoice, so a preview refuses the same bad input as a save; only the
 * check of the total against the payments belongs to saving alone. An edit changes the known
 * invoice in place, and only a new invoice can be mailed at once.
 */
import { Invoice } from '#core/models/payments/invoice';
import { Body, ByTrainer, Refusal } from '../../engine/action';
import { addPeriods, dayFrom, startOf } from '../dates';
import { cents, fromCents } from '../payments/money';
import { flag, idOrNone, money, rowsFrom, text } from '../texts';
import { BILLABLES, Kind } from './billables';
import { compose, mailInvoice } from './documents';
import {
  addInvoice,
  invoiceFor,
  InvoiceFields,
  Line,
  linesOf,
  nextInvoice,
  paidOf,
  replaceLines,
  settingsOf,
  totalOf,
} from './invoices';

/** The invoice that a request to save or to preview describes. */
function readInvoice(call: ByTrainer, clientId: unknown) {
  const { db, body, clientFor } = call;
  const known = body.invoice_id ? invoiceFor(call, body.invoice_id) : undefined;
  const settings = settingsOf(db);
  const tax_deduct_type = text(body.tax_deduct_type);
  if (!Invoice.TAX_DEDUCT_TYPE_OPTIONS.some(({ id }) => id === tax_deduct_type))
    throw new Refusal('Please select a tax type');
  const date = dayFrom(body.invoice_date);
  // Counts in periods of one day: with a default of 14, an invoice of 1 March falls due on 15
  // March. A due date in the request takes precedence.
  const usualDue = settings.include_invoice_default_due_date
    ? addPeriods(date, '1', settings.invoice_default_due_date ?? 0)
    : '';
  // The order matters: what is kept is spread first, and the fields after it overwrite the old
  // ones. An edit therefore takes the tax name and rate of the present settings, not those it was
  // saved with.
  const fields: InvoiceFields = {
    // An edit keeps the number, the client and the name that is billed.
    ...(known ?? {
      ...nextInvoice(db),
      client_id: clientFor(clientId).id,
      enable_business_name: flag(body.enable_business_name),
    }),
    date,
    due_date: body.due_date ? dayFrom(body.due_date) : usualDue,
    reference: text(body.reference),
    note: text(body.message),
    tax_deduct_type,
    tax_name: settings.tax_name || 'Tax',
    tax_rate: tax_deduct_type === Invoice.TAX_DEDUCT_TYPE_NO_TAX ? 0 : (settings.tax_rate ?? 0),
    scheduletime:
      flag(body.email_to_client) && body.email_option === Invoice.SEND_EMAIL_SCHEDULE
        ? timeFrom(body.scheduletime)
        : '',
  };
  // Items already on the invoice may stay, even when the client's billables no longer include
  // them.
  const held = known ? linesOf(db, known) : [];
  const sent = rowsFrom(body.invoice_charges);
  if (!sent.length) throw new Refusal('An invoice needs at least one item');
  const lines = sent.map((line) => lineFrom(call, line, fields.client_id, held));
  return { known, fields, lines, paid: known ? paidOf(db, known) : 0 };
}

function timeFrom(sent: unknown): string {
  // Cuts out the day and 'HH:mm' and drops the seconds, so a time of 09:30:45 is kept as 09:30:00.
  const time = startOf(text(sent).slice(0, 10), text(sent).slice(11, 16));
  if (!time) throw new Refusal('Please enter the time as YYYY-MM-DD HH:mm:ss');
  return time;
}

function lineFrom(call: ByTrainer, sent: Body, client_id: string, held: readonly Line[]): Line {
  const [type, for_id] = [text(sent.type) as Kind, idOrNone(sent.id)];
  // The type is the request's own text, so it is checked before it picks a reader. hasOwn also
  // turns away inherited names such as 'toString'.
  if (!Object.hasOwn(BILLABLES, type)) throw new Refusal('This kind of item is not known');
  // A line that names no item passes as free text. The client's billables are read only when the
  // invoice does not hold the item yet.
  const isAllowed =
    !for_id ||
    held.some((line) => line.for_id === for_id) ||
    BILLABLES[type](call, client_id).some(({ id }) => id === for_id);
  if (!isAllowed) throw new Refusal('This item does not belong to the client');
  // A discount is a line below zero.
  const amount = Number(sent.charge) || 0;
  return {
    type,
    for_id,
    description: text(sent.description),
    charge: (amount < 0 ? '-' : '') + money(Math.abs(amount)),
  };
}

export function saveInvoice(call: ByTrainer): string {
  const { db, clock, business, body } = call;
  const { known, fields, lines, paid } = readInvoice(call, body.client_id);
  // Both sides are in cents. A total equal to what is paid passes, and with nothing paid a
  // discount may bring the total down to 0 but not below.
  if (totalOf(lines) < paid)
    throw new Refusal(paid ? 'The total must not be less than what is paid' : 'The total must not be below 0');
  // The fields are written into the known record itself, and its lines are then replaced as a
  // whole.
  if (known) replaceLines(db, Object.assign(known, fields), lines);
  else {
    const invoice = addInvoice(db, fields, lines);
    // A scheduled invoice is not mailed here; it is only stored with its time.
    if (flag(body.email_to_client) && !invoice.scheduletime) mailInvoice(db, clock, business, invoice);
  }
  return String(fields.number);
}

export function previewInvoice(call: ByTrainer) {
  const { fields, lines, paid } = readInvoice(call, call.body.cid);
  // Exclusive lines come without their tax.
  const withTax = (line: Line): Line => ({
    ...line,
    charge: fromCents(Math.round(cents(line.charge) * (1 + fields.tax_rate / 100))),
  });
  // compose expects charges with their tax, so the preview adds it first. At a rate of 10, a line
  // of 100.00 goes in as 110.00, and compose shows 100.00 with 10.00 of tax.
  const isExclusive = fields.tax_deduct_type === Invoice.TAX_DEDUCT_TYPE_EXCLUSIVE;
  return compose(call.db, call.business, fields, isExclusive ? lines.map(withTax) : lines, paid);
}
