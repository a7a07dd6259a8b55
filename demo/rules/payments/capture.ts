import { Body, ByClient, ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { PaymentGatewayId } from '../../records/business';
import type { PaymentMethodRecord } from '../../records/payment-methods';
import { flag, int, text } from '../texts';
import { storedMethod } from './stored-methods';

type Caller = ByTrainer | ByClient;
export type Method = Partial<PaymentMethodRecord>;

/** A card with these last digits can't even be stored. */
const REFUSED_AT_ONCE = '9995';

export const BLANK_METHOD = {
  gateway: 'stripe',
  kind: 'card',
  brand: '',
  last_digits: '',
  exp_month: '',
  exp_year: '',
  holder: '',
  is_default: 1,
  need_stripe_js_verification: 0,
  failed_verification_attempts: 0,
  bank: '',
  branch: '',
  mandate_status: '',
} as const satisfies Method;

/** A business may forbid its clients to change a method, but never to add their first. */
export const mayEditMethods = ({ isClient, business, db }: Caller, client_id: string): boolean =>
  !isClient || !business.client_area_settings.restrict_edit_pay_method || !storedMethod(db, client_id);

/**
 * Stripe keeps many methods, every other gateway one, which is replaced. When `alongWith` is refused, the client's
 * methods stay as they were.
 */
export function storeMethod(
  call: Caller,
  client_id: string,
  gateway: PaymentGatewayId,
  method: Method,
  alongWith?: () => void,
): void {
  const { db, business } = call;
  if (!business.payment_gateway.includes(gateway)) throw new Refusal('This payment gateway is not connected');
  if (!mayEditMethods(call, client_id)) throw new Refusal(NO_PERMISSION);
  if (method.kind === 'card' && method.last_digits === REFUSED_AT_ONCE) throw new Refusal('Your card was declined.');
  const former = gateway === 'stripe' ? [] : db.payment_methods.where({ client_id, gateway });
  db.payment_methods.remove((row) => former.includes(row));
  const is_default = flag(!storedMethod(db, client_id));
  if (is_default) for (const other of db.payment_methods.where({ client_id })) other.is_default = 0;
  const { id } = db.payment_methods.add({ ...BLANK_METHOD, ...method, client_id, gateway, is_default });
  try {
    alongWith?.();
  } catch (reason) {
    db.payment_methods.remove({ id });
    for (const row of former) db.payment_methods.add(row);
    throw reason;
  }
}

/** Of a card or account number only the last four digits arrive here. */
export function cardFrom({ clock }: Caller, body: Body): Method {
  const number = text(body.ccnumber);
  const [exp_month, exp_year] = [int(body.exp_month), int(body.exp_year)];
  if (!/^\d{4}$/.test(number) || !text(body.name)) throw new Refusal('The card number is invalid');
  const expiry = `${exp_year}-${String(exp_month).padStart(2, '0')}`;
  if (exp_month < 1 || exp_month > 12 || expiry < clock.day().slice(0, 7)) throw new Refusal('The card has expired');
  return { kind: 'card', last_digits: number, exp_month, exp_year, holder: text(body.name) };
}

export function bankFrom(body: Body): Method {
  const [number, branch] = [text(body.account_no), text(body.bsb1) + text(body.bsb2)];
  if (!/^\d{6}/.test(branch)) throw new Refusal('The BSB is invalid');
  if (!/^\d{4}$/.test(number) || !text(body.account_name)) throw new Refusal('The account number is invalid');
  return { kind: 'bank', branch, last_digits: number, holder: text(body.account_name) };
}

/** The stand-ins' tokens carry what a provider would look up: "tok_" and a record in base64, without a whole number. */
export function readToken(token: unknown, prefix: string): Body {
  try {
    if (text(token).startsWith(prefix))
      return JSON.parse(decodeURIComponent(atob(text(token).slice(prefix.length)))) as Body;
  } catch {
    // Refused below.
  }
  throw new Refusal('No such token');
}
