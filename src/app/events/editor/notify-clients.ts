import { findById } from '#core/data/records-by-id';
import { Client } from '#core/models/clients/client';
import { EventForm, NotifyClient } from './event-form';

type Chosen = Pick<EventForm, 'clientSelected' | 'event_clients' | 'notify_clients' | 'notify_clients_sms'>;

export const hasMobile = ({ phone1, phone2 }: Pick<Client, 'phone1' | 'phone2'>): boolean => !!(phone1 || phone2);

/**
 * The chosen clients as the notify block lists them. Who stays keeps the ticks. Who is new is ticked where the switch is
 * on, but nobody is mailed twice about the same event.
 */
export function notifyList(
  event: Chosen,
  clients: readonly Client[],
  before: readonly NotifyClient[] = [],
): readonly NotifyClient[] {
  return event.clientSelected.flatMap((id) => {
    const known = findById(before, id);
    if (known) return known;
    const client = findById(clients, id);
    if (!client) return [];
    const mailed = event.event_clients.find(({ client_id }) => String(client_id) === id)?.client_sent_book_email;
    const { first, last, email, phone1, phone2, photo_filename_webpath } = client;
    return {
      ...{ id, first, last, email, phone1, phone2, photo_filename_webpath },
      name: `${first} ${last}`,
      client_sent_book_email: mailed ? `(mailed at ${mailed})` : '',
      checked: !!email && event.notify_clients && !mailed,
      checked_sms: hasMobile(client) && event.notify_clients_sms,
    };
  });
}

/** Why nobody can be notified; empty as a rule. */
export function disableNotifyMessage({ clientSelected, notifyInfo }: EventForm): string {
  if (!clientSelected.length) return 'Please, select client(s) first';
  // Nothing is known of them until the client list has come.
  const isReachable = !notifyInfo.length || notifyInfo.some((client) => client.email || hasMobile(client));
  return isReachable ? '' : 'There are selected clients without addresses & mobile phone numbers';
}
