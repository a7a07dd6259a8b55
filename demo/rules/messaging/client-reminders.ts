/*
 * Keeps the reminder intervals that a client has of its own, beside the business's defaults. Only
 * the client's own values are stored, so remindersOf gives null where there is none. The names
 * made by keyOf are shared by requests, records and answers.
 */
import { NotificationSettings } from '#core/models/settings/notification-settings';
import { ByTrainer, Refusal } from '../../engine/action';
import type { BusinessRecord } from '../../records/business';
import type { Db } from '../../records/db';
import type { ClientRecord } from '../../records/people';
import { text } from '../texts';

const keyOf = (kind: string) => `${kind}_client_reminder_before_hours`;
const KEYS = ['email', 'email_upcoming_payment', 'sms', 'sms_upcoming_payment'].map(keyOf);
/**
 * Kept as texts because requests are compared as texts. 0 is not among them, as saveReminders
 * accepts it separately and never stores it.
 */
const INTERVALS = ['', ...NotificationSettings.TIME_BEFORE_EVENT_HOUR.map(({ value }) => String(value))];

export function remindersOf(db: Db, { id }: ClientRecord) {
  const own = db.client_reminders.find({ client_id: id })?.hours;
  return Object.fromEntries(KEYS.map((key) => [key, own?.[key] ?? null]));
}

/** 0 goes back to the business's default; what is not sent stays. */
export function saveReminders({ db, body, clientFor }: ByTrainer): void {
  const client_id = clientFor(body.cid).id;
  const sent = KEYS.filter((key) => key in body).map((key) => [key, text(body[key])] as const);
  // Every value is checked before a record is added, so one bad interval leaves nothing half
  // saved.
  if (sent.some(([, hours]) => hours !== '0' && !INTERVALS.includes(hours)))
    throw new Refusal('This interval is not offered');
  const record = db.client_reminders.find({ client_id }) ?? db.client_reminders.add({ client_id, hours: {} });
  // Sent values overwrite stored ones, and zeros then drop out: with 24 stored for email and sms,
  // sending 0 for email leaves only the sms entry.
  const merged = Object.entries({ ...record.hours, ...Object.fromEntries(sent) });
  record.hours = Object.fromEntries(merged.filter(([, hours]) => hours !== '0'));
}

export function defaultReminderTexts({ notification_settings: settings }: BusinessRecord) {
  const textOf = (kind: string) => {
    // The settings use two forms of key, and the first one present wins, even when it holds 0.
    // Both 0 and a missing value read 'Never'.
    const hours = Number(settings[`${kind}_reminder_before_event_hours`] ?? settings[`${kind}_reminder_prior_hours`]);
    return hours ? `${hours} ${hours === 1 ? 'hour' : 'hours'} before` : 'Never';
  };
  return {
    email_default_settings_text: textOf('email'),
    sms_default_settings_text: textOf('sms'),
    [keyOf('email_upcoming_payment')]: textOf('email_upcoming_payment'),
    [keyOf('sms_upcoming_payment')]: textOf('sms_upcoming_payment'),
  };
}
