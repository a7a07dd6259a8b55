import type { Flag } from '../record';

export interface Reminder {
  readonly id: string;
  readonly description: string;
  /** "yyyy-MM-dd". */
  readonly date: string;
  /** Empty for a reminder of the trainer's own. */
  readonly client_id?: string;
  readonly is_starred?: Flag | string;
  /** Added by the list. */
  readonly dateDisplay?: string;
}

export interface TrainerSummary {
  readonly earned_this_month?: string | number;
  readonly total_owing_reconciled?: string | number;
  readonly bookings_this_month?: string | number;
  readonly clients_active?: string | number;
  /** The leads. */
  readonly clients_waiting?: string | number;
}

/** One bar for each month with payments, from left to right. */
export interface SummaryChart {
  readonly values: readonly number[];
  readonly labels: readonly string[];
}
