/*
 * Assigns the studio's notification settings as one new object, so a key left out here is absent
 * afterwards. Each value is text: numbers and flags as digits, and lists as JSON.
 */
import type { BaseSample } from '../base';

export function addSettingsSample({ northside, staff: { mara, tom } }: BaseSample) {
  // An empty list becomes '[]' and not an empty string, so it can be parsed like the others.
  northside.notification_settings = {
    email_reminder_prior_hours: '42',
    email_when_buying_from_store: JSON.stringify([mara.id]),
    email_packages_out: JSON.stringify([mara.id, tom.id]),
    email_packages_out_value: '2',
    email_packages_out_expiry_date: '3',
    email_book_cancel_pts_notify: JSON.stringify(['-1']),
    email_book_cancel_client_notify: '1',
    email_pts_notification_client_inactive: JSON.stringify([]),
    email_pts_notification_client_inactive_days: '30',
    email_pts_notification_client_signup: '1',
    sms_reminder_before_event_hours: '2',
    sms_packages_out_to_client: '1',
    sms_packages_out_to_client_value: '1',
    sms_time_restrict_from: '07:30:00',
    sms_time_restrict_to: '19:30:00',
  };
  return {};
}
