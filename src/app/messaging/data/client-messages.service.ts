import { Service } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { ReminderKind, ReminderText } from '#core/models/clients/client-notifications';
import { Flag } from '#core/models/record';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

/** An e-mail has a `subject`, an SMS may have `unicode_enabled`. */
interface ClientMessage {
  readonly client_id: string;
  readonly mode: string;
  readonly message: string;
  readonly subject?: string;
  readonly unicode_enabled?: boolean;
}

/** Hours by kind of reminder: 0 for the business's default, the empty text for never. */
export type ReminderHours = Readonly<Partial<Record<ReminderKind, string | number | null>>>;
export type ReminderTexts = Readonly<Partial<Record<ReminderText, string>>>;

/** Messages to one client, and which of them the client gets. */
@Service()
export class ClientMessagesService extends ApiService {
  getNotification = (cid: string) => this.hapiGet<ReminderHours>(Client.NOTIFICATION_REQUEST, { cid });
  getNotificationSettingsText = (cid: string) =>
    this.hapiGet<ReminderTexts>(Client.NOTIFICATION_SETTINGS_TEXT_REQUEST, { cid });
  saveNotification = (cid: string, hours: ReminderHours) =>
    this.hapiSet<ApiActionResult>(Client.NOTIFICATION_REQUEST, { cid, ...hours });
  getMessagingData = (client_id: string) =>
    this.hapiGet<{ readonly empty_sms_balance?: Flag }>(Client.GET_MESSAGING_DATA_REQUEST, { client_id });
  sendMessage = (message: ClientMessage) => this.hapiSet<ApiActionResult>(Client.SEND_MESSAGE_REQUEST, message);
}
