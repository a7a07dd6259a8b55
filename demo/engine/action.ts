import type { Hono } from 'hono';
import type { SessionRecord } from '../records/accounts';
import type { BusinessRecord } from '../records/business';
import type { Db } from '../records/db';
import type { ClientRecord, Permission, TrainerRecord } from '../records/people';
import type { Row } from '../records/table';
import type { Clock } from './clock';

export type Body = Readonly<Record<string, unknown>>;

/** What the service will not do. The text is shown to the user; `member` is what the answer holds in place of a result. */
export class Refusal extends Error {
  constructor(
    text: string,
    readonly member: object = { error: text },
  ) {
    super(text);
  }
}

export class SessionExpired extends Error {}

export const NO_PERMISSION = 'No permission';

/** What an action is given. Without a session `db` holds every business, else the caller's own alone. */
export interface Call {
  readonly db: Db;
  readonly all: Db;
  readonly body: Body;
  /** The token as sent, whether it is still valid or not. */
  readonly token: string;
  readonly clock: Clock;
  /** The whole address of something served here. */
  readonly address: (path: string) => string;
}

interface Signed extends Call {
  readonly business: BusinessRecord;
  readonly session: SessionRecord;
  /** Whether the caller has this right; the owner has them all, a client none. */
  readonly may: (right: Permission) => boolean;
  /** Whether the caller is a staff member with a key that takes a right away. */
  readonly isRestricted: (key: Permission) => boolean;
  /**
   * The client that an action is about, when the caller may see its data. A client who names nobody means itself.
   */
  readonly clientFor: (id: unknown) => ClientRecord;
  /** Whether the caller may see a client, or a record that belongs to one: `db.payments.where(sees)`. */
  readonly sees: (row: Row) => boolean;
}

export interface ByTrainer extends Signed {
  readonly isClient: false;
  readonly user: TrainerRecord;
}

export interface ByClient extends Signed {
  readonly isClient: true;
  readonly user: ClientRecord;
}

/** A key that staff must hold, one that they must not hold, or several of which one is enough. */
export type Right = Permission | `!${Permission}` | readonly Permission[];

export interface Callers {
  readonly anyone?: true;
  readonly client?: true;
  readonly owner?: true;
  readonly trainer?: readonly Right[];
}

export interface Action {
  readonly callers: Callers;
  readonly answer: (call: never) => unknown;
  /** How a refusal travels: inside the member, or in the envelope alone without any result. */
  readonly refusal?: 'member' | 'envelope';
  /** Which requests this form of the action answers; without it, those that no other form takes. */
  readonly when?: (body: Body) => unknown;
  /** The members (`true`: all) in which staff who are limited to their own clients may name any client's records. */
  readonly anyClient?: true | readonly string[];
}

export type Actions = Readonly<Record<string, Action | readonly Action[]>>;
type Answer<C> = (call: C) => unknown;

export const anyone = (answer: Answer<Call>): Action => ({ callers: { anyone: true }, answer });
export const client = (answer: Answer<ByClient>): Action => ({ callers: { client: true }, answer });
export const owner = (answer: Answer<ByTrainer>): Action => ({ callers: { owner: true }, answer });

/** The owner, and staff with these rights. */
export function trainer(...args: [...Right[], Answer<ByTrainer>]): Action {
  return { callers: { trainer: args.slice(0, -1) as Right[] }, answer: args.at(-1) as Answer<ByTrainer> };
}

/** The owner and staff with these rights, and any client for itself. */
export function trainerOrClient(...args: [...Right[], Answer<ByTrainer | ByClient>]): Action {
  const answer = args.at(-1) as Answer<ByTrainer | ByClient>;
  return { callers: { trainer: args.slice(0, -1) as Right[], client: true }, answer };
}

/** For a set action that takes any result for success: a refused one has none. */
export const done = (action: Action): Action => ({ ...action, refusal: 'envelope' });
/** For a get action that is judged by `success`, like a set action. */
export const judged = (action: Action): Action => ({ ...action, refusal: 'member' });

/** For what limited staff may do with every client, such as booking one: in the members named, or else in all. */
export const anyClient = (action: Action, ...members: string[]): Action => ({
  ...action,
  anyClient: members.length ? members : true,
});

/**
 * One form of an action that has several, in one room (as a list) or in many. The request is told by a test, or by
 * the values of its members: `when({ mode: 'pause' }, trainer(…))`.
 */
export function when(form: Readonly<Record<string, string>> | ((body: Body) => unknown), action: Action): Action {
  const hasValues = (body: Body) => Object.entries(form).every(([name, value]) => String(body[name]) === value);
  return { ...action, when: typeof form === 'function' ? form : hasValues };
}

/** What pages and stand-ins work with: the records of every business. */
export type Site = Pick<Call, 'db' | 'clock'>;

/** What one room of the app can ask for, by the constants of its models. */
export interface Room {
  /** Sign-in and sign-out, which have paths of their own and fill the whole `result`. */
  readonly post?: Actions;
  readonly get?: Actions;
  /** Nothing returned means `success`. */
  readonly set?: Actions;
  /** Nothing to return; `true` for the deletions whose whole result is `true`. */
  readonly delete?: Actions;
  readonly upload?: Actions;
  /** Pages and providers' stand-ins, by the path below which they are served. */
  readonly pages?: Readonly<Record<string, (site: Site) => Hono>>;
  /** Brings the records of one business up to the present; runs for each of them before every answer. */
  readonly catchUp?: (db: Db, clock: Clock, business: BusinessRecord) => void;
}
