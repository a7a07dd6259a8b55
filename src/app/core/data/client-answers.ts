import { Client } from '../models/clients/client';
import { Flag, Raw, take } from '../models/record';
import { SharedDocument } from '../models/clients/shared-document';
import { ApiActionResult } from '../remote/api-reply';

// What the actions on one client answer with.

export interface SavedClient extends ApiActionResult {
  readonly new_client?: object;
  readonly old_id?: string;
  readonly new_id?: string;
}

/** `result` is 0 when nothing was done, 1 when the change is scheduled for `date`, 2 when it was done at once. */
export interface InactiveStatus extends ApiActionResult {
  readonly result?: number;
  readonly date?: string;
}

export interface ClientNote {
  readonly id: string;
  readonly created_date: string;
  /** HTML. */
  readonly note_body: string;
}

export interface LoginSetting {
  readonly email: string;
  readonly has_login: Flag;
  readonly suspend_access: Flag;
  readonly email_details: Flag;
}

export interface LoginForm {
  readonly email: string;
  /** The client may sign in. */
  readonly isSetLogin: boolean;
  readonly is_view_email: Flag;
  readonly suspend_access: Flag;
  /** Stays as it is when there is none. */
  readonly password?: string;
}

export interface ClientGroup {
  readonly id: string;
  readonly name: string;
}

/** By their names, the groups and, when asked for, the statuses, which have no `group_id`. */
export type ClientsByGroup = Readonly<
  Record<string, { readonly group_id?: string; readonly clients: readonly ClientGroup[] }>
>;

export type FamilyMember = Pick<
  Client,
  | 'id'
  | 'first'
  | 'last'
  | 'status'
  | 'photo_filename_webpath'
  | 'color'
  | 'family_member_relationship'
  | 'main_account'
  | 'parent_family_account_id'
>;

export interface MyFiles {
  readonly shared_globally: readonly SharedDocument[];
  readonly shared_individually: readonly SharedDocument[];
}

export interface CheckInRecord {
  readonly id: string;
  readonly client_id: string;
  readonly date: string;
  readonly method: 'CLIENT' | 'TRAINER';
  /** HTML. */
  readonly method_str: string;
}

/** Between which days a schedule can be paused: texts of dates by the keys that a pause sends. */
export interface PauseChoices {
  readonly periods_dates_from: Readonly<Record<string, string>>;
  readonly periods_dates_to: Readonly<Record<string, string>>;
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
