/*
 * Notification settings are kept as a sparse map of strings, and this code translates between that
 * map and the forms. Each save turns its part of the request into key and value entries, which
 * `store` merges into the record. The main form and the SMS form write different sets of entries,
 * so each leaves the other's alone. The answer fills the gaps again with defaults and empty
 * strings.
 */
import { format, isValid, parse } from 'date-fns';
import { NotificationSettings } from '#core/models/settings/notification-settings';
import { PLAIN_VALUES, FLAGS, RECIPIENT_NOTICES, SMS_PLAIN_VALUES, SMS_FLAGS } from '#core/data/notification-keys';
import { Body, ByTrainer, Refusal } from '../../engine/action';
import type { BusinessRecord } from '../../records/business';
import { flag, idsFrom, int, text } from '../texts';

type Entry = readonly [key: string, value: string];

const WINDOW = {
  sms_time_restrict_from: NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_FROM,
  sms_time_restrict_to: NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_TO,
};

/** Every key is answered; what is not set is "". */
export function notificationAnswer({ notification_settings, is_sending_locked }: BusinessRecord) {
  // Running the entry builders on an empty body yields their full set of keys, so a key added
  // there appears in the answer as well.
  const unset = Object.fromEntries([...mainEntries({}), ...smsEntries({})]);
  // Later spreads win: saved values replace the default window, which comes after the blanks. The
  // sending switch is last, so no saved value can override it.
  return { ...unset, ...WINDOW, ...notification_settings, enable_email_sms_sending: is_sending_locked ? '' : '1' };
}

export function saveNotifications({ business, body }: ByTrainer): void {
  store(business, [...mainEntries(body), ...windowEntries(body)]);
}

export function saveSmsNotifications({ business, body }: ByTrainer): void {
  store(business, smsEntries(body));
}

function store(business: BusinessRecord, entries: readonly Entry[]): void {
  // New entries replace old ones under the same key, and keys that the form doesn't cover survive.
  const merged = Object.entries({ ...business.notification_settings, ...Object.fromEntries(entries) });
  // An empty value clears its setting, as it has just overwritten the old one and is dropped here.
  // The string "0" isn't empty and stays.
  business.notification_settings = Object.fromEntries(merged.filter(([, value]) => value));
}

/** The request has another shape than the record: flags beside their recipients, days beside their hour. */
function mainEntries(body: Body): Entry[] {
  // A ticked notice with no recipients is stored as "[]", which `store` keeps, unlike the empty
  // string of an unticked one.
  return [
    ...RECIPIENT_NOTICES.map((key): Entry => [
      key,
      flag(body[key]) ? JSON.stringify(idsFrom(body[`${key}_trainer_ids`])) : '',
    ]),
    ...flags(body, [...FLAGS, 'email_client_stripe_failed_charge', 'email_trainer_when_records_workout']),
    ...texts(body, [...PLAIN_VALUES, 'email_pts_notification_client_inactive_days']),
    ...flags(body, ['email_clients_use_owner_name_as_sender']),
    ...['email_packages_out', 'email_packages_out_to_client'].map((key) => expiry(body, key)),
    ...texts(body, ['email_reminder_before_event_hours', 'sms_reminder_before_event_hours']),
    ...['email', 'sms', 'email_upcoming_payment', 'sms_upcoming_payment'].map((kind) => priorHours(body, kind)),
  ];
}

const smsEntries = (body: Body): Entry[] => [
  ...flags(body, SMS_FLAGS),
  ...texts(body, SMS_PLAIN_VALUES),
  expiry(body, 'sms_packages_out_to_client'),
];

const flags = (body: Body, keys: readonly string[]) => keys.map((key): Entry => [key, flag(body[key]) ? '1' : '']);
const texts = (body: Body, keys: readonly string[]) => keys.map((key): Entry => [key, text(body[key])]);

function expiry(body: Body, notice: string): Entry {
  const key = `${notice}_expiry_date`;
  return [key, flag(body[`${key}_checkbox`]) ? text(body[key]) : ''];
}

function priorHours(body: Body, kind: string): Entry {
  const key = `${kind}_reminder_prior_hours`;
  const isChosen = body[`${kind}_allow_radio`] === NotificationSettings.REMINDER_PRIOR_HOURS;
  // 2 days and 3 hours become "51". With another radio choice the value is empty, which clears the
  // stored hours.
  return [key, isChosen ? String(int(body[`${key}_d`]) * 24 + int(body[`${key}_h`])) : ''];
}

function windowEntries(body: Body): Entry[] {
  const keys = Object.keys(WINDOW);
  // If either time is missing, no entry is made and the window stays as it was.
  if (!keys.every((key) => body[key])) return [];
  // Both times are parsed on the same base day, so comparing them compares only the time of day. A
  // window from 09:00 PM to 06:00 AM is therefore refused, while equal times pass.
  const times = keys.map((key) => parse(text(body[key]), 'hh:mm a', new Date(0)));
  if (!times.every(isValid) || times[0]! > times[1]!) throw new Refusal('The time window is invalid');
  return keys.map((key, index) => [key, format(times[index]!, 'HH:mm:ss')]);
}
