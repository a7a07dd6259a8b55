import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import { newPayment, PaymentRecord } from '../../records/finances';
import { cents } from './money';
import { mailReceipt } from './receipts';
import { refund } from './settlement';
import { chargeStoredMethod } from './stored-methods';

export type PaymentDetails = Pick<PaymentRecord, 'client_id' | 'amount'> & Partial<PaymentRecord>;

/** Books money that has arrived, by hand or through a gateway, and mails the receipt when one is asked for. */
export function recordPayment(db: Db, clock: Clock, details: PaymentDetails): PaymentRecord {
  const payment = db.payments.add({ ...newPayment(clock.time()), ...details });
  if (payment.email_receipt && !payment.status) mailReceipt(db, clock, payment);
  return payment;
}

/** Takes the amount from the client's stored method. Without one, or when it is declined, nothing is recorded. */
export function takePayment(db: Db, clock: Clock, details: PaymentDetails): PaymentRecord {
  if (cents(details.amount) <= 0) throw new Refusal('There is nothing to pay');
  return recordPayment(db, clock, { ...details, type: chargeStoredMethod(db, details.client_id) });
}

/** A refund that somebody asks for. */
export function refundPayment(payment: PaymentRecord, amount: string, reason: string): void {
  if (payment.status) throw new Refusal(`A ${payment.status} payment cannot be refunded`);
  if (cents(amount) <= 0) throw new Refusal('Please enter the amount to refund');
  if (cents(amount) > cents(payment.amount)) throw new Refusal('The refund is more than what is left of the payment');
  refund(payment, amount, reason);
}

/** Puts an amount on the client's account. What is free leaves no charge. */
export function addCharge(
  db: Db,
  client_id: string,
  created: string,
  charge: string,
  description: string,
  for_id: string,
): void {
  if (cents(charge)) db.charges.add({ client_id, created, charge, description, for_id });
}
