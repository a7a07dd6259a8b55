import { AppConstants } from '../base/app-constants';
import { withoutTags } from '../format/plain-text';

/** What every remote action answers with. `data` is the member of `result` that `message` names. */
export interface ApiReply<T = unknown> {
  readonly result?: Readonly<Record<string, unknown>> | true;
  readonly message?: string;
  readonly success?: unknown;
  readonly error?: unknown;
  readonly error_code?: number;
  readonly data?: T;
}

/** The member that most set and delete actions answer with. */
export interface ApiActionResult {
  readonly success?: unknown;
  readonly error?: string;
  readonly errors?: readonly string[];
}

/**
 * A request that brought no yes. The message is for the user, and may be empty: `run` shows it in a toast, a list or
 * record in its place, and the error handler shows what nobody caught.
 */
export abstract class Failed extends Error {}

/** The server refused. */
export class Refused extends Failed {}

/** The request failed, or its answer says neither yes nor no: nobody knows whether it was carried out. */
export class Unanswered extends Failed {
  constructor(readonly status: number) {
    super(status === 0 ? AppConstants.NETWORK_ERROR_MESSAGE : AppConstants.SERVER_ERROR_MESSAGE);
  }

  /** The way to the sign-in page has told the user already. */
  get isSessionOver(): boolean {
    return this.status === 401;
  }
}

/** `ended`: the session is over, or was replaced, while the request was in flight; nothing is shown. */
export type Verdict<T> =
  | { readonly is: 'done'; readonly data: T }
  | { readonly is: 'refused'; readonly error: string; readonly data?: T }
  | { readonly is: 'ended' };

/**
 * What the answer to a step must hold, besides being no refusal. Without a word: anything but a plain `false`.
 * - `success`: the member has a true `success`, or there is one beside it, or `result` itself is a bare yes
 * - `present`: the member that `message` names is there, be it empty: PHP also answers `[]` for what it has done
 * - a function of the member and the whole answer, where neither fits; a missing member comes as an empty list
 */
export type Expectation<T = unknown> = 'success' | 'present' | ((data: T, reply: ApiReply<T>) => unknown);

/**
 * The only test of an answer. It is a refusal when it has no `result`, an error, or a `success` that says no, be that in
 * the envelope, in `result` or in the named member. As with `stripData`, a missing member gives an empty list, which also
 * reads as a record without members.
 */
export function judge<T>(reply: ApiReply<T> | undefined, expected?: Expectation<T>): Verdict<T> {
  if (!reply) return { is: 'ended' };
  const errors = errorsIn(reply);
  const isDenied = isNo(reply.result ?? false) || errors.length > 0 || successesIn(reply).some(isNo);
  const data = reply.data || ([] as T);
  if (!isDenied && isMet(expected, data, reply)) return { is: 'done', data };
  // Beside a result, `message` names its member; beside an error alone it may be the text for the user.
  if (reply.error && !reply.result) errors.push(reply.message);
  return { is: 'refused', error: errors.map(textOf).find(Boolean) ?? '', data: reply.data };
}

/** For what is read: whatever came is taken, a plain `false` for "none" as well. */
export const anything = (): boolean => true;

/** For a record that is worked with at once, and is useless when it comes empty. */
export const content = (data: unknown): boolean =>
  !isNo(data ?? 0) && (typeof data !== 'object' || Object.keys(data as object).length > 0);

/** For a look-up whose false `success` says that there is none: it reads as a record without `success`. */
export function orNone<T>(reply: ApiReply<T> | undefined): ApiReply<T> | undefined {
  if (!reply || !successesIn(reply).some(isNo) || errorsIn(reply).length) return reply;
  return { result: {}, data: { ...record(reply.data), success: undefined } as T };
}

/**
 * For a look-up whose refusal shows no toast: some users are always refused, or the caller has a text of its own.
 * Otherwise use `run.lookUp`.
 */
export function orEmpty<T>(reply: ApiReply<T> | undefined): ApiReply<T> | undefined {
  return judge(reply, anything).is === 'refused' ? { result: {} } : reply;
}

/** The answer with its member turned into what the app works with. A refusal keeps its text, and has an empty member. */
export function mapData<T, U>(reply: ApiReply<T> | undefined, build: (data: T) => U): ApiReply<U> | undefined {
  const verdict = judge(reply, anything);
  if (verdict.is === 'done') return { ...reply, data: build(verdict.data) };
  return verdict.is === 'refused' ? { error: verdict.error || true, data: build([] as T) } : undefined;
}

/** For the few actions whose data is under a fixed name, whatever `message` says. */
export function withMember<T>(reply: ApiReply | undefined, member: string): ApiReply<T> | undefined {
  return reply && { ...reply, data: record(reply.result)[member] as T | undefined };
}

function isMet<T>(expected: Expectation<T> | undefined, data: T, reply: ApiReply<T>): boolean {
  if (typeof expected === 'function') return !!expected(data, reply);
  if (expected === 'success') return typeof reply.result !== 'object' || successesIn(reply).some(Boolean);
  if (expected === 'present') return !!reply.data && !isNo(reply.data);
  // 0 may say that there was nothing to change.
  return reply.data !== false;
}

const successesIn = (reply: ApiReply): unknown[] =>
  [reply.data, reply.result, reply].map((part) => record(part)['success']);

function errorsIn(reply: ApiReply): unknown[] {
  const { error, errors, success } = record(reply.data);
  const told = [reply.error, error, errors, record(success)['error'], record(reply.result)['error']];
  return told.filter((value) => (Array.isArray(value) ? value.length : !isNo(value ?? 0)));
}

/** A value that is there and false. Null and undefined count as missing, and flags come as "0" too. */
const isNo = (value: unknown) => value === '0' || !(value ?? true);

function record(value: unknown): Readonly<Record<string, unknown>> {
  return value && typeof value === 'object' ? (value as Record<string, unknown>) : {};
}

/** Its words: the server writes it as HTML. */
function textOf(error: unknown): string {
  if (Array.isArray(error)) return error.map(textOf).join('\n');
  return typeof error === 'string' ? withoutTags(error) : '';
}
