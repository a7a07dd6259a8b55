/*
 * Models a payment's type and answers, from its id alone, whether it belongs to client-pay and
 * whether its amount is locked. The lists are built from the ids of `PaymentGateway`, and two
 * static checks look a value up in them; `Payment` passes its `type_id` to one. Static fields are
 * set from top to bottom, so a list has to stay below the ids and lists that it reads through
 * `this`.
 */
import { take } from '../record';
import { PaymentGateway } from './payment-gateway';

const { CLIENT_PAYSMART_CREDIT_CARD_TYPE, CLIENT_PAYSMART_BANK_ACCOUNT_TYPE } = PaymentGateway;

/** How a payment was made: by hand, or from a stored card or bank account (a client-pay type). */
export class PaymentType {
  static readonly CODE = 'paymentstypes';
  static readonly PENDING_STATUS = 'pending';

  static readonly STRIPE = PaymentGateway.STRIPE;
  static readonly GOCARDLESS = PaymentGateway.GOCARDLESS;
  static readonly EZIDEBIT_CREDIT_CARD = PaymentGateway.CLIENT_EZIDEBIT_CREDIT_CARD_TYPE;
  static readonly EZIDEBIT_DIRECT_DEBIT = PaymentGateway.CLIENT_EZIDEBIT_BANK_ACCOUNT_TYPE;
  static readonly DEBITSUCCESS_CREDIT_CARD = PaymentGateway.CLIENT_DEBITSUCCESS_CREDIT_CARD_TYPE;
  static readonly DEBITSUCCESS_DIRECT_DEBIT = PaymentGateway.CLIENT_DEBITSUCCESS_BANK_ACCOUNT_TYPE;

  /** First in every list that is offered for choice. */
  static readonly DEFAULT: PaymentType = { value: '', title: 'No payment type' };

  static readonly REFUNDABLE: readonly string[] = [this.STRIPE, this.GOCARDLESS];
  static readonly UNREFUNDABLE: readonly string[] = ['paypal', 'paysmart', 'debitsuccess', 'ezidebit'];
  static readonly NOT_ALLOW_EDIT_AMOUNT: readonly string[] = [
    this.STRIPE,
    this.GOCARDLESS,
    this.EZIDEBIT_CREDIT_CARD,
    this.EZIDEBIT_DIRECT_DEBIT,
    this.DEBITSUCCESS_CREDIT_CARD,
    CLIENT_PAYSMART_CREDIT_CARD_TYPE,
    'credit card',
  ];
  /**
   * Contains the list above, so a type with a locked amount is also a client-pay type. The entries
   * added here keep an editable amount: 'debitsuccess_direct_debit' passes the first check below
   * but not the second.
   */
  private static readonly CLIENT_PAY: readonly string[] = [
    ...this.NOT_ALLOW_EDIT_AMOUNT,
    this.DEBITSUCCESS_DIRECT_DEBIT,
    CLIENT_PAYSMART_BANK_ACCOUNT_TYPE,
    PaymentGateway.SEPA,
    'direct debit',
  ];

  static isClientPayType(value: string | null | undefined): boolean {
    // Null and undefined become an empty text, which is not in the list, so the answer is false.
    return PaymentType.CLIENT_PAY.includes(value ?? '');
  }

  static isNotAllowEditAmount(value: string | null | undefined): boolean {
    return PaymentType.NOT_ALLOW_EDIT_AMOUNT.includes(value ?? '');
  }

  declare value: string;
  declare title: string;

  constructor(record?: object | null) {
    // The converter also runs for a missing field: 5 becomes '5', and a record without `value`
    // gets an empty text. The lists compare strictly, so a number would not match.
    take<PaymentType>(this, record, { value: (value) => String(value ?? '') });
  }

  // No screen uses what follows.

  static readonly STRIPE_TYPE = PaymentGateway.STRIPE;
  static readonly PAYMENT_GATEWAY = {
    STRIPE: PaymentGateway.STRIPE,
    EZIDEBIT: PaymentGateway.EZIDEBIT,
    DEBITSUCCESS: PaymentGateway.DEBITSUCCESS,
    PAYSMART: PaymentGateway.PAYSMART,
    GOCARDLESS: PaymentGateway.GOCARDLESS,
    STRIPE_GOCARDLESS: PaymentGateway.STRIPE_GOCARDLESS,
    SEPA: PaymentGateway.SEPA,
  } as const;
}
