import type { Flag, NewTable, Row } from './table';

/** Takes payments from the client's stored method, period by period. */
export interface RecurringPaymentRecord extends Row {
  client_id: string;
  name: string;
  start_date: string;
  term_count: number;
  term_period: string;
  unlimited: Flag;
  amount: string;
  category_id: string;
  /** Being paused follows from the pause's dates. */
  state: 'running' | 'cancelled' | 'finished';
  /** The first day of a pause and the first one after it; "" for none. */
  pause_date_from: string;
  pause_date_to: string;
  /** When linked, it collects the periods of this membership and has none of its own. */
  client_membership_id: string;
  /** Its last day, where a later schedule has taken over. */
  end_date?: string;
}

export const recurringPaymentTables = (table: NewTable) => ({
  recurring_payments: table<RecurringPaymentRecord>(),
});
