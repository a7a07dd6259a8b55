import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Client } from '#core/models/clients/client';
import { rooms } from './actions';
import { tablesOf } from './records/db';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

/** Every action that needs a session, by verb and name. */
const ACTIONS = (['get', 'set', 'delete', 'upload'] as const).flatMap((verb) => {
  const entries = rooms.flatMap((room) => Object.entries(room[verb] ?? {}));
  const names = entries.filter(([, forms]) => [forms].flat().some(({ callers }) => !callers.anyone));
  return [...new Set(names.map(([name]) => name))].map((name) => ({ verb, name }));
});

/** A client who calls this closes their own account, so it comes last. */
const endsSession = ({ name }: { name: string }) => name === Client.CLIENT_STATUS;
ACTIONS.sort((a, b) => Number(endsSession(a)) - Number(endsSession(b)));

let demo: Demo;
beforeEach(async () => {
  // Actions with several forms have no answer to a request that names none, and say so.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  demo = await startDemo({ now: '2026-03-02 09:00' });
});
afterEach(() => demo.stop());

const STRANGERS: Record<string, () => Promise<Caller>> = {
  nobody: async () => new Caller(demo),
  'another business': () => new Caller(demo).signIn('owner@harbour.example'),
  'another client': () => new Caller(demo).signIn(demo.sample.omar.email),
  'staff limited to other clients, without any right': () => {
    const { jonas } = demo.sample;
    jonas.permissions = ['ACCESS_ASSIGNED_CLIENTS_DATA'];
    return new Caller(demo).signIn(jonas.email);
  },
};

test.each(Object.entries(STRANGERS))(
  "no action lets %s read or change a client's records",
  async (_, signIn) => {
    const { dana } = demo.sample;
    dana.email = 'only-her-own@northside.example';
    const owned = (row: object) => row === dana || ('client_id' in row && row.client_id === dana.id);
    const records = () => JSON.stringify(tablesOf(demo.db).map((table) => table.where(owned)));
    // The first request also lets time catch up with the sample.
    const caller = await signIn();
    await caller.get(ACTIONS[0]!.name);
    const before = records();

    const breaches: string[] = [];
    for (const { verb, name } of ACTIONS) {
      // A request without ids finds lists that forget to filter.
      for (const ids of [{ id: dana.id, client_id: dana.id, cid: dana.id }, {}] as Record<string, string>[]) {
        const { envelope } = await (verb === 'delete' ? caller.delete(name, ids['id']) : caller[verb](name, ids));
        if (JSON.stringify(envelope).includes(dana.email)) breaches.push(`${verb} ${name} reads`);
        if (records() !== before) throw new Error(`${verb} ${name} changes`);
        // A session that has ended would let all later actions pass.
        if (caller.token && !endsSession({ name }))
          expect(envelope['error_code'], `session at ${verb} ${name}`).not.toBe(403);
      }
    }
    expect(breaches).toEqual([]);
  },
  240_000,
);
