import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { ClientPackageRecord, Split } from '../../records/client-services';
import type { Db } from '../../records/db';
import { cents, fromCents } from '../payments/money';
import { addSchedule, checkTerm, periodsOf } from '../payments/periods';
import { storedMethod } from '../payments/stored-methods';
import { int } from '../texts';

/** The split that a request asks for, if any. Its period travels as a word, such as "Weekly". */
export function splitFrom(db: Db, client_id: string, count: unknown, word: unknown): Split | undefined {
  if (count === undefined || count === null) return undefined;
  const term_period = RecurringPeriod.REPEAT_TYPES.find(({ rolloverTitle }) => rolloverTitle === word)?.id ?? '';
  checkTerm(term_period, int(count), false);
  if (!storedMethod(db, client_id)) throw new Refusal('There is no card or bank account to pay with');
  return { term_count: int(count), term_period };
}

/** Collects a package's price in equal payments from today. The last one takes the cents that are left over. */
export function splitPackagePrice(db: Db, clock: Clock, held: ClientPackageRecord, split: Split): void {
  const total = cents(held.owing);
  if (!total) return;
  const rounded = Math.round(total / split.term_count);
  // Rounding up must leave something for the last payment.
  const share = rounded * (split.term_count - 1) < total ? rounded : Math.floor(total / split.term_count);
  const schedule = addSchedule(db, clock, {
    ...split,
    client_id: held.client_id,
    name: held.package_name,
    start_date: clock.day(),
    amount: fromCents(share),
    category_id: db.packages.get(held.package_id)?.payment_category_id ?? '',
  });
  periodsOf(db, schedule).at(-1)!.amount = fromCents(total - share * (split.term_count - 1));
}
