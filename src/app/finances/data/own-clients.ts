import { inject } from '@angular/core';
import { injectPickClients, PickOptions } from '#clients/widgets/pick-clients';
import { ClientService } from '#core/data/client.service';
import { isSameId } from '#core/base/records-by-id';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';

/** For staff who may see only their own clients: narrows lists and filters to those. */
export function injectOwnClients() {
  const business = inject(BusinessService);
  const clientService = inject(ClientService);
  const picker = injectPickClients();
  const state = inject(StateService);

  const isLimited = () =>
    !!state.globalState.user.trainer_id &&
    business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
  const isOwn = ({ trainer_id }: Client) => isSameId(trainer_id, state.globalState.user.trainer_id);

  return {
    pick: (selectedIds: readonly string[], options: PickOptions = {}) =>
      picker.many(selectedIds, { ...options, within: isLimited() ? isOwn : undefined }),

    /** The ids to ask for: the chosen ones, or all. `undefined` stands for every client, an empty list for none. */
    async among<Id extends string | number = string>(chosen: readonly Id[] = []) {
      if (!isLimited()) return chosen.length ? chosen : undefined;
      const own = (await clientService.getAll()).filter(isOwn).map(({ id }) => id);
      return chosen.length ? chosen.filter((id) => own.some((ownId) => isSameId(id, ownId))) : own;
    },
  };
}
