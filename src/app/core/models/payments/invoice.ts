import { format, isValid, parseISO } from 'date-fns';
import { DATE_TIME_PATTERN, DAY_PATTERN } from '../../format/dates';
import { Amount, subtractMoney, toCents } from '../../format/money';
import { take } from '../record';

/** A line of a saved invoice. Its type says which of the ids names what it bills. */
export interface SavedLine {
  readonly type: string;
  readonly description: string;
  readonly charge: Amount;
  readonly events_clients_id?: string | null;
  readonly packages_clients_id?: string | null;
  readonly membership_client_owings_id?: string | null;
  readonly store_products_clients_id?: string | null;
}

/** A line while an invoice is edited. */
export interface InvoiceCharge {
  /** The booking, package, membership owing or product that is billed; null for a custom line. */
  readonly id: string | null;
  /** Tells custom lines apart. Never sent. */
  readonly key?: number;
  readonly type: string;
  readonly description: string;
  /** With tax: what is saved. */
  readonly original_cost: Amount;
  /** What the line shows. */
  readonly charge: Amount;
  readonly cost?: Amount;
  readonly editing?: boolean;
}

/** The server's document of a saved invoice. */
export interface InvoiceHistoryView {
  readonly view?: string;
  /** A key of `Invoice.EMAIL_STATES`. */
  readonly status?: string;
}

export class Invoice {
  static readonly SETTING_REQUEST = 'invoices_settings';
  static readonly HISTORY_REQUEST = 'invoice_history';
  static readonly GET_PREVIEW_REQUEST = 'invoice_history_view';
  static readonly DELETE_INVOICE_REQUEST = 'delete_invoices';
  static readonly SEND_EMAIL_REQUEST = 'send_invoices';
  static readonly GET_INVOICE_PDF_INFO = 'invoice_pdf';
  static readonly GET_INVOICE_PREVIEW_INFO = 'invoice_preview';

  static readonly ITEM_TYPE_EVENT = 'event';
  static readonly ITEM_TYPE_PACKAGE = 'package';
  static readonly ITEM_TYPE_MEMBERSHIP = 'membership';
  static readonly ITEM_TYPE_PRODUCT = 'product';

  static readonly TAX_DEDUCT_TYPE_EXCLUSIVE = 'exclusive';
  static readonly TAX_DEDUCT_TYPE_INCLUSIVE = 'inclusive';
  static readonly TAX_DEDUCT_TYPE_NO_TAX = 'none';
  static readonly SEND_EMAIL_NOW = 'now';
  static readonly SEND_EMAIL_SCHEDULE = 'scheduled';

  static readonly TAX_DEDUCT_TYPE_OPTIONS = [
    { id: Invoice.TAX_DEDUCT_TYPE_EXCLUSIVE, name: 'Tax exclusive' },
    { id: Invoice.TAX_DEDUCT_TYPE_INCLUSIVE, name: 'Tax inclusive' },
    { id: Invoice.TAX_DEDUCT_TYPE_NO_TAX, name: 'No tax' },
  ];
  static readonly OPTIONS_INVOICE_FILTER = [
    { id: 'notyet', name: 'Not invoiced yet' },
    { id: 'already', name: 'Already Invoiced' },
    { id: 'all', name: 'Show All' },
  ];
  static readonly OPTIONS_ACTIVE_FILTER = [
    { id: 'active', name: 'Active' },
    { id: 'notactive', name: 'Cancelled/Finished' },
    { id: 'all', name: 'Show All' },
  ];
  static readonly OPTIONS_SEND_EMAIL = [
    { id: Invoice.SEND_EMAIL_NOW, name: 'Now' },
    { id: Invoice.SEND_EMAIL_SCHEDULE, name: 'Schedule' },
  ];

  /** The states of payment, despite the name. */
  static readonly EMAIL_STATES: Readonly<Record<string, string>> = {
    not_paid: 'Not paid',
    partially_paid: 'Partially paid',
    paid: 'Paid',
  };
  static readonly EMAILED = 'Emailed';
  static readonly NOT_EMAILED = 'Not Emailed';

  email_to_client = false;
  email_option: string = Invoice.SEND_EMAIL_NOW;
  scheduletime: string | null = null;
  /** Also its number, without the prefix. Missing until it is saved. */
  declare id: string;
  declare prefix_id?: string;
  /** Client mode: the number with its prefix. */
  declare number?: string;
  declare client_id: string;
  declare client_name?: string;
  declare date: string;
  declare invoice_date?: string;
  declare due_date: string;
  declare reference: string;
  declare note: string;
  declare total: Amount;
  declare paid: Amount;
  declare paid_amount?: Amount;
  declare status?: string;
  declare is_sent_mail: boolean;
  declare email_status?: string;
  declare tax_deduct_type: string;
  declare listitem?: readonly SavedLine[];

  constructor(record?: object | null) {
    take<Invoice>(this, record, { is_sent_mail: 'flag', email_to_client: 'flag' });
  }

  get isPaid(): boolean {
    return !this.remainTotal || (toCents(this.paid) > 0 && this.status === 'Paid');
  }

  get isPartiallyPaid(): boolean {
    return toCents(this.paid) > 0 && (this.remainTotal > 0 || this.status === 'Partially paid');
  }

  get remainTotal(): number {
    return subtractMoney(this.total, this.paid);
  }

  get originDate(): string {
    return inLocalTime(this.date, DAY_PATTERN);
  }

  get invoiceDateTime(): string {
    return inLocalTime(this.date, DATE_TIME_PATTERN);
  }

  get dueDay(): string {
    return inLocalTime(this.due_date, DAY_PATTERN);
  }

  /** A changed copy. */
  with(changes: Partial<Invoice>): Invoice {
    return Object.assign(new Invoice(this), changes);
  }
}

/** Empty for a text that is no date. Lists may send the date in words, such as "05 March, 2024". */
function inLocalTime(text: string | undefined, pattern: string): string {
  const date = /^\d{4}-/.test(text ?? '') ? parseISO(text!) : new Date(text || NaN);
  return isValid(date) ? format(date, pattern) : '';
}
