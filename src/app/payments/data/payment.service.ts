/*
 * Loads payments by query and turns the server's flat records into `Payment` models. A record
 * refers to its type, category and client by id, so `toPayments` looks these up in three lists
 * from other services, and `getPayments` passes its rows through that join. The receipt methods
 * stand apart from this: one asks the server to mail a receipt, the other builds the document that
 * can be downloaded.
 */
import { inject, Service } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { findById } from '#core/base/records-by-id';
import { Client } from '#core/models/clients/client';
import { SharedDocument } from '#core/models/clients/shared-document';
import { Payment } from '#core/models/payments/payment';
import { ApiActionResult, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { Environment } from '#core/base/environment';
import { rowsOf } from '#core/state/list-state';
import { PaymentCategoryService } from './payment-category.service';
import { PaymentTypeService } from './payment-type.service';

/**
 * The fields that the join reads. Whatever else a record carries is handed to the `Payment` as it
 * came.
 */
export interface PaymentRecord {
  readonly client_id?: string;
  readonly category_id?: string | null;
  readonly type?: string | null;
}

export interface PaymentsQuery {
  readonly offset: number;
  readonly limit: number;
  readonly filter_from?: string | null;
  readonly filter_to?: string | null;
  readonly filter_client_ids?: readonly (string | number)[];
  readonly filter_trainers_ids?: readonly string[];
  readonly filter_categories_ids?: readonly string[];
}

/** Stands in for a client who is missing from the client list. */
export const unknownClient = (id: string) => new Client({ id, full_name: 'Unknow' });

/** The list of the business's payments, and their receipts. */
@Service()
export class PaymentService extends ApiService {
  private readonly clientService = inject(ClientService);
  private readonly paymentCategory = inject(PaymentCategoryService);
  private readonly paymentType = inject(PaymentTypeService);

  /** A refusal is thrown. */
  async getPayments(query: PaymentsQuery): Promise<Payment[]> {
    // Without rows the join is skipped, and with it the lookup of the three lists.
    const rows = rowsOf(withMember<readonly PaymentRecord[]>(await this.hapiGet('payments', query), 'payments'));
    return rows.length ? this.toPayments(rows) : [];
  }

  /** Joins records of the server with their type, category and client. */
  async toPayments(records: readonly PaymentRecord[]): Promise<Payment[]> {
    // The three are started together. If one of them fails, the whole join rejects and no payments
    // come back.
    const [categories, types, clients] = await Promise.all([
      this.paymentCategory.getAll(),
      this.paymentType.getAll(),
      this.clientService.getAll(true),
    ]);
    return records.map((record) => {
      const { client_id, category_id } = record;
      // The record's `type` is an id, whereas the model's `type` is the matching `PaymentType`.
      // The id is kept as text in `type_id`, also when no type in the list matches it.
      const type_id = String(record.type ?? '');
      // The named fields must follow the spread, or the raw `type` and `category_id` would replace
      // them.
      return new Payment({
        ...record,
        type_id,
        type: types.find(({ value }) => value === type_id),
        category_id: category_id || '',
        category: findById(categories, category_id),
        client: client_id ? (findById(clients, client_id) ?? unknownClient(client_id)) : undefined,
      });
    });
  }

  sendEmail = async (payment_id: number) =>
    withMember<ApiActionResult>(await this.hapiSet('email_receipt', { payment_id }), 'email_receipt');

  /** The address carries the session token: it is for `SharedDocumentService.download` alone. */
  getPaymentFile(payment_id: string): SharedDocument {
    const query = new URLSearchParams({ payment_id, t: this.storage.getToken() ?? '' });
    const address = `${Environment.BASE_URL}/pts/payments/downloadreceiptpdf?${query}`;
    return SharedDocument.pdf(`Payment ${payment_id}.pdf`, address);
  }
}
