/*
 * Describes the shapes that invoice calls send and receive: filters for lists, the bodies for
 * saving and previewing, and the answers with a document, a PDF, payments and billable rows.
 * Saving and previewing share one set of fields and differ in how they name the client. These are
 * types alone, so they check nothing at run time, and code that reads an optional field has to
 * cope with its absence.
 */
import { Amount } from '#core/format/money';
import { InvoiceCharge } from '#core/models/payments/invoice';

export interface InvoiceQuery {
  readonly offset?: number;
  /**
   * `invoiceQuery` leaves this out when no client is chosen, rather than sending an empty list.
   */
  readonly clients?: readonly string[];
  /** The number searched for. */
  readonly iid?: string;
}

interface InvoiceContent {
  readonly invoice_id?: string;
  readonly invoice_date: string;
  readonly due_date: string;
  readonly reference: string;
  readonly message: string;
  readonly tax_deduct_type: string;
  readonly enable_business_name: boolean;
  readonly email_to_client: boolean;
  readonly email_option: string;
  readonly scheduletime: string | null;
  /**
   * The four fields a charge needs here. `key` and `original_cost` are not part of this shape.
   */
  readonly invoice_charges: readonly Pick<InvoiceCharge, 'id' | 'type' | 'description' | 'charge'>[];
}

export interface SaveBody extends InvoiceContent {
  readonly client_id: string;
}

/**
 * The client goes under `cid` here but under `client_id` in `SaveBody`, so neither body can stand
 * in for the other.
 */
export interface PreviewBody extends InvoiceContent {
  readonly cid: string;
  readonly business_data_name: null;
  readonly business_data_value: null;
}

/** The parts of an unsaved invoice's document. */
export interface InvoicePreview {
  readonly invoice?: string;
  readonly prefix_invoice?: string;
  readonly logo?: string;
  readonly from?: string;
  readonly address?: Readonly<Partial<Record<'address' | 'city' | 'state' | 'zip', string>>>;
  readonly phone?: string;
  readonly email?: string;
  readonly bill_to?: string;
  readonly client_invoice_address?: { readonly billing_address?: string };
  readonly date?: string;
  readonly due_date?: string;
  readonly currency?: string;
  readonly charges?: readonly { readonly description?: string; readonly charge?: string }[];
  readonly message_notes?: string;
  readonly tax_name?: string;
  readonly tax?: string;
  readonly total?: string | null;
  readonly paid_amount?: string | null;
  readonly total_amount_due?: string | null;
  readonly payment_details?: string;
}

export interface InvoicePdf {
  readonly original_file?: string;
  readonly web_path?: string;
  readonly file_name?: string;
  readonly filesize?: number;
  readonly extension?: string;
}

export interface InvoicePayment {
  readonly date: string;
  readonly amount: Amount;
  readonly type: string;
}

/**
 * The form of `is_sent` is left open on purpose of the type: `isMailed` passes the first entry's
 * value through `toBoolean`.
 */
export interface EmailAnswer {
  readonly details?: readonly { readonly is_sent?: unknown; readonly status?: string }[];
}

/**
 * `getInvoiceItems` sends an empty list for a kind that is left out. Leave the key out rather than
 * setting it to undefined, which would be spread over that default.
 */
export interface ChosenIds {
  readonly cid: string;
  readonly events_ids?: readonly string[];
  readonly packages_ids?: readonly string[];
  readonly memberships_owings_ids?: readonly string[];
  readonly products_ids?: readonly string[];
}

/**
 * `getBillable` starts from offset 0 and an `invoiced_filter` of 'notyet'; a value given here
 * replaces either.
 */
export interface BillableQuery {
  readonly cid: string;
  readonly offset?: number;
  readonly invoiced_filter?: string;
  readonly active_filter?: string;
  readonly date_filter?: { readonly from: string; readonly to: string };
  readonly sortby?: string;
}

/** A booking, package, membership owing or product that can be billed. Each kind has its own fields. */
export interface Billable {
  readonly id: string;
  readonly date?: string;
  readonly time?: string;
  readonly category?: string;
  readonly location?: string;
  readonly clients?: string;
  readonly package_name?: string;
  readonly membership_name?: string;
  readonly sessions?: string;
  readonly classes?: string;
  readonly paid_period?: string;
  readonly name?: string;
  readonly description?: string;
  readonly cost?: Amount;
  readonly price?: Amount;
}
