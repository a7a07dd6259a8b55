import type { NewTable, Row } from './table';

/** While it lasts, DebitSuccess or Paysmart collects none of the client's recurring payments. */
export interface SuspensionRecord extends Row {
  client_id: string;
  from: string;
  /** The last day; "" for an indefinite one. */
  until: string;
  fee: string;
  fee_frequency: string;
  note: string;
}

/** What a business has chosen for a client's DebitSuccess account. Its schedules are the client's recurring payments. */
export interface DebitAccountRecord extends Row {
  client_id: string;
  category_id: string;
}

/** Opened and run at DebitSuccess, so it is kept in the provider's own words. */
export interface SubAccountRecord extends Row {
  client_id: string;
  status: string;
  customer_data: Readonly<Record<string, unknown>>;
}

export const directDebitTables = (table: NewTable) => ({
  debit_suspensions: table<SuspensionRecord>(),
  ds_accounts: table<DebitAccountRecord>(),
  ds_sub_accounts: table<SubAccountRecord>(),
});
