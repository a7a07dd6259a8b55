import { computed, inject, linkedSignal } from '@angular/core';
import { ClientService } from './client.service';
import { fullName } from '../format/words';
import { Client } from '../models/clients/client';
import { StateService } from '../state/state.service';
import { keepFresh } from '../page/keep-fresh';

/**
 * The client whose pages are open, for a page whose route says `needsClient`:
 * `<app-frame title="Notes" [subTitle]="managed.name()" [home]="managed.home">`.
 */
export function injectManagedClient() {
  const clientService = inject(ClientService);
  const state = inject(StateService);
  const record = () => state.clientsState.management.record;
  const reload = () => record().load(() => clientService.readManaged());
  keepFresh(record, reload, () => false);
  // A page outlives its client for a moment at sign-out, and keeps the last one until it is gone.
  const client = linkedSignal<Client | null, Client>({
    source: () => state.clientsState.management.currentItem,
    computation: (current, previous) => current ?? previous?.value ?? new Client(),
  }).asReadonly();

  return {
    client,
    /** Its slice, for what saves the whole record. */
    record,
    id: computed(() => client().id),
    name: computed(() => fullName(client())),
    /** The client's lists and records. They are replaced when another client is opened: do not keep a reference. */
    slices: () => state.clientsState.management,
    /** The client's profile. */
    home: '/clients-setting',
  } as const;
}
