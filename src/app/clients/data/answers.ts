import { SavedClient } from '#core/data/client-actions';
import { ApiReply, judge } from '#core/remote/api-reply';

/** For the reading `member`: an answer that names no error but lacks what it promises counts as refused. */
export function requiring<T>(
  reply: ApiReply<T> | undefined,
  isComplete: (data: T) => unknown,
): ApiReply<T> | undefined {
  const verdict = judge(reply, 'member');
  return verdict.is === 'done' && !isComplete(verdict.data) ? { ...reply, data: undefined } : reply;
}

export const withNewClient = (reply: ApiReply<SavedClient> | undefined) =>
  requiring(reply, ({ new_client }) => new_client);
