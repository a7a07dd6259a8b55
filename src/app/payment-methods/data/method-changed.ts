import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';

/**
 * The `stale` of every step that stores a card or bank account. The forms open from many screens, and an old "no
 * method" that stayed in a cache would invite adding it a second time.
 */
export function injectMethodChanged(): () => void {
  const clientService = inject(ClientService);
  const state = inject(StateService);
  const storage = inject(StorageService);

  return () => {
    if (storage.isClientApp()) return state.profileState.paymentMethods.markStale();
    const { paymentMethod, finances } = state.clientsState.management;
    for (const slice of [paymentMethod.setting, paymentMethod.payments, paymentMethod.recurringPayments])
      slice.markStale();
    Object.assign(finances, { gocardlessSetting: null, stripeSetting: null });
    // The list of clients holds each one's pay type.
    void clientService.refreshStorage();
  };
}
