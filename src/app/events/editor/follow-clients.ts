import { effect, inject, Signal, untracked } from '@angular/core';
import { notifyList } from '#clients/data/notify-rules';
import { NotifyClientsService } from '#core/data/notify-clients.service';
import { Client } from '#core/models/clients/client';
import { EventForm } from './event-form';
import { injectEventLoaders } from './event-loaders';

/** Updates whom to notify of the event, from the loaded clients. */
export function followList(form: EventForm, clients: readonly Client[]): void {
  for (const each of [form, form.saved]) each.notifyInfo = notifyList(each, clients, each.notifyInfo);
}

/** Keeps whom to notify, and the packages and memberships that could pay, in step with the chosen clients. */
export function followClients(event: Signal<EventForm>, clients: Signal<readonly Client[]>): void {
  const loaders = injectEventLoaders();
  const notifyClientsService = inject(NotifyClientsService);

  async function readNotifyDefaults(form: EventForm): Promise<void> {
    const { email, sms } = await notifyClientsService.getNotifyClients();
    form.fill({ notify_clients: email, notify_clients_sms: sms });
    // Who was chosen meanwhile is ticked as the switches are now.
    form.notifyInfo = notifyList(form, clients());
  }

  effect(() => {
    const form = event();
    untracked(() => {
      if (!form.id && !form.clientSelected.length) void readNotifyDefaults(form);
    });
  });
  effect(() => {
    const [form, known] = [event(), clients()];
    void form.clientSelected;
    untracked(() => followList(form, known));
  });
  effect(() => {
    const form = event();
    void [form.clientSelected, form.is_class, form.date];
    untracked(() => void loaders.getSpecifyServiceToDeduct(form));
  });
}
