import { inject } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { live } from '#core/state/live';
import { StorageService } from '#core/storage/storage.service';
import { ClientRecord } from './client-record';

/** Makes the live record that a header and a form share. A new client gets `status`, and belongs to the staff member who adds it. */
export function injectWorkingCopy() {
  const storage = inject(StorageService);
  return (client = new Client(), status?: string | null): ClientRecord => {
    const defaults = {
      status: status || Client.ACTIVE_STATUS,
      gender: 'Not known',
      trainer_id: storage.getUser().trainer_id || client.trainer_id,
    };
    return live(new ClientRecord(Object.assign({}, client, client.id ? {} : defaults)));
  };
}
