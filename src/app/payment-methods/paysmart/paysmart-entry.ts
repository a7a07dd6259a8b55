/*
 * Holds the rules and the request format for storing a Paysmart method together with its recurring
 * payment. A PaysmartPayment starts out blank or filled from a bought item, and the form gathers
 * it with the method and billing into a PaysmartEntry. `paysmartProblems` checks that entry and
 * `paysmartBody` turns it into the request. The body is built without any checks, so the problems
 * have to be dealt with first.
 */
import { joinMarkup } from '#core/format/markup';
import { FUTURE_BIRTHDAY_MESSAGE } from '#core/format/birthday';
import { formatDate } from '#core/format/dates';
import { toAmount } from '#core/format/money';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { toBoolean, toInt } from '#core/models/value-parsers';
import { PaysmartMethodBody } from '#payments/data/method-bodies';
import { BuyItem } from '../data/capture';
import { Billing, billingField, missingBilling } from '../fields/billing';
import { FirstPayment, missingPayment, pastStart, paymentBody } from '../fields/first-payment';
import { expiredCard, Method, methodBody, missingDetails } from '../fields/method-details';
import { firstFailing, missing, Problem } from '../fields/problems';

const { MOBILE2_EXTRA_FIELD_KEY: MOBILE, BIRTHDAY_EXTRA_FIELD_KEY: BIRTHDAY } = PaymentGateway;

/** A client's payment follows from the item that is bought. */
export class PaysmartPayment extends FirstPayment {
  name = '';
  minimumTerm: number | null = null;

  /**
   * Without an item the inherited defaults stay, for the trainer to fill in.
   */
  constructor(item?: BuyItem) {
    super();
    if (!item) return;
    this.name = item.name ?? '';
    this.startDate = item.startDate ?? '';
    this.unlimited = toBoolean(item.unlimited_membership);
    // An unlimited membership is marked by a count of -1, whatever count the item carries.
    this.termCount = this.unlimited ? -1 : toInt(item.term_count);
    this.termPeriod = String(item.payment_period ?? this.termPeriod);
    this.amount = toAmount(item.total);
  }
}

export interface PaysmartEntry {
  readonly clientId: string;
  readonly isAdd: boolean;
  readonly isClientApp: boolean;
  readonly method: Method;
  readonly payment: PaysmartPayment;
  readonly billing: Billing;
  readonly areTermsAccepted: boolean;
  readonly buyItem?: BuyItem;
}

/**
 * The checks are passed in groups, with missing fields ahead of wrong values. The payment's name
 * and terms are not asked for in the client app.
 */
export const paysmartProblems = ({
  isClientApp,
  method,
  payment,
  billing,
  areTermsAccepted,
}: PaysmartEntry): Problem[] =>
  firstFailing(
    [
      ...missingDetails(method),
      ...(isClientApp ? [] : [...missing({ paymentName: payment.name }), ...missingPayment(payment)]),
      ...missingBilling(billing),
      ...missing({ term: areTermsAccepted }),
    ],
    invalidBilling(billing),
    pastStart(payment),
    expiredCard(method),
  );

/** All of these are told in one toast. */
function invalidBilling(billing: Billing): Problem[] {
  const faults = Object.entries(billing).flatMap(([key, value]) => {
    // Ten digits with a leading zero are needed: 0412345678 passes, while +61412345678 and an
    // empty value do not.
    if (key === MOBILE && !/^0\d{9}$/.test(value)) return { key, text: 'Mobile phone is invalid' };
    // This compares text, so the stored birthday must have the same sortable format that
    // `formatDate()` returns. An empty birthday passes.
    return key === BIRTHDAY && value > formatDate() ? { key, text: FUTURE_BIRTHDAY_MESSAGE } : [];
  });
  const message = joinMarkup(faults.map(({ text }) => text));
  // Each faulty field carries the joined message, so with two faults both fields hold both texts.
  return faults.map(({ key }) => ({ field: billingField(key), message }));
}

/**
 * The authorisation flags are fixed at 1 and `areTermsAccepted` is not read, so acceptance must
 * have been checked before this call.
 */
export function paysmartBody({
  clientId,
  isAdd,
  method,
  payment,
  billing,
  buyItem,
}: PaysmartEntry): PaysmartMethodBody {
  const birthday = billing[BIRTHDAY];
  // The birthday parts come after the billing fields in order to overwrite the full date:
  // 1990-05-03 goes out as "03 May" and "1990". An empty birthday adds nothing. A null minimum
  // term becomes undefined, which JSON leaves out.
  return {
    client_id: clientId,
    recpayment: { payment_name: payment.name, ...paymentBody(payment), minimal_term: payment.minimumTerm ?? undefined },
    update_mode: isAdd ? 0 : 1,
    start_date: payment.startDate,
    discount_id: buyItem?.discountId || '',
    extra: {
      ...billing,
      ...(birthday && {
        [BIRTHDAY]: formatDate(birthday, 'dd MMM'),
        [PaymentGateway.BIRTHDAY_YEAR_EXTRA_FIELD_KEY]: formatDate(birthday, 'yyyy'),
      }),
    },
    paydetails: methodBody(method),
    authorisation: { 'authorisation-first': 1, accept_onditions: 1 },
    ...(buyItem?.id && { store_membership_id: buyItem.id }),
  };
}
