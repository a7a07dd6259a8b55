import { idle } from '../remote/wait';

const NAME = '__korvanedb';
const TABLE = 'keyvaluepairs';

/**
 * IndexedDB as a simple map. Where it is unavailable (some private windows), an in-memory map is used:
 * the app then loads its lists again after a restart, and nothing else changes.
 */
export class KeyValueStore {
  private readonly memory = new Map<string, unknown>();
  /** Written when the browser is idle: copying thousands of clients takes longer than drawing the first of them. */
  private readonly waiting = new Map<string, unknown>();
  private database = this.open();

  constructor() {
    // A phone may close a hidden app at any time.
    document.addEventListener('visibilitychange', () => this.write());
    // Safari keeps a page that was left, with its unfinished writes: the next page would wait for them forever. Should
    // this page come back, its next access opens the database again.
    addEventListener('pagehide', () => void this.database.then((database) => database?.close()));
  }

  async get<T>(key: string): Promise<T | null> {
    if (this.waiting.has(key)) return structuredClone(this.waiting.get(key)) as T;
    const found = await this.run<T | undefined>(
      'readonly',
      (table) => table.get(key),
      () => this.memory.get(key),
    );
    return found ?? null;
  }

  set(key: string, value: unknown): Promise<void> {
    this.waiting.set(key, value);
    if (document.hidden) this.write();
    else void idle().then(() => this.write());
    return Promise.resolve();
  }

  async remove(key: string): Promise<void> {
    this.waiting.delete(key);
    await this.run(
      'readwrite',
      (table) => table.delete(key),
      () => this.memory.delete(key),
    );
  }

  async clear(): Promise<void> {
    this.waiting.clear();
    await this.run(
      'readwrite',
      (table) => table.clear(),
      () => this.memory.clear(),
    );
  }

  private write(): void {
    for (const [key, value] of this.waiting) {
      void this.run(
        'readwrite',
        (table) => table.put(value, key),
        () => this.memory.set(key, structuredClone(value)),
      );
    }
    this.waiting.clear();
  }

  private open(): Promise<IDBDatabase | null> {
    return new Promise((resolve) => {
      try {
        const request = indexedDB.open(NAME, 1);
        request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
        request.onsuccess = () => resolve(request.result);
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
    isRetry = false,
  ): Promise<T> {
    const opened = this.database;
    const database = await opened;
    if (!database) return inMemory() as T;
    try {
      return await new Promise<T>((resolve, reject) => {
        const request = work(database.transaction(TABLE, mode).objectStore(TABLE));
        request.onsuccess = () => resolve(request.result as T);
        request.onerror = () => reject(request.error ?? new Error('The key-value store failed'));
      });
    } catch (error) {
      if (isRetry) throw error;
      // Phones close the database of a long-suspended app, which only shows on the next access.
      if (this.database === opened) this.database = this.open();
      return this.run(mode, work, inMemory, true);
    }
  }
}
