/*
 * Collects the clients a trainer may write to, loads the composer alongside them, and opens it
 * with the attendees of one event already selected. Services are injected when the outer function
 * runs, so that must happen in an injection context, while the function it returns can be called
 * at any later time.
 */
import { inject } from '@angular/core';
import { idSet } from '#clients/data/choice';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { Trainer } from '#core/models/account/trainer';
import { Event } from '#core/models/calendar/event';
import { BusinessService } from '#core/rules/business.service';
import { StorageService } from '#core/storage/storage.service';
import { injectLoadRecipients } from '#messaging/data/load-recipients';
import { recipientsAmong } from '#messaging/data/recipients';

/** Opens the composer for the clients of an event who accept such messages. */
export function injectMessageAttendees() {
  const business = inject(BusinessService);
  const dialogs = inject(DialogService);
  const loader = inject(LoaderService);
  const loadRecipients = injectLoadRecipients();
  const storage = inject(StorageService);

  // The user is read on each call, so a change of account or permissions applies without injecting
  // again.
  return async ({ event_clients }: Event): Promise<void> => {
    const { trainer_id } = storage.getUser();
    const isAssignedOnly =
      !!trainer_id && business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    // The editor and pickers load on first use.
    const [clients, composer] = await loader.hold(() =>
      Promise.all([
        loadRecipients(isAssignedOnly ? { assignedTo: trainer_id, keptIds: [] } : undefined),
        import('#messaging/widgets/new-message.dialog'),
      ]),
    );
    // Without a list of recipients no composer opens.
    if (!clients) return;
    const ids = idSet(event_clients.map(({ client_id }) => client_id));
    // The ids are compared as text, because a Set does not match the number 2 with '2'.
    const selectedClientsArray = recipientsAmong(clients.filter(({ id }) => ids.has(String(id))));
    await dialogs.open(composer.NewMessageComponent, { clients, selectedClientsArray });
  };
}
