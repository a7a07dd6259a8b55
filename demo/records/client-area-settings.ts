/** What clients see and may do, in the shape in which it travels. */
export type ClientAreaSettings = ReturnType<typeof clientAreaSettings>;

export type BookingPayOption =
  | 'optional_payment'
  | 'force_payments'
  | 'force_payments_or_incredit'
  | 'force_credits'
  | 'force_credits_free_before_start'
  | 'immediately'
  | 'payment_only'
  | 'package_membership'
  | 'disallow_bookings';

export const clientAreaSettings = () => ({
  disabled: false,
  siteurl: '',
  website_custom_url: '',

  enable_session_booking: true,
  enable_class_booking: true,
  mywebsite_show_clients_store: true,

  hide_homepage_session_booking: false,
  hide_homepage_class_booking: false,
  hide_homepage_store: false,

  hide_calendar: false,
  hide_sessions: false,
  hide_classes: false,
  hide_workout: false,
  hide_nutrition: false,
  hide_assessments: false,
  hide_payments: false,
  hide_charges_payments: false,
  hide_package_membership_cards: false,
  hide_shared: false,
  hide_store: false,

  redirect_after_signup: 'Dashboard',
  redirect_after_login: 'Dashboard',
  disallow_clients_signup: false,
  clients_reactivate: false,

  signup_class_pay_options: 'optional_payment' as BookingPayOption,
  display_class_left_spaces: true,
  disable_waiting_list: false,
  disallow_clients_join_to_waiting_list_without_credits: false,
  hide_queue_info: false,
  book_multiple_classes: true,
  enable_cancel_within_cancellation_period: true,
  custom_book_class_text: '',
  hide_schedule_rate: false,
  restrict_booking_before_hours: '',
  restrict_booking_before_hours_period: '1',
  restrict_clients_booking_period_count: '1',
  restrict_clients_booking_period: '',
  restrict_class_bookings_per_day: null as number | null,

  allow_clients_book_without_approval: true,
  signup_session_pay_options: 'optional_payment' as BookingPayOption,
  allow_clients_cancel_without_approval: true,
  disable_session_request: false,
  session_cancellation_policy: '24',
  allow_clients_book_only_my_session_templates: false,
  use_client_default_session_cost: false,
  hourly_session_rate: '60.00',
  session_default_minutes: '60',
  default_category_id: '',
  default_location_id: '',
  allow_clients_choose_location: true,
  client_allow_blocked_requests: false,
  client_allow_blocked_requests_max_count: '',
  has_two_payment_method: false,
  clientpay_onceoff_allowed: '' as 'paypal' | '',
  timeslots_increment: '30',
  restrict_sessions_booking_before_hours: '',
  restrict_clients_sessions_booking_period_count: '1',
  restrict_clients_sessions_booking_period: '',
  hide_session_cost: false,

  hide_online_store_purchases: false,
  membership_enforce_start_date: '',
  membership_enforce_fixed_start_date: '',
  membership_enforce_day_of_month: '',
  membership_enforce_day_of_week: '',
  membership_enforce_fixed_start_date_custom: '',
  disallow_clients_custom_pay: false,
  allow_editing_clients_assessments: true,
  client_area_homepage_text: '',
  disallow_clients_adding_family_members: false,
  restrict_edit_my_profile: false,
  restrict_edit_personal_info: false,
  restrict_edit_pay_method: false,
  make_payment_and_charge_notes_mandatory: false,

  client_self_signup_send_email: true,
  send_receipt_after_online_payments: true,
  client_submits_session_request: 'trainer' as 'trainer' | 'owner' | 'both',

  terms_conditions_options: null as string | null,
  terms_conditions_message: '',

  quests_enabled: true,
  force_client_fill_questions: false,
  show_calendar_on_homepage: true,
  hide_class_schedule: false,
  need_add_communication_preferences: false,
});

const REDIRECTS = ['Bookings', 'Finances', 'Assessments', 'Training', 'Store', 'Shared', 'Dashboard'];

const PAY_OPTIONS = {
  optional_payment: 'Payment is optional',
  force_payments: 'Payment, package or membership required',
  force_payments_or_incredit: 'Payment or in-credit required',
  force_credits: 'Package or membership credits required',
  force_credits_free_before_start: 'Credits required, free before the first one starts',
  immediately: 'Book at once, without payment',
  payment_only: 'Payment only',
  package_membership: 'Package or membership only',
} satisfies Partial<Record<BookingPayOption, string>>;

const weekday = (title: string) => ({ title, is_hide: 1 });

/** The choices that travel with the settings. */
export const CLIENT_AREA_CHOICES = {
  redirects_array: REDIRECTS.map((word) => ({ [word]: word })),
  signup_class_pay_options_array: { ...PAY_OPTIONS, disallow_bookings: 'Clients cannot book' },
  signup_session_pay_options_array: PAY_OPTIONS,
  client_submits_session_request_array: {
    trainer: 'The assigned trainer',
    owner: 'The account owner',
    both: 'The assigned trainer and the account owner',
  },
  membership_enforce_start_date_array: {
    any_date: { title: 'Any date' },
    sameday: { title: 'The day of purchase' },
    nextday: { title: 'The day after the purchase' },
    next_business_day: { title: 'The next business day' },
    day_of_week: { title: 'A day of the week' },
    day_of_month: { title: 'A day of the month' },
    specific_date: { title: 'A specific date' },
    sun: weekday('Sunday'),
    mon: weekday('Monday'),
    tue: weekday('Tuesday'),
    wed: weekday('Wednesday'),
    thu: weekday('Thursday'),
    fri: weekday('Friday'),
    sat: weekday('Saturday'),
  },
};
