import { KeyValueStore } from './key-value-store';

/** As much of an indexed database as the store asks for. The first connection is lost as soon as it is open. */
function loseConnection() {
  const rows = new Map<string, unknown>();
  const answer = (result: unknown) => {
    const request = { result, onsuccess: () => undefined };
    queueMicrotask(() => request.onsuccess());
    return request;
  };
  const objectStore = () => ({
    get: (key: string) => answer(rows.get(key)),
    put: (value: unknown, key: string) => answer(rows.set(key, value)),
  });
  const lost = vi.fn(() => {
    throw new DOMException('The database connection is closing', 'InvalidStateError');
  });
  const open = vi.fn(() => answer({ transaction: () => ({ objectStore }) }));
  vi.stubGlobal('indexedDB', { open: open.mockReturnValueOnce(answer({ transaction: lost })) });
}

test('a connection that the phone has closed meanwhile is opened again', async () => {
  loseConnection();
  const store = new KeyValueStore();
  await Promise.all([store.set('trainers', [1]), store.set('clients', [2])]);
  // Written at once when the app is hidden.
  document.dispatchEvent(new Event('visibilitychange'));
  expect([await store.get('trainers'), await store.get('clients')]).toEqual([[1], [2]]);
});
