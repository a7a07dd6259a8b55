import { computed, inject, signal } from '@angular/core';
import { SettingService } from '#core/data/setting.service';
import { injectRun } from '#core/feedback/run';
import { isSet } from '#core/format/checks';
import { plainText, withoutTags } from '#core/format/plain-text';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { ClientMessagesService } from './client-messages.service';

export const EMAIL_TAB = 'client_messaging_email_tab';
export const SMS_TAB = 'client_messaging_sms_tab';

/** The result of a dialog that has sent a message. */
export interface MessageSent {
  readonly isUpdate: true;
  readonly isNewMessage: true;
  readonly is_session_request_approved?: true;
}

export const MESSAGE_SENT: MessageSent = { isUpdate: true, isNewMessage: true };

export const SEND_TEXTS = {
  done: 'Message sent successfully!',
  refused: 'Unable to send message',
  noEmailBody: 'Please enter Email message',
  noSmsBody: 'Please enter SMS text message',
  noCredits: 'Your have no SMS Text credits available',
  locked: (kind: 'email' | 'SMS') =>
    `Custom ${kind} sending is disabled for new accounts due to spam prevention reasons. To unlock this feature, please contact our customer support helpdesk. They will verify your business before enabling it.`,
} as const;

/** The editor keeps an empty paragraph, or one of blanks. */
export const isBlankHtml = (text: string): boolean => !withoutTags(text) && !/<img\b/i.test(text);

/** Shared by the screens on which a trainer writes messages. `isOnAtFirst` holds until the settings have loaded. */
export function injectSending(isOnAtFirst: boolean) {
  const clientMessages = inject(ClientMessagesService);
  const settingService = inject(SettingService);
  const state = inject(StateService);
  const run = injectRun();
  const { messaging } = state.clientsState.management;
  const isEnableEmailSmsSending = signal(isOnAtFirst);
  const typedSubject = signal<string | undefined>(undefined);

  return {
    isEnableEmailSmsSending: isEnableEmailSmsSending.asReadonly(),
    isEmptySmsBalance: computed(() => isSet(messaging.setting.empty_sms_balance)),
    /** What a send changes. An SMS uses up credits. */
    staleAfter: (isSms: boolean) => [state.messagingState.sent, ...(isSms ? [messaging] : [])],
    typedSubject,
    emailSubject: computed(() => {
      const { business_name, country_name } = state.globalState.user;
      return typedSubject() ?? `${plainText(business_name || country_name)} sent you a message`;
    }),

    async readSettings(): Promise<void> {
      const answer = await run({
        send: settingService.getNotificationSettings,
        done: null,
        busy: null,
      });
      if (answer) isEnableEmailSmsSending.set(isSet(answer.data.enable_email_sms_sending));
    },

    async getMessaging(clientId: string, isForced = false): Promise<void> {
      if (!isForced && !messaging.isExpired()) return;
      await messaging.load(async () => ({
        empty_sms_balance: dataOf(await clientMessages.getMessagingData(clientId)).empty_sms_balance,
      }));
    },
  };
}
