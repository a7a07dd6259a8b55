import { computed, inject } from '@angular/core';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';

/** A value that the device keeps for each client who signs in on it. */
function injectClientValue<T>(key: string, fallback: T) {
  const storage = inject(StorageService);
  const all = () => storage.getNativeStorage<Readonly<Record<string, T>>>(key) ?? {};
  const clientId = () => storage.getUser().client_id ?? storage.getUser().id;
  return {
    value: computed(() => all()[clientId()] ?? fallback),
    set: (value: T) => storage.setNativeStorage(key, { ...all(), [clientId()]: value }),
  };
}

/** The trainers whose classes show; none means all. */
export const injectClassFilter = () => injectClientValue<readonly string[]>(StorageKeys.CLIENT_FILTER_CLASSESS_KEY, []);

/** "list", "week" or "month". */
export const injectClassView = () => injectClientValue<string>(StorageKeys.CLIENT_CLASSESS_TAB_KEY, 'list');
