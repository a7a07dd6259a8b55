import { ClientPaymentMethod } from '#core/models/payments/client-payment-method';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { PaymentOnline } from '#payments/data/client-payments.service';

export const CLEAR_KEY = 'clear';
const MAX_AMOUNT = 1e16;

/** The amount after a key of the keypad. */
export function typeKey(amount: string, key: string): string {
  if (key === CLEAR_KEY) return '0';
  if (key === '.') return amount.includes('.') ? amount : `${amount}.`;
  const typed = amount === '0' ? key : amount + key;
  return Number(typed) > MAX_AMOUNT ? amount : typed;
}

export function entryProblem(amount: string, notes: string, isRequiredNotes: boolean): string | undefined {
  if (!(Number(amount) >= 1)) return 'Amount must be above 0';
  return isRequiredNotes && !notes.trim() ? 'Please enter the notes!' : undefined;
}

export interface BusinessTerms {
  readonly isPaysmart: boolean;
  readonly isOnceOffByPaypal: boolean;
  readonly isAchAllowed: boolean;
  /** The word for a method that the client has yet to add. */
  readonly anyMethod: string;
}

export interface WayToPay {
  readonly way: 'none' | 'paypal' | 'choice' | 'gateway';
  /** A stored method can be charged. */
  readonly payWithCreditCard: boolean;
  /** The word after "Pay with". */
  readonly method: string;
}

export function wayToPay(online: PaymentOnline, methods: ClientPaymentMethod, terms: BusinessTerms): WayToPay {
  const { cards, card_data: card, bank_account_data } = methods;
  const { creditcard, directdebit, ach } = PaymentGateway.CARD_TYPES;
  const isUnverified = terms.isAchAllowed && !!card?.need_stripe_js_verification;
  const isStored = !isUnverified && !!(cards?.length || card);
  const storedWord = !card ? directdebit : card.source_type === 'ach' ? ach : creditcard;
  return {
    way: wayOf(online, terms),
    payWithCreditCard: online.allow_clientpay_payments && !isUnverified && !!(card || bank_account_data),
    method: isStored ? storedWord : terms.anyMethod,
  };
}

function wayOf(online: PaymentOnline, { isPaysmart, isOnceOffByPaypal }: BusinessTerms): WayToPay['way'] {
  const { allow_clientpay_payments: hasGateway, allow_paypal_payments: hasPaypal } = online;
  if (!hasGateway && !hasPaypal) return 'none';
  if (isPaysmart || !hasGateway || (hasPaypal && isOnceOffByPaypal)) return 'paypal';
  return hasPaypal ? 'choice' : 'gateway';
}
