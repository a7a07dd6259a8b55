import { idle, wait } from '../base/wait';
import { StorageKeys } from '../base/storage-keys';
import { writeLocal } from './write-local';

const NAME = '__korvanedb';
const TABLE = 'keyvaluepairs';
const PATIENCE = 1500;

/**
 * IndexedDB as a simple map, for copies of what the server has. Where it is unavailable (some private windows) or does
 * not answer, they stay in memory: the app then loads its lists again after a restart, and nothing else changes.
 */
export class KeyValueStore {
  /** Written when the browser is idle: copying thousands of clients takes longer than drawing the first of them. */
  private readonly waiting = new Map<string, unknown>();
  private database = this.open();

  constructor() {
    // A phone may close a hidden app at any time.
    document.addEventListener('visibilitychange', () => this.write());
  }

  async get<T>(key: string): Promise<T | null> {
    if (this.waiting.has(key)) return structuredClone(this.waiting.get(key)) as T;
    return (await this.run<T>('readonly', (table) => table.get(key))) ?? null;
  }

  set(key: string, value: unknown): Promise<void> {
    this.waiting.set(key, value);
    if (document.hidden) this.write();
    else void idle().then(() => this.write());
    return Promise.resolve();
  }

  /** By an opening that empties the database: where it does not answer, that of a later start does. */
  async clear(): Promise<void> {
    this.waiting.clear();
    markAsOld();
    await (this.database = this.open());
  }

  /** In one transaction: a list is never stored without its time, nor a time without its list. */
  private write(): void {
    if (!this.waiting.size) return;
    void this.run('readwrite', (table) => {
      this.waiting.forEach((value, key) => table.put(value, key));
      this.waiting.clear();
    });
  }

  private async open(): Promise<IDBDatabase | null> {
    const isOld = !!localStorage.getItem(StorageKeys.OLD_COPIES_KEY);
    const database = await inTime(connect(isOld));
    if (!database) markAsOld();
    else if (isOld) localStorage.removeItem(StorageKeys.OLD_COPIES_KEY);
    return database ?? null;
  }

  /** Resolves with nothing where there is no database. */
  private async run<T>(
    mode: IDBTransactionMode,
    work: (table: IDBObjectStore) => IDBRequest | void,
  ): Promise<T | undefined> {
    const opened = this.database;
    const database = await opened;
    if (!database) return undefined;
    let transaction: IDBTransaction;
    try {
      transaction = database.transaction(TABLE, mode);
    } catch {
      // Phones close the database of a long-suspended app, which only shows on the next access.
      if (this.database === opened) this.database = this.open();
      return this.run(mode, work);
    }
    try {
      const answer = answerOf<T>(transaction, work);
      // A long list may take long to write, and nobody waits for that.
      if (mode === 'readwrite') return await answer;
      const read = await inTime(answer.then((value) => ({ value })));
      if (read) return read.value;
      // Another page has taken the database since.
      markAsOld();
      this.database = Promise.resolve(null);
      return undefined;
    } catch {
      // What could not be written has left an older copy.
      await this.clear();
      return undefined;
    }
  }
}

/** Nothing when the database does not answer. A busy start takes no time from it. */
const inTime = <T>(answer: Promise<T>): Promise<T | void> => Promise.race([answer, idle().then(() => wait(PATIENCE))]);

const markAsOld = () => writeLocal(StorageKeys.OLD_COPIES_KEY, 'true');

/**
 * Resolves once the database has let this page write: one that was left at its first start, and that Safari has put to
 * sleep, may hold the database for as long as the user can go back there.
 */
async function connect(isOld: boolean): Promise<IDBDatabase | null> {
  try {
    const request = indexedDB.open(NAME, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
    const database = await new Promise<IDBDatabase>((resolve, reject) => {
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error!);
    });
    await answerOf(database.transaction(TABLE, 'readwrite'), (table) => (isOld ? table.clear() : table.count()));
    return database;
  } catch {
    return null;
  }
}

function answerOf<T>(transaction: IDBTransaction, work: (table: IDBObjectStore) => IDBRequest | void): Promise<T> {
  return new Promise((resolve, reject) => {
    const request = work(transaction.objectStore(TABLE));
    // Chrome reads a long list after the transaction is complete.
    if (request) request.onsuccess = () => resolve(request.result as T);
    else transaction.oncomplete = () => resolve(undefined as T);
    transaction.onabort = () => reject(transaction.error ?? new Error('The database gave up'));
    // Otherwise it ends when this page has heard the answer, which a page that Safari has put to sleep never does.
    transaction.commit();
  });
}
