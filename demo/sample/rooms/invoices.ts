/*
 * Sets the studio's logo and invoice settings, then adds invoices for the extras and for two more
 * clients. The loop walks the same slice of clients as the payments sample and picks from EXTRAS
 * by the same index, which is how it finds the payment that belongs to an invoice. That sample has
 * to run first: a payment that is not found is passed over silently.
 */
import { storeFile } from '../../engine/files';
import { addInvoice, InvoiceFields, Line, nextInvoice, settingsOf } from '../../rules/invoices/invoices';
import type { BaseSample } from '../base';
import { picture } from '../files';
import { EXTRAS } from './payments';

const TAX_TYPES = ['inclusive', 'exclusive', 'none'];

const own = (description: string, charge: string): Line => ({ type: 'product', for_id: '', description, charge });

export function addInvoicesSample({ db, clock, northside, clients }: BaseSample) {
  northside.logo = storeFile(db, 'logo.png', picture('logo'));
  Object.assign(settingsOf(db), {
    show_logo: true,
    include_email: true,
    include_phone: true,
    include_addr: true,
    include_client_addr: true,
    business_data: true,
    business_data_name: 'ABN',
    business_data_value: '12 345 678 901',
    include_payment_details: true,
    payment_details: 'Bank transfer to BSB 000-111, account 2233 4455.\nPlease quote the invoice number.',
    add_prefix_invoice_number: true,
    prefix_invoice_number: 'NS-',
    invoice_personal_id_start: 101,
    include_tax: true,
    tax_name: 'GST',
    tax_rate: 10,
  });
  // An invoice falls due 14 days after its date. details is spread last and wins over the
  // defaults, but its tax_deduct_type is read beforehand, because the rate depends on it: 0 for
  // 'none', otherwise 10.
  const add = (client_id: string, days: number, lines: Line[], details: Partial<InvoiceFields> = {}) => {
    const tax_deduct_type = details.tax_deduct_type ?? 'inclusive';
    const tax = { tax_deduct_type, tax_name: 'GST', tax_rate: tax_deduct_type === 'none' ? 0 : 10 };
    const dates = { date: clock.day(days), due_date: clock.day(days + 14), scheduletime: '' };
    const fields = { ...nextInvoice(db), ...tax, ...dates, client_id, reference: '', note: '' };
    return addInvoice(db, { ...fields, enable_business_name: 0, ...details }, lines);
  };

  // The extras of the payments sample: paid, part paid, or with their payment still to be assigned.
  for (const [index, { id }] of [...clients.others.slice(20, 44).entries()].reverse()) {
    const details = { tax_deduct_type: TAX_TYPES[index % 3]!, is_sent_mail: index % 4 ? 1 : 0 } as const;
    const invoice = add(id, -2 * index - 3, [own(...EXTRAS[index % EXTRAS.length]!)], details);
    // The payments sample stores the name of the extra in notes, so client and name together
    // identify the payment.
    const payment = db.payments.find({ client_id: id, notes: EXTRAS[index % EXTRAS.length]![0] });
    // Index 2, 7, 12, 17 and 22 keep their payment unassigned.
    if (payment && index % 5 !== 2) payment.invoice_id = invoice.id;
  }
  // The two lines come to 1234.56, so the sample has a total above a thousand.
  add(clients.omar.id, -2, [own('Team training day', '1100.00'), own('Hall hire', '134.56')], {
    reference: 'PO 7741',
    scheduletime: `${clock.day(3)} 09:00:00`,
  });
  add(clients.dana.id, -1, [own('Running analysis', '110.00')], {
    note: 'Thank you for training with us.',
    is_sent_mail: 1,
  });
  return {};
}
