import { businessNow } from '#core/format/business-time';
import { Country } from '#core/models/account/country';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { BankDetails, CardDetails } from '#payments/data/method-bodies';
import { missing, Problem } from './problems';

export type BankLayout = 'usa' | 'newZealand' | 'bsb';

/** What is typed for both kinds of method. It lives as long as its form, and is never stored. */
export class MethodDetails {
  name = '';
  number = '';
  expiryMonth: string;
  expiryYear: string;
  /** The BSB's halves; bank and branch in New Zealand; routing number and account type in the USA. */
  bsb1 = '';
  bsb2 = '';
  accountNo = '';
  /** Account and suffix in New Zealand. */
  accountNo1 = '';
  accountNo2 = '';
  accountName = '';

  constructor(today = businessNow()) {
    this.expiryMonth = String(today.getMonth() + 1).padStart(2, '0');
    this.expiryYear = String(today.getFullYear());
  }
}

export interface Method {
  readonly isCard: boolean;
  readonly layout: BankLayout;
  readonly card: MethodDetails;
}

export const KIND_TABS = ([PaymentGateway.CREDIT_CARD, PaymentGateway.BANK_ACCOUNT] as const).map((key) => ({
  key,
  title: PaymentGateway.CARD_TYPES[key],
}));

export function bankLayoutOf(countryId: unknown): BankLayout {
  if (String(countryId) === Country.USA) return 'usa';
  return String(countryId) === Country.NEW_ZEALAND ? 'newZealand' : 'bsb';
}

export function missingDetails({ isCard, layout, card }: Method): Problem[] {
  const { name, number, bsb1, bsb2, accountNo, accountNo1, accountNo2, accountName } = card;
  if (isCard) return missing({ name, number });
  return missing({
    bsb1,
    bsb2,
    accountName,
    ...(layout === 'newZealand' ? { accountNo1, accountNo2 } : { accountNo }),
  });
}

/** A card is good until the end of its month. */
export function expiredCard({ isCard, card }: Method): Problem[] {
  const isExpired = isCard && new Date(Number(card.expiryYear), Number(card.expiryMonth)) <= businessNow();
  return isExpired ? [{ field: 'expiry', message: 'Your credit card is expired' }] : [];
}

export const cardBody = ({ card }: Method): CardDetails => ({
  name: card.name,
  ccnumber: card.number,
  exp_month: Number(card.expiryMonth),
  exp_year: Number(card.expiryYear),
});

export const bankBody = ({ card, layout }: Method): BankDetails => ({
  bsb1: card.bsb1,
  bsb2: card.bsb2,
  account_name: card.accountName,
  account_no: layout === 'newZealand' ? card.accountNo1 + card.accountNo2 : card.accountNo,
});

export const methodBody = (method: Method) => (method.isCard ? cardBody(method) : bankBody(method));
