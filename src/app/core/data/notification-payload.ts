import { pick, withoutNulls } from '../format/objects';
import { NotificationSettings } from '../models/settings/notification-settings';
import { reformat, TIME_PATTERN } from '../format/dates';
import { FLAGS, PLAIN_VALUES, RECIPIENT_NOTICES } from './notification-keys';

type Field = keyof NotificationSettings;

/** Sent as the form holds them. */
const PLAIN: readonly Field[] = [
  ...RECIPIENT_NOTICES,
  ...FLAGS,
  ...PLAIN_VALUES,
  'email_allow_radio',
  'email_upcoming_payment_allow_radio',
  'email_packages_out_to_client_expiry_date_checkbox',
  'email_packages_out_to_client_expiry_date',
  'email_client_stripe_failed_charge',
  'email_pts_notification_client_inactive_days',
  'sms_allow_radio',
  'sms_upcoming_payment_allow_radio',
];

/** Their list of trainers is sent also while they are off. */
const KEEP_TRAINERS = [
  'email_pts_notification_client_inactive',
  'email_pts_notification_failed_reccurring_payment',
  'email_pts_notification_failed_auto_renewed_payment',
];

const { REMINDER_BEFORE_EVENT_HOURS, REMINDER_PRIOR_HOURS, RESTRICT_RADIO_DEFAULT } = NotificationSettings;

/** Details that are sent only while their notification has the matching option. */
const DETAILS: readonly (readonly [notice: Field, choice: unknown, ...details: Field[]])[] = [
  ['email_allow_radio', REMINDER_BEFORE_EVENT_HOURS, 'email_reminder_before_event_hours'],
  ['email_allow_radio', REMINDER_PRIOR_HOURS, 'email_reminder_prior_hours_d', 'email_reminder_prior_hours_h'],
  [
    'email_upcoming_payment_allow_radio',
    REMINDER_PRIOR_HOURS,
    'email_upcoming_payment_reminder_prior_hours_d',
    'email_upcoming_payment_reminder_prior_hours_h',
  ],
  ['sms_allow_radio', REMINDER_BEFORE_EVENT_HOURS, 'sms_reminder_before_event_hours'],
  ['sms_allow_radio', REMINDER_PRIOR_HOURS, 'sms_reminder_prior_hours_d', 'sms_reminder_prior_hours_h'],
  [
    'sms_upcoming_payment_allow_radio',
    REMINDER_PRIOR_HOURS,
    'sms_upcoming_payment_reminder_prior_hours_d',
    'sms_upcoming_payment_reminder_prior_hours_h',
  ],
  ['email_packages_out', true, 'email_packages_out_trainer_ids', 'email_packages_out_expiry_date_checkbox'],
];

/** What a save of the notification settings sends. */
export function notificationPayload(form: NotificationSettings): Readonly<Record<string, unknown>> {
  const details = DETAILS.flatMap(([notice, choice, ...fields]) => (form[notice] === choice ? fields : []));
  if (form.email_packages_out && form.email_packages_out_expiry_date_checkbox)
    details.push('email_packages_out_expiry_date');
  return {
    mode: 'notifications',
    ...withoutNulls(pick(form, [...PLAIN, ...details])),
    ...Object.fromEntries(
      RECIPIENT_NOTICES.filter((notice) => notice !== 'email_packages_out').map((notice) => [
        `${notice}_trainer_ids`,
        form[notice] || KEEP_TRAINERS.includes(notice) ? form[`${notice}_trainer_ids`] : [],
      ]),
    ),
    email_trainer_when_records_workout: form.email_trainer_when_records_workout ? 1 : 0,
    ...smsHours(form),
  };
}

/** The hours in which SMS may be sent. An incomplete range counts as none. */
function smsHours(form: NotificationSettings) {
  if (form.restrict_radio === RESTRICT_RADIO_DEFAULT)
    return {
      sms_time_restrict_from: NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_FROM_REQUEST,
      sms_time_restrict_to: NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_TO_REQUEST,
    };
  const { sms_time_restrict_from: from, sms_time_restrict_to: to } = form;
  return from && to ? { sms_time_restrict_from: halfDay(from), sms_time_restrict_to: halfDay(to) } : {};
}

const halfDay = (time: string) => reformat(time, TIME_PATTERN, 'hh:mm a').toLowerCase();
