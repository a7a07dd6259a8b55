import { Service } from '@angular/core';
import { toDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { ClientPaymentMethod } from '#core/models/payments/client-payment-method';
import { PayMethodRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Raw, take } from '#core/models/record';
import { ApiActionResult, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

interface ClientScheduleRecord extends Raw {
  readonly id: string;
  readonly name: string;
  readonly payment_start_date: string;
  /** Days. */
  readonly payment_term_period: number | string;
}

/** A schedule as the client sees it. */
export interface ClientRecurringPayment extends Raw {
  readonly id: string;
  readonly name: string;
  /** "yyyy-MM-dd" */
  readonly startDate: string;
  /** Weeks. */
  readonly termPeriod: number;
}

/** How the signed-in client can pay online, and how much is due. */
export class PaymentOnline {
  declare readonly allow_paypal_payments: boolean;
  declare readonly allow_clientpay_payments: boolean;
  declare readonly allow_clientpay_payments_text: string;
  declare readonly amountdue: string;
  declare readonly amountcredit: string;
  declare readonly currsign: string;
  declare readonly currency: string;

  constructor(record?: object | null) {
    take<PaymentOnline>(this, record, { allow_paypal_payments: 'flag', allow_clientpay_payments: 'flag' });
  }
}

const PAGE = 20;

/** What a client has paid, and how a client can pay. */
@Service()
export class ClientPaymentsService extends ApiService {
  getPastPayments = (cid: string, offset: number) =>
    this.hapiGet<readonly Raw[]>(Client.PAST_CLIENTPAY_PAYMENTS_REQUEST, { cid, offset, limit: PAGE });
  getPaymentOnline = () => this.hapiRead(Client.PAYMENT_ONLINE, {}, (member: object) => new PaymentOnline(member));
  getPaymentMethods = () =>
    this.hapiRead(
      PaymentGateway.CLIENT_PAYMETHODS_REQUEST,
      {},
      (member: { readonly paymethod_data?: PayMethodRecord }) => new ClientPaymentMethod(member.paymethod_data),
    );
  saveClientPayment = (payment: { readonly amount: string; readonly notes?: string }) =>
    this.hapiSet<ApiActionResult>('save_client_payment', payment);

  // No screen uses what follows.

  getClientPaymentTypes = async (members: { readonly cid?: string | null } = { cid: null }) =>
    withMember<readonly { readonly value: string; readonly title: string }[]>(
      await this.hapiGet('client_payments_types', { offset: 0, limit: PAGE, ...members }),
      'client_payments_types',
    );
  getClientRecurringPayments = (members: { readonly offset?: number; readonly limit?: number } = {}) =>
    this.hapiRead('client_recurring_payments', members, (rows: readonly ClientScheduleRecord[]) =>
      rows.map((row): ClientRecurringPayment => ({
        ...row,
        startDate: toDay(row.payment_start_date),
        termPeriod: Number(row.payment_term_period) / 7,
      })),
    );
}
