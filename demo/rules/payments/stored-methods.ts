import { Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import type { PaymentMethodRecord } from '../../records/payment-methods';
import { mainAccountOf } from '../../records/people';

const ALWAYS_DECLINED = '0002';

/** The card or bank account that a client's payments are taken from. A family pays with its main account's. */
export function storedMethod(db: Db, client_id: string): PaymentMethodRecord | undefined {
  const payer = mainAccountOf(db.clients.get(client_id)!);
  const usable = db.payment_methods.where({ client_id: payer, need_stripe_js_verification: 0 });
  return usable.find(({ is_default }) => is_default) ?? usable[0];
}

/** The payment type that stands for a stored method. */
export function payTypeOf({ gateway, kind }: PaymentMethodRecord): string {
  if (gateway === 'stripe' || gateway === 'gocardless') return gateway;
  return `${gateway}_${kind === 'bank' ? 'direct_debit' : 'credit_card'}`;
}

/** Takes money from the client's stored method. Answers the type of the payment. */
export function chargeStoredMethod(db: Db, client_id: string): string {
  const method = storedMethod(db, client_id);
  if (!method) throw new Refusal('There is no card or bank account to pay with');
  if (method.last_digits === ALWAYS_DECLINED) throw new Refusal('Your card was declined.');
  return payTypeOf(method);
}
