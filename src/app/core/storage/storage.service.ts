import { computed, inject, Service, signal, WritableSignal } from '@angular/core';
import { followTimezone } from '../format/business-time';
import { keepSame } from '../base/keep-same';
import { User } from '../models/account/user';
import { CredentialStore } from './credential-store';
import { KeyValueStore } from './key-value-store';
import { StorageKeys } from '../base/storage-keys';
import { writeLocal } from './write-local';

const STAMP = '_lastest_update_time';

/** What only the device knows. Other tabs add to it too, and an older copy here would replace that. */
const UNSENT: readonly (string | null)[] = [StorageKeys.WORKOUT_RECORDS_KEY, StorageKeys.DOUBTS_KEY];

/**
 * The only access to device storage: an asynchronous key-value store for cached server lists, and local
 * storage for what must be read synchronously. Local storage is mirrored in signals, so a screen that reads the user,
 * the mode or a filter follows its changes.
 */
@Service()
export class StorageService {
  private readonly credentials = inject(CredentialStore);
  private readonly cells = new Map<string, WritableSignal<unknown>>();
  private readonly store = new KeyValueStore();
  private readonly user = computed(() => new User(this.getNativeStorage<object>(StorageKeys.USER_LOGINED_KEY) ?? {}));

  constructor() {
    followTimezone(computed(() => this.getUserField('timezone')));
    addEventListener('storage', ({ key, newValue }) => {
      if (UNSENT.includes(key)) this.cells.get(key!)?.set(decode(newValue));
    });
  }

  set(key: string, value: unknown): Promise<void> {
    return this.store.set(key, value);
  }

  get<T>(key: string): Promise<T | null> {
    return this.store.get<T>(key);
  }

  clear(key?: string): Promise<void> {
    return key ? this.store.set(key, null) : this.store.clear();
  }

  setLatestUpdateTime(key: string, time: number): Promise<void> {
    return this.store.set(key + STAMP, time);
  }

  async getLatestUpdateTime(key: string): Promise<number | null> {
    const time = await this.store.get<number>(key + STAMP);
    const start = this.getNativeStorage<number>(StorageKeys.CACHE_START_KEY) ?? 0;
    return time && time <= start ? 0 : time;
  }

  /** Every cached list is stale from now on, also after a restart. */
  expireAll(): void {
    this.setNativeStorage(StorageKeys.CACHE_START_KEY, Date.now());
  }

  setNativeStorage(key: string, value: unknown): void {
    const text = typeof value === 'object' ? JSON.stringify(value) : String(value);
    if (this.credentials.holds(key)) this.credentials.setItem(key, text);
    else writeLocal(key, text);
    this.cell(key).update((before) => keepSame(before, decode(text)));
  }

  getNativeStorage<T>(key: string): T | null {
    return this.cell(key)() as T | null;
  }

  clearNativeStorage(key?: string): void {
    if (key) this.placeOf(key).removeItem(key);
    else {
      localStorage.clear();
      this.credentials.clear();
    }
    for (const [name, cell] of this.cells) if (!key || name === key) cell.set(null);
  }

  setToken(token: string): void {
    this.credentials.setItem(StorageKeys.TOKEN_KEY, token);
  }

  getToken(): string | null {
    return this.credentials.getItem(StorageKeys.TOKEN_KEY);
  }

  setModule(module: string): void {
    this.setNativeStorage(StorageKeys.MODULE_KEY, module);
  }

  getModule(): string | null {
    return this.getNativeStorage(StorageKeys.MODULE_KEY);
  }

  isClientApp(): boolean {
    return this.getModule() === User.CLIENT_MODULE;
  }

  /** Returns the stored one: the same object as before when nothing has changed. */
  setUser(user: User): User {
    this.setNativeStorage(StorageKeys.USER_LOGINED_KEY, user);
    return this.getUser();
  }

  /** Never null: an empty user while nobody is signed in. */
  getUser(): User {
    return this.user();
  }

  getUserField<K extends keyof User>(field: K): NonNullable<User[K]> | null {
    return this.user()[field] || null;
  }

  setUserIntercom(email: string): void {
    this.setNativeStorage(StorageKeys.USER_INTERCOM_KEY, email);
  }

  setIntercomHashSaved(saved: boolean): void {
    this.setNativeStorage(StorageKeys.INTERCOM_HASH_SAVED_KEY, saved);
  }

  getIntercomHashSaved(): boolean | null {
    return this.getNativeStorage(StorageKeys.INTERCOM_HASH_SAVED_KEY);
  }

  private cell(key: string): WritableSignal<unknown> {
    const known = this.cells.get(key);
    if (known) return known;
    const cell = signal(decode(this.placeOf(key).getItem(key)));
    this.cells.set(key, cell);
    return cell;
  }

  private placeOf(key: string): Pick<Storage, 'getItem' | 'removeItem'> {
    return this.credentials.holds(key) ? this.credentials : localStorage;
  }

  // No screen uses what follows.

  getUserIntercom(): string | null {
    return this.getNativeStorage(StorageKeys.USER_INTERCOM_KEY);
  }
}

function decode(text: string | null): unknown {
  if (text === null || ['', 'undefined', 'null', 'NULL'].includes(text)) return null;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
