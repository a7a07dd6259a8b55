/*
 * Turns the server's loosely typed record of a session or class into one object that screens can
 * read, and keeps the action names and tab keys that go with events. The constructor passes the
 * record to `take` with a table that names a conversion for a field or gives a function for it.
 * The nested parts go through `orNone`, and the booked clients through `toEventClients`, which
 * builds on it. Conversion happens once, at construction, so values assigned later must already
 * have the declared type.
 */
import { Flag, take, withFlags } from '../record';
import { toDecimal } from '../value-parsers';

/** One client booked on an event. In client mode, other people's entries hold only `client_id`. */
export interface EventClient {
  readonly client_id: string;
  /**
   * Written by `toEventClients` on each entry, so the key is there even when the entry came with
   * nothing but `client_id`.
   */
  readonly charged: number;
  readonly event_client_id?: string;
  readonly event_id?: string;
  /**
   * Missing on the reduced entries of client mode, so check for it before reading a name or photo.
   */
  readonly client_info?: {
    readonly first: string;
    readonly last: string;
    readonly full_name?: string;
    readonly photo_filename_webpath?: string;
  };
  readonly booked_by_client?: Flag;
  /**
   * May be missing or empty, and both are falsy: one truth test covers the two cases.
   */
  readonly paid_by?: 'payment' | 'incredit' | 'package' | 'membership' | '';
  readonly client_package_id?: string;
  readonly client_package_name?: string;
  readonly membership_owing_id?: string;
  readonly client_membership_name?: string;
  readonly is_reconciled?: Flag;
  readonly attendance?: string;
  readonly checkin_attendance?: 'attended' | 'cancelled' | '';
  /** When the client was mailed about the booking. */
  readonly client_sent_book_email?: string;
  readonly is_cancellation_pending_exist?: Flag;
  readonly cancelled_outside_allowed_time_date?: string | Flag;
}

/** A one-to-one session or a group class, as calendar, dashboard and bookings list it. */
export class Event {
  /**
   * The texts of the action constants are an agreement with the server: a constant can be renamed
   * here alone, but its text can't be changed here alone.
   */
  static readonly CODE = 'event';
  static readonly UPCOMING_REQUEST = 'dashboard_events_upcoming';
  static readonly CLIENT_BOOKING_REQUEST = 'clients_dashboard_events_upcoming';
  static readonly CLIENT_AVAILABLE_CLASSES_REQUEST = 'client_dashboard_classes_available';
  static readonly PAST_REQUEST = 'dashboard_events_past';
  static readonly CLIENT_PAST_REQUEST = 'client_dashboard_events';
  static readonly ROSTER_BLOCKS_INTERACTION_REQUEST = 'roster_blocks_interaction';
  static readonly EVENT_ROOMS = 'event_rooms';
  static readonly CANCEL_REQUEST = 'event_cancel';
  static readonly DELETE_RECURRING_REQUEST = 'delete_event_and_future_classes';
  static readonly CLIENTS_REQUEST = 'clients_event';
  static readonly CLIENTS_ATTENDANCE_REQUEST = 'get_event_clients_attendance';
  static readonly GET_BOOKING_RESTRICTIONS_REQUEST = 'booking_restrictions_data';
  static readonly GET_EVENT_SMS_BALANCE_REQUEST = 'event_sms_balance';
  static readonly GET_SERIE_CHECK_CLIENTS = 'serie_check_clients';
  static readonly REVERSE_EVENT_CLIENT_CREDIT = 'reverse_event_client_credit';
  static readonly GET_DOUBLE_EVENT = 'check_double';
  static readonly SET_ROOM = 'event_room';
  /** The same action, to delete. */
  static readonly ROOM = 'event_room';
  static readonly GET_EVENT_BOOKED_CLIENTS = 'event_booked_clients';
  static readonly SET_EVENT_BOOKED_CLIENTS = 'event_cancel_booking_clients';
  static readonly GET_SPECIFY_SERVICE_REQUEST = 'specify_service_to_deduct';
  static readonly SET_SPECIFY_SERVICE_REQUEST = 'save_subs';
  static readonly GET_WORKOUT_REQUEST = 'event_workouts';
  static readonly GET_WAITING_LIST_REQUEST = 'clients_for_waiting_list';
  static readonly GET_WAITING_LIST_FAILED_REQUEST = 'clients_for_waiting_list_failed';
  static readonly MANAGE_WAITING_LIST_REQUEST = 'manage_waiting_list';
  static readonly DELETE_WAITING_LIST_FAILED_REQUEST = 'remove_from_waiting_list_failed';
  static readonly GET_CHECKIN_REQUEST = 'clients_for_event_checkin';
  static readonly SET_CHECKIN_REQUEST = 'checkin_event_clients';
  static readonly GET_SUMMARY_REQUEST = 'summary';
  static readonly GET_CLIENT_SUMMARY_REQUEST = 'client_summary_total';
  static readonly GET_DASHBOARD_CHART_REQUEST = 'dashboard_charts';
  static readonly GET_STORE_SUMMARY_REQUEST = 'client_get_store_summary';
  static readonly GET_REMINDERS_REQUEST = 'reminders';
  static readonly REMINDER_REQUEST = 'reminder';
  static readonly GET_EXISTS_RELATED_REQUEST = 'invoice_exists_related';
  static readonly GET_RECONCILE_DATA_REQUEST = 'reconcile_event_data';
  static readonly GET_UNRECONCILE_INFO_REQUEST = 'unreconcile_info';
  static readonly UNRECONCILE_CLIENT_REQUEST = 'unreconcile_event_client';
  static readonly RECONCILE_CLIENT_REQUEST = 'reconcile_event_client';
  static readonly GET_RECONCILE_FINISH_DATA_REQUEST = 'reconcile_finish_event_data';
  static readonly SET_RECONCILED_NOTES_REQUEST = 'reconciled_notes';
  static readonly FINISH_RECONCILE_REQUEST = 'finish_event_reconcile';
  static readonly UNRECONCILE_REQUEST = 'unreconcile_event';
  static readonly GET_TIME_SLOTS_BOOKING_REQUEST = 'get_slots_for_booking';
  static readonly GET_BOOKING_PERMISSION_REQUEST = 'get_booking_permissions';
  static readonly GET_RECURRING_BOOKING_PERMISSIONS_REQUEST = 'get_recurring_booking_permissions';
  static readonly REQUEST_SESSION_BOOKING_REQUEST = 'client_session_request';
  static readonly BOOK_SESSION_REQUEST = 'client_book_session';
  static readonly BOOK_CLASS_REQUEST = 'client_do_class_booking';
  static readonly BOOK_MULTI_CLASSES_REQUEST = 'multi_booking_pay';
  static readonly CANCEL_BOOKED_SESSION_REQUEST = 'client_cancel_booked_session';
  static readonly CANCELLATION_REQUEST = 'cancellation_request';
  static readonly GET_CANCELLATION_BOOKED_CLASS_REQUEST = 'client_booking_cancellation_data';
  static readonly CANCEL_BOOKED_CLASS_REQUEST = 'client_cancel_class_booking';
  static readonly JOIN_WAITING_LIST_REQUEST = 'client_join_waiting_list';
  static readonly LEAVE_WAITING_LIST_REQUEST = 'client_leave_waiting_list';
  static readonly RESTORE_AFTER_CANCELLATION = 'restore_booking_after_cancellation';
  static readonly GET_SESSION_REQUESTS = 'sessions_requests';

  /**
   * Keys of dashboard tabs. 'summary' and 'reminders' also occur above as action names, but the
   * two sets are independent, so don't replace one constant with the other.
   */
  static readonly DASBOARD_UPCOMING_TAB = 'upcoming';
  static readonly DASBOARD_PAST_TAB = 'past';
  static readonly DASBOARD_SUMMARY_TAB = 'summary';
  static readonly DASBOARD_REMINDERS_TAB = 'reminders';

  static readonly FORM_DETAILS_TAB = 'detail';
  static readonly FORM_NOTES_TAB = 'notes';
  static readonly FORM_WORKOUT_TAB = 'workout';
  static readonly FORM_WAITING_LIST_TAB = 'waiting_list';

  static readonly UNLIMITED_TITLE = 'unlimited';
  /**
   * Templates use the same -1 in `max_number`. Test for it before any arithmetic: -1 less 5 booked
   * clients would give -6 places.
   */
  static readonly UNLIMITED_VALUE = -1;

  /** The server sends this status as a text or as a number. */
  static readonly RECONCILE_STATUS = '2';

  /** Units of a class's cancellation policy. */
  static readonly CANCEL_POLICY_TYPES: readonly { key: string; label: string; singularLabel: string }[] = [
    { key: 'minutes', label: 'minute(s)', singularLabel: 'minute' },
    { key: 'hours', label: 'hour(s)', singularLabel: 'hour' },
    { key: 'days', label: 'day(s)', singularLabel: 'day' },
  ];

  /**
   * The fields marked `declare` get no initial value, so on an event built without a record they
   * are undefined in spite of their types. A declaration converts nothing either: a field that
   * needs conversion also needs an entry in the constructor's table.
   */
  declare id: string;
  declare is_class: boolean;
  /** The start, "yyyy-MM-dd HH:mm:ss" in the business's local time. */
  declare date: string;
  /** Seconds. */
  declare duration: number;
  declare description: string;
  declare big_description: string;
  declare trainer_id: string;
  declare category_id: string;
  declare location_id: string;
  declare shared_room_event_id: string;
  declare class_type_id: string;
  declare session_type_id: string;
  declare session_template_name: string;
  declare class_rate: number;
  declare cost: number;
  declare class_max_number: number;
  /**
   * Has a meaning only together with the unit in the next field, one of the keys in
   * `CANCEL_POLICY_TYPES`: 24 with 'hours' is as long as 1 with 'days'. Change or copy both
   * together.
   */
  declare class_cancellation_policy: number;
  declare class_cancellation_policy_type: string;
  declare class_enable_booking: Flag;
  declare restrict_booking_opts: string;
  declare restrict_booking_package_ids: readonly string[];
  declare restrict_booking_membership_ids: readonly string[];
  declare use_subscription: boolean;
  declare notify_clients: boolean;
  declare notify_clients_sms: boolean;
  /** Optional: the SMS credits left, and the error message when there are none. */
  declare smsBalance?: number;
  declare smsBalanceError?: string;
  declare cancelled: boolean;
  declare cancellation_reason: string;
  declare show_canceled_in_dashboard: Flag;
  /**
   * The constructor's table has no conversion for it. A strict comparison of the number 2 with
   * `RECONCILE_STATUS` is false, so turn the value into text first.
   */
  declare reconcile_status: string | number;
  declare workout_plan: string;
  declare notes: string;
  declare reconcile_private_notes: string;

  /**
   * The trainer rates have no entry in the constructor's table, unlike `class_rate` and `cost`,
   * and may be text. Convert before adding: "10" + 5 gives "105".
   */
  declare trainer_class_rate: string | number;
  declare trainer_class_rate_mode: string;
  declare trainer_class_calculation_mode: string;
  declare trainer_assistant_class_rate: string | number;
  declare trainer_assistant_class_rate_mode: string;
  declare trainer_assistant_class_calculation_mode: string;
  declare trainer_session_rate: string | number;
  declare trainer_session_rate_mode: string;
  declare trainer_session_calculation_mode: string;

  /** Empty for a non-recurring event. */
  declare repeat_type: string;
  declare repeat_type_value: string;
  declare repeat_on: string;
  /**
   * Its shape is left open and nothing converts it here, so code that reads it must check what it
   * got.
   */
  declare repeat_days: unknown;
  declare repeat_end: string;
  declare repeat_unlimited: Flag;
  declare frequency: number;

  /**
   * Separate from `event_clients`, which is the converted list of bookings; this one has no
   * conversion and no known shape.
   */
  declare clients_list: unknown;
  declare disabled_edition: boolean;
  declare reconcile_only_allowed: boolean;
  declare prevent_editing_past_reconciled_bookings: Flag;
  declare calendar_hide_prices: Flag;
  declare in_waiting_list_count: number;
  declare count_cancelled_outside_allowed_time: number;

  declare is_booked: Flag;
  declare is_disallowed_to_took: Flag;
  declare message_disallowed_to_took: string;
  declare is_cancellation_pending_exist: Flag;
  /**
   * Can be a text or a mere flag, so check the type before treating it as a date.
   */
  declare cancelled_outside_allowed_time_date: string | Flag;
  declare client_position_in_waiting_list: number;

  /**
   * These three have real defaults, set before the constructor's body runs, so `take` can still
   * replace them. Without a record they can be read without a null check.
   */
  event_clients: readonly EventClient[] = [];
  /**
   * No places left (0) and no number sent (undefined) are both falsy; compare with undefined where
   * the difference matters.
   */
  event_settings: { readonly class_left_spaces?: number; readonly display_class_left_spaces?: Flag } = {};
  /**
   * `in` may be an empty text in place of an object, so test it before reading its `id`.
   */
  client_waiting_list: { readonly in?: { readonly id: string } | ''; readonly allowed?: Flag } = {};

  /**
   * Runs as the parent constructor of subclasses. A subclass field with an initial value is set
   * after this has finished and would overwrite what came from the record; such fields need
   * `declare`.
   */
  constructor(record?: object | null) {
    // In this table 'flag' goes with fields declared boolean, and the ones declared `Flag` use
    // 'set'. The type argument ties the table to the fields of `Event`.
    take<Event>(this, record, {
      is_class: 'flag',
      cancelled: 'flag',
      disabled_edition: 'flag',
      reconcile_only_allowed: 'flag',
      use_subscription: 'flag',
      notify_clients: 'flag',
      notify_clients_sms: 'flag',
      class_enable_booking: 'set',
      show_canceled_in_dashboard: 'set',
      repeat_unlimited: 'set',
      prevent_editing_past_reconciled_bookings: 'set',
      calendar_hide_prices: 'set',
      is_booked: 'set',
      is_disallowed_to_took: 'set',
      is_cancellation_pending_exist: 'set',
      cancelled_outside_allowed_time_date: 'set',
      shared_room_event_id: 'set',
      restrict_booking_package_ids: 'ids',
      restrict_booking_membership_ids: 'ids',
      description: 'text',
      big_description: 'text',
      notes: 'text',
      class_max_number: 'int',
      duration: 'int',
      in_waiting_list_count: 'int',
      frequency: 'int',
      class_cancellation_policy: 'int',
      class_rate: 'decimal',
      cost: 'decimal',
      event_clients: toEventClients,
      event_settings: orNone,
      client_waiting_list: orNone,
    });
  }

  // No screen uses what follows.

  static readonly DASHBOARD_MY_BOOKING_TAB = 'my-booking';
  static readonly DASHBOARD_AVAILABLE_CLASSES_TAB = 'available-classes';
  static readonly UNRECONCILE_STATUS = '1';
}

/**
 * The second test is needed because `typeof null` is 'object' too. Null, false and "" all give an
 * empty object, while an array passes as an object, so an empty list from the server is accepted
 * as well.
 */
const orNone = (value: unknown): object => (typeof value === 'object' && value ? withFlags(value) : {});

/**
 * Accepts a list or a map of entries, since `Object.values` reads both; null gives an empty list.
 * In a map, whole-number keys come in ascending order whatever order was sent: { "23": b, "17": a
 * } gives a, then b.
 */
function toEventClients(clients: unknown): readonly EventClient[] {
  const entries = Object.values(orNone(clients)) as EventClient[];
  // `charged` is written last and so replaces what `withFlags` left there: an amount must end as a
  // number, not as a flag. Each entry has to be an object, as its `charged` is read without a
  // check.
  return entries.map((client) => Object.assign(withFlags(client), { charged: toDecimal(client.charged) }));
}
