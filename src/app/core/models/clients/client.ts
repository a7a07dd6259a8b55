/*
 * Holds a client as the server describes it, together with the request names, modes and statuses
 * that go with clients. The constructor passes the raw record to `take` with a table naming the
 * fields that need converting, and two of those converters are functions: one turns the custom
 * fields into a list, the other falls back to the id for the check-in code. Age is not stored but
 * worked out from the three birthday parts at each read, so it follows changes to them.
 * `FamilyMember` narrows the class to the fields that a family list carries, without the methods
 * or the age.
 */
import { differenceInYears } from 'date-fns/differenceInYears';
import { businessNow } from '../../format/business-time';
import { Flag, Raw, take } from '../record';
import { toInt } from '../value-parsers';

/**
 * One entry of `custom_fields`. Only the id is certain, because `getCustomFieldsArray` supplies it
 * from the key; the rest depends on what the record holds.
 */
export interface CustomField {
  readonly id: string;
  readonly label?: string;
  readonly value?: string;
  readonly show_on_client_side?: Flag;
}

/** A client of the business. */
export class Client {
  /**
   * The statics down to the form tabs are plain texts that belong to the class, so they can be
   * read without building a client.
   */
  static readonly CODE = 'clients';
  static readonly API_REQUEST = 'client';
  static readonly LOGIN_MANAGE_REQUEST = 'login_client_manage';
  static readonly BILLING_ADDRESS_REQUEST = 'client_billing_address';
  static readonly SUMMARY_REQUEST = 'clientsummary';
  static readonly NOTE_REQUEST = 'client_note';
  static readonly UPCOMING_EVENTS_REQUEST = 'client_events_upcoming';
  static readonly PAST_EVENTS_REQUEST = 'client_events_past';
  static readonly NOTIFICATION_REQUEST = 'client_notification';
  static readonly NOTIFICATION_SETTINGS_TEXT_REQUEST = 'client_notification_settings_text';
  static readonly SEND_MESSAGE_REQUEST = 'send_message_to_client';
  static readonly PAST_CLIENTPAY_PAYMENTS_REQUEST = 'past_clientpay_payments';
  static readonly RECURRING_PAYMENTS_REQUEST = 'recurring_payments';
  static readonly MANAGE_RECURRING_PAYMENT_REQUEST = 'manage_recurring_payment';
  static readonly RECURRING_PAYMENT_REQUEST = 'recurring_payment';
  static readonly PAYMENT_PERIODS_DATES_REQUEST = 'payments_periods_dates';
  static readonly RECURRING_PAYMENT_LIST_REQUEST = 'recurring_payment_list';
  static readonly RECURRING_PAYMENT_AMOUNT_REQUEST = 'recurring_payment_amount';
  static readonly RECURRING_PAYMENT_CATEGORY_REQUEST = 'recurring_payment_category';
  static readonly RETRY_CHARGE_REQUEST = 'retry_charge';
  static readonly STOP_AUTO_RETRIES = 'stop_auto_retry';
  static readonly SKIP_PAYMENT_PERIOD = 'skip_payment_period';
  static readonly ANSWERS_QUESTIONS = 'answers_questions';
  static readonly FILES_REQUEST = 'client_files';
  static readonly MY_FILES = 'client_shared_files';
  static readonly CLIENT_STATUS = 'client_inactive_status';
  static readonly CLIENT_CLEAR_FORCE_DATE = 'client_clear_force_date';
  static readonly SEND_ACTIVATION_EMAIL = 'send_activation_email';
  /**
   * Some constants and their values are worded differently: this one is "restore_password", while
   * `CLIENT_RESTORE_PASSWORD` is "client_restore_password". Match by the value when tracing a
   * request.
   */
  static readonly SEND_PASSWORD_RESET_EMAIL = 'restore_password';
  static readonly CLIENT_RESTORE_PASSWORD = 'client_restore_password';
  static readonly GET_CLIENT_INFO_REQUEST = 'client_info';
  static readonly GET_FAMILY_ACCOUNTS_REQUEST = 'get_list_family_accounts';
  static readonly GET_LOGIN_MAIL_REQUEST = 'login_client_manage_mail_body';
  static readonly GET_CUSTOM_FIELDS_REQUEST = 'get_custom_client_fields';
  static readonly GET_NOTES_REQUEST = 'get_client_notes';
  static readonly GET_COMMUNICATION_PREFERENCES_REQUEST = 'get_communication_preferences';
  static readonly GET_MESSAGING_DATA_REQUEST = 'get_client_messaging_data';
  static readonly GET_CLIENT_WORKOUTS_REQUEST = 'client_workouts';
  static readonly GET_CLIENT_UNSCHEDULED_WORKOUTS = 'client_unscheduled_workouts';
  static readonly GET_CLIENT_WORKOUT_EMAIL_REQUEST = 'client_workout_email';
  static readonly GET_CLIENT_NUTRITION_PLANS_REQUEST = 'client_nutrition_plans';
  static readonly GET_CLIENT_NUTRITION_PLANS_EMAIL_TEMPLATE_REQUEST = 'client_nutrition_plans_email_template';
  static readonly GET_WORKOUT_HISTORY_LIST_REQUEST = 'get_workout_history_list';
  static readonly GET_WORKOUT_HISTORY_DETAILS_REQUEST = 'get_workout_history_details';
  static readonly GET_PREVIOUS_RECORD_REQUEST = 'get_previous_record';
  static readonly DELETE_WORKOUT_HISTORY_DETAILS_REQUEST = 'delete_workout_history_details';
  static readonly SET_EXTEND_FIELDS_REQUEST = 'edit_client_fields';
  static readonly SET_COMMUNICATION_PREFERENCES_REQUEST = 'save_communication_preferences';
  static readonly SET_FAMILY_ACCOUNT_REQUEST = 'add_family_account';
  static readonly SET_WORKOUT_ASSIGNS_DAYS_REQUEST = 'workout_assigns_days';
  static readonly SET_CLIENT_NUTRITION_PLAN_ASSIGNED_DAYS_REQUEST = 'client_nutrition_plan_assigned_days';
  static readonly SET_CLIENT_NUTRITION_PLAN_UNASSIGN_REQUEST = 'client_nutrition_plan_unassign';
  static readonly SET_CLIENT_NUTRITION_PLAN_MOVE_HISTORY_REQUEST = 'client_nutrition_plan_move_history';
  static readonly SET_CLIENT_NUTRITION_REQUEST = 'client_nutrition';
  static readonly SET_CLIENT_NUTRITION_PLAN_EMAIL_REQUEST = 'client_nutrition_plan_email';
  static readonly SET_CLIENT_NUTRITION_PLAN_ASSIGNS_REQUEST = 'client_nutrition_plan_assigns';
  static readonly UNDO_NOTE_REQUEST = 'client_note_undo_deletion';
  static readonly DELETE_FAMILY_ACCOUNT_REQUEST = 'delete_family_account';
  static readonly PAYMENT_ONLINE = 'payment_online';
  static readonly EDIT_CLIENTS_GROUP = 'edit_clients_group';
  static readonly CLIENTS_GROUPS = 'clients_groups';
  static readonly GET_CLIENTS_BY_GROUPS = 'get_clients_by_groups';
  static readonly SAVE_CLIENT_GROUPS = 'save_client_groups';

  /** Modes of `MANAGE_RECURRING_PAYMENT_REQUEST`. */
  static readonly MANAGE_DELETE_RECURRING = 'delete';
  static readonly MANAGE_CANCEL_RECURRING = 'cancel';
  static readonly MANAGE_PAUSE_RECURRING = 'pause';
  static readonly MANAGE_RESUME_RECURRING = 'resume';

  /** Modes of `RECURRING_PAYMENT_LIST_REQUEST`. */
  static readonly MANAGE_SAVE_PAYMENT_PERIOD = 'save';
  /**
   * Same text as `MANAGE_DELETE_RECURRING`. The mode alone doesn't tell what is deleted; the
   * request it accompanies does.
   */
  static readonly MANAGE_DELETE_PAYMENT_PERIOD = 'delete';
  static readonly MANAGE_RESUME_PAYMENT_PERIOD = 'undelete';

  /**
   * These statuses are words, and `STATUS_ARRAY` below uses the same constants as its keys.
   */
  static readonly ACTIVE_STATUS = 'active';
  static readonly LEAD_STATUS = 'lead';
  static readonly INACTIVE_STATUS = 'inactive';
  /** The second state of a staff member, whose screens share the status switch. */
  static readonly DEACTIVATE_STATUS = 'deactivate';
  /**
   * Static fields are set in the order in which they are written, so the three client statuses
   * must stand above this list; below it they would still be undefined when the keys are read.
   * `DEACTIVATE_STATUS` is left out because it belongs to staff members.
   */
  static readonly STATUS_ARRAY: readonly { key: string; title: string }[] = [
    { key: Client.ACTIVE_STATUS, title: 'Active clients' },
    { key: Client.LEAD_STATUS, title: 'Active leads' },
    { key: Client.INACTIVE_STATUS, title: 'Inactive' },
  ];
  static readonly GENDER_ARRAY: readonly string[] = ['Not known', 'Male', 'Female', 'Not applicable'];

  static readonly FORM_INFO_TAB = 'info';
  static readonly FORM_ASSESSMENTS_TAB = 'assessments';
  static readonly FORM_PLAN_NUTRITION_TAB = 'plan_nutrition';

  /**
   * `declare` gives a field its type but creates no property. A field that nothing has assigned
   * therefore reads as undefined, even where its type says string.
   */
  declare id: string;
  declare first: string;
  declare last: string;
  declare full_name: string;
  declare email: string;
  declare phone1: string;
  declare phone2: string;
  declare phone_code_custom: string;
  declare phone_code_country_id: string;
  /**
   * The three birthday parts have no converter in the constructor, so each may be text, a number
   * or null. The month counts from 1, as `age` expects.
   */
  declare birthday_day: string | number | null;
  declare birthday_month: string | number | null;
  declare birthday_year: string | number | null;
  declare gender: string;
  declare status: string;
  declare force_status_former_at: string;
  declare sign_up_date: string;
  declare created_date: string;
  declare trainer_id: string;
  declare groups_id: readonly { readonly id: string; readonly name: string }[];

  declare address: string;
  declare city: string;
  declare state: string;
  declare zip: string;
  /**
   * Typed `Flag` and without a converter in the constructor, unlike
   * `business_name_receipt_enabled`, which is declared boolean. The other `Flag` fields of this
   * class are treated the same way, so don't compare them with true or false unconverted.
   */
  declare use_billing_address: Flag;
  declare billing_address: string;
  declare billing_city: string;
  declare billing_state: string;
  declare billing_zip: string;
  declare client_business_name: string;
  declare business_name_receipt_enabled: boolean;

  declare occupation: string;
  declare emergency_contact: string;
  declare important_notes: string;
  declare goals: string;
  declare injuries: string;
  declare medical_conditions: string;
  declare plan: string;
  declare nutrition: string;
  /**
   * A list here, though the server sends an object keyed by id; `getCustomFieldsArray` does the
   * change during construction.
   */
  declare custom_fields: readonly CustomField[];

  /** The code that a check-in scan matches: the client's own, else the id. */
  declare custom_qr_code: string;
  declare photo_filename_webpath: string;
  declare color: string;
  declare is_not_suspended_account: Flag;
  declare client_login_status: string;
  declare has_password: boolean;
  declare passw_exists: Flag;
  declare sent_activation_email_date: string;
  declare is_sso_client: Flag;
  declare vaccine_verified: boolean;
  /** A client pay type or a gateway id of `PaymentGateway`; empty without a stored method. */
  declare force_clientpay_type: string;

  declare has_sub_family_accounts: Flag;
  declare main_account: unknown;
  declare parent_family_account_id: string;
  declare family_member_relationship: string;
  declare email_marketing_news_promos_notifications: Flag;
  declare sms_marketing_news_promos_notifications: Flag;

  /** Set by the app: the client of another trainer in a list where only one's own can be chosen. */
  declare disabled?: boolean;
  /** Set by the app: title, route and gateway of the payment tab. */
  declare gatewayName?: string;
  declare gatewayRoute?: string;
  declare paymentGateway?: string;

  /**
   * A real initialiser, not a `declare`: it runs before the constructor body, so 0 is already in
   * place when `take` starts and can still be replaced by the record's value.
   */
  default_session_cost = 0;

  /**
   * Converters are listed by field name. When a field's declared type changes, its entry in this
   * table has to change with it, since `declare` converts nothing.
   */
  constructor(record?: object | null) {
    take<Client>(this, record, {
      business_name_receipt_enabled: 'flag',
      has_password: 'flag',
      parent_family_account_id: 'set',
      vaccine_verified: 'flag',
      default_session_cost: 'decimal',
      photo_filename_webpath: 'photo',
      custom_fields: Client.getCustomFieldsArray,
      // The second argument gives access to the other values of the record. With an empty code and
      // the id "42" the result is "42", so a client without a code of their own can still be
      // scanned.
      custom_qr_code: (code, client) => (code || client['id']) as string,
    });
  }

  /** Whole years; empty while the year of birth is unknown. */
  get age(): number | undefined {
    // Null, an empty text, 0 and "0" all become 0, and a missing or unreadable year becomes NaN;
    // both end here, before a date is built.
    if (!Number(this.birthday_year)) return undefined;
    // A missing month or day counts as 1. Someone born in December 1990 with only the year on
    // record is taken as born on 1 January, so the age may run one year ahead until the real
    // birthday.
    const month = toInt(this.birthday_month) || 1;
    const day = toInt(this.birthday_day) || 1;
    // `Date` counts months from 0, hence the subtraction. The parts "1990", "5" and "20" give 20
    // May 1990: the age is 34 on 19 May 2025 and 35 a day later. The current time comes from
    // `businessNow`, not from a bare `new Date()`.
    return differenceInYears(businessNow(), new Date(toInt(this.birthday_year), month - 1, day));
  }

  /** The server keys the fields by their ids. */
  static getCustomFieldsArray(fields: unknown): CustomField[] {
    // Null, undefined, an empty text and other plain values give an empty list, so readers can
    // loop without a check.
    if (!fields || typeof fields !== 'object') return [];
    // { "7": { label: "Size", value: "M" } } becomes [{ id: "7", label: "Size", value: "M" }]. The
    // spread comes after the key, so an id inside the field wins. That keeps the ids right when
    // the input is already a list, whose keys are merely positions. Keys that are whole numbers
    // come out in ascending order, whatever order the server wrote them in.
    return Object.entries(fields as Record<string, Raw>).map(([id, field]) => ({ id, ...field }));
  }

  // No screen uses what follows.

  static readonly MANAGE_CHANGE_PAUSE_RECURRING = 'changepausesettings';
  static readonly MANAGE_REMOVE_PAUSE_RECURRING = 'removepausesettings';
  static readonly ACTIVE_STATUS_NUM = '1';
  static readonly LEAD_STATUS_NUM = '2';
  static readonly INACTIVE_STATUS_NUM = '0';
  /** Sentinel stored among the ids of the selected clients. */
  static readonly ALL_CLIENT_KEY = 'all_client';
}

/** An account as the list of a family gives it. */
export type FamilyMember = Pick<
  Client,
  | 'id'
  | 'first'
  | 'last'
  | 'status'
  | 'photo_filename_webpath'
  | 'color'
  | 'family_member_relationship'
  | 'main_account'
  | 'parent_family_account_id'
>;
