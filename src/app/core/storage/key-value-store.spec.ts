import { KeyValueStore } from './key-value-store';

/** As much of an indexed database as the store asks for. A connection is lost when it is closed, by whomever. */
function stubDatabase() {
  const rows = new Map<string, unknown>();
  const connections: { close(): void }[] = [];
  const answer = (result: unknown) => {
    const request = { result, onsuccess: () => undefined };
    queueMicrotask(() => request.onsuccess());
    return request;
  };
  const objectStore = () => ({
    get: (key: string) => answer(rows.get(key)),
    put: (value: unknown, key: string) => answer(rows.set(key, value)),
  });
  const open = () => {
    let isClosed = false;
    const connection = {
      close: () => (isClosed = true),
      transaction: () => {
        if (isClosed) throw new DOMException('The database connection is closing', 'InvalidStateError');
        return { objectStore };
      },
    };
    connections.push(connection);
    return answer(connection);
  };
  vi.stubGlobal('indexedDB', { open });
  return connections;
}

test('a connection that the phone has closed meanwhile is opened again', async () => {
  const connections = stubDatabase();
  const store = new KeyValueStore();
  connections[0]!.close();
  await Promise.all([store.set('trainers', [1]), store.set('clients', [2])]);
  // Written at once when the app is hidden.
  document.dispatchEvent(new Event('visibilitychange'));
  expect([await store.get('trainers'), await store.get('clients')]).toEqual([[1], [2]]);
});

test('a page that is left lets go of the database, and has it again when it comes back', async () => {
  const connections = stubDatabase();
  const store = new KeyValueStore();
  const close = vi.spyOn(connections[0]!, 'close');
  dispatchEvent(new Event('pagehide'));
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  await store.set('clients', [2]);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(await store.get('clients')).toEqual([2]);
});
