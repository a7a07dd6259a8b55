import { inject } from '@angular/core';
import { ClientView } from '#core/data/client-rules';
import { ClientService } from '#core/data/client.service';
import { AppConstants } from '#core/base/app-constants';
import { LoaderService } from '#core/feedback/loader.service';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { Refused } from '#core/models/api-reply';

/**
 * Loads the clients for the composer, bypassing the cache, so that clients who have just unsubscribed are left out.
 * Resolves with nothing after a refusal, which it reports.
 */
export function injectLoadRecipients() {
  const clientService = inject(ClientService);
  const loader = inject(LoaderService);
  const toast = inject(ToastService);

  return async (view?: ClientView): Promise<Client[] | undefined> => {
    try {
      return await loader.hold(() => clientService.getList(true, view));
    } catch (error) {
      if (!(error instanceof Refused)) throw error;
      toast.danger(AppConstants.CLIENT_ERROR_MESSAGE);
      return undefined;
    }
  };
}
