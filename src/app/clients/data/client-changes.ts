import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { isSameId } from '#core/data/records-by-id';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { ClientRecord } from './client-record';

/**
 * Copies changed fields of a client to the places that hold that client. Only these fields, so that unsaved edits of a
 * working copy never reach the managed client or the cached list.
 */
export function injectClientChanges() {
  const clientService = inject(ClientService);
  const state = inject(StateService);

  /** Into the working copy and the managed client. Gives the managed client, when it is this one. */
  function show(client: Client, changes: Partial<Client>): Client | undefined {
    if (client instanceof ClientRecord) Object.assign(client, changes);
    const { management } = state.clientsState;
    const managed = management.currentItem;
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
