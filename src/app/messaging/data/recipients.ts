import { isNonZero, isSet } from '#core/format/checks';
import { Client } from '#core/models/clients/client';

export interface Recipients {
  readonly sendEmailClientIds: readonly string[];
  readonly sendSMSClientIds: readonly string[];
}

/** Whether a client accepts the business's messages by SMS, or else by e-mail. An opt-out may come as the text "0". */
export function isSubscribed(client: Client, isSms: boolean): boolean {
  if (isSms) return isNonZero(client.sms_marketing_news_promos_notifications);
  return isSet(client.email_marketing_news_promos_notifications);
}

export const isReachable = (client: Client, isSms: boolean): boolean => !!(isSms ? client.phone1 : client.email);

export function recipientsAmong(clients: readonly Client[]): Recipients {
  const idsFor = (isSms: boolean) =>
    clients.filter((client) => isReachable(client, isSms) && isSubscribed(client, isSms)).map(({ id }) => id);
  return { sendEmailClientIds: idsFor(false), sendSMSClientIds: idsFor(true) };
}
