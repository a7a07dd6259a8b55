/*
 * Holds the values behind the form for e-mail and SMS notifications, together with the choices of
 * days and hours that belong to it. A new instance first gets its defaults from the field
 * initialisers; take then runs over the record, so whatever it writes replaces a default. Choices
 * and reminder fields share one convention: their values are strings, so a field matches a choice
 * by its exact text. Fields marked declare have no default and stay absent until something is
 * written to them.
 */
import { counted } from '../../format/words';
import { take } from '../record';

/**
 * The value is what a field holds; viewValue is the text that stands for it.
 */
interface Choice {
  readonly value: string;
  readonly viewValue: string;
}

/** The form of the business's notifications and reminders, by e-mail and by SMS. */
export class NotificationSettings {
  static readonly REMINDER_BEFORE_EVENT_HOURS = 'reminder_before_event_hours';
  static readonly REMINDER_PRIOR_HOURS = 'reminder_prior_hours';
  static readonly REMINDER_NEVER = 'never';

  /** The default hours for SMS: as the server stores them, as a time control shows them, as a save sends them. */
  static readonly DEFAULT_SMS_TIME_RESTRICT_FROM = '08:00:00';
  static readonly DEFAULT_SMS_TIME_RESTRICT_TO = '21:00:00';
  /**
   * The forms of one default belong together: 21:00:00, 21:00 and 09:00 pm are the same time, so a
   * new default hour has to be entered in all three.
   */
  static readonly DEFAULT_SMS_TIME_RESTRICT_FROM_CONTROL = '08:00';
  static readonly DEFAULT_SMS_TIME_RESTRICT_TO_CONTROL = '21:00';
  static readonly DEFAULT_SMS_TIME_RESTRICT_FROM_REQUEST = '08:00 am';
  static readonly DEFAULT_SMS_TIME_RESTRICT_TO_REQUEST = '09:00 pm';
  static readonly RESTRICT_RADIO_DEFAULT = 'default';
  static readonly RESTRICT_RADIO_TIME = 'time';

  static readonly TIME_DAYS: readonly Choice[] = [1, 2, 3, 4, 5, 6, 7].map((days) => toChoice(days, 'day'));
  /**
   * One choice for each hour, with values "0" to "23" and a twelve-hour label. The remainder is 0
   * at midnight and at noon, where || 12 supplies the 12: hour 0 gives "12:00 am", hour 12 gives
   * "12:00 pm" and hour 13 gives "01:00 pm".
   */
  static readonly TIME_HOURS: readonly Choice[] = Array.from({ length: 24 }, (_, hour) => ({
    value: String(hour),
    viewValue: `${String(hour % 12 || 12).padStart(2, '0')}:00 ${hour < 12 ? 'am' : 'pm'}`,
  }));
  /**
   * The steps are uneven, so a stored value such as "5" has no matching choice. Days are counted
   * in hours here: two days is "48".
   */
  static readonly TIME_BEFORE_EVENT_HOUR: readonly Choice[] = [1, 2, 3, 6, 12, 24, 48, 72].map((hours) =>
    toChoice(hours, 'hour'),
  );
  /**
   * Kept apart from TIME_BEFORE_EVENT_HOUR, so a control built from that list alone does not offer
   * it.
   */
  static readonly TIME_BEFORE_EVENT_HOUR_NEVER: Choice = { value: '', viewValue: 'Never' };

  /**
   * A string, because it has to equal the value of a choice; the number 1 would not be strictly
   * equal to "1".
   */
  email_reminder_before_event_hours = '1';
  sms_reminder_before_event_hours = '1';
  /** The `_d` fields are days before, the `_h` fields the hour of that day. */
  email_reminder_prior_hours_d = '1';
  /**
   * "0" is the midnight choice of TIME_HOURS. With "1" in the matching days field, the default
   * reminder falls at 12:00 am on the day before.
   */
  email_reminder_prior_hours_h = '0';
  email_upcoming_payment_reminder_prior_hours_d = '1';
  email_upcoming_payment_reminder_prior_hours_h = '0';
  sms_reminder_prior_hours_d = '1';
  sms_reminder_prior_hours_h = '0';
  sms_upcoming_payment_reminder_prior_hours_d = '1';
  sms_upcoming_payment_reminder_prior_hours_h = '0';
  email_packages_out_expiry_date = '1';
  email_packages_out_to_client_expiry_date = '1';
  sms_packages_out_to_client_expiry_date = '1';
  /**
   * Starts in the control's form, without seconds. Static fields are set when the class is
   * defined, so they are ready before any instance reads them.
   */
  sms_time_restrict_from: string = NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_FROM_CONTROL;
  sms_time_restrict_to: string = NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_TO_CONTROL;

  /** Which staff members are notified. */
  email_when_buying_from_store_trainer_ids: readonly string[] = [];
  /**
   * Each instance gets its own empty array. The type is readonly, so a selection is changed by
   * assigning a new array, not by pushing to this one.
   */
  email_packages_out_trainer_ids: readonly string[] = [];
  email_packages_finished_trainer_ids: readonly string[] = [];
  email_memberships_out_trainer_ids: readonly string[] = [];
  email_memberships_finished_trainer_ids: readonly string[] = [];
  email_book_cancel_pts_notify_trainer_ids: readonly string[] = [];
  email_only_cancel_pts_notify_trainer_ids: readonly string[] = [];
  email_book_cancel_session_pts_notify_trainer_ids: readonly string[] = [];
  email_only_cancel_session_pts_notify_trainer_ids: readonly string[] = [];
  email_pts_waiting_list_notify_trainer_ids: readonly string[] = [];
  email_only_cancel_pts_waiting_list_notify_trainer_ids: readonly string[] = [];
  email_pts_notification_client_inactive_trainer_ids: readonly string[] = [];
  email_pts_notification_failed_reccurring_payment_trainer_ids: readonly string[] = [];
  email_pts_notification_failed_auto_renewed_payment_trainer_ids: readonly string[] = [];

  /**
   * A declare field produces no code, so the key does not exist on a new instance until it is
   * written.
   */
  declare email_allow_radio?: string;
  declare email_upcoming_payment_allow_radio?: string;
  declare sms_allow_radio?: string;
  declare sms_upcoming_payment_allow_radio?: string;
  declare restrict_radio?: string;

  /**
   * These switches can be undefined as well as true or false; a strict comparison with false
   * misses one that was never set.
   */
  declare email_when_buying_from_store?: boolean;
  declare email_packages_out?: boolean;
  declare email_packages_out_expiry_date_checkbox?: boolean;
  declare email_packages_finished?: boolean;
  declare email_memberships_out?: boolean;
  declare email_memberships_finished?: boolean;
  declare email_packages_out_to_client?: boolean;
  declare email_packages_out_to_client_expiry_date_checkbox?: boolean;
  declare email_packages_finished_to_client?: boolean;
  declare email_memberships_out_to_client?: boolean;
  declare email_memberships_finished_to_client?: boolean;
  declare email_book_cancel_pts_notify?: boolean;
  declare email_only_cancel_pts_notify?: boolean;
  declare email_book_cancel_client_notify?: boolean;
  declare email_book_cancel_session_pts_notify?: boolean;
  declare email_only_cancel_session_pts_notify?: boolean;
  declare email_book_cancel_session_client_notify?: boolean;
  declare email_pts_waiting_list_notify?: boolean;
  declare email_only_cancel_pts_waiting_list_notify?: boolean;
  declare email_clients_waiting_list_notify?: boolean;
  declare email_clients_move_from_waiting_list?: boolean;
  declare email_include_clients_email?: boolean;
  declare email_include_clients_number?: boolean;
  declare email_receipt_when_recurring_payment?: boolean;
  declare email_client_stripe_failed_charge?: boolean;
  declare email_pts_notification_client_inactive?: boolean;
  declare email_pts_notification_failed_reccurring_payment?: boolean;
  declare email_pts_notification_failed_auto_renewed_payment?: boolean;
  declare email_trainer_when_records_workout?: boolean;
  declare sms_notify_waiting_list_come_off?: boolean;
  declare sms_packages_out_to_client?: boolean;
  declare sms_packages_out_to_client_expiry_date_checkbox?: boolean;
  declare sms_packages_finished_to_client?: boolean;
  declare sms_memberships_out_to_client?: boolean;
  declare sms_memberships_finished_to_client?: boolean;
  declare sms_client_stripe_failed_charge?: boolean;

  /** Sent back unchanged. */
  declare email_packages_out_value?: unknown;
  declare email_memberships_out_value?: unknown;
  declare email_packages_out_to_client_value?: unknown;
  declare email_memberships_out_to_client_value?: unknown;
  declare email_pts_notification_client_inactive_days?: unknown;
  declare email_pts_notification_client_signup?: unknown;
  declare email_pts_notification_client_card_expiring?: unknown;
  declare email_clients_use_owner_name_as_sender?: unknown;
  declare sms_packages_out_to_client_value?: unknown;
  declare sms_memberships_out_to_client_value?: unknown;

  /**
   * No converters are passed to take here, unlike in Setting, so the record should already hold
   * values of the declared types.
   */
  constructor(record?: object | null) {
    take(this, record);
  }
}

/**
 * A function declaration is hoisted, which lets the static lists above call it while the class is
 * being defined; a const arrow function in this place would not be initialised yet. For 3 and
 * "day" the value is "3" and the label is what counted returns for them.
 */
function toChoice(count: number, unit: string): Choice {
  return { value: String(count), viewValue: counted(count, unit) };
}
