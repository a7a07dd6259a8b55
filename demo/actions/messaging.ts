/*
 * Connects messaging requests to the rules that carry them out: reading the mailbox, sending
 * emails and SMS, reminder texts and the identities used in the chat. A handler is wrapped for a
 * trainer, a client or either, and takes what it needs from the call. Sending an email splits
 * three ways: a client writes to the trainer, a trainer answers a message, or a trainer writes to
 * chosen clients. Deletion ends in the same hideMessage for messages and emails on both sides.
 */
import { Client } from '#core/models/clients/client';
import { ChatAction } from '#core/models/messaging/chat';
import { Message } from '#core/models/messaging/message';
import { client, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import { chatPages } from '../pages/chat';
import { chatIdentity } from '../rules/messaging/chats';
import { defaultReminderTexts, remindersOf, saveReminders } from '../rules/messaging/client-reminders';
import { hideMessage, listMessages, readMessage } from '../rules/messaging/mailbox';
import { emailClients, replyToClient, textClients, writeToTrainer } from '../rules/messaging/sending';
import { flag, idsFrom, text } from '../rules/texts';

/** Only the mailbox needs the MESSAGING right: all staff may write to the clients whom they see. */
export const messaging: Room = {
  get: {
    [Message.GET_LIS_REQUEST]: trainerOrClient('MESSAGING', listMessages),
    [Message.GET_ONE_MESSAGE]: trainerOrClient('MESSAGING', readMessage),
    [Client.GET_MESSAGING_DATA_REQUEST]: trainer(({ business }) => ({
      empty_sms_balance: business.sms_balance > 0 ? 0 : 1,
    })),
    [Client.NOTIFICATION_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) =>
      remindersOf(db, clientFor(body.cid)),
    ),
    [Client.NOTIFICATION_SETTINGS_TEXT_REQUEST]: trainer('CLIENTS', ({ business }) => defaultReminderTexts(business)),
    [ChatAction.GET_TRAINER_CHAT_DATA]: trainer(({ user, body, clientFor }) =>
      chatIdentity(user, body.client_id ? clientFor(body.client_id) : undefined),
    ),
    [ChatAction.GET_CLIENT_CHAT_DATA]: client(({ db, user, body }) => {
      const chosen = db.trainers.get(body.trainer_id);
      // The check applies only when the client names a trainer. An unknown id and a deactivated
      // trainer get the same refusal, while a request without trainer_id goes on to chatIdentity.
      if (body.trainer_id && (!chosen || chosen.is_deactivated))
        throw new Refusal('This trainer is no longer available');
      return chatIdentity(user, chosen);
    }),
  },

  set: {
    [Message.SEND_EMAIL]: [
      when({ mode: 'clients' }, client(writeToTrainer)),
      when(
        ({ mode, message_answer_id }) => mode !== 'clients' && message_answer_id,
        trainer('MESSAGING', replyToClient),
      ),
      trainer((call) => emailClients(call, idsFrom(call.body.clients), text(call.body.text), 1)),
    ],
    [Message.SEND_SMS]: trainer((call) =>
      textClients(call, idsFrom(call.body.client_id), flag(call.body.unicode_enabled)),
    ),
    [Client.SEND_MESSAGE_REQUEST]: trainer('CLIENTS', (call) => {
      const { client_id, mode, message, unicode_enabled } = call.body;
      // Both senders take a list of clients, so the single id is wrapped in one. Any mode other
      // than 'sms' goes out as an email, and the answer below makes the same distinction, so the
      // two must change together.
      if (mode === 'sms') textClients(call, [text(client_id)], flag(unicode_enabled));
      else emailClients(call, [text(client_id)], text(message), 0);
      return { success: mode === 'sms' ? 'Your <b>SMS</b> has been sent' : 'Your email has been sent' };
    }),
    [Client.NOTIFICATION_REQUEST]: trainer('CLIENTS', saveReminders),
  },

  delete: {
    pts_message: trainer('MESSAGING', hideMessage),
    pts_email: trainer('MESSAGING', hideMessage),
    clients_message: client(hideMessage),
    clients_email: client(hideMessage),
  },

  pages: { '/demo/talkjs': chatPages },
};
