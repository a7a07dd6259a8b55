/*
 * Reads the business's payment categories through the storage, changes them on the server, and
 * joins them to the payments that an invoice can take. The other reads build on getAll. Neither
 * write calls refreshStorage, which is a separate step for the caller.
 */
import { Service } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { modelsOf } from '#core/format/lists';
import { InvoiceAssignPayment } from '#core/models/payments/invoice-assign-payment';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { ApiActionResult, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';
import { StorageKeys } from '#core/base/storage-keys';

/**
 * Serves both as the action and as the member of the reply that holds the rows, so the two must
 * stay equal.
 */
const ASSIGN_PAYMENTS = 'invoice_assign_payments';

interface AssignQuery {
  readonly client_id: string | null;
  readonly page?: number;
  readonly offset?: number;
  readonly limit?: number;
}

/** The business's payment categories, kept for 30 minutes. */
@Service()
export class PaymentCategoryService extends ApiService {
  async getAll(): Promise<PaymentCategory[]> {
    const records = await this.getStorageData<object[]>(PaymentCategory.CODE, StorageKeys.TIME_REFRESH_30MINS);
    return modelsOf(PaymentCategory, records);
  }

  /**
   * The default category is put in front here only; getById searches getAll without adding it.
   */
  getAllWithDefault = async () => [new PaymentCategory(PaymentCategory.DEFAULT_CATEGORY), ...(await this.getAll())];
  getById = async (id: string) => findById(await this.getAll(), id);
  refreshStorage = () => this.refreshStorageTime(PaymentCategory.CODE);

  /** For a new category, `success` is its id. */
  setPaymentCategory = (category: { readonly id?: string | null; readonly name: string }) =>
    this.hapiSet<ApiActionResult>(PaymentCategory.PAYMENT_CATEGORY_REQUEST, { ...category, id: category.id || null });
  deletePaymentCategory = ({ id }: { readonly id: string }) =>
    this.hapiDelete(PaymentCategory.PAYMENT_CATEGORY_REQUEST, id);

  /** The payments that can be assigned to an invoice. A refusal is thrown. */
  async getClientAssignPayments(query: AssignQuery = { client_id: null }): Promise<InvoiceAssignPayment[]> {
    // The query is spread last, so { client_id: "5", limit: 50 } sends offset 0 and limit 50.
    const reply = await this.hapiGet(ASSIGN_PAYMENTS, { offset: 0, limit: 20, ...query });
    const rows = rowsOf(withMember<readonly { readonly category_id: string }[]>(reply, ASSIGN_PAYMENTS));
    // One list serves all the rows, and it is not read when the reply was a refusal.
    const categories = await this.getAll();
    return rows.map((row) => new InvoiceAssignPayment({ ...row, category: findById(categories, row.category_id) }));
  }
}
