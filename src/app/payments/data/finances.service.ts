import { inject, linkedSignal, Service } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { findById } from '#core/base/records-by-id';
import { Balance } from '#core/models/payments/balance';
import { Payment } from '#core/models/payments/payment';
import { Transaction } from '#core/models/payments/transaction';
import { Raw } from '#core/models/record';
import { ApiActionResult, ApiReply, Refused, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { dataOf } from '#core/state/loaded-state';
import { PaymentRecord, PaymentService, unknownClient } from './payment.service';

/** How an editor of a payment or charge closes. */
export interface FinanceResult {
  readonly role: 'added' | 'updated' | 'delete';
  readonly id: string;
}

export interface ClientFilter {
  readonly selectedClientIds: readonly string[];
  readonly isClear: boolean;
}

/** One entry for each tab of the finances page. */
export interface FilterData {
  readonly balances: { readonly showSearchBar: boolean };
  readonly transactions?: ClientFilter;
  readonly invoices?: ClientFilter;
}

interface TransactionsQuery {
  readonly page?: number;
  readonly search?: string;
  readonly transaction_client_id?: readonly string[];
}

export interface Refund {
  readonly id: string;
  readonly amount: number;
  readonly reason?: string;
}

type Rows = readonly { readonly client_id: string }[];

/** The record or list may be nested once more under the action's name, as in `result.payment.payment`. */
function unwrapped<T>(reply: ApiReply | undefined, name: string): T | undefined {
  const member = reply?.data ?? withMember(reply, name)?.data;
  return ((member as Raw | undefined)?.[name] ?? member) as T | undefined;
}

/** Ties a payment to the membership whose upfront price it pays. */
export interface PaymentLink {
  readonly membership_client_id?: ApiActionResult['success'];
  readonly upfront_paid?: 1;
}

/** Statements and balances, and every change of a payment or charge. The reads of lists throw a refusal. */
@Service()
export class FinancesService extends ApiService {
  private readonly clientService = inject(ClientService);
  private readonly paymentService = inject(PaymentService);
  /** Reset with each session: the chosen clients belong to one account. */
  private readonly filterData = linkedSignal({
    source: () => this.storage.getToken(),
    computation: (): FilterData => ({ balances: { showSearchBar: true } }),
  });
  async getTransactions(query: TransactionsQuery = {}): Promise<{ transactions: Transaction[] }> {
    const rows = await this.getWithClients('transactions', query);
    return { transactions: rows.map((row) => new Transaction(row)) };
  }

  async getBalances(page = 1): Promise<{ balances: Balance[] }> {
    const rows = await this.getWithClients('balances', { page });
    return { balances: rows.map((row) => new Balance({ ...row, client: row.client ?? unknownClient(row.client_id) })) };
  }

  /** The data is missing when there is no such payment. */
  async getPayment(id: string | undefined): Promise<ApiReply<Payment> | undefined> {
    const reply = await this.hapiGet('payment', { id });
    const record = unwrapped<PaymentRecord & { readonly id?: string }>(reply, 'payment');
    const [payment] = record?.id || record?.client_id ? await this.paymentService.toPayments([record]) : [];
    return reply && { ...reply, data: payment };
  }

  /** The same for an editor: a refusal is thrown, and so is that there is none. */
  async readPayment(id: string): Promise<Payment> {
    const payment = dataOf(await this.getPayment(id), null);
    if (!payment) throw new Refused('This payment is not there any more: somebody has removed it.');
    return payment;
  }

  /** For a new payment, `success` is its id. `extra` ties it to what it pays for. */
  savePayment(payment: Payment, extra: PaymentLink = {}) {
    const { id, pt_id, client_id, date, amount, category_id, type_id, notes, status, email_receipt } = payment;
    return this.hapiSet<ApiActionResult>('payment', {
      id,
      pt_id,
      client_id,
      date,
      // The server takes no new payment without an amount. A stored one may have none left after a refund.
      amount: amount || (id ? 0 : 0.1),
      category_id,
      type: type_id,
      notes,
      refunded: payment.refunded || false,
      refunded_amount: payment.refunded_amount || null,
      status,
      email_receipt,
      ...extra,
    });
  }

  deletePayment = (id: string) => this.hapiDelete('payment', id);
  deleteEziPayment = (transactionId: string) => this.hapiDelete('ezi_payment', transactionId);
  /** Refunds a payment of any type. */
  refundPaymentStripe = ({ id, amount, reason }: Refund) =>
    this.hapiSet<ApiActionResult>('payment_refund', { payment_id: id, amount, reason });

  /** For a new charge, `success` is its id. */
  saveClientCharge = ({ charge_id, client_id, date, amount, description }: Transaction) =>
    this.hapiSet<ApiActionResult>('client_charge', {
      charge_id,
      client_id,
      created: date,
      charge: amount,
      description: description || '',
    });
  deleteClientCharge = (chargeId: string) => this.hapiDelete('client_charge', chargeId);

  /** Reads a signal, so templates and `computed` follow it. */
  getFilterData = () => this.filterData();

  setFilterData<Tab extends keyof FilterData>(tab: Tab, entry: FilterData[Tab]): void {
    this.filterData.update((entries) => ({ ...entries, [tab]: entry }));
  }

  private async getWithClients(action: string, query: TransactionsQuery) {
    const reply = await this.hapiGet(action, query);
    dataOf(reply); // Throws a refusal.
    const found = unwrapped<Rows>(reply, action);
    const rows: Rows = Array.isArray(found) ? found : [];
    const clients = rows.length ? await this.clientService.getAll(true) : [];
    return rows.map((row) => ({ ...row, client: findById(clients, row.client_id) }));
  }
}
