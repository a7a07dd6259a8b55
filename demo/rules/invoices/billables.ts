/*
 * Gathers what can be billed to a client and lists it for the picker. Each reader in BILLABLES
 * turns its own kind of record into the same shape, so billableRows can filter and sort without
 * knowing the kind. The saving of invoices uses the same readers to check that an item belongs to
 * the client, so a change to what they return also changes what may be billed.
 */
import { format } from 'date-fns';
import type { ByTrainer } from '../../engine/action';
import { dayText, fromText } from '../dates';
import { priceText } from '../payments/money';
import { priceOf } from '../payments/settlement';
import { nameOf } from '../services/holdings';
import { text } from '../texts';

/** Something of a client that an invoice can bill. */
export interface Billable {
  /**
   * Names the record that ties the thing to this client, such as the booking and not the event.
   * Invoice lines keep it as for_id.
   */
  readonly id: string;
  /**
   * Compared as text by the sorting and the date filter, so it must start with the year.
   */
  readonly date: string;
  /**
   * Packages and memberships take this from their type; events and products are always active.
   */
  readonly isActive: boolean;
  readonly description: string;
  /**
   * The bare amount; the price as the picker shows it belongs in row.
   */
  readonly cost: string;
  /** What the picker shows of it. */
  readonly row: object;
}

/**
 * Any count below zero means no limit: -1 gives 'Unlimited', while 0 gives '0'.
 */
const count = (credits: number) => (credits < 0 ? 'Unlimited' : String(credits));
const creditsOf = (held: { count_sessions: number; count_classes: number }) => ({
  sessions: count(held.count_sessions),
  classes: count(held.count_classes),
});

/**
 * Checking with satisfies keeps the exact keys, from which Kind is derived. A new reader therefore
 * becomes a new kind by itself, and needs its entry in LINE_IDS too.
 */
export const BILLABLES = {
  /** What has taken place: a series is booked months ahead. */
  event: ({ db, clock }, client_id) =>
    db.event_clients.where({ client_id, has_left: 0 }).flatMap(({ id, event_id }) => {
      const event = db.events.get(event_id);
      // Only the day is compared, so an event later today is already listed. A booking whose event
      // is gone gives no row.
      if (!event || event.date.slice(0, 10) > clock.day()) return [];
      const [date, time, cost] = [
        dayText(event.date),
        format(fromText(event.date), 'h:mm a'),
        priceOf(event) || '0.00',
      ];
      const category = db.event_categories.get(event.category_id)?.name ?? '';
      const location = db.locations.get(event.location_id)?.name ?? '';
      const description = `${event.is_class ? event.description : 'Session'} on ${date}, ${time}`;
      const row = { date, time, category, location, clients: nameOf(db, client_id), cost };
      return { id, date: event.date, isActive: true, description, cost, row };
    }),
  package: ({ db, business }, client_id) =>
    db.client_packages.where({ client_id, deleted: 0 }).map((held) => ({
      id: held.id,
      date: held.created,
      isActive: held.type === 'active',
      description: held.package_name,
      cost: held.owing,
      row: { package_name: held.package_name, ...creditsOf(held), cost: priceText(business, held.owing) },
    })),
  membership: ({ db, business }, client_id) =>
    db.client_memberships.where({ client_id }).flatMap((held) =>
      db.periods.where({ of_id: held.id, deleted: 0, skip_charge: 0 }).map(({ id, from, to, amount }) => {
        const { membership_name } = held;
        const paid_period = `${dayText(from)} - ${dayText(to)}`;
        const row = { membership_name, ...creditsOf(held), paid_period, cost: priceText(business, amount) };
        return {
          id,
          date: from,
          isActive: held.type === 'active',
          description: `${membership_name} (${paid_period})`,
          cost: amount,
          row,
        };
      }),
    ),
  product: ({ db, business }, client_id) =>
    db.client_products.where({ client_id }).map(({ id, assigned_date, name, description, product_price }) => ({
      id,
      date: assigned_date,
      isActive: true,
      description: name,
      cost: product_price,
      row: { name, description, price: priceText(business, product_price) },
    })),
} satisfies Record<string, (call: ByTrainer, client_id: string) => Billable[]>;

export type Kind = keyof typeof BILLABLES;

/** The rows of one tab of the picker, filtered and sorted as the request says. */
export function billableRows(call: ByTrainer, kind: Kind) {
  const { db, body, clientFor } = call;
  // The range counts only when both ends are sent; with one end alone every date passes.
  const { from, to } = (body.date_filter ?? {}) as Record<string, unknown>;
  // Taken from the lines of all invoices, so a thing counts as invoiced as soon as one of them
  // names it.
  const invoiced = new Set(db.invoice_lines.all().map(({ for_id }) => for_id));
  // A filter can only hide. For an invoiced row, 'notyet' drops it and 'already' keeps it; a
  // missing or unknown filter value keeps everything.
  const passes = (filter: unknown, yes: string, no: string, is: boolean) => filter !== (is ? no : yes);
  // Newest first, unless the request asks for the opposite by this exact word.
  const order = body.sortby === 'oldest_to_newest' ? 1 : -1;
  return BILLABLES[kind](call, clientFor(body.cid).id)
    .filter(({ id }) => passes(body.invoiced_filter, 'already', 'notyet', invoiced.has(id)))
    .filter(({ isActive }) => passes(body.active_filter, 'active', 'notactive', isActive))
    .filter(({ date }) => !from || !to || (date >= text(from) && date <= text(to)))
    .sort((a, b) => order * a.date.localeCompare(b.date))
    .map(({ id, row }) => ({ id, ...row }));
}
