import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { isSameId } from '#core/base/records-by-id';
import { Client } from '#core/models/clients/client';
import { Draft, injectDraft } from '#core/feedback/draft';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { ClientRecord } from './client-record';

/**
 * The record that a header and a form share. A new client gets `status`, and belongs to the staff member who adds it. A
 * stored one follows the managed client, which takes a new status or photo at once.
 */
export function injectClientDraft(client = new Client(), status?: string | null): Draft<ClientRecord> {
  const clientService = inject(ClientService);
  const { clientsState } = inject(StateService);
  const { trainer_id } = inject(StorageService).getUser();
  const defaults = { status: status || Client.ACTIVE_STATUS, gender: 'Not known', ...(trainer_id && { trainer_id }) };
  const known = () => {
    const { currentItem } = clientsState.management;
    return currentItem && isSameId(currentItem.id, client.id) ? currentItem : client;
  };
  const newOne = () => new ClientRecord(Object.assign({}, client, defaults));
  return injectDraft({
    first: () => (client.id ? new ClientRecord(known()) : newOne()),
    load: async () => (client.id ? new ClientRecord(await clientService.read(known())) : newOne()),
  });
}
