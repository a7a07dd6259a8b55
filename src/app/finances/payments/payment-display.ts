import { sumMoney, toAmount } from '#core/format/money';
import { Payment, PaymentStatus } from '#core/models/payments/payment';
import { Tone } from '#core/ui/display/badge';
import { Price } from '#payments/data/transaction-display';

/** The texts of a payment's card. A payment with a status has not arrived, and so has no sign. */
export function displayOf(payment: Payment, price: Price) {
  const { status, refunded, refunded_amount } = payment;
  const amount = toAmount(payment.amount);
  const signed = (value: number) => (status ? price(value) : `${amount < 0 ? '-' : '+'}${price(Math.abs(value))}`);
  const note = refunded ? 'refunded' : status;
  const isUnsettled = status === PaymentStatus.FAILED || status === PaymentStatus.PENDING;
  const refundNote = refunded_amount ? `( refunded ${price(refunded_amount)} )` : '( pending refund )';
  const tone: Tone = isUnsettled ? 'neutral' : 'success';
  return {
    amount: note ? `${signed(amount)} (${note})` : signed(amount),
    /** What was paid at first. */
    paid: signed(refunded ? sumMoney([amount, refunded_amount]) : amount),
    refundNote: refunded ? refundNote : '',
    tone: amount < 0 ? undefined : tone,
  };
}
