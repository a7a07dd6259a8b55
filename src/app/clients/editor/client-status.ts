import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isSet } from '#core/format/checks';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { injectClientChanges } from '../data/client-changes';
import { StatusOption } from '../widgets/status-select.widget';
import { InactiveClientComponent } from './inactive-client.dialog';

export const CLIENT_STATUSES: readonly StatusOption[] = [
  { id: Client.ACTIVE_STATUS, name: 'Active', color: '#26c281' },
  { id: Client.LEAD_STATUS, name: 'Active lead', color: '#26b5c2' },
  { id: Client.INACTIVE_STATUS, name: 'Inactive', color: '#676b75' },
];

const CHANGED = 'Client has been changed';
const REFUSED = 'Unable to edit client';
const SCHEDULED = 1;

/**
 * Saves a client's status at once. The client takes only a status that the server has accepted. The form, unlike the
 * header, also rewrites the cached entry and has the server drop an earlier schedule.
 */
export function injectClientStatus(place: 'header' | 'form') {
  const changes = injectClientChanges();
  const clientService = inject(ClientService);
  const dialogs = inject(DialogService);
  const run = injectRun();
  const state = inject(StateService);

  async function expireList(): Promise<void> {
    const { management } = state.clientsState;
    await clientService.refreshStorage();
    management.isInit = false;
    management.markStale();
  }

  async function accept(client: Client, fields: Partial<Client>): Promise<void> {
    if (place === 'form') await changes.store(client, fields);
    else changes.show(client, fields);
  }

  async function onSaveStatus(client: Client, status: string): Promise<void> {
    if (!client.id) return void changes.show(client, { status });
    if (status === Client.INACTIVE_STATUS) return presentModal(client);
    await run({
      send: () => clientService.save({ cid: client.id, status }),
      expect: ({ new_client }) => new_client,
      done: CHANGED,
      refused: (error) => error || REFUSED,
      then: () => accept(client, { status }),
      stale: () => void expireList(),
    });
  }

  async function presentModal(client: Client): Promise<void> {
    const choice = await dialogs.open(InactiveClientComponent, {}, { shape: 'popup' });
    if (choice && choice.data !== 'cancel') await onSaveInactiveStatus(client, choice.data);
  }

  async function onSaveInactiveStatus(client: Client, date_former: string | null): Promise<void> {
    const client_id = client.id;
    await run({
      send: () => clientService.saveInactiveStatus({ client_id, date_former }),
      expect: ({ result }) => isSet(result),
      done: CHANGED,
      refused: REFUSED,
      then: async ({ result, date }) => {
        const status = Number(result) === SCHEDULED ? client.status : Client.INACTIVE_STATUS;
        await accept(client, { status, force_status_former_at: date || '' });
        if (place === 'form' && !date) await clientService.setClientClearForceDate({ client_id });
      },
      // The server ends the client's schedules, memberships and bookings.
      changes: ['money', 'holdings', 'events'],
      stale: () => void expireList(),
    });
  }

  const clearSchedule = (client: Client) =>
    run({
      send: () => clientService.setClientClearForceDate({ client_id: client.id }),
      expect: 'present',
      done: CHANGED,
      refused: 'Unable to clear force date',
      then: () => accept(client, { force_status_former_at: '' }),
      stale: () => void expireList(),
    });

  const isDisableChangeStatus = ({ id }: Client) =>
    !!id && state.globalState.user.isRestricted(Trainer.CLIENTS_PREVENT_CHANGING_CLIENT_STATUS_PERMISSION);

  return { onSaveStatus, clearSchedule, isDisableChangeStatus };
}
