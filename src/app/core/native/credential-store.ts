import { Service, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { StorageKeys } from '../storage/storage-keys';

const KEY = StorageKeys.TOKEN_KEY;

/**
 * Where the session token lies: the phone's protected store, or local storage in a browser, which has none. The copy
 * in memory keeps reading synchronous; `load` fills it before the first request.
 */
@Service()
export class CredentialStore {
  private readonly isNative = Capacitor.isNativePlatform();
  private readonly held = signal<string | null>(this.isNative ? null : localStorage.getItem(KEY));
  readonly token = this.held.asReadonly();

  async load(): Promise<void> {
    if (!this.isNative) return;
    this.held.set((await (await protectedStore()).get(KEY)) as string | null);
  }

  set(token: string): void {
    this.held.set(token);
    if (this.isNative) void protectedStore().then((store) => store.set(KEY, token));
    else localStorage.setItem(KEY, token);
  }

  clear(): void {
    this.held.set(null);
    if (this.isNative) void protectedStore().then((store) => store.remove(KEY));
    else localStorage.removeItem(KEY);
  }
}

async function protectedStore() {
  return (await import('@aparajita/capacitor-secure-storage')).SecureStorage;
}
