import { inject } from '@angular/core';
import { ClientSelectionComponent } from '#clients/widgets/client-selection.dialog';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { Event } from '#core/models/calendar/event';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { StorageService } from '#core/storage/storage.service';
import { EventService } from '../data/event.service';

/** Lets a trainer change who comes to an event. Resolves with whether that was changed, or may have been. */
export function injectAttendees() {
  const business = inject(BusinessService);
  const clientService = inject(ClientService);
  const dialogs = inject(DialogService);
  const eventService = inject(EventService);
  const run = injectRun();
  const storage = inject(StorageService);
  const toast = inject(ToastService);

  /** Some of the staff choose from their own clients, and from who comes already. */
  function clientsFor({ event_clients }: Event): Promise<readonly Client[]> {
    const { trainer_id } = storage.getUser();
    const isAssignedView =
      !!trainer_id && business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    const booked = event_clients.map(({ client_id }) => client_id);
    return clientService.getAll(isAssignedView, trainer_id, booked);
  }

  return async ({ id }: Pick<Event, 'id'>): Promise<boolean> => {
    let event: Event | undefined;
    let clients: readonly Client[] = [];
    await run({
      // Others may have booked or left since the list was loaded.
      send: async () => {
        const reply = await eventService.getById(id);
        if (reply?.data) clients = await clientsFor(reply.data);
        return reply;
      },
      expect: 'result',
      done: null,
      next: (answer) => (event = answer),
    });
    if (!event) return false;

    const { class_max_number: max, event_clients, is_class } = event;
    const cancelled = event_clients.filter(({ checkin_attendance }) => checkin_attendance === 'cancelled');
    const choice = await dialogs.open(ClientSelectionComponent, {
      clients,
      selectedIds: event_clients.map(({ client_id }) => client_id),
      cancelledClients: Object.fromEntries(cancelled.map(({ client_id }) => [client_id, true])),
    });
    if (!choice?.isChanges) return false;
    const { selectedIds: client_ids } = choice;
    if (is_class && max !== Event.UNLIMITED_VALUE && client_ids.length > max) {
      toast.danger(`Clients count(${client_ids.length}) cant'be greater than "Max number" field value(${max})`);
      return false;
    }
    const { date } = event;
    const isDone = await eventService.change(() => eventService.triggerEventList({ date }), {
      ask: { header: 'Confirm client changes', message: 'Do you want to save the client list changes?' },
      send: () => eventService.setClientsEvent({ event_id: id, client_ids }),
      expect: 'result',
      done: is_class ? 'Class has been changed' : 'Session has been changed',
    });
    return isDone !== false;
  };
}
