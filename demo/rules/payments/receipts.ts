/*
 * Finds the payments a purchase has just added by comparing the client's payments before and after
 * it runs, and mails a receipt for those that went through.
 */
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import type { PaymentRecord } from '../../records/finances';
import type { ClientRecord } from '../../records/people';
import { sendMail } from '../messaging/mails';
import { priceText } from './money';

export function mailReceipt(db: Db, clock: Clock, { business_id, client_id, amount }: PaymentRecord): void {
  const price = priceText(db.businesses.get(business_id)!, amount);
  sendMail(db, clock, db.clients.get(client_id)!.email, 'Receipt', `We received ${price}.`);
}

/** Runs a client's own booking or purchase, and mails a receipt for what it paid where the business wants that. */
export function withReceipts(db: Db, clock: Clock, client: ClientRecord, purchase: () => unknown): void {
  // Taken before `purchase()` runs and matched by object, not by id; taken later, it would hold
  // the new payments too and no receipt would go out.
  const before = new Set(db.payments.where({ client_id: client.id }));
  purchase();
  if (!db.businesses.get(client.business_id)!.client_area_settings.send_receipt_after_online_payments) return;
  for (const payment of db.payments.where({ client_id: client.id })) {
    // A status that isn't empty means pending or failed, so no money has been received yet.
    if (before.has(payment) || payment.status) continue;
    payment.email_receipt = 1;
    mailReceipt(db, clock, payment);
  }
}
