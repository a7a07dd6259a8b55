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

/** The request failed, and the user has read about it or need not know: whoever catches this has nothing more to say. */
export class AlreadyTold extends Error {
  constructor(readonly status: number) {
    super(`The request failed with status ${status}`);
    this.name = 'AlreadyTold';
  }
}

/** The service would not do it. The message is its own text for the user, and may be empty. */
export class Refused extends Error {}

/** `ended`: the session is over, or was replaced, while the request was under way; nothing is shown. */
export type Verdict<T> =
  | { readonly is: 'done'; readonly data: T }
  | { readonly is: 'refused'; readonly error: string }
  | { readonly is: 'ended' };

/**
 * The one reading of an answer. A refusal can stand in the envelope, in `result` or inside the named member.
 * `success`: the member (or `result` itself) must say so; `answer`: any result will do that does not deny it.
 */
export function judge<T>(reply: ApiReply<T> | null | undefined, expected: 'success' | 'answer'): Verdict<T> {
  if (!reply) return { is: 'ended' };
  const member = record(reply.data);
  const result = record(reply.result);
  const success = member['success'] ?? result['success'];
  const errors = [reply.error, member['error'], member['errors'], record(success)['error'], result['error']].filter(
    (error) => (Array.isArray(error) ? error.length : error),
  );
  const isDone = !!reply.result && !!(success ?? (expected === 'answer' || reply.result === true));
  if (isDone && !errors.length) return { is: 'done', data: reply.data as T };
  // Beside a result, `message` names its member; beside an error alone it may be the text for the user.
  if (reply.error && !reply.result) errors.push(reply.message);
  return { is: 'refused', error: errors.map(textOf).find(Boolean) ?? '' };
}

function record(value: unknown): Readonly<Record<string, unknown>> {
  return value && typeof value === 'object' ? (value as Record<string, unknown>) : {};
}

function textOf(error: unknown): string {
  if (Array.isArray(error)) return error.join('\n');
  return typeof error === 'string' ? error : '';
}
