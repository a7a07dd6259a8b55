import { Service } from '@angular/core';
import { ClientFormAnswer } from '../models/forms/client-forms';
import { NotificationSettings } from '../models/settings/notification-settings';
import { Flag, Raw } from '../models/record';
import { Setting } from '../models/settings/setting';
import { ApiActionResult, ApiReply, judge } from '../models/api-reply';
import { ApiService } from '../remote/api.service';
import { notificationPayload } from './notification-payload';

interface PushSettings {
  readonly allow_push_notify: Flag;
  /** Minutes. */
  readonly time_before_event?: number | null;
}

interface ChatSettings {
  readonly disable_chat: 0 | 1;
  readonly disable_chat_email_notifications: 0 | 1;
}

export interface SmsServiceBody extends Partial<
  Pick<NotificationSettings, Extract<keyof NotificationSettings, `sms_${'packages' | 'memberships'}_${string}`>>
> {
  readonly sms_client_stripe_failed_charge: 0 | 1;
}

/** The business's settings, and the push notification settings of the signed-in user. */
@Service()
export class SettingService extends ApiService {
  /** Reads as all off when the server refuses. */
  async getSetting(fields: readonly (keyof Setting)[]): Promise<Setting> {
    return new Setting((await this.requestSetting(fields))?.data);
  }

  /** For an editor, which must tell a refusal from "off". */
  requestSetting = (fields: readonly (keyof Setting)[]) =>
    this.hapiGet<object>(this.storage.isClientApp() ? Setting.CLIENT_CODE : Setting.CODE, { mode: 'pt', fields });

  getNotificationSettings = () =>
    this.hapiGet<Raw & { readonly enable_email_sms_sending?: Flag }>(Setting.CODE, { mode: 'notifications' });
  /** Lines of HTML. */
  getBusinessContact = (brand_name: string) => this.hapiGet<readonly string[]>('contact_info', { brand_name });
  getPushNotification = () => this.hapiGet<PushSettings>(this.pushAction);
  setPushNotification = (settings: PushSettings) => this.hapiSet<ApiActionResult>(this.pushAction, settings);

  setWatchExerciseVideo = (hide_watch_exercise_video: boolean) =>
    this.save('watch-exercise-video', { hide_watch_exercise_video });
  setChatSettings = (settings: ChatSettings) => this.save('disable_chat', settings);
  setCalendarSettings = (isPriceHidden: boolean, isWeekFromSunday: boolean) =>
    this.save('calendar_settings', {
      calendar_hide_prices: isPriceHidden ? 1 : 0,
      start_calendar_week_on_sunday: isWeekFromSunday ? 1 : 0,
    });
  saveServiceNotificationSettings = (values: SmsServiceBody) => this.save('sms_notifications', values);

  /** Writes the form into the state once the server has saved it. */
  async saveNotificationSettings(form: NotificationSettings): Promise<ApiReply<ApiActionResult> | undefined> {
    const { notifications } = this.state.profileState;
    const saved = new NotificationSettings(form);
    const reply = await this.hapiSet<ApiActionResult>(Setting.CODE, notificationPayload(saved));
    if (judge(reply, 'success').is === 'done') notifications.setting = saved;
    return reply;
  }

  private save(mode: string, values: object) {
    return this.hapiSet<ApiActionResult>(Setting.CODE, { ...values, mode });
  }

  private get pushAction(): string {
    return this.storage.isClientApp() ? Setting.CLIENT_PUSH_SETTINGS_REQUEST : Setting.PUSH_SETTINGS_REQUEST;
  }

  // No screen uses what follows.

  getClientQuestions = (trainer_id: string, client_id: string) =>
    this.hapiGet<readonly ClientFormAnswer[]>(Setting.GET_CLIENT_QUESTIONS_REQUEST, { trainer_id, client_id });
  saveSmsSenderId = (sms_sender_id: string) =>
    this.hapiSet<ApiActionResult>(Setting.SAVE_SMS_SENDER_ID, { sms_sender_id });
}
