import { inject } from '@angular/core';
import { ClientsChoice, CONFIRM_CHANGES, idSet } from '#clients/data/choice';
import { noticeDeed, NotifyForm, notifyList, notifyMembers } from '#clients/data/notify-rules';
import { ClientService } from '#core/data/client.service';
import { NotifyClientsService } from '#core/data/notify-clients.service';
import { AlertService, Question } from '#core/feedback/alert.service';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { html, joinMarkup } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Event, EventClient } from '#core/models/calendar/event';
import { live } from '#core/state/live';
import { EventService } from '../data/event.service';

const NOTIFY_DIALOG = lazyDialog(() =>
  import('#clients/widgets/select-clients-send-email-sms.dialog').then(
    (m) => m.SelectClientsSendEmailSmsModalComponent,
  ),
);

/** `dropped`: the trainer gave the change up. `unsaved`: they can go on with it. */
type Outcome = 'saved' | 'dropped' | 'unsaved';

function question(removed: readonly EventClient[]): Question {
  if (!removed.length) return CONFIRM_CHANGES;
  const names = joinMarkup(
    removed.map(
      ({ client_info: info }) => html`<b>${info?.full_name ?? `${info?.first ?? ''} ${info?.last ?? ''}`}</b>`,
    ),
    ', ',
  );
  const message = html`${CONFIRM_CHANGES.message}<br /><br />If you save ${names} will be removed automatically from
    this event.`;
  return { ...CONFIRM_CHANGES, message };
}

/** Saves the clients ticked for an event: whom to notify, who has booked meanwhile, the question, the request. */
export function injectSaveAttendees() {
  const alert = inject(AlertService);
  const clientService = inject(ClientService);
  const dialogs = inject(DialogService);
  const eventService = inject(EventService);
  const loader = inject(LoaderService);
  const notifyClientsService = inject(NotifyClientsService);
  const run = injectRun();
  const toast = inject(ToastService);

  async function askWhomToNotify(
    { event_clients, smsBalance, smsBalanceError }: Event,
    clientSelected: readonly string[],
  ) {
    const form = live<NotifyForm>({
      clientSelected,
      event_clients,
      smsBalance,
      smsBalanceError,
      notify_clients: false,
      notify_clients_sms: false,
      notifyInfo: [],
    });
    if (!clientSelected.length) return notifyMembers(form);
    // After a failure the save goes on, with the switches off.
    const [defaults, clients] = await loader.hold(() =>
      Promise.all([
        notifyClientsService.getNotifyClients().catch(toast.failure),
        clientService.getAll(true).catch(toast.failure),
      ]),
    );
    form.notify_clients = !!defaults?.email;
    form.notify_clients_sms = !!defaults?.sms;
    form.notifyInfo = notifyList(form, clients ?? []);
    return dialogs.open(NOTIFY_DIALOG, { event: form });
  }

  return async (event: Event, { selectedIds: client_ids, isChanges }: ClientsChoice): Promise<Outcome> => {
    const notify = await askWhomToNotify(event, client_ids);
    if (!notify) return 'dropped';

    // The request replaces the whole list, so whoever has booked since the picker opened would be removed unseen.
    const fresh = await run.load(
      () => eventService.getById(event.id),
      (event) => event?.id,
    );
    if (!fresh) return 'unsaved';
    const known = idSet([...client_ids, ...event.event_clients.map(({ client_id }) => client_id)]);
    const removed = fresh.event_clients.filter(({ client_id }) => !known.has(String(client_id)));
    const isWanted = isChanges || removed.length ? await alert.confirm(question(removed)) : client_ids.length > 0;
    if (!isWanted) return isWanted === false ? 'dropped' : 'unsaved';

    const { class_max_number: max, is_class } = fresh;
    if (is_class && max !== Event.UNLIMITED_VALUE && client_ids.length > max) {
      toast.danger(`Clients count(${client_ids.length}) cant'be greater than "Max number" field value(${max})`);
      return 'unsaved';
    }
    const isSaved = await run({
      once: noticeDeed(event.id, notify),
      send: () => eventService.setClientsEvent({ event_id: event.id, client_ids, ...notify }),
      done: is_class ? 'Class has been changed' : 'Session has been changed',
      changes: ['events', 'money'],
    });
    return isSaved ? 'saved' : 'unsaved';
  };
}
