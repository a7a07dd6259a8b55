/*
 * Reads and writes the settings of a business, of a single login and of a client's own details.
 * Business switches are stored as flags on `business.settings`, while push reminders are kept in
 * one row per login, so trainers and clients share the same two functions for them. Several forms
 * post to the same setting code and are told apart by the `mode` in the body. Closing the account
 * also happens here and is left to the owner.
 */
import { DEFAULT_REMINDER_MINUTES } from '#core/models/settings/push-setting';
import { Setting } from '#core/models/settings/setting';
import { User } from '#core/models/account/user';
import { PersonalInfo } from '#core/models/clients/personal-info';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import { CancelAccountReason } from '#settings/data/cancel-account-reason';
import {
  Action,
  ByClient,
  ByTrainer,
  client,
  owner,
  Refusal,
  Room,
  trainer,
  trainerOrClient,
  when,
} from '../engine/action';
import type { BusinessSettings } from '../records/business';
import type { Flag } from '../records/table';
import { personalInfo, savePersonalInfo } from '../rules/clients/personal-info';
import { notificationAnswer, saveNotifications, saveSmsNotifications } from '../rules/messaging/notification-settings';
import { flag, int, text } from '../rules/texts';

/**
 * Used both as the answer for a login that has no row yet and as the starting values of a new row,
 * so the two can't drift apart.
 */
const NO_REMINDERS = { allow_push_notify: 0, time_before_event: DEFAULT_REMINDER_MINUTES } as const;

/**
 * Works for trainers and clients alike, because the row is found by login. Reading adds no row,
 * and only the two named members are returned, not the whole record.
 */
function getPushSetting({ db, session: { login_id } }: ByTrainer | ByClient) {
  const { allow_push_notify, time_before_event } = db.push_settings.find({ login_id }) ?? NO_REMINDERS;
  return { allow_push_notify, time_before_event };
}

function setPushSetting({ db, body, session: { login_id } }: ByTrainer | ByClient): void {
  const allow_push_notify = flag(body['allow_push_notify']);
  const minutes = int(body['time_before_event']);
  // Checked before a row is found or added, so a refusal stores nothing. Zero minutes are accepted
  // when reminders are being switched off.
  if (allow_push_notify && minutes <= 0) throw new Refusal('Time must be greater than 0');
  const setting = db.push_settings.find({ login_id }) ?? db.push_settings.add({ login_id, ...NO_REMINDERS });
  setting.allow_push_notify = allow_push_notify;
  // Switching off keeps the earlier time. After saving 30 minutes and then switching off with 0,
  // the row still holds 30 and the app can show it again.
  if (allow_push_notify) setting.time_before_event = minutes;
}

/**
 * Collects the names of those business settings whose value is a flag. Other settings map to
 * `never` and drop out of the union, so passing one to `saveSwitches`, or a misspelt name, fails
 * to compile.
 */
type Switch = { [K in keyof BusinessSettings]: BusinessSettings[K] extends Flag ? K : never }[keyof BusinessSettings];

/**
 * Builds one action per form from the names of its switches, each guarded by the `SETTINGS` right.
 */
const saveSwitches = (...names: Switch[]): Action =>
  trainer('SETTINGS', ({ business, body }) => {
    // Each listed switch is written even if the body lacks it, so a form must send its whole
    // group, not just what changed.
    for (const name of names) business.settings[name] = flag(body[name]);
  });

export const settings: Room = {
  get: {
    [User.SMS_BALANCES_CODE]: trainer(({ business }) => String(business.sms_balance)),
    contact_info: trainerOrClient(
      ({ all, body }) => all.brands.find({ name: text(body.brand_name) })?.contact_lines ?? [],
    ),
    [PersonalInfo.GET_ENDPOINT]: client(personalInfo),
    [Setting.CODE]: when(
      { mode: 'notifications' },
      trainer(({ business }) => notificationAnswer(business)),
    ),
    [Setting.PUSH_SETTINGS_REQUEST]: trainer(getPushSetting),
    [Setting.CLIENT_PUSH_SETTINGS_REQUEST]: client(getPushSetting),
  },
  set: {
    [User.PT_CANCEL_ACCOUNT]: owner(({ business, body }) => {
      // Widened to plain strings, because `includes` on the narrower type would not accept free
      // text from the body.
      const reasons: readonly string[] = Object.values(CancelAccountReason);
      if (!reasons.includes(text(body.reason))) throw new Refusal('Please tell us why you are leaving');
      // The business is marked, not removed. Its records stay, but sign-up and the search for a
      // client area pass over closed businesses.
      business.closed = 1;
    }),
    [PersonalInfo.SAVE_ENDPOINT]: client(savePersonalInfo),
    [Setting.CODE]: [
      when({ mode: 'notifications' }, trainer('SETTINGS', saveNotifications)),
      when({ mode: 'sms_notifications' }, trainer('SETTINGS', saveSmsNotifications)),
      when({ mode: 'calendar_settings' }, saveSwitches('calendar_hide_prices', 'start_calendar_week_on_sunday')),
      when({ mode: 'disable_chat' }, saveSwitches('disable_chat', 'disable_chat_email_notifications')),
      when({ mode: 'watch-exercise-video' }, saveSwitches('hide_watch_exercise_video')),
    ],
    [VaccineVerificationAction.SET_SETTINGS]: saveSwitches(
      'enable_vaccine_verification',
      'display_vaccination_on_sign_up',
      'display_vaccination',
    ),
    [Setting.PUSH_SETTINGS_REQUEST]: trainer(setPushSetting),
    [Setting.CLIENT_PUSH_SETTINGS_REQUEST]: client(setPushSetting),
  },
};
