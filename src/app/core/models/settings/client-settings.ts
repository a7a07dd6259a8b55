/*
 * Converts the server's answer about the client area into typed switches, numbers and texts. The
 * record first goes through `withFlags`, then `take` stores it, using the constructor's map to
 * turn the listed fields into booleans or decimals. Fields that are declared but not in the map
 * get no converter of their own. The daily class limit has a separate function, `toLimit`, because
 * it must keep "no limit" apart from a number.
 */
import { StorageKeys } from '../../base/storage-keys';
import { Flag, take, withFlags } from '../record';

/** What the business lets its clients see and do. Before the first answer every switch is unset, which reads as off. */
export class ClientSettings {
  static readonly CLIENT_SETTINGS_CODE = 'client_check_settings';
  static readonly CLIENT_SETTINGS_REFRESH = StorageKeys.TIME_REFRESH_5MINS;

  static readonly BOOKING_OPTIONAL_PAYMENT = 'optional_payment';
  static readonly BOOKING_FORCE_PAYMENT = 'force_payments';
  static readonly BOOKING_FORCE_CREDITS = 'force_credits';
  static readonly BOOKING_IMMEDIATELY = 'immediately';
  static readonly BOOKING_NO_PAYMENT_FREE = 'no_payment_free';

  /**
   * A boolean switch needs two entries: its declaration here and a 'flag' in the constructor's
   * map, since a declaration converts nothing at run time. Unset is falsy whichever way a switch
   * is worded: `hide_store` then reads as not hidden, `enable_session_booking` as not enabled.
   */
  declare allow_clients_book_without_approval: boolean;
  declare allow_clients_cancel_without_approval: boolean;
  declare allow_clients_choose_location: boolean;
  declare clients_reactivate: boolean;
  declare hide_schedule_rate: boolean;
  declare hide_session_cost: boolean;
  declare allow_clients_book_only_my_session_templates: boolean;
  declare enable_session_booking: boolean;
  declare enable_class_booking: boolean;
  declare mywebsite_show_clients_store: boolean;
  declare disable_session_request: boolean;
  declare hide_online_store_purchases: boolean;
  declare use_client_default_session_cost: boolean;
  declare display_class_left_spaces: boolean;
  declare show_following_text_on_book_footer: boolean;
  declare hide_sessions: boolean;
  declare hide_classes: boolean;
  declare hide_calendar: boolean;
  declare hide_store: boolean;
  declare hide_charges_payments: boolean;
  declare hide_package_membership_cards: boolean;
  declare is_custom_qrcode_enabled: boolean;

  /**
   * Converted as decimals, not whole numbers, so that a rate such as 12.5 keeps its fraction.
   */
  declare restrict_sessions_booking_before_hours: number;
  declare session_default_minutes: number;
  declare hourly_session_rate: number;
  /** Hours before the start of a session. */
  declare session_cancellation_policy: number;
  /** The most classes per day; null, false or missing means no limit. */
  declare restrict_class_bookings_per_day?: number | false | null;

  /**
   * Typed `Flag` rather than boolean because the constructor's map does not list them; they keep
   * the form that `withFlags` and `take` give them.
   */
  declare hide_workout: Flag;
  declare hide_nutrition: Flag;
  declare hide_assessments: Flag;
  declare hide_payments: Flag;
  declare hide_shared: Flag;
  declare hide_queue_info: Flag;
  declare quests_enabled: Flag;
  declare allow_editing_clients_assessments: Flag;
  declare enable_cancel_within_cancellation_period: Flag;
  declare fixed_cost_by_session: Flag;
  declare kiosk_enabled: Flag;
  declare onsite_check_in: Flag;
  /** "paypal" or empty. */
  declare clientpay_onceoff_allowed: string;
  /** HTML. */
  declare custom_book_class_text: string;
  declare default_location_id: string;
  declare signup_session_pay_options: string;
  declare signup_class_pay_options: string;

  constructor(record?: object | null) {
    // `withFlags` is called only when there is a record; null and undefined go straight to `take`,
    // and the settings stay unset.
    take<ClientSettings>(this, record && withFlags(record), {
      allow_clients_book_without_approval: 'flag',
      allow_clients_cancel_without_approval: 'flag',
      allow_clients_choose_location: 'flag',
      clients_reactivate: 'flag',
      hide_schedule_rate: 'flag',
      hide_session_cost: 'flag',
      allow_clients_book_only_my_session_templates: 'flag',
      enable_session_booking: 'flag',
      enable_class_booking: 'flag',
      mywebsite_show_clients_store: 'flag',
      disable_session_request: 'flag',
      hide_online_store_purchases: 'flag',
      use_client_default_session_cost: 'flag',
      display_class_left_spaces: 'flag',
      show_following_text_on_book_footer: 'flag',
      hide_sessions: 'flag',
      hide_classes: 'flag',
      hide_calendar: 'flag',
      hide_store: 'flag',
      hide_charges_payments: 'flag',
      hide_package_membership_cards: 'flag',
      is_custom_qrcode_enabled: 'flag',
      restrict_sessions_booking_before_hours: 'decimal',
      session_default_minutes: 'decimal',
      hourly_session_rate: 'decimal',
      session_cancellation_policy: 'decimal',
      restrict_class_bookings_per_day: toLimit,
    });
  }

  // No screen uses what follows.

  static readonly BOOKING_FORCE_PAYMENT_OR_INCREDIT = 'force_payments_or_incredit';
  static readonly BOOKING_FORCE_CREDITS_FREE = 'force_credits_free_before_start';
  static readonly BOOKING_PACKACE_MEMBERSHIP = 'package_membership';
}

/**
 * Numbers and numeric texts lose their fraction: "3" gives 3 and 2.9 gives 2. Other values, such
 * as null, false or an empty text, are returned unchanged; the cast does not convert them. A "0"
 * becomes the number 0, which is a limit, so readers must not use truthiness to test whether a
 * limit exists.
 */
function toLimit(limit: unknown): number | false | null {
  // The `trim` check is needed because `+''` and `+' '` are 0 in JavaScript: without it, a blank
  // setting would turn into a limit of no classes at all.
  const isNumber = typeof limit === 'number' || (typeof limit === 'string' && limit.trim() !== '' && !isNaN(+limit));
  return isNumber ? Math.trunc(+limit) : (limit as false | null);
}
