/*
 * Saves and removes the categories of services, payments and expenses, each kind in a table of its
 * own. Saving goes through `saveNamed`, and removal through `removeCategory`, which also clears
 * the references that other rows hold. A service category belongs to a kind of service, so
 * `allowedKind` checks the trainer's right to that kind before a change. Changes to the other two
 * tables need the `SETTINGS` right.
 */
import { PaymentCategory } from '#core/models/payments/payment-category';
import { Services } from '#core/models/services/services';
import { ByTrainer, done, NO_PERMISSION, Refusal, Room, trainer, when } from '../engine/action';
import { Db, tablesOf } from '../records/db';
import type { ServiceCategoryRecord } from '../records/services';
import type { Row, Table } from '../records/table';
import { entryOf, saveNamed } from '../rules/named';
import { idsFrom, text } from '../rules/texts';

/** Every trainer may sort the workouts. */
const RIGHTS = { package: 'PACKAGES', membership: 'MEMBERSHIPS', product: 'PRODUCTS', workout: undefined } as const;

/** The categories of services, payments and expenses. The first two are read in `core`. */
export const categories: Room = {
  set: {
    [Services.SERVICE_CATEGORY_REQUEST]: trainer((call) => {
      const { service_categories: table } = call.db;
      // For a known category the kind is taken from its record and the body's is ignored, so an
      // edit can neither move it to another kind nor be checked against the wrong right.
      const known = call.body.id ? entryOf(table, call.body.id) : undefined;
      const service = allowedKind(call, known?.service ?? text(call.body.service));
      // A known category keeps its place and a new one goes last within its kind: orders 0, 1 and
      // 4 give 5. The -1 makes the first one 0, as `Math.max` of nothing is -Infinity.
      const order = known?.order ?? Math.max(-1, ...table.where({ service }).map((other) => other.order)) + 1;
      return saveNamed(table, call.body, { service, order });
    }),
    [PaymentCategory.PAYMENT_CATEGORY_REQUEST]: trainer('SETTINGS', ({ db, body }) =>
      saveNamed(db.payment_categories, body, {}),
    ),
    expenses_categories: [
      when(
        { action: 'get' },
        done(
          trainer(['FINANCES', 'SETTINGS'], ({ db }) => ({
            result: db.expense_categories.all().map(({ id, name }) => ({ id, name })),
          })),
        ),
      ),
      when(
        { action: 'edit' },
        trainer('SETTINGS', ({ db, body }) => ({
          success: 1,
          result: saveNamed(db.expense_categories, body, {}).success,
        })),
      ),
      when(
        { action: 'delete' },
        trainer('SETTINGS', ({ db, body }) => {
          // All ids are looked up before the first removal, so a lookup that throws leaves every
          // category in place.
          const removed = idsFrom(body.ids ?? [body.id]).map((id) => entryOf(db.expense_categories, id));
          for (const { id } of removed) removeCategory(db, db.expense_categories, id);
          return { result: true };
        }),
      ),
    ],
  },

  delete: {
    [Services.SERVICE_CATEGORY_REQUEST]: trainer((call) => {
      const { id, service } = entryOf(call.db.service_categories, call.body.delete_id);
      // Called only for its refusal, so it has to stay ahead of the removal.
      allowedKind(call, service);
      removeCategory(call.db, call.db.service_categories, id);
    }),
    [PaymentCategory.PAYMENT_CATEGORY_REQUEST]: trainer('SETTINGS', ({ db, body }) => {
      removeCategory(db, db.payment_categories, entryOf(db.payment_categories, body.delete_id).id);
      return true;
    }),
  },
};

function allowedKind({ may }: ByTrainer, kind: string): ServiceCategoryRecord['service'] {
  // `Object.hasOwn` keeps out inherited names such as 'toString' and makes the cast below true. A
  // workout has no right to check and passes.
  if (!Object.hasOwn(RIGHTS, kind)) throw new Refusal('There is no such kind of service');
  const service = kind as keyof typeof RIGHTS;
  const right = RIGHTS[service];
  if (right && !may(right)) throw new Refusal(NO_PERMISSION);
  return service;
}

/** Ids are unique across all tables, so whatever was filed under the category is found by the id alone. */
function removeCategory(db: Db, table: Table<Row>, id: string): void {
  table.remove({ id });
  for (const row of tablesOf(db).flatMap((other) => other.all())) {
    for (const [name, value] of Object.entries(row)) {
      // Matches `category_id` as well as longer names such as `payment_category_id`. The row stays
      // and only its reference is emptied.
      if (value === id && name.endsWith('category_id')) Object.assign(row, { [name]: '' });
    }
  }
}
