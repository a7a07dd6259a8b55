/** What every remote action answers with. `data` is the member of `result` that `message` names. */
export interface ApiReply<T = unknown> {
  readonly result?: Readonly<Record<string, unknown>> | true;
  readonly message?: string;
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

/** The request failed and was already reported (or needs no report): callers show no further error. */
export class AlreadyTold extends Error {
  constructor(readonly status: number) {
    super(`The request failed with status ${status}`);
    this.name = 'AlreadyTold';
  }

  get isSessionOver(): boolean {
    return this.status === 401;
  }
}

/** The server refused. The message is its text for the user, and may be empty. */
export class Refused extends Error {}

/** `ended`: the session is over, or was replaced, while the request was in flight; nothing is shown. */
export type Verdict<T> =
  | { readonly is: 'done'; readonly data: T }
  | { readonly is: 'refused'; readonly error: string; readonly data?: T }
  | { readonly is: 'ended' };

/**
 * What an action must answer to count as done. An `error` is a refusal in all of them, and so is a `success` or `result`
 * that is there and says no.
 * - `success`: the member, or `result` itself, has a true `success`
 * - `present`: the member that `message` names is there and not false; PHP also answers `[]` for what it has done
 * - `member`: the same, and it is not empty: for what is read from it
 * - `result`: there is a `result`
 * - `any`: an answer came
 */
export type Reading = 'success' | 'present' | 'member' | 'result' | 'any';

/**
 * The only test of an answer. A refusal can be in the envelope, in `result` or inside the named member. As with
 * `stripData`, a missing member gives an empty list, which also reads as a record without members.
 */
export function judge<T>(reply: ApiReply<T> | null | undefined, reading: Reading): Verdict<T> {
  if (!reply) return { is: 'ended' };
  const success = successIn(reply);
  const errors = errorsIn(reply);
  const isDone: Record<Reading, boolean> = {
    success: !!success || reply.result === true,
    present: !!reply.data && !isNo(reply.data),
    member: !isEmpty(reply.data),
    result: !!reply.result,
    any: true,
  };
  const isDenied = [success, record(reply.data)['result'], reply.result].some(isNo);
  if (isDone[reading] && !isDenied && !errors.length) return { is: 'done', data: reply.data || ([] as T) };
  // Beside a result, `message` names its member; beside an error alone it may be the text for the user.
  if (reply.error && !reply.result) errors.push(reply.message);
  return { is: 'refused', error: errors.map(textOf).find(Boolean) ?? '', data: reply.data };
}

/** For a look-up whose false `success` says that there is none: it reads as a record without `success`. */
export function orNone<T>(reply: ApiReply<T> | undefined): ApiReply<T> | undefined {
  if (!reply || !isNo(successIn(reply)) || errorsIn(reply).length) return reply;
  return { ...reply, result: {}, data: { ...record(reply.data), success: undefined } as T };
}

/**
 * For a look-up whose refusal shows no toast: some users are always refused, or the caller has a text of its own.
 * Otherwise use `run.lookUp`.
 */
export function orEmpty<T>(reply: ApiReply<T> | undefined): ApiReply<T> | undefined {
  return judge(reply, 'result').is === 'refused' ? { result: {} } : reply;
}

/** For the few actions whose data is under a fixed name, whatever `message` says. */
export function withMember<T>(reply: ApiReply | undefined, member: string): ApiReply<T> | undefined {
  return reply && { ...reply, data: record(reply.result)[member] as T | undefined };
}

function successIn({ data, result }: ApiReply): unknown {
  return record(data)['success'] ?? record(result)['success'];
}

function errorsIn(reply: ApiReply): unknown[] {
  const { error, errors } = record(reply.data);
  return [reply.error, error, errors, record(successIn(reply))['error'], record(reply.result)['error']].filter(
    (told) => (Array.isArray(told) ? told.length : told),
  );
}

/** A value that is there and false. Null and undefined count as missing, and flags come as "0" too. */
const isNo = (value: unknown) => value === '0' || !(value ?? true);

const isEmpty = (value: unknown) =>
  !value || value === '0' || (typeof value === 'object' && !Object.keys(value).length);

function record(value: unknown): Readonly<Record<string, unknown>> {
  return value && typeof value === 'object' ? (value as Record<string, unknown>) : {};
}

function textOf(error: unknown): string {
  if (Array.isArray(error)) return error.join('\n');
  return typeof error === 'string' ? error : '';
}
