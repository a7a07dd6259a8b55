import type { EventRecord } from '../records/calendar';
import { Db, tablesOf } from '../records/db';
import type { Row } from '../records/table';
import { bookingOf, hasRight } from '../rules/calendar/events';
import { text } from '../rules/texts';
import { Action, Body, ByClient, ByTrainer, NO_PERMISSION, Refusal } from './action';

type Caller = ByTrainer | ByClient;

/** `id`, `note_id`, `clients_ids`, and the short `cid` and `eid`. */
const ID_MEMBER = /^[ce]id$|(^|_)ids?$/;

/** A record without a `client_id` belongs to the client of the record that one of these members names. */
const PARENTS = ['of_id', 'assignment_id', 'assessment_id', 'invoice_id', 'record_id'] as const;

type Owned = Row & Partial<Record<'client_id' | (typeof PARENTS)[number], string>> & { share_with?: readonly string[] };

/**
 * Refuses a request that names a record which the caller may not see, before the action runs. Ids are unique across
 * all tables, so no action has to say what its ids stand for.
 */
export function checkOwnership(call: Caller, { anyClient = [] }: Action): Body {
  const check = (sent: unknown, member: string): unknown => {
    const { db } = call;
    const id = text(sent);
    const event = db.events.get(id);
    if (event && !seesEvent(call, event)) throw new Refusal(NO_PERMISSION);
    if (!call.isClient && (anyClient === true || anyClient.includes(member))) return sent;
    const row = recordOf(db, id);
    if (row && !call.sees(row)) throw new Refusal(NO_PERMISSION);
    return sent;
  };
  const visit = (value: unknown, member: string): unknown => {
    if (Array.isArray(value)) return value.map((item) => visit(item, member));
    if (value instanceof File || !value) return value;
    if (typeof value === 'object') {
      return Object.fromEntries(Object.entries(value).map(([name, item]) => [name, visit(item, name)]));
    }
    if (!ID_MEMBER.test(member)) return value;
    const ids = String(value).split(',');
    return ids.length > 1 ? ids.map((id) => check(id, member)).join(',') : check(value, member);
  };
  return visit(call.body, '') as Body;
}

/** The clients whose record this is; none for what belongs to the business as a whole. */
export function ownersOf(db: Db, row: Owned): readonly string[] {
  if (db.clients.get(row.id) === row) return [row.id];
  if (row.client_id) return [row.client_id, ...(row.share_with ?? [])];
  const parent = PARENTS.map((name) => row[name] && recordOf(db, row[name])).find(Boolean);
  return parent && parent !== row ? ownersOf(db, parent) : [];
}

const recordOf = (db: Db, id: unknown): Row | undefined =>
  tablesOf(db)
    .find((table) => table.get(id))
    ?.get(id);

/** Classes are public; a session is private to its clients, and to the staff who have a right on it. */
function seesEvent(call: Caller, event: EventRecord): boolean {
  if (call.isClient) return !!event.is_class || !!bookingOf(call.db, event.id, call.user.id);
  return (['view', 'edit', 'reconcile'] as const).some((right) => hasRight(call, right, event));
}
