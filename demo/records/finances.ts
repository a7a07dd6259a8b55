import type { Flag, NewTable, Row } from './table';

/** What a payment is for. How it was paid is its type. */
export interface PaymentCategoryRecord extends Row {
  name: string;
}

export interface PaymentRecord extends Row {
  client_id: string;
  date: string;
  /** What is left after refunds. */
  amount: string;
  category_id: string;
  type: string;
  notes: string;
  /** Only a settled payment counts for the balance. */
  status: '' | 'pending' | 'failed';
  refunded: Flag;
  refunded_amount: string;
  refund_reason: string;
  email_receipt: Flag;
  /** The one thing that it was taken for: a place on an event, something bought, a period. */
  for_id: string;
  /** The trainer who recorded it; "" for what came in online. */
  pt_id: string;
  /** The invoice that it is assigned to. */
  invoice_id: string;
}

export interface ChargeRecord extends Row {
  client_id: string;
  created: string;
  charge: string;
  description: string;
  /** What it is for: a place on an event, a package, a period, a product; "" for nothing of these. */
  for_id: string;
}

/** What somebody pays on PayPal's own pages. */
export interface PaypalOrderRecord extends Row {
  client_id: string;
  /** What it pays for, as the app asked for it. */
  request: Readonly<Record<string, unknown>>;
  amount: string;
  state: 'open' | 'paid' | 'cancelled' | 'returned';
}

export const financeTables = (table: NewTable) => ({
  payment_categories: table<PaymentCategoryRecord>(),
  payments: table<PaymentRecord>(),
  charges: table<ChargeRecord>(),
  paypal_orders: table<PaypalOrderRecord>(),
});

export const newPayment = (date: string): Omit<PaymentRecord, keyof Row | 'client_id' | 'amount'> => ({
  date,
  category_id: '',
  type: 'cash',
  notes: '',
  status: '',
  refunded: 0,
  refunded_amount: '',
  refund_reason: '',
  email_receipt: 0,
  for_id: '',
  pt_id: '',
  invoice_id: '',
});
