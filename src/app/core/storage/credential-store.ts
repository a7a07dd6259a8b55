import { Service, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { User } from '../models/account/user';
import { StorageKeys } from '../base/storage-keys';
import { writeLocal } from './write-local';

/** The secrets: the session token, and the sessions of the remembered accounts. */
const KEYS: readonly string[] = [StorageKeys.TOKEN_KEY, User.REMEMBER_USERS_REQUEST];

/**
 * Stores credentials: in secure storage on a phone, in local storage in a browser. The in-memory copy
 * keeps reading synchronous; `load` fills it before the first request.
 */
@Service()
export class CredentialStore {
  private readonly isNative = Capacitor.isNativePlatform();
  private readonly texts = new Map(KEYS.map((key) => [key, signal(this.isNative ? null : localStorage.getItem(key))]));

  constructor() {
    if (this.isNative) return;
    // Restart when another tab has ended the session: this tab would go on with it, be rejected, and sign that tab out.
    // A second tab, or a page restored from the browser's history, must not bypass the kiosk either.
    const follow = () => {
      const isOver = localStorage.getItem(StorageKeys.TOKEN_KEY) !== this.getItem(StorageKeys.TOKEN_KEY);
      const isKiosk = !!localStorage.getItem(StorageKeys.KIOSK_KEY) && !location.pathname.endsWith('/setting-kiosk');
      if (isOver || isKiosk) location.replace(document.baseURI);
    };
    addEventListener('storage', follow);
    addEventListener('pageshow', ({ persisted }) => persisted && follow());
  }

  async load(): Promise<void> {
    if (!this.isNative) return;
    // The iOS keychain survives an uninstall: discard what an earlier installation left.
    if (!localStorage.getItem(StorageKeys.DEVICE_UNIQUE_ID)) return this.clear();
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage');
    for (const [key, text] of this.texts) text.set(await SecureStorage.getItem(key).catch(() => null));
  }

  holds(key: string): boolean {
    return this.texts.has(key);
  }

  getItem(key: string): string | null {
    return this.texts.get(key)?.() ?? null;
  }

  setItem(key: string, text: string): void {
    this.texts.get(key)?.set(text);
    if (!this.isNative) writeLocal(key, text);
    else
      void import('@aparajita/capacitor-secure-storage').then(({ SecureStorage }) => SecureStorage.setItem(key, text));
  }

  removeItem(key: string): void {
    this.texts.get(key)?.set(null);
    if (!this.isNative) localStorage.removeItem(key);
    else void import('@aparajita/capacitor-secure-storage').then(({ SecureStorage }) => SecureStorage.removeItem(key));
  }

  clear(): void {
    for (const key of this.texts.keys()) this.removeItem(key);
  }
}
