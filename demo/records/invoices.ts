import type { InvoiceSettings } from '#core/models/payments/invoice-settings';
import type { Flag, NewTable, Row } from './table';

export interface InvoiceRecord extends Row {
  /** What the app knows as its id. Unlike `id`, it is unique only among the invoices of one business. */
  number: number;
  prefix: string;
  client_id: string;
  date: string;
  due_date: string;
  reference: string;
  note: string;
  tax_deduct_type: string;
  /** As they were when it was last saved. */
  tax_name: string;
  tax_rate: number;
  enable_business_name: Flag;
  is_sent_mail: Flag;
  /** When it is to be mailed; "" for never. */
  scheduletime: string;
}

/** `invoice_personal_id_minimal` is the lowest number that has not been used. */
export interface InvoiceSettingsRecord extends Row {
  settings: InvoiceSettings;
}

export interface InvoiceLineRecord extends Row {
  invoice_id: string;
  type: 'event' | 'package' | 'membership' | 'product' | '';
  description: string;
  /** The cost with tax. */
  charge: string;
  /** The place on an event, client package, period or client product; "" for a line of its own. */
  for_id: string;
}

export const invoiceTables = (table: NewTable) => ({
  invoices: table<InvoiceRecord>(),
  invoice_settings: table<InvoiceSettingsRecord>(),
  invoice_lines: table<InvoiceLineRecord>(),
});
