import { NotificationSettings } from '../models/settings/notification-settings';
import { notificationPayload } from './notification-payload';

const ids = ['4', '5'];

/** Each choice with the fields that depend on it; undefined for what must not be sent at all. */
it.each<[string, Partial<NotificationSettings>, object]>([
  [
    'hours before an event',
    { email_allow_radio: 'reminder_before_event_hours', email_reminder_before_event_hours: '6' },
    { email_reminder_before_event_hours: '6', email_reminder_prior_hours_d: undefined },
  ],
  [
    'a time some days before',
    { sms_allow_radio: 'reminder_prior_hours', sms_reminder_prior_hours_d: '2' },
    { sms_reminder_prior_hours_d: '2', sms_reminder_prior_hours_h: '0', sms_reminder_before_event_hours: undefined },
  ],
  [
    'no reminder',
    { email_allow_radio: 'never', email_upcoming_payment_allow_radio: 'never' },
    {
      email_allow_radio: 'never',
      email_reminder_before_event_hours: undefined,
      email_reminder_prior_hours_d: undefined,
      email_upcoming_payment_reminder_prior_hours_d: undefined,
    },
  ],
  [
    'a payment reminder',
    { sms_upcoming_payment_allow_radio: 'reminder_prior_hours' },
    { sms_upcoming_payment_reminder_prior_hours_d: '1', sms_upcoming_payment_reminder_prior_hours_h: '0' },
  ],
  [
    'a notice that is on',
    { email_book_cancel_pts_notify: true, email_book_cancel_pts_notify_trainer_ids: ids },
    { email_book_cancel_pts_notify: true, email_book_cancel_pts_notify_trainer_ids: ids },
  ],
  [
    'notices that are off',
    {
      email_book_cancel_pts_notify: false,
      email_book_cancel_pts_notify_trainer_ids: ids,
      email_pts_notification_client_inactive: false,
      email_pts_notification_client_inactive_trainer_ids: ids,
    },
    { email_book_cancel_pts_notify_trainer_ids: [], email_pts_notification_client_inactive_trainer_ids: ids },
  ],
  [
    'packages that run out, with a date',
    { email_packages_out: true, email_packages_out_expiry_date_checkbox: true, email_packages_out_trainer_ids: ids },
    { email_packages_out_trainer_ids: ids, email_packages_out_expiry_date: '1' },
  ],
  [
    'packages that run out, without a date',
    { email_packages_out: true, email_packages_out_expiry_date_checkbox: false },
    { email_packages_out_expiry_date_checkbox: false, email_packages_out_expiry_date: undefined },
  ],
  [
    'packages that run out, switched off',
    { email_packages_out: false, email_packages_out_expiry_date_checkbox: true },
    { email_packages_out_trainer_ids: undefined, email_packages_out_expiry_date: undefined },
  ],
  ['an emptied number', { email_packages_out_value: null }, { email_packages_out_value: undefined }],
  [
    'the default hours for SMS, whatever the form holds',
    { restrict_radio: 'default', sms_time_restrict_from: '06:00' },
    { sms_time_restrict_from: '08:00 am', sms_time_restrict_to: '09:00 pm' },
  ],
  [
    'own hours for SMS',
    { restrict_radio: 'time', sms_time_restrict_from: '06:00', sms_time_restrict_to: '22:15' },
    { sms_time_restrict_from: '06:00 am', sms_time_restrict_to: '10:15 pm' },
  ],
  [
    'half a range of hours',
    { restrict_radio: 'time', sms_time_restrict_to: '' },
    { sms_time_restrict_from: undefined, sms_time_restrict_to: undefined },
  ],
])('%s: sends what belongs to it', (_, form, sent) => {
  const payload = notificationPayload(new NotificationSettings(form));
  expect(Object.fromEntries(Object.keys(sent).map((field) => [field, payload[field]]))).toEqual(sent);
});
