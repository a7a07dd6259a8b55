/*
 * Joins the table groups of the separate modules into one flat object and derives the type `Db`
 * from it. `createDb` fills that shape with new tables that share an id counter, while `recordsOf`
 * swaps each table for its view of one business under the same name. Code written against `Db` can
 * therefore work with either.
 */
import { accountTables } from './accounts';
import { assessmentTables } from './assessments';
import { businessTables } from './business';
import { calendarTables } from './calendar';
import { clientServiceTables } from './client-services';
import { dashboardTables } from './dashboard';
import { directDebitTables } from './direct-debit';
import { discountTables } from './discounts';
import { expenseTables } from './expenses';
import { fileTables } from './files';
import { financeTables } from './finances';
import { formTables } from './forms';
import { invoiceTables } from './invoices';
import { messagingTables } from './messaging';
import { nutritionTables } from './nutrition';
import { paymentMethodTables } from './payment-methods';
import { peopleTables } from './people';
import { recurringPaymentTables } from './recurring-payments';
import { serviceTables } from './services';
import { settingsTables } from './settings';
import { NewTable, Row, Table } from './table';
import { trainingTables } from './training';
import { workoutTables } from './workouts';
import { workoutAssignmentTables } from './workouts-assignment';

/**
 * The groups are spread into one object, so a table name must be unique across all of them: a
 * repeated name would silently replace the earlier table.
 */
const tables = (table: NewTable) => ({
  ...accountTables(table),
  ...businessTables(table),
  ...peopleTables(table),
  ...formTables(table),
  ...fileTables(table),
  ...calendarTables(table),
  ...serviceTables(table),
  ...clientServiceTables(table),
  ...financeTables(table),
  ...paymentMethodTables(table),
  ...invoiceTables(table),
  ...workoutTables(table),
  ...messagingTables(table),
  ...discountTables(table),
  ...recurringPaymentTables(table),
  ...directDebitTables(table),
  ...expenseTables(table),
  ...workoutAssignmentTables(table),
  ...trainingTables(table),
  ...nutritionTables(table),
  ...assessmentTables(table),
  ...dashboardTables(table),
  ...settingsTables(table),
});

/**
 * Follows from the list above, so a group added there appears in the type without further work.
 */
export type Db = ReturnType<typeof tables>;

/** One counter gives all ids: documents, exercises and messages are named by their id alone. */
export function createDb(): Db {
  // The first id is "1001". The counter belongs to this call, so two databases hand out the same
  // ids.
  let last = 1000;
  const newId = () => String(++last);
  return tables(<T extends Row>() => new Table<T>(newId));
}

/** For what concerns records of every kind. */
export const tablesOf = (db: Db) => Object.values(db) as unknown as readonly Table<Row>[];

/** The same records as seen from one business: what belongs to another one cannot be found, whatever id is sent. */
export function recordsOf(db: Db, business_id: string): Db {
  // Views are requested for every table on each call. `fromEntries` loses the link between name
  // and record type, hence the cast.
  return Object.fromEntries(Object.entries(db).map(([name, table]) => [name, table.of(business_id)])) as unknown as Db;
}
