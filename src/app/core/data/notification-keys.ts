/** Notices to staff. The record holds the recipients under the key; the form has a flag there, and `…_trainer_ids`. */
export const RECIPIENT_NOTICES = [
  'email_when_buying_from_store',
  'email_packages_out',
  'email_packages_finished',
  'email_memberships_out',
  'email_memberships_finished',
  'email_book_cancel_pts_notify',
  'email_only_cancel_pts_notify',
  'email_book_cancel_session_pts_notify',
  'email_only_cancel_session_pts_notify',
  'email_pts_waiting_list_notify',
  'email_only_cancel_pts_waiting_list_notify',
  'email_pts_notification_failed_reccurring_payment',
  'email_pts_notification_failed_auto_renewed_payment',
  'email_pts_notification_client_inactive',
] as const;

export type RecipientNotice = (typeof RECIPIENT_NOTICES)[number];

export const FLAGS = [
  'email_packages_out_to_client',
  'email_packages_finished_to_client',
  'email_memberships_out_to_client',
  'email_memberships_finished_to_client',
  'email_book_cancel_client_notify',
  'email_book_cancel_session_client_notify',
  'email_clients_waiting_list_notify',
  'email_clients_move_from_waiting_list',
  'email_include_clients_email',
  'email_include_clients_number',
  'email_receipt_when_recurring_payment',
  'sms_notify_waiting_list_come_off',
] as const;

/** Values that the form holds as the server sends them. */
export const PLAIN_VALUES = [
  'email_packages_out_value',
  'email_memberships_out_value',
  'email_packages_out_to_client_value',
  'email_memberships_out_to_client_value',
  'email_clients_use_owner_name_as_sender',
  'email_pts_notification_client_signup',
  'email_pts_notification_client_card_expiring',
] as const;

/** These travel in a request of their own. */
export const SMS_FLAGS = [
  'sms_packages_out_to_client',
  'sms_packages_finished_to_client',
  'sms_memberships_out_to_client',
  'sms_memberships_finished_to_client',
  'sms_client_stripe_failed_charge',
] as const;
export const SMS_PLAIN_VALUES = ['sms_packages_out_to_client_value', 'sms_memberships_out_to_client_value'] as const;
