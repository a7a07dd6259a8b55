import { vi } from 'vitest';

export interface Asked {
  readonly path: string;
  readonly body: Readonly<Record<string, unknown>>;
}

/**
 * Stands in for the remote service. Each action answers with its member, with a whole `Response`, or with what a
 * function of the request returns, at once or late. Gives the list of what was asked, which grows.
 */
export function serve(answers: Readonly<Record<string, unknown>>): readonly Asked[] {
  const asked: Asked[] = [];
  vi.stubGlobal('fetch', async (address: string, request: RequestInit) => {
    const path = new URL(address).pathname;
    const sent = request.body;
    const body = (sent instanceof FormData ? Object.fromEntries(sent) : JSON.parse(sent as string)) as Asked['body'];
    asked.push({ path, body });
    const action = path.split('/').at(-2) ?? '';
    const given = answers[action];
    const answer: unknown = typeof given === 'function' ? await (given as (body: unknown) => unknown)(body) : given;
    return answer instanceof Response ? answer : Response.json({ result: { [action]: answer }, message: action });
  });
  return asked;
}

/** An answer that never comes, for `serve`. */
export const noNetwork = () => {
  throw new TypeError('Failed to fetch');
};
