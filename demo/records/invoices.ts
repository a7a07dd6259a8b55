import type { NewTable, Row } from './table';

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
  invoice_lines: table<InvoiceLineRecord>(),
});
