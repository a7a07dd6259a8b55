/*
 * Holds the invoice settings of a business, each with a default, and lays the server's record over
 * them through take. Switches are converted as flags and numbers as decimals, while texts such as
 * tax_name are given no conversion. Many switches stand beside the value they govern, as
 * include_tax does with tax_name and tax_rate.
 */
import { take } from '../record';

/** What invoices and receipts show, how invoices are numbered, and how tax is charged. */
export class InvoiceSettings {
  static readonly FIRST_LAST = 'first_last';
  static readonly BUSINESS_NAME = 'business_name';
  static readonly INCLUSIVE = 'inclusive';
  static readonly EXCLUSIVE = 'exclusive';

  from_name = '';
  show_logo = false;
  include_email = false;
  include_phone = false;
  include_addr = false;
  include_client_addr = false;
  business_data = false;
  business_data_name = '';
  business_data_value = '';
  include_payment_details = false;
  payment_details = '';
  add_prefix_invoice_number = false;
  prefix_invoice_number = '';
  /**
   * May be null, as may the due days and the tax rate, so check before calculating with it.
   */
  invoice_personal_id_start: number | null = 0;
  /** Saved back unchanged. */
  invoice_personal_id_minimal = 0;
  include_invoice_default_due_date = false;
  /** Days. */
  invoice_default_due_date: number | null = 0;
  include_custom_note = false;
  custom_note = '';
  include_tax = false;
  tax_name = '';
  /** Percent. */
  tax_rate: number | null = 0;
  tax_deduct_type = '';

  constructor(record?: object | null) {
    // Field defaults are set before the constructor body runs, so the record overrides them and
    // not the reverse.
    take<InvoiceSettings>(this, record, {
      show_logo: 'flag',
      include_email: 'flag',
      include_phone: 'flag',
      include_addr: 'flag',
      include_client_addr: 'flag',
      business_data: 'flag',
      include_payment_details: 'flag',
      add_prefix_invoice_number: 'flag',
      invoice_personal_id_start: 'decimal',
      invoice_personal_id_minimal: 'decimal',
      include_invoice_default_due_date: 'flag',
      invoice_default_due_date: 'decimal',
      include_custom_note: 'flag',
      include_tax: 'flag',
      tax_rate: 'decimal',
    });
  }
}
