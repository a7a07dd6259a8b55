import { take } from '../record';

/** Single settings of the business, asked for by name; one that was not asked for reads as off. */
export class Setting {
  /** Also the key under which the device keeps what the general settings page saved last. */
  static readonly CODE = 'pt_settings';
  static readonly CLIENT_CODE = 'client_pt_settings';
  static readonly PUSH_SETTINGS_REQUEST = 'push_settings';
  static readonly CLIENT_PUSH_SETTINGS_REQUEST = 'client_push_settings';
  static readonly GET_CLIENT_QUESTIONS_REQUEST = 'client_questions';
  static readonly SAVE_SMS_SENDER_ID = 'sms_sender_id';

  disable_chat = false;
  disable_chat_email_notifications = false;
  hide_watch_exercise_video = false;
  calendar_hide_prices = false;
  start_calendar_week_on_sunday = false;

  constructor(record?: object | null) {
    take(this, record, {
      disable_chat: 'flag',
      disable_chat_email_notifications: 'flag',
      hide_watch_exercise_video: 'flag',
      calendar_hide_prices: 'flag',
      start_calendar_week_on_sunday: 'flag',
    });
  }
}
