import type { Flag, NewTable, Row } from './table';

export interface EventCategoryRecord extends Row {
  name: string;
  is_class: Flag;
  color: string;
  color_text: string;
}

export interface LocationRecord extends Row {
  name: string;
}

/** A room, or anything else that events take in turns. */
export interface RoomRecord extends Row {
  name: string;
}

export const PAY_RATES = [
  'trainer_class_rate',
  'trainer_class_rate_mode',
  'trainer_class_calculation_mode',
  'trainer_assistant_class_rate',
  'trainer_assistant_class_rate_mode',
  'trainer_assistant_class_calculation_mode',
  'trainer_session_rate',
  'trainer_session_rate_mode',
  'trainer_session_calculation_mode',
] as const;

/** What the staff earn with one event in place of their usual rates. */
export type PayRates = Record<(typeof PAY_RATES)[number], string>;

/** How clients may pay for a booking of their own; "none", "Default" and "" leave it to the business's rule. */
export interface BookingRule {
  restrict_booking_opts: string;
  restrict_booking_package_ids: readonly string[];
  restrict_booking_membership_ids: readonly string[];
}

interface TemplateRecord extends Row, PayRates, BookingRule {
  name: string;
  /** Seconds. */
  duration: number;
  category_id: string;
  location_id: string;
  payment_category_id: string;
  shared_room_event_id: string;
  enable_booking: Flag;
  order: number;
}

export interface ClassTemplateRecord extends TemplateRecord {
  description: string;
  rate: string;
  /** -1 without a limit. */
  max_number: number;
  cancellation_policy: number;
  cancellation_policy_type: PolicyUnit;
}

export interface SessionTemplateRecord extends TemplateRecord {
  cost: string;
  use_package_membership: Flag;
  /** Who gives it; nobody named means everybody. */
  trainer_ids: readonly string[];
}

export type PolicyUnit = 'minutes' | 'hours' | 'days' | '';

export interface EventRecord extends Row, PayRates, BookingRule {
  is_class: Flag;
  date: string;
  /** Seconds. */
  duration: number;
  /** The name of a class, the text of a session. */
  description: string;
  big_description: string;
  trainer_id: string;
  category_id: string;
  location_id: string;
  shared_room_event_id: string;
  class_type_id: string;
  session_type_id: string;
  /** What one client pays: `class_rate` for a class, `cost` for a session. */
  class_rate: string;
  cost: string;
  /** -1 without a limit. Late cancellations keep their place in it and add one. */
  class_max_number: number;
  class_cancellation_policy: number;
  class_cancellation_policy_type: PolicyUnit;
  class_enable_booking: Flag;
  /** Clients whom the trainer adds pay with what they hold. */
  use_subscription: Flag;
  notify_clients: Flag;
  notify_clients_sms: Flag;
  cancelled: Flag;
  cancellation_reason: string;
  show_canceled_in_dashboard: Flag;
  reconcile_status: '1' | '2';
  workout_plan: string;
  notes: string;
  reconcile_private_notes: string;
  /** "" for an event that stands alone. */
  series_id: string;
}

/** The rule that its events were made by. Each of them is an event of its own. */
export interface SeriesRecord extends Row {
  repeat_type: 'daily' | 'weekly' | 'monthly' | 'yearly';
  frequency: number;
  /** Weekdays joined by ",", or the day of the month. */
  repeat_on: string;
  /** The last day, "" for an endless series. */
  repeat_end: string;
}

export type PaidBy = 'payment' | 'incredit' | 'package' | 'membership' | '';

/** A client's place on an event. What it costs stands in the charges, what was paid in the payments for it. */
export interface EventClientRecord extends Row {
  event_id: string;
  client_id: string;
  booked_by_client: Flag;
  paid_by: PaidBy;
  client_package_id: string;
  client_membership_id: string;
  is_reconciled: Flag;
  attendance: string;
  checkin_attendance: 'attended' | 'cancelled' | '';
  /** When the client was mailed about the booking. */
  client_sent_book_email: string;
  is_cancellation_pending_exist: Flag;
  cancelled_outside_allowed_time_date: string;
  /** Taken off the event, but what it cost was kept. */
  has_left: Flag;
}

export interface WaitingRecord extends Row {
  event_id: string;
  client_id: string;
  position: number;
  /** A place was free, and nothing paid for it. */
  failed: Flag;
}

export interface SessionRequestRecord extends Row {
  client_id: string;
  trainer_id: string;
  session_type_id: string;
  location_id: string;
  date: string;
  /** Minutes. */
  duration: number;
  description: string;
  /** "" until it is answered: 1 approved, 2 by the client, 3 another time suggested, 4 declined, 5 by the client. */
  status: '' | '1' | '2' | '3' | '4' | '5';
  /** The one that told the trainer, who answers it. */
  message_id: string;
}

/** A stretch of time in which a trainer is available, or is not: on one day, on the days of a rule, or in a range. */
export interface WindowRecord extends Row {
  /** Whose time it is, and who entered it. */
  slot_trainer_id: string;
  trainer_id: string;
  type: 'avail' | 'blocked';
  wholeday: Flag;
  /** "HH:mm". */
  time_from: string;
  time_to: string;
  block_description: string;
  /** A period id, "range", or "" for a single day. */
  repeat: string;
  frequency: number;
  /** "1" Monday to "7" Sunday. */
  weekdays: readonly string[];
  first_day: string;
  /** "" without an end. */
  last_day: string;
  /** Days of the rule that were changed or removed on their own. */
  except: readonly string[];
}

export interface EventWorkoutRecord extends Row {
  event_id: string;
  workout_id: string;
}

export const calendarTables = (table: NewTable) => ({
  event_categories: table<EventCategoryRecord>(),
  locations: table<LocationRecord>(),
  rooms: table<RoomRecord>(),
  class_templates: table<ClassTemplateRecord>(),
  session_templates: table<SessionTemplateRecord>(),
  events: table<EventRecord>(),
  series: table<SeriesRecord>(),
  event_clients: table<EventClientRecord>(),
  waiting_list: table<WaitingRecord>(),
  session_requests: table<SessionRequestRecord>(),
  windows: table<WindowRecord>(),
  event_workouts: table<EventWorkoutRecord>(),
});

export const noPayRates = (): PayRates => Object.fromEntries(PAY_RATES.map((name) => [name, ''])) as PayRates;
export const noBookingRule = (): BookingRule => ({
  restrict_booking_opts: 'none',
  restrict_booking_package_ids: [],
  restrict_booking_membership_ids: [],
});

export const newEvent = (): Omit<EventRecord, keyof Row | 'date' | 'duration' | 'is_class'> => ({
  ...noPayRates(),
  ...noBookingRule(),
  description: '',
  big_description: '',
  trainer_id: '',
  category_id: '',
  location_id: '',
  shared_room_event_id: '',
  class_type_id: '',
  session_type_id: '',
  class_rate: '0.00',
  cost: '0.00',
  class_max_number: -1,
  class_cancellation_policy: 0,
  class_cancellation_policy_type: 'hours',
  class_enable_booking: 1,
  use_subscription: 0,
  notify_clients: 0,
  notify_clients_sms: 0,
  cancelled: 0,
  cancellation_reason: '',
  show_canceled_in_dashboard: 0,
  reconcile_status: '1',
  workout_plan: '',
  notes: '',
  reconcile_private_notes: '',
  series_id: '',
});

export const newBooking = (): Omit<EventClientRecord, keyof Row | 'event_id' | 'client_id'> => ({
  booked_by_client: 0,
  paid_by: '',
  client_package_id: '',
  client_membership_id: '',
  is_reconciled: 0,
  attendance: '',
  checkin_attendance: '',
  client_sent_book_email: '',
  is_cancellation_pending_exist: 0,
  cancelled_outside_allowed_time_date: '',
  has_left: 0,
});
