import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { isSameId } from '#core/data/records-by-id';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';

/** Resolves with the ids of the clients that a staff member is limited to; with nothing for whoever sees all. */
export function injectOwnClientIds() {
  const business = inject(BusinessService);
  const clientService = inject(ClientService);
  const state = inject(StateService);

  return async (): Promise<readonly string[] | undefined> => {
    const { trainer_id } = state.globalState.user;
    if (!trainer_id || !business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION))
      return undefined;
    const clients = await clientService.getAll();
    return clients.filter((client) => isSameId(client.trainer_id, trainer_id)).map(({ id }) => id);
  };
}
