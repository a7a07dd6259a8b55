import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { EventClientRecord, EventRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import { addBooking, joinWaitingList, offerPlaces, removeBooking, restoreClass } from '../bookings/booking';
import { bookingOf, bookingsOf, isWaiting, placesLeft } from './events';
import { usableHoldings } from '../services/holdings';
import { isSettled, Means, reverse, settle } from '../payments/settlement';
import { idOrNone } from '../texts';

/** What becomes of a class that is too small for its new clients. */
export type WhenFull = 'to_wait_list' | 'increase_class_max_number';

export function checkSpaces(
  { is_class, class_max_number: spaces }: Pick<EventRecord, 'is_class' | 'class_max_number'>,
  clients: readonly string[],
): void {
  if (!is_class || spaces < 0 || clients.length <= spaces) return;
  throw new Refusal(`There are ${clients.length} clients, and the class has ${spaces} spaces`);
}

/** Gives an event this client list. Who leaves gets everything back that the place cost. */
export function setClients(
  db: Db,
  clock: Clock,
  event: EventRecord,
  ids: readonly string[],
  whenFull: WhenFull = 'increase_class_max_number',
): void {
  const clients = ids.filter((id) => db.clients.get(id));
  for (const booking of bookingsOf(db, event)) if (!clients.includes(booking.client_id)) removeBooking(db, booking);
  for (const id of clients.filter((client) => !bookingOf(db, event.id, client))) {
    if (placesLeft(db, event)) addClient(db, clock, event, id);
    else if (whenFull === 'increase_class_max_number') {
      event.class_max_number++;
      addClient(db, clock, event, id);
    } else if (!isWaiting(db, event, id)) joinWaitingList(db, event, id);
  }
  offerPlaces(db, clock, event);
}

/** The trainer puts a client on the event, which is settled when it is reconciled unless credits are used up. */
export function addClient(db: Db, clock: Clock, event: EventRecord, id: string): void {
  const late = bookingOf(db, event.id, id);
  if (late) return restoreClass(db, event, late);
  const booking = addBooking(db, event, id);
  if (event.use_subscription) deductCredit(db, clock, event, booking);
}

/** Takes a credit for a client whom nobody has chosen a package or membership for. */
function deductCredit(db: Db, clock: Clock, event: EventRecord, booking: EventClientRecord): void {
  const credit = firstCredit(db, event, booking);
  if (credit) settle(db, clock, booking, credit);
}

/** A package goes before a membership. */
export function firstCredit(db: Db, event: EventRecord, { client_id }: EventClientRecord): Means | undefined {
  const { packages, memberships } = usableHoldings(db, client_id, event);
  if (packages[0]) return { by: 'package', id: packages[0].id };
  return memberships[0] && { by: 'membership', id: memberships[0].id };
}

/** Switching "use package or membership" reaches the clients whom the trainer has put on the event before. */
export function followSubscriptions(db: Db, clock: Clock, event: EventRecord): void {
  for (const booking of bookingsOf(db, event)) {
    if (booking.booked_by_client || booking.is_reconciled) continue;
    if (!event.use_subscription) {
      if (['package', 'membership'].includes(booking.paid_by)) reverse(db, booking);
    } else if (!isSettled(db, booking)) deductCredit(db, clock, event, booking);
  }
}

/** What each client's place is deducted from, as the trainer has chosen. Payments are not touched. */
export function chooseCredits(
  db: Db,
  clock: Clock,
  event: EventRecord,
  chosen: Readonly<Record<string, Choice>>,
): void {
  const changes = bookingsOf(db, event).flatMap((booking) => {
    const choice = chosen[booking.client_id];
    const isPaid = booking.is_reconciled || booking.paid_by === 'payment' || booking.paid_by === 'incredit';
    return choice && !isPaid ? [{ booking, means: creditFrom(db, event, booking, choice) }] : [];
  });
  for (const { booking, means } of changes) {
    reverse(db, booking);
    if (means) settle(db, clock, booking, means);
  }
}

interface Choice {
  readonly client_package_id?: unknown;
  readonly membership_owing_id?: unknown;
}

/** The credit that a request names, by the id of a membership or of one of its periods. */
export function creditFrom(db: Db, event: EventRecord, booking: EventClientRecord, choice: Choice): Means | undefined {
  const packageId = idOrNone(choice.client_package_id);
  const owing = idOrNone(choice.membership_owing_id);
  const membershipId = db.periods.get(owing)?.of_id ?? owing;
  if (!packageId && !membershipId) return undefined;

  const { packages, memberships } = usableHoldings(db, booking.client_id, event);
  const has = (held: readonly { id: string }[], id: string) => !!id && held.some((holding) => holding.id === id);
  if (has(packages, packageId) || (packageId && packageId === booking.client_package_id)) {
    return { by: 'package', id: packageId };
  }
  if (has(memberships, membershipId) || (membershipId && membershipId === booking.client_membership_id)) {
    return { by: 'membership', id: membershipId };
  }
  throw new Refusal('There is no credit left to deduct');
}
