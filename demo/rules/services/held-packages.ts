import { format } from 'date-fns';
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { ClientPackageRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { Flag } from '../../records/table';
import { fullName } from '../accounts/people';
import { fromText } from '../dates';
import { cents } from '../payments/money';
import { addCharge, takePayment } from '../payments/payments';
import { escape, idsFrom, int } from '../texts';
import { storedMethod } from '../payments/stored-methods';
import { splitPackagePrice } from './split-payments';

/** The places that credits of a package or membership have paid for, in the order of their events. */
export function creditUses(
  db: Db,
  holding: { client_package_id: string } | { client_membership_id: string },
  is_class?: Flag,
) {
  return db.event_clients
    .where(holding)
    .flatMap(({ event_id, client_id }) => {
      const event = db.events.get(event_id);
      return event && (is_class ?? event.is_class) === event.is_class ? [{ event, client_id }] : [];
    })
    .sort((a, b) => a.event.date.localeCompare(b.event.date));
}

/** HTML. It names who came where that is not the holder. */
export function useText(
  db: Db,
  { event, client_id }: ReturnType<typeof creditUses>[number],
  holder_id: string,
): string {
  const guest = client_id === holder_id ? undefined : db.clients.get(client_id);
  const name = event.description || (event.is_class ? 'Class' : 'Session');
  return escape(
    `${format(fromText(event.date), 'dd MMM yyyy, HH:mm')} - ${name}${guest ? ` (${fullName(guest)})` : ''}`,
  );
}

/** -1 is unlimited. */
export function creditCount(value: unknown): number {
  if (int(value) < -1) throw new Refusal('The number of credits must not be below 0');
  return int(value);
}

/** Only the holder's family can share. */
export function familyIds(db: Db, holder_id: string, value: unknown): string[] {
  const familyOf = (id: string) => db.clients.get(id)?.parent_family_account_id || id;
  const ids = idsFrom(value);
  if (ids.some((id) => familyOf(id) !== familyOf(holder_id)))
    throw new Refusal('It can be shared with family members only');
  return ids;
}

/** Packages finish when they expire or their last credit has been used; then one that renews is given again. */
export function catchUpPackages(db: Db, clock: Clock): void {
  const today = clock.day();
  for (const held of db.client_packages.where({ deleted: 0 })) {
    // A credit can come back, when a place is cancelled or reconciled in another way.
    if (held.is_used_up && !isUsedUp(db, clock, held)) Object.assign(held, { type: 'active', is_used_up: 0 });
    if (held.type !== 'active' || held.restored_on === today) continue;
    if (held.expiry_date && held.expiry_date < today && !held.renew) held.type = 'finished';
    else if (isUsedUp(db, clock, held)) {
      if (held.renew) renew(db, clock, held);
      Object.assign(held, { type: 'finished', is_used_up: 1, renew: 0 });
    }
  }
}

/** A credit that is booked for a later day is not gone yet. */
function isUsedUp(db: Db, clock: Clock, { id, count_sessions, count_classes }: ClientPackageRecord): boolean {
  if (count_sessions < 0 || count_classes < 0 || !(count_sessions + count_classes)) return false;
  const now = clock.time();
  const past = creditUses(db, { client_package_id: id }).filter(({ event }) => event.date <= now);
  const classes = past.filter(({ event }) => event.is_class).length;
  return classes >= count_classes && past.length - classes >= count_sessions;
}

function renew(db: Db, clock: Clock, { id, ...used }: ClientPackageRecord): void {
  const held = db.client_packages.add({ ...used, created: clock.time(), expiry_date: '', restored_on: '' });
  const { client_id, owing: amount, package_name: notes } = held;
  addCharge(db, client_id, held.created, amount, notes, held.id);
  if (held.renewal_split && storedMethod(db, client_id)) splitPackagePrice(db, clock, held, held.renewal_split);
  if (!held.collects_on_renewal || !cents(amount)) return;
  try {
    takePayment(db, clock, { client_id, amount, notes, for_id: held.id });
  } catch (reason) {
    // With a declined card the charge stays owed.
    if (!(reason instanceof Refusal)) throw reason;
  }
}
