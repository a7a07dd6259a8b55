const NAME = '__korvanedb';
const TABLE = 'keyvaluepairs';

/**
 * The browser's indexed database as a simple map. Where there is none (some private windows), a map in memory serves:
 * the app then loads its lists again after a restart, and nothing else changes.
 */
export class KeyValueStore {
  private readonly memory = new Map<string, unknown>();
  private database = this.open();

  async get<T>(key: string): Promise<T | null> {
    const found = await this.run<T | undefined>(
      'readonly',
      (table) => table.get(key),
      () => this.memory.get(key),
    );
    return found ?? null;
  }

  async set(key: string, value: unknown): Promise<void> {
    await this.run(
      'readwrite',
      (table) => table.put(value, key),
      () => this.memory.set(key, structuredClone(value)),
    );
  }

  async remove(key: string): Promise<void> {
    await this.run(
      'readwrite',
      (table) => table.delete(key),
      () => this.memory.delete(key),
    );
  }

  async clear(): Promise<void> {
    await this.run(
      'readwrite',
      (table) => table.clear(),
      () => this.memory.clear(),
    );
  }

  private open(): Promise<IDBDatabase | null> {
    return new Promise((resolve) => {
      try {
        const request = indexedDB.open(NAME, 1);
        request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
        request.onsuccess = () => {
          // Phones close the database of an app that has slept for long.
          request.result.onclose = () => (this.database = this.open());
          resolve(request.result);
        };
        request.onerror = () => resolve(null);
      } catch {
        resolve(null);
      }
    });
  }

  private async run<T>(
    mode: IDBTransactionMode,
    work: (table: IDBObjectStore) => IDBRequest,
    inMemory: () => unknown,
  ): Promise<T> {
    const database = await this.database;
    if (!database) return inMemory() as T;
    return new Promise<T>((resolve, reject) => {
      const request = work(database.transaction(TABLE, mode).objectStore(TABLE));
      request.onsuccess = () => resolve(request.result as T);
      request.onerror = () => reject(request.error ?? new Error('The key-value store failed'));
    });
  }
}
