import { KeyValueStore } from './key-value-store';

/** As much of an indexed database as the store asks for. A connection is lost when it is closed, by whomever. */
function stubDatabase() {
  const rows = new Map<string, unknown>();
  const connections: { close(): void }[] = [];
  const stub = { connections, isBlocked: false };
  const answer = (result: unknown) => {
    const request = { result, onsuccess: () => undefined };
    if (!stub.isBlocked) queueMicrotask(() => request.onsuccess());
    return request;
  };
  const objectStore = () => ({
    get: (key: string) => answer(rows.get(key)),
    put: (value: unknown, key: string) => answer(rows.set(key, value)),
    clear: () => answer(rows.clear()),
    count: () => answer(rows.size),
  });
  const open = () => {
    let isClosed = false;
    const connection = {
      close: () => (isClosed = true),
      transaction: () => {
        if (isClosed) throw new DOMException('The database connection is closing', 'InvalidStateError');
        const transaction = { objectStore, oncomplete: () => undefined, commit: () => undefined };
        queueMicrotask(() => transaction.oncomplete());
        return transaction;
      },
    };
    connections.push(connection);
    return answer(connection);
  };
  vi.stubGlobal('indexedDB', { open });
  return stub;
}

/** Written at once when the app is hidden. */
const hide = () => document.dispatchEvent(new Event('visibilitychange'));

test('a connection that the phone has closed meanwhile is opened again', async () => {
  const { connections } = stubDatabase();
  const store = new KeyValueStore();
  connections[0]!.close();
  await Promise.all([store.set('trainers', [1]), store.set('clients', [2])]);
  hide();
  expect([await store.get('trainers'), await store.get('clients')]).toEqual([[1], [2]]);
});

test('a database that another page takes later on holds up no list', async () => {
  const database = stubDatabase();
  await new KeyValueStore().set('clients', ['of Mara']);
  hide();
  const store = new KeyValueStore();
  expect(await store.get('clients')).toEqual(['of Mara']);
  vi.useFakeTimers();
  database.isBlocked = true;
  const read = store.get('clients');
  await vi.runAllTimersAsync();
  expect(await read).toBeNull();
  await store.set('clients', ['of Tom']);
  expect(await store.get('clients')).toEqual(['of Tom']);
});

test('what could not be cleared at a sign-out is never read again', async () => {
  const database = stubDatabase();
  const store = new KeyValueStore();
  await store.set('clients', ['of Mara']);
  hide();
  expect(await new KeyValueStore().get('clients')).toEqual(['of Mara']);

  vi.useFakeTimers();
  database.isBlocked = true;
  const cleared = store.clear();
  await vi.runAllTimersAsync();
  await cleared;
  await store.set('trainers', ['of Tom']);
  hide();
  expect([await store.get('clients'), await store.get('trainers')]).toEqual([null, ['of Tom']]);
  database.isBlocked = false;
  expect(await new KeyValueStore().get('clients')).toBeNull();
});
