import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { isSameId } from '#core/base/records-by-id';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';

/**
 * Copies changed fields of a client to the managed client, which the editor follows, and to the cached list. Only these
 * fields, so that unsaved edits never get there.
 */
export function injectClientChanges() {
  const clientService = inject(ClientService);
  const state = inject(StateService);

  /** Gives the managed client, when it is this one. A new client is only in its editor. */
  function show(client: Client, changes: Partial<Client>): Client | undefined {
    const { management } = state.clientsState;
    const managed = management.currentItem;
    if (!client.id) Object.assign(client, changes);
    if (!client.id || !managed || !isSameId(managed.id, client.id)) return undefined;
    return (management.currentItem = Object.assign(new Client(managed), changes));
  }

  /** Into the cached list too, and the client's pages load again. */
  async function store(client: Client, changes: Partial<Client>): Promise<void> {
    const managed = show(client, changes);
    if (!managed) return clientService.refreshStorage();
    clientService.refreshCurrentClientManage(managed);
    await clientService.updateInStorage(managed);
  }

  return { show, store };
}
