/*
 * Holds one payment and works out what a user may do with it. The constructor copies the record
 * through `take`, and the getters then compute their answers from the current fields, so a change
 * of `type_id` or `status` shows at once. An id marks a saved payment, and the rules for locked
 * amounts and excluded refunds come from the lists of `PaymentType`.
 */
import { formatDay } from '../../format/day';
import { Amount, toAmount } from '../../format/money';
import { Client } from '../clients/client';
import { take } from '../record';
import { PaymentCategory } from './payment-category';
import { PaymentType } from './payment-type';

export const PaymentStatus = { FAILED: 'failed', PENDING: PaymentType.PENDING_STATUS } as const;

/** Money received from a client. */
export class Payment {
  /** A new payment, which its editor dates. Without a client, the user has to choose one. */
  static startFor(client = new Client({ full_name: '' }), fields: Partial<Payment> = {}): Payment {
    // `fields` is spread last, so a `type_id` given there replaces the null.
    return new Payment({ client, client_id: client.id, type_id: null, category_id: '', ...fields });
  }

  declare id?: string;
  declare pt_id?: string;
  declare client_id?: string;
  declare date: string;
  /** What is left after refunds. */
  declare amount: Amount;
  declare amount_tooltip?: string;
  declare category_id: string;
  /** The server's `type`. */
  declare type_id?: string | null;
  declare notes?: string;
  declare refunded: boolean;
  declare refunded_amount?: number;
  declare refund_reason?: string;
  declare status?: string;
  email_receipt = false;

  // Joined by the services; missing when the business no longer has them.
  declare client?: Client;
  declare type?: PaymentType;
  declare category?: PaymentCategory;

  constructor(record?: object | null) {
    take<Payment>(this, record, {
      refunded: 'flag',
      email_receipt: 'flag',
      // 0, an empty text and a missing value all end as undefined.
      refunded_amount: (amount) => (amount ? toAmount(amount as Amount) : undefined),
    });
  }

  get isNotAllowEditAmount(): boolean {
    return PaymentType.isNotAllowEditAmount(this.type_id);
  }

  get isNotAllowChangePaymentType(): boolean {
    // A new payment may still switch away from Stripe; once it has an id, the type is fixed.
    return !!this.id && this.isNotAllowEditAmount;
  }

  get isRefundable(): boolean {
    // The joined `type` has to be there as well: an id in `type_id` alone is not enough for a
    // refund.
    const isExcluded = PaymentType.UNREFUNDABLE.includes(this.type_id ?? '');
    return !!this.id && !!this.type && !isExcluded && !this.refunded && this.status !== PaymentStatus.PENDING;
  }

  get isNotAllowDelete(): boolean {
    const { EZIDEBIT_CREDIT_CARD, DEBITSUCCESS_CREDIT_CARD } = PaymentType;
    return !!this.id && (this.type_id === EZIDEBIT_CREDIT_CARD || this.type_id === DEBITSUCCESS_CREDIT_CARD);
  }

  get isNotAllowEdit(): boolean {
    // Here a missing id gives true, whereas the locks on type and deletion above are false without
    // one.
    return !this.id || !this.type_id;
  }

  get isStripePayment(): boolean {
    return this.type_id === PaymentType.STRIPE;
  }

  get dateFormated(): string {
    return formatDay(this.date, 'dd MMM yyyy');
  }
}
