import { format } from 'date-fns';
import type { EventClientRecord, EventRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import { fromText } from '../dates';
import { bookingOf, bookingsOf, isReconciled, seriesFrom } from './events';
import { cents } from '../payments/money';
import { fullName } from '../accounts/people';
import { chargedFor, ownPayments } from '../payments/settlement';

const dateText = ({ date }: EventRecord) => format(fromText(date), 'dd MMM yyyy, h:mm a');

/**
 * What becomes of the clients when an event is cancelled, or saved together with the later ones of its series. The two
 * questions cannot always be told apart, so each client has the members of both.
 */
export function clientActions(db: Db, event: EventRecord, chosen: readonly string[]) {
  const booked = bookingsOf(db, event).map(({ client_id }) => client_id);
  const isChanged = booked.length !== chosen.length || booked.some((id) => !chosen.includes(id));
  if (!isChanged) return {};
  const events = seriesFrom(db, event).filter((other) => other === event || !isReconciled(other));
  const later = events.flatMap((other) => bookingsOf(db, other)).map(({ client_id }) => client_id);
  const actions: Record<string, object> = {};
  for (const id of new Set([...chosen, ...booked, ...later])) {
    const client = db.clients.get(id);
    if (!client) continue;
    const isStaying = chosen.includes(id);
    const concerned = events.filter((other) => !!bookingOf(db, other.id, id) !== isStaying);
    const booking = bookingOf(db, event.id, id);
    if (!concerned.length) continue;
    const name = fullName(client);
    actions[name in actions ? `${name} (${client.email || id})` : name] = {
      id,
      action: isStaying ? 'will be added to' : 'will be removed from',
      events: concerned.map(dateText),
      ...usedFor(db, booking),
    };
  }
  return actions;
}

/** What a place was paid with, and whether that can be given back. */
export function usedFor(db: Db, booking: EventClientRecord | undefined) {
  if (!booking) return { used_credit: [], is_payment: 0, allow_refund: 0 };
  const held = db.client_packages.get(booking.client_package_id)?.package_name;
  const membership = db.client_memberships.get(booking.client_membership_id)?.membership_name;
  const charged = chargedFor(db, booking);
  const isPayment = booking.paid_by === 'payment';
  return {
    used_credit: [
      held && `Package: ${held}`,
      membership && `Membership: ${membership}`,
      cents(charged) && `${isPayment ? 'Payment' : 'Charge'}: ${charged}`,
    ].filter((text) => !!text),
    is_payment: isPayment ? 1 : 0,
    allow_refund: !isPayment || ownPayments(db, booking).length ? 1 : 0,
  };
}

/** Later classes that this client list does not fit into. */
export function tooSmall(db: Db, event: EventRecord, clients: readonly string[], spaces: number) {
  if (!event.is_class || spaces < 0 || clients.length <= spaces) return [];
  return seriesFrom(db, event).map((other) => ({ id: other.id, date: dateText(other) }));
}
