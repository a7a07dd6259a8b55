/*
 * Lets staff pick the clients of one event and saves their choice from inside the dialog. The
 * event is loaded afresh by id, and that copy supplies the selection, the cancelled clients and
 * the basis for saving. The dialog calls back twice over: to load clients and to save. Whether
 * anything was saved is kept in a variable of the call and returned once the dialog is done.
 */
import { inject } from '@angular/core';
import { ClientsChoice } from '#clients/data/choice';
import { ClientService } from '#core/data/client.service';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { Event } from '#core/models/calendar/event';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { StorageService } from '#core/storage/storage.service';
import { EventService } from '../data/event.service';
import { injectSaveAttendees } from './save-attendees';

const CLIENTS_DIALOG = lazyDialog(() =>
  import('#clients/widgets/client-selection.dialog').then((m) => m.ClientSelectionComponent),
);

/**
 * Lets a trainer change who comes to an event. Resolves with whether that was changed. With `isOwnOnly`, some of the staff
 * choose from their own clients, and from who comes already.
 */
export function injectAttendees({ isOwnOnly = false } = {}) {
  const business = inject(BusinessService);
  const clientService = inject(ClientService);
  const dialogs = inject(DialogService);
  const eventService = inject(EventService);
  const run = injectRun();
  const saveAttendees = injectSaveAttendees();
  const storage = inject(StorageService);

  function clientsFor({ event_clients }: Event, isForced: boolean): Promise<readonly Client[]> {
    const { trainer_id } = storage.getUser();
    // All three conditions must hold: the caller asked for it, the user is a trainer, and the
    // permission is set. Otherwise the full list is loaded.
    const isAssignedView =
      isOwnOnly && !!trainer_id && business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    // Booked clients of other trainers are kept in the list, as they would otherwise be missing
    // from a selection that includes them.
    const booked = event_clients.map(({ client_id }) => client_id);
    return clientService.getList(isForced, isAssignedView ? { assignedTo: trainer_id, keptIds: booked } : undefined);
  }

  return async ({ id }: Pick<Event, 'id'>): Promise<boolean> => {
    // Others may have booked or left since the list was loaded.
    const event = await run.load(
      () => eventService.getById(id),
      (event) => event?.id,
    );
    // An event that did not load or has no id counts as unchanged.
    if (!event) return false;

    // Becomes a lookup by client id, so if client 2 cancelled, the dialog gets an object with 2
    // set to true.
    const cancelled = event.event_clients.filter(({ checkin_attendance }) => checkin_attendance === 'cancelled');
    let isChanged = false;
    await dialogs.open(CLIENTS_DIALOG, {
      loadClients: (isForced: boolean) => clientsFor(event, isForced),
      selectedIds: event.event_clients.map(({ client_id }) => client_id),
      cancelledClients: Object.fromEntries(cancelled.map(({ client_id }) => [client_id, true])),
      isDisabledEdition: !!event.disabled_edition,
      save: async (choice: ClientsChoice) => {
        const outcome = await saveAttendees(event, choice);
        // Once true it stays true, so a later attempt that saves nothing does not hide an earlier
        // save.
        isChanged ||= outcome === 'saved';
        // Both outcomes are reported to the dialog as true, but only 'saved' counts as a change
        // for the caller.
        return outcome === 'saved' || outcome === 'dropped';
      },
    });
    return isChanged;
  };
}
