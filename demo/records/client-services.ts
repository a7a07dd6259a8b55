import type { Flag, NewTable, Row } from './table';

/** What packages and memberships have in common once a client holds them. Credits left are worked out, not kept. */
interface HoldingRecord extends Row {
  client_id: string;
  /** Cancelled and finished ones make up the history. */
  type: 'active' | 'cancelled' | 'finished';
  /** The price: of a package as a whole, of a membership for each period. */
  owing: string;
  /** -1 without a limit. */
  count_sessions: number;
  count_classes: number;
  assigned_by_trainer_id: string;
  /** Family members who may use it too. */
  share_with: readonly string[];
}

/** The number of recurring payments in which the price is collected. */
export interface Split {
  readonly term_count: number;
  readonly term_period: string;
}

export interface ClientPackageRecord extends HoldingRecord {
  package_id: string;
  package_name: string;
  package_description: string;
  created: string;
  /** The last day, "" for a package that never expires. */
  expiry_date: string;
  renew: Flag;
  /** A renewal is paid with the stored method. */
  collects_on_renewal?: Flag;
  /** A renewal is paid in recurring payments. */
  renewal_split?: Split;
  /** It finished with its last credit. */
  is_used_up?: Flag;
  /** On this day it does not finish, so that it can be given new credits or a later expiry. */
  restored_on?: string;
  deleted: Flag;
}

export interface ClientMembershipRecord extends HoldingRecord {
  membership_id: string;
  membership_name: string;
  description: string;
  created_date: string;
  updated_date: string;
  start_date: string;
  /** The first day without it, "" while it runs until it is cancelled. */
  end_date: string;
  term_count: number;
  term_period: string;
  unlimited_membership: Flag;
  minimal_term: number | null;
  /** The credits are for one such period, and then there are new ones. */
  count_sessions_period: string;
  count_classes_period: string;
  /** The first day of a pause and the first one after it; "" for none. */
  pause_date_from: string;
  pause_date_to: string;
  schedule_cancellation_date: string;
  /** Paid in full at the start: it has no periods. */
  upfront_paid: Flag;
  upfront_paid_amount: string;
}

/** A stretch of a client membership or a recurring payment that is paid for at once. */
export interface PeriodRecord extends Row {
  /** The client membership or recurring payment. */
  of_id: string;
  from: string;
  /** The start of the next one. */
  to: string;
  amount: string;
  /** "" until it is due; "completed" is charged and collected by nobody. */
  state: '' | 'completed' | 'paid' | 'pending' | 'submited' | 'failed';
  skip_charge: Flag;
  skip_credits: Flag;
  /** Only its payment was skipped: it is still to be charged. */
  is_charge_kept?: Flag;
  susp_fee?: string;
  deleted: Flag;
  /** A failed payment is tried again once a day, up to the final date, unless that is stopped. */
  stop_failed_charges: Flag;
  final_date_of_retry: string;
  last_try: string;
}

export interface ClientProductRecord extends Row {
  client_id: string;
  product_id: string;
  name: string;
  description: string;
  product_price: string;
  assigned_date: string;
  assigned_by_trainer_id: string;
}

export const clientServiceTables = (table: NewTable) => ({
  client_packages: table<ClientPackageRecord>(),
  client_memberships: table<ClientMembershipRecord>(),
  client_products: table<ClientProductRecord>(),
  periods: table<PeriodRecord>(),
});
