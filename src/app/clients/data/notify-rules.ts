import { findById } from '#core/base/records-by-id';
import { Deed } from '#core/feedback/doubts.service';
import { EventClient } from '#core/models/calendar/event';
import { Client } from '#core/models/clients/client';

/** One client of an event, with whether to tell them by e-mail and by SMS. */
export type NotifyClient = Pick<Client, 'id' | 'first' | 'last' | 'email' | 'phone1' | 'phone2'> & {
  readonly name: string;
  readonly photo_filename_webpath: string;
  /** "(mailed at …)", or empty. */
  readonly client_sent_book_email: string;
  /** Never set where the client can't be reached that way. */
  readonly checked?: boolean;
  readonly checked_sms?: boolean;
};

/** Whom to tell about a booking: a live record that `app-notify-clients` edits. */
export interface NotifyForm {
  readonly clientSelected: readonly string[];
  readonly event_clients: readonly EventClient[];
  notify_clients: boolean;
  notify_clients_sms: boolean;
  notifyInfo: readonly NotifyClient[];
  readonly smsBalance?: number;
  readonly smsBalanceError?: string;
}

export const hasMobile = ({ phone1, phone2 }: Pick<Client, 'phone1' | 'phone2'>): boolean => !!(phone1 || phone2);

/**
 * The chosen clients as the notify block lists them. Who stays keeps the ticks. Who is new is ticked where the switch is
 * on, but nobody is mailed twice about the same event.
 */
export function notifyList(
  event: NotifyForm,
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
export function disableNotifyMessage({ clientSelected, notifyInfo }: NotifyForm): string {
  if (!clientSelected.length) return 'Please, select client(s) first';
  // Nothing is known of them until the client list has come.
  const isReachable = !notifyInfo.length || notifyInfo.some((client) => client.email || hasMobile(client));
  return isReachable ? '' : 'There are selected clients without addresses & mobile phone numbers';
}

/** The part of a save request that says whom to tell. */
export function notifyMembers(form: NotifyForm) {
  const isPossible = !disableNotifyMessage(form);
  const [byEmail, bySms] = [
    isPossible && form.notify_clients,
    isPossible && form.notify_clients_sms && form.smsBalance !== 0,
  ];
  const idsOf = (tick: 'checked' | 'checked_sms') =>
    form.notifyInfo.flatMap((client) => (client[tick] ? client.id : []));
  return {
    notify_clients: byEmail,
    notify_clients_ids: byEmail ? idsOf('checked') : [],
    notify_clients_sms: bySms,
    notify_sms_clients_ids: bySms ? idsOf('checked_sms') : [],
  };
}

export type NotifyMembers = ReturnType<typeof notifyMembers>;

/** For the step that saves an event: a repeated save would write to these clients again. */
export const noticeDeed = (
  eventId: string,
  told: Readonly<Record<'notify_clients_ids' | 'notify_sms_clients_ids', readonly unknown[]>>,
): Deed | false => told.notify_clients_ids.length + told.notify_sms_clients_ids.length > 0 && ['event notice', eventId];
