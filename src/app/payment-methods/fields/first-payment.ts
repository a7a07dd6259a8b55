import { isValid } from 'date-fns';
import { isPast, parseDate } from '#core/format/dates';
import { roundMoney } from '#core/format/money';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { toPeriodName } from '#core/models/value-parsers';
import { FirstPaymentBody } from '#payments/data/method-bodies';
import { missing, Problem } from './problems';

/** The recurring payment that is set up together with a method. */
export class FirstPayment {
  startDate = '';
  /** Left out of the request until its switch was used. */
  unlimited: boolean | undefined = undefined;
  termCount: number | null = null;
  termPeriod: string = RecurringPeriod.WEEKLY_NUM_TYPE;
  amount: number | null = null;
}

export const periodWord = ({ termPeriod }: FirstPayment) => toPeriodName(termPeriod);

/** A count of 0 is valid; an amount of 0 is missing. */
export const missingPayment = ({ startDate, unlimited, termCount, amount }: FirstPayment): Problem[] =>
  missing({ startDate, ...(!unlimited && { termCount }), amount: amount || null });

export function pastStart({ startDate }: FirstPayment): Problem[] {
  const start = parseDate(startDate);
  return isValid(start) && !isPast(start) ? [] : [{ field: 'startDate', message: 'Start date is not in the past' }];
}

export const paymentBody = (payment: FirstPayment): FirstPaymentBody => ({
  payment_start_date: payment.startDate,
  payment_term_count: payment.termCount ?? 0,
  unlimited_payment: payment.unlimited,
  payment_term_period: payment.termPeriod,
  term_period_unlimited: payment.termPeriod,
  payment_amount: payment.amount && roundMoney(payment.amount),
});
