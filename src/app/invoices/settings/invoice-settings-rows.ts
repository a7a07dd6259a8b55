import { html } from '#core/format/markup';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import { FieldOf, rowsFor } from '#core/ui/settings/rows';

const { heading, toggle, oneOf, number, text, inline } = rowsFor<InvoiceSettings>();
const { FIRST_LAST, BUSINESS_NAME, INCLUSIVE, EXCLUSIVE } = InvoiceSettings;

const needs = (field: FieldOf<InvoiceSettings, boolean>) => ({ off: (settings: InvoiceSettings) => !settings[field] });

export const INVOICE_RECEIPT_ROWS = [
  heading('Name on invoices & receipts'),
  oneOf('from_name', FIRST_LAST, 'First & Last name', { otherwise: BUSINESS_NAME }),
  oneOf('from_name', BUSINESS_NAME, 'Business name', { otherwise: FIRST_LAST }),

  heading('Include settings'),
  toggle('show_logo', html`Display your <b>business logo</b> on the invoices & receipts`),
  toggle('include_email', html`Include your <b>email address</b> on the invoices & receipts`),
  toggle('include_phone', html`Include your <b>phone number</b> on the invoices & receipts`),
  toggle('include_addr', html`Include your <b>business address</b> on the invoices & receipts`),
  toggle('include_client_addr', html`Include your <b>client's address</b> on the invoices & receipts`),
  toggle('business_data', html`Include <b>business registration number/ID</b> on the invoices & receipts`),
  inline('Registration', [
    text('business_data_name', 'Registration label', { placeholder: 'e.g Business ID, ABN' }),
    text('business_data_value', 'Registration number', { placeholder: 'e.g 123456' }),
  ]),
  toggle('include_payment_details', html`Include your <b>payment instructions</b> on the invoices`),
  text('payment_details', 'Payment instructions', {
    lines: 3,
    placeholder: 'e.g Enter your bank account details here',
    ...needs('include_payment_details'),
  }),

  heading(),
  toggle('add_prefix_invoice_number', 'Append the following prefix before the invoice number'),
  text('prefix_invoice_number', 'Prefix', { placeholder: '#PRE', ...needs('add_prefix_invoice_number') }),
  number('invoice_personal_id_start', 'Start invoice numbers from', { min: 0 }),
  toggle('include_invoice_default_due_date', 'Include default "Due Date" term?'),
  number('invoice_default_due_date', 'The default "Due Date" term is', {
    min: 0,
    unit: 'days',
    ...needs('include_invoice_default_due_date'),
  }),
  toggle('include_custom_note', 'Include this note on the footer of your receipts…'),
  text('custom_note', 'Note', { lines: 3, placeholder: 'Enter your note', ...needs('include_custom_note') }),
];

export const TAX_ROWS = [
  toggle('include_tax', html`Include <b>tax charges</b> on invoices & receipts`),
  text('tax_name', 'Tax name/label', { placeholder: '#name', ...needs('include_tax') }),
  number('tax_rate', 'Tax rate %', { decimal: true, min: 0, ...needs('include_tax') }),

  heading('Tax calculated as'),
  oneOf('tax_deduct_type', INCLUSIVE, 'Inclusive', { otherwise: EXCLUSIVE }),
  oneOf('tax_deduct_type', EXCLUSIVE, 'Exclusive', { otherwise: INCLUSIVE }),
];
