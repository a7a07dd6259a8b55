import { effect, inject, untracked } from '@angular/core';
import { isSameId } from '#core/data/records-by-id';
import { Client } from '#core/models/clients/client';
import { changedFields } from '#core/page/draft';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { ClientRecord } from './client-record';

/**
 * Makes the live record that a header and a form share. A new client gets `status`, and belongs to the staff member who
 * adds it. When the managed client loads again, its copy follows, but for the fields that were edited.
 */
export function injectWorkingCopy(client = new Client(), status?: string | null): ClientRecord {
  const { clientsState } = inject(StateService);
  const defaults = {
    status: status || Client.ACTIVE_STATUS,
    gender: 'Not known',
    trainer_id: inject(StorageService).getUser().trainer_id || client.trainer_id,
  };
  const copy = live(new ClientRecord(Object.assign({}, client, client.id ? {} : defaults)));
  let known = new ClientRecord(client);
  effect(() => {
    const { currentItem } = clientsState.management;
    if (!client.id || !isSameId(currentItem?.id, client.id)) return;
    const loaded = new ClientRecord(currentItem);
    untracked(() => {
      Object.assign(copy, changedFields(loaded, known), changedFields(copy, known));
      known = loaded;
    });
  });
  return copy;
}
