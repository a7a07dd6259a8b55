import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { ClientsChoice } from '../data/choice';
import { LoadClients } from './client-picker.widget';
import { ClientSelectionComponent } from './client-selection.dialog';
import { ClientChoice, ClientSingleSelectionComponent } from './client-single-selection.dialog';
import { SelectClientComponent } from './select-client.dialog';

export interface PickOptions {
  /** Narrows the list, until the user pulls it down or adds a client. */
  readonly only?: (client: Client) => boolean;
  /** Whom the user may choose at all. */
  readonly within?: (client: Client) => boolean;
  /** Offers the row "All clients". */
  readonly isShowSelectAll?: boolean;
}

export const isMainAccount = ({ parent_family_account_id }: Client) => !parent_family_account_id;
export const isActiveMainAccount = (client: Client) => isMainAccount(client) && client.status === Client.ACTIVE_STATUS;

/**
 * `readonly pick = injectPickClients()`, then `const choice = await this.pick.one(form.client_id)`. The picker opens at
 * once and loads the clients itself. Each resolves with nothing when the user goes back or changes no tick.
 */
export function injectPickClients() {
  const clientService = inject(ClientService);
  const dialogs = inject(DialogService);

  const inputsOf = ({ only = () => true, within = () => true, isShowSelectAll = false }: PickOptions) => {
    const loadClients: LoadClients = async (isForced) =>
      (await clientService.getList(isForced)).filter((client) => within(client) && (isForced || only(client)));
    return { loadClients, isShowSelectAll };
  };
  const changedIds = (choice: ClientsChoice | undefined) => (choice?.isChanges ? choice.selectedIds : undefined);

  return {
    one: (selectedId?: string | null, options: PickOptions = {}): Promise<ClientChoice | undefined> =>
      dialogs.open(ClientSingleSelectionComponent, { selectedId, isDismissAfterSelect: true, ...inputsOf(options) }),

    many: (selectedIds: readonly string[], options: PickOptions = {}) =>
      dialogs.open(ClientSelectionComponent, { selectedIds, ...inputsOf(options) }).then(changedIds),

    /** The members of a family with whom something is shared. */
    members: (clients: readonly Partial<Client>[], selectedIds: readonly string[]) =>
      dialogs.open(SelectClientComponent, { clients, selectedIds, isShareFamilyAccountModal: true }).then(changedIds),
  };
}
