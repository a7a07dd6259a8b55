/*
 * Checks what was entered for a DebitSuccess method and builds the request body from it. Both
 * functions take the same entry, whose optional parts decide what is added: a first payment, a
 * membership to be paid, or an item being bought. The body doesn't repeat the checks, so they have
 * to pass before it is built.
 */
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { DebitsuccessMethodBody } from '#payments/data/method-bodies';
import { BuyItem, PaidMembership } from '../data/capture';
import { Billing, missingBilling } from '../fields/billing';
import { FirstPayment, missingPayment, pastStart, paymentBody } from '../fields/first-payment';
import { expiredCard, Method, methodBody, missingDetails } from '../fields/method-details';
import { firstFailing, missing, Problem } from '../fields/problems';

export interface DebitsuccessEntry {
  readonly clientId: string;
  readonly method: Method;
  readonly billing: Billing;
  readonly areTermsAccepted: boolean;
  /** Only when a recurring payment is created with the method. */
  readonly payment?: FirstPayment;
  /**
   * An existing membership that the new schedule will pay for.
   */
  readonly membership?: PaidMembership;
  readonly buyItem?: BuyItem;
}

/**
 * Gaps come first, then a start in the past, then an expired card, so a date is judged after the
 * fields are known to be filled.
 */
export const debitsuccessProblems = ({ method, billing, payment, areTermsAccepted }: DebitsuccessEntry): Problem[] =>
  firstFailing(
    [
      ...(payment ? missingPayment(payment) : []),
      ...missingDetails(method),
      ...missing({ term: areTermsAccepted }),
      ...missingBilling(billing),
    ],
    payment ? pastStart(payment) : [],
    expiredCard(method),
  );

/**
 * Later spreads win over earlier ones with the same key. The membership's id is sent under two
 * keys, and an item without a start date adds nothing.
 */
export const debitsuccessBody = ({
  clientId,
  method,
  billing,
  payment,
  membership,
  buyItem,
}: DebitsuccessEntry): DebitsuccessMethodBody => ({
  ...billing,
  client_id: clientId,
  mode: method.isCard ? PaymentGateway.CREDIT_CARD : PaymentGateway.BANK_ACCOUNT,
  ...methodBody(method),
  ...(membership && { membership_client_id: membership.id, assign_client_membership_id: membership.id }),
  ...(buyItem?.startDate && { store_membership_id: buyItem.id, store_membership_start_date: buyItem.startDate }),
  ...(payment && paymentBody(payment)),
});
