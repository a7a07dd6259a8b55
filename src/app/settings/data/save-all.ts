import { ApiReply, judge, Expectation } from '#core/models/api-reply';

type Request = readonly [reply: Promise<ApiReply | undefined>, expected?: Expectation];

/** Several requests as the `send` of one step: waits for all, and succeeds only when each of them did. */
export async function saveAll(requests: readonly Request[]): Promise<ApiReply | undefined> {
  await Promise.allSettled(requests.map(([reply]) => reply));
  const verdicts = await Promise.all(requests.map(async ([reply, expected]) => judge(await reply, expected)));
  if (verdicts.some(({ is }) => is === 'ended')) return undefined;
  const errors = verdicts.flatMap((verdict) => (verdict.is === 'refused' ? [verdict.error] : []));
  return errors.length ? { error: errors.find(Boolean) ?? true } : { result: true };
}
