import { isTrue, toBit } from '../../format/checks';
import { ClientFormOptions } from '../forms/client-forms';
import { parseQuestsBuilderData } from '../forms/form-question';
import { Raw } from '../record';

const FLAGS = [
  'disabled',
  'enable_session_booking',
  'enable_class_booking',
  'mywebsite_show_clients_store',
  'hide_homepage_session_booking',
  'hide_homepage_class_booking',
  'hide_homepage_store',
  'hide_calendar',
  'hide_sessions',
  'hide_classes',
  'hide_workout',
  'hide_nutrition',
  'hide_assessments',
  'hide_payments',
  'hide_charges_payments',
  'hide_package_membership_cards',
  'hide_shared',
  'hide_store',
  'disallow_clients_signup',
  'clients_reactivate',
  'display_class_left_spaces',
  'disable_waiting_list',
  'disallow_clients_join_to_waiting_list_without_credits',
  'hide_queue_info',
  'book_multiple_classes',
  'enable_cancel_within_cancellation_period',
  'hide_schedule_rate',
  'allow_clients_book_without_approval',
  'allow_clients_cancel_without_approval',
  'disable_session_request',
  'allow_clients_book_only_my_session_templates',
  'use_client_default_session_cost',
  'allow_clients_choose_location',
  'client_allow_blocked_requests',
  'has_two_payment_method',
  'hide_session_cost',
  'hide_online_store_purchases',
  'disallow_clients_custom_pay',
  'allow_editing_clients_assessments',
  'disallow_clients_adding_family_members',
  'restrict_edit_my_profile',
  'restrict_edit_personal_info',
  'restrict_edit_pay_method',
  'make_payment_and_charge_notes_mandatory',
  'client_self_signup_send_email',
  'send_receipt_after_online_payments',
  'quests_enabled',
  'force_client_fill_questions',
  'show_calendar_on_homepage',
  'hide_class_schedule',
] as const;

/** Numbers come as texts or as numbers. */
type Amount = string | number | null;
/** Labels by their keys. */
export type Choices = Readonly<Record<string, string>>;

export interface ClientAreaFields extends Record<(typeof FLAGS)[number], boolean> {
  readonly siteurl?: string;
  website_custom_url?: string | null;
  /** Records of one key each, which is the name of a page. */
  readonly redirects_array?: readonly (object | null)[];
  redirect_after_signup?: string;
  redirect_after_login?: string;

  signup_class_pay_options?: string;
  readonly signup_class_pay_options_array?: Choices;
  custom_book_class_text?: string;
  restrict_booking_before_hours?: Amount;
  /** A period code: "-1" hours, "1" days, "7" weeks, "30" months. */
  restrict_booking_before_hours_period?: Amount;
  restrict_clients_booking_period_count?: Amount;
  restrict_clients_booking_period?: Amount;
  restrict_class_bookings_per_day?: Amount;

  signup_session_pay_options?: string;
  readonly signup_session_pay_options_array?: Choices;
  session_cancellation_policy?: Amount;
  hourly_session_rate?: Amount;
  session_default_minutes?: Amount;
  default_category_id?: string;
  default_location_id?: string;
  client_allow_blocked_requests_max_count?: Amount;
  /** Comes as "paypal" or empty, and goes back as a boolean. */
  clientpay_onceoff_allowed: boolean;
  timeslots_increment?: Amount;
  restrict_sessions_booking_before_hours?: Amount;
  restrict_clients_sessions_booking_period_count?: Amount;
  restrict_clients_sessions_booking_period?: Amount;

  membership_enforce_start_date?: Amount;
  readonly membership_enforce_start_date_array?: Readonly<
    Record<string, { readonly title: string; readonly is_hide?: unknown }>
  >;
  membership_enforce_fixed_start_date?: string | null;
  membership_enforce_day_of_month?: Amount;
  membership_enforce_day_of_week?: string | null;
  membership_enforce_fixed_start_date_custom?: Amount;
  client_area_homepage_text?: string;

  client_submits_session_request?: string;
  readonly client_submits_session_request_array?: Choices;

  /** The places where terms must be accepted, as a list or its JSON text; null when terms are off. */
  terms_conditions_options?: string | readonly string[] | null;
  terms_conditions_message?: string;

  /** The default client form. */
  readonly quests_builder_options?: ClientFormOptions;
  need_add_communication_preferences: 0 | 1;
}

/** What the business offers its clients on the web and in the app. */
export class ClientAreaSettings {
  static readonly CODE = 'my_website_settings';
  static readonly CODE_BY_CLIENT_AREA = 'my_website_settings_by_client_area';
  static readonly SORT_STORE_CODE = 'store_sorting';
  static readonly SORT_STORE_TYPES = 'store_types_sorting';
  /** Minutes. */
  static readonly TIMESLOTS_INCREMENT = [5, 10, 15, 20, 30, 45, 60];

  /** The server's record for editing. Fields that the app does not know are kept, since all of it is sent back. */
  static read(record: Raw): ClientAreaFields {
    const options = record['quests_builder_options'] as ClientFormOptions | undefined;
    const questions = options?.quests_builder_data;
    return {
      ...record,
      ...(Object.fromEntries(FLAGS.map((flag) => [flag, isTrue(record[flag])])) as Record<
        (typeof FLAGS)[number],
        boolean
      >),
      clientpay_onceoff_allowed: record['clientpay_onceoff_allowed'] === 'paypal',
      need_add_communication_preferences: toBit(record['need_add_communication_preferences']),
      ...(typeof questions === 'string' && {
        quests_builder_options: { ...options, quests_builder_data: parseQuestsBuilderData(questions) },
      }),
    };
  }
}
