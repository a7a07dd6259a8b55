/*
 * Holds small decisions about invoices that need no server: what a list query contains, how a new
 * invoice is dated, which id its document is fetched by, its badge tone and its menu. The results
 * follow from the arguments, except in `newInvoice`, which reads the business clock.
 */
import { addDays } from 'date-fns';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN, formatDate } from '#core/format/dates';
import { Invoice } from '#core/models/payments/invoice';
import type { Tone } from '#core/ui/display/badge';
import type { MenuEntry } from '#core/ui/layout/menu';
import { InvoiceQuery } from './invoice-bodies';

/** A decimal number, or blanks alone. */
const NUMBER = /^\s*([+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?)?\s*$/i;

/**
 * A given client replaces the filter. Search text that is not a number is dropped, so it does not
 * narrow the list.
 */
export function invoiceQuery(clientId: string | undefined, filterIds: readonly string[], search: string): InvoiceQuery {
  const clients = clientId ? [clientId] : filterIds;
  return { ...(clients.length && { clients }), ...(search && NUMBER.test(search) && { iid: search }) };
}

export const newInvoice = () =>
  new Invoice({
    date: formatDate(businessNow(), DATE_TIME_PATTERN),
    due_date: formatDate(addDays(businessNow(), 1)),
  });

/** A client asks for the document by the number without its prefix, which may hold digits itself ("INV2024-"). */
export function documentId(invoice: Invoice, isClientApp: boolean): string {
  const number = String(invoice.number ?? '');
  // Has to come before the prefix is cut: cutting 'INV2024-7' at its first digit would leave
  // '2024-7' instead of '7'.
  if (!isClientApp || number.endsWith(invoice.id)) return invoice.id;
  return number.replace(/^\D+/, '') || invoice.id;
}

export function paymentTone({ isPaid, isPartiallyPaid }: Invoice): Tone {
  if (isPaid) return 'success';
  return isPartiallyPaid ? 'info' : 'danger';
}

/**
 * Each key is the name of a method that `InvoiceDetailsComponent.openActions` calls, so rename
 * both together. Entries that do not apply stay in the array with `shown` false.
 */
export const invoiceMenu = ({ isPaid, is_sent_mail }: Invoice, isClientApp: boolean) =>
  [
    { key: 'onAssignPayment', label: 'Assign payment', icon: 'cash-outline', shown: !isClientApp && !isPaid },
    { key: 'onEdit', label: 'Edit Invoice', icon: 'create-outline', shown: !isClientApp },
    { key: 'onDownload', label: 'Download PDF', icon: 'download-outline', shown: true, isInTap: true },
    { key: 'onSendEmail', label: 'Email to client', icon: 'mail-outline', shown: !isClientApp && !is_sent_mail },
    { key: 'onDelete', label: 'Remove Invoice', icon: 'trash-outline', isDanger: true, shown: !isClientApp },
  ] as const satisfies readonly MenuEntry[];
