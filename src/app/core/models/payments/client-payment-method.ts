import { Raw, take } from '../record';
import { toBoolean } from '../value-parsers';

export interface StoredMethod {
  readonly id?: string;
  /** "ach" for a US bank account kept at Stripe. */
  readonly source_type?: string;
  /** The account still needs verification by micro-deposits. */
  readonly need_stripe_js_verification?: boolean;
  readonly [detail: string]: unknown;
}

/** The methods that the signed-in client pays with. */
export class ClientPaymentMethod {
  declare gateway_name?: string;
  declare cards?: readonly StoredMethod[];
  declare card_data?: StoredMethod;
  declare bank_account_data?: StoredMethod;

  constructor(record?: object | null) {
    take<ClientPaymentMethod>(this, record, { card_data: toCardData });
  }
}

function toCardData(card: unknown): StoredMethod | undefined {
  if (!card) return undefined;
  const data = card as Raw;
  return { ...data, need_stripe_js_verification: toBoolean(data['need_stripe_js_verification']) };
}
