/*
 * Sends the invoice requests and shapes their answers for the rest of the app. Lists of invoices
 * run through `getInvoices`, which makes an `Invoice` of each row, and lists of billable things
 * through `getBillable`. Defaults are spread before the caller's query, so a value from the caller
 * wins. Corrections to a row are spread after it, so they win over what the server sent.
 */
import { Service } from '@angular/core';
import { formatDay } from '#core/format/day';
import { Invoice, InvoiceCharge, InvoiceHistoryView } from '#core/models/payments/invoice';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import { toBoolean } from '#core/models/value-parsers';
import { ApiActionResult, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import {
  Billable,
  BillableQuery,
  ChosenIds,
  EmailAnswer,
  InvoicePayment,
  InvoicePdf,
  InvoicePreview,
  InvoiceQuery,
  PreviewBody,
  SaveBody,
} from './invoice-bodies';

/**
 * The offset gives way to one in the query. The query types here have no limit, so pages stay at
 * 20.
 */
const FIRST_PAGE = { offset: 0, limit: 20 };

/**
 * The signed-in client's rows tell of mailing in `emailed`, the history rows in `is_sent_mail`.
 * Both are turned into `email_status`.
 */
type InvoiceRow = Partial<Invoice> & { readonly emailed?: unknown };

const emailStatus = (isSent: unknown) => (toBoolean(isSent) ? Invoice.EMAILED : Invoice.NOT_EMAILED);

/** The reads of lists resolve with rows, and throw a refusal. */
@Service()
export class InvoiceService extends ApiService {
  getSettings = () => this.hapiGet<object>(Invoice.SETTING_REQUEST);

  saveSettings = (settings: InvoiceSettings) => this.hapiSet(Invoice.SETTING_REQUEST, { invoices_settings: settings });

  /** For a new invoice, `success` is its id. */
  saveInvoice = async (invoice: SaveBody) =>
    withMember<ApiActionResult>(await this.hapiSet('invoice', invoice), 'invoice');
  delete = (id: string) => this.hapiSet<ApiActionResult>(Invoice.DELETE_INVOICE_REQUEST, { ids: [id] });
  /**
   * The payment comes first and the invoice second. Both are strings, so the compiler does not
   * notice a swap.
   */
  assignPayment = (pid: string, iid: string) => this.hapiSet<ApiActionResult>('assign_payment', { iid, pid });
  /** To be read with `isMailed`. */
  sendEmail = (id: string) => this.hapiSet<EmailAnswer>(Invoice.SEND_EMAIL_REQUEST, { ids: [id] });

  /**
   * Passes the rows on without corrections, unlike the two lists for clients below.
   */
  searchHistory = (query: InvoiceQuery) => this.getInvoices(Invoice.HISTORY_REQUEST, query, () => ({}));

  /**
   * `paid_amount` fills in when `paid` is absent, empty or the number 0. The text '0' counts as
   * present and is kept.
   */
  getClientInvoiceHistory = (query: InvoiceQuery) =>
    this.getInvoices(Invoice.HISTORY_REQUEST, query, (row) => ({
      paid: row.paid || row.paid_amount,
      email_status: emailStatus(row.is_sent_mail),
    }));

  /** The signed-in client's own. */
  getClientInvoices = (query: InvoiceQuery) =>
    this.getInvoices('client_invoices', query, (row) => ({
      status: Invoice.EMAIL_STATES[row.status ?? ''],
      date: formatDay(row.invoice_date === '0000-00-00' ? '0001-01-01' : row.invoice_date, 'dd MMMM, yyyy'),
      paid: row.paid_amount,
      email_status: emailStatus(row.emailed),
    }));

  /**
   * The `iid` is what `documentId` returns, which for a client can be the number without its
   * prefix instead of the id.
   */
  getPreview = (iid: string) => this.hapiGet<InvoiceHistoryView>(Invoice.GET_PREVIEW_REQUEST, { iid });
  getInvoicePreview = (invoice: PreviewBody) =>
    this.getMember<InvoicePreview>(Invoice.GET_INVOICE_PREVIEW_INFO, invoice);
  getInvoicePdf = (iid: string) => this.getMember<InvoicePdf>(Invoice.GET_INVOICE_PDF_INFO, { iid });

  /** They come as a list, or by their ids. */
  getInvoicePayments = async (query: { readonly iid: string }) =>
    Object.values(
      dataOf(await this.getMember<Record<string, InvoicePayment>>('invoice_payments', { ...FIRST_PAGE, ...query })),
    );

  /**
   * Sends all four lists, empty where nothing was chosen. The rows are typed without `charge`, so
   * the caller has to set it before using them as invoice lines.
   */
  getInvoiceItems = (chosen: ChosenIds) =>
    this.getMember<readonly Omit<InvoiceCharge, 'charge'>[]>('invoice_items', {
      events_ids: [],
      packages_ids: [],
      memberships_owings_ids: [],
      products_ids: [],
      ...chosen,
    });

  /**
   * This and the next three differ only in the action, and share paging and filters through
   * `getBillable`.
   */
  getClientInvoiceEvents = (query: BillableQuery) => this.getBillable('client_invoice_events', query);
  getClientInvoicePackages = (query: BillableQuery) => this.getBillable('client_invoice_packages', query);
  getClientInvoiceMemberships = (query: BillableQuery) => this.getBillable('client_invoice_memberships', query);
  getClientInvoiceProducts = (query: BillableQuery) => this.getBillable('client_invoice_products', query);

  /**
   * The action is used twice: to make the request, and as the member name for `withMember`.
   */
  private async getMember<T>(action: string, params: object) {
    return withMember<T>(await this.hapiGet(action, params), action);
  }

  /**
   * Asks for what is not invoiced yet, unless the query brings its own `invoiced_filter`.
   */
  private async getBillable(action: string, query: BillableQuery) {
    return rowsOf(await this.getMember<Billable[]>(action, { invoiced_filter: 'notyet', ...FIRST_PAGE, ...query }));
  }

  /**
   * `changes` sees the row as the server sent it. Its result overrides the row even where a value
   * is undefined, as happens to a `status` that `EMAIL_STATES` does not list.
   */
  private async getInvoices(action: string, query: InvoiceQuery, changes: (row: InvoiceRow) => Partial<Invoice>) {
    const rows = rowsOf(await this.hapiGet<InvoiceRow[]>(action, { ...FIRST_PAGE, ...query }));
    return rows.map((row) => new Invoice({ ...row, ...changes(row) }));
  }
}
