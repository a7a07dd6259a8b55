/*
 * Describes the staff and clients of a business, with the rates, groups, custom fields, notes and
 * check-ins that point to them by id. The two constant lists of keys also define the types built
 * on them, so list and type cannot drift apart. `newTrainer` and `newClient` supply complete
 * default values, apart from the fields of `Row`, which have to come from elsewhere.
 */
import type { Flag, NewTable, Row } from './table';

/**
 * `as const` turns the keys into the literal types from which `Permission` is made. The list mixes
 * grants with the keys in `RESTRICTIONS`, so giving somebody all of it also takes rights away;
 * full access means leaving those out.
 */
export const PERMISSIONS = [
  'LOGIN',
  'IS_TRAINER',
  'REPORTING',
  'FINANCIAL_REPORTS',
  'PAYROLL_REPORTS',
  'SERVICES',
  'PREVENT_EDITING_PAST_RECONCILED_BOOKINGS',
  'CALENDAR_OWN_EDIT',
  'CALENDAR_OWN_RECONCILE',
  'CALENDAR_ALL',
  'CALENDAR_ALL_EDIT',
  'CALENDAR_ALL_RECONCILE',
  'HIDE_BOOKING_PRICES',
  'CLIENTS',
  'CLIENTS_FINANCE',
  'HIDE_PAYMENT_INTEGRATION_TAB',
  'HIDE_CLIENT_SERVICES',
  'CLIENTS_PACKAGES_MEMBERSHIPS',
  'ONLY_SHOW_ASSIGNED_CLIENTS_INFO',
  'PREVENT_CHANGING_CLIENT_STATUS',
  'MAKE_PAYMENT_ON_RECONCILE_FORM',
  'ACCESS_ASSIGNED_CLIENTS_DATA',
  'PACKAGES',
  'MEMBERSHIPS',
  'PRODUCTS',
  'SESSION_TEMPLATES',
  'CLASS_TEMPLATES',
  'FINANCES',
  'MESSAGING',
  'SETTINGS',
  'PERMISSIONS',
] as const;

/** The kiosk key is not offered in the staff editor. */
export type Permission = (typeof PERMISSIONS)[number] | 'KIOSK';

/** The keys that take a right away. */
export const RESTRICTIONS: readonly Permission[] = [
  'PREVENT_EDITING_PAST_RECONCILED_BOOKINGS',
  'HIDE_BOOKING_PRICES',
  'HIDE_PAYMENT_INTEGRATION_TAB',
  'HIDE_CLIENT_SERVICES',
  'ONLY_SHOW_ASSIGNED_CLIENTS_INFO',
  'PREVENT_CHANGING_CLIENT_STATUS',
  'ACCESS_ASSIGNED_CLIENTS_DATA',
];

export interface TrainerRecord extends Row {
  first_name: string;
  last_name: string;
  email: string;
  mobile: string;
  address: string;
  notes: string;
  photo: string;
  avatar_color: string;
  is_owner: Flag;
  is_deactivated: Flag;
  permissions: readonly Permission[];
  birthday: string;
  /** Unix seconds of the business's midnight. */
  enrollment_date: number | '';
  activation_date: string;
  sent_activation_email_date: string;
  is_percent_rate: Flag;
  /**
   * Has to be read together with `is_percent_rate`: "20" is a percentage when that is 1 and an
   * amount when it is 0.
   */
  rate: string;
}

export type RateType =
  'class_rate' | 'class_assistant_rate' | 'session_rate' | 'service_rate' | 'hourly_rate' | 'salary';

/**
 * Each row covers one `rate_type` for a stretch of dates, so earlier rates can stay beside the
 * current one. As `rate` is plain text, `mode` is needed to tell an amount from a percentage.
 */
export interface TrainerRateRecord extends Row {
  trainer_id: string;
  rate_type: RateType;
  rate: string;
  mode: 'number' | 'percentage';
  salary_frequency: 'weekly' | 'fortnightly' | 'monthly' | null;
  start_date: string;
  /** "" while it is the current one. */
  end_date: string;
}

export type ClientStatus = 'active' | 'lead' | 'inactive';

/** Members of the answer that follow from other records (groups, login, family) are worked out, not kept here. */
export interface ClientRecord extends Row {
  first: string;
  last: string;
  email: string;
  phone1: string;
  phone2: string;
  phone_code_custom: string;
  phone_code_country_id: string;
  /**
   * Day, month and year can each be null on their own, so a birthday without its year can be held.
   * Check every part before building a date from them.
   */
  birthday_day: number | null;
  birthday_month: number | null;
  birthday_year: number | null;
  gender: 'Not known' | 'Male' | 'Female' | 'Not applicable';
  status: ClientStatus;
  /** The day on which the client becomes inactive, "" when none is set. */
  force_status_former_at: string;
  sign_up_date: string;
  created_date: string;
  /** "" when nobody is assigned. */
  trainer_id: string;

  address: string;
  city: string;
  state: string;
  zip: string;
  use_billing_address: Flag;
  billing_address: string;
  billing_city: string;
  billing_state: string;
  billing_zip: string;
  client_business_name: string;
  business_name_receipt_enabled: Flag;
  occupation: string;
  emergency_contact: string;

  important_notes: string;
  /**
   * Text, so that "" for no cost entered stays distinct from "0".
   */
  default_session_cost: string;
  goals: string;
  injuries: string;
  medical_conditions: string;
  plan: string;
  nutrition: string;

  /** "" when the id serves as the code. */
  custom_qr_code: string;
  photo: string;
  color: string;
  sent_activation_email_date: string;
  is_sso_client: Flag;
  vaccine_verified: Flag;

  /** Set for a family sub-client, which signs in through its parent. */
  parent_family_account_id: string;
  family_member_relationship: string;
  communication_preferences: CommunicationPreferences;
}

export const PREFERENCES = [
  'email_booking_notifications',
  'sms_booking_notifications',
  'email_payment_notifications',
  'sms_payment_notifications',
  'email_packages_memberships_notifications',
  'sms_packages_memberships_notifications',
  'email_marketing_news_promos_notifications',
  'sms_marketing_news_promos_notifications',
] as const;

/**
 * Every name must be present: an object that lacks one does not compile.
 */
export type CommunicationPreferences = Record<(typeof PREFERENCES)[number], Flag>;

export interface ClientGroupRecord extends Row {
  name: string;
}

/**
 * One row for each link, so a client can be in several groups and a group can hold several
 * clients.
 */
export interface GroupMemberRecord extends Row {
  group_id: string;
  client_id: string;
}

export interface CustomFieldRecord extends Row {
  label: string;
  show_on_client_side: Flag;
}

/**
 * The value of one field for one client: both ids are needed to find it. The label stays with the
 * field, so renaming it leaves the values untouched.
 */
export interface CustomFieldValueRecord extends Row {
  field_id: string;
  client_id: string;
  value: string;
}

export interface ClientNoteRecord extends Row {
  client_id: string;
  created_date: string;
  note_body: string;
  /**
   * A note marked here still exists as a row, so code that lists notes has to look at this flag.
   */
  deleted: Flag;
}

/** One check-in at the business. */
export interface KioskRecord extends Row {
  client_id: string;
  date: string;
  method: 'CLIENT' | 'TRAINER';
  trainer_id: string;
}

/**
 * These keys become the table names in `Db`. Only the type argument ties a name to its record
 * type; nothing checks it at run time.
 */
export const peopleTables = (table: NewTable) => ({
  trainers: table<TrainerRecord>(),
  trainer_rates: table<TrainerRateRecord>(),
  clients: table<ClientRecord>(),
  client_groups: table<ClientGroupRecord>(),
  group_members: table<GroupMemberRecord>(),
  custom_fields: table<CustomFieldRecord>(),
  custom_field_values: table<CustomFieldValueRecord>(),
  client_notes: table<ClientNoteRecord>(),
  kiosk_records: table<KioskRecord>(),
});

/**
 * The declared return type makes a field added to `TrainerRecord` fail to compile until it has a
 * default here, unless it is optional. A new trainer starts with no permissions and counts as
 * activated at `now`, with no activation email recorded.
 */
export const newTrainer = (now: string): Omit<TrainerRecord, keyof Row> => ({
  first_name: '',
  last_name: '',
  email: '',
  mobile: '',
  address: '',
  notes: '',
  photo: '',
  avatar_color: '',
  is_owner: 0,
  is_deactivated: 0,
  permissions: [],
  birthday: '',
  enrollment_date: '',
  activation_date: now,
  sent_activation_email_date: '',
  is_percent_rate: 0,
  rate: '',
});

/**
 * `now` must begin with a ten-character date: "2024-05-06 09:30:00" gives the sign-up date
 * "2024-05-06", while `created_date` keeps the whole text. All notifications start switched on,
 * the marketing ones included. Each call builds its own preferences object, so changing one
 * client's does not affect another's.
 */
export const newClient = (now: string): Omit<ClientRecord, keyof Row> => ({
  first: '',
  last: '',
  email: '',
  phone1: '',
  phone2: '',
  phone_code_custom: '',
  phone_code_country_id: '',
  birthday_day: null,
  birthday_month: null,
  birthday_year: null,
  gender: 'Not known',
  status: 'active',
  force_status_former_at: '',
  sign_up_date: now.slice(0, 10),
  created_date: now,
  trainer_id: '',
  address: '',
  city: '',
  state: '',
  zip: '',
  use_billing_address: 0,
  billing_address: '',
  billing_city: '',
  billing_state: '',
  billing_zip: '',
  client_business_name: '',
  business_name_receipt_enabled: 0,
  occupation: '',
  emergency_contact: '',
  important_notes: '',
  default_session_cost: '',
  goals: '',
  injuries: '',
  medical_conditions: '',
  plan: '',
  nutrition: '',
  custom_qr_code: '',
  photo: '',
  color: '',
  sent_activation_email_date: '',
  is_sso_client: 0,
  vaccine_verified: 0,
  parent_family_account_id: '',
  family_member_relationship: '',
  communication_preferences: allPreferences(1),
});

/**
 * Pass 1 to switch everything on, 0 to switch everything off.
 */
export function allPreferences(value: Flag): CommunicationPreferences {
  // Built from `PREFERENCES`, so a name added there is covered at once. `fromEntries` yields only
  // a general string-keyed type; the cast holds because every name is mapped.
  return Object.fromEntries(PREFERENCES.map((name) => [name, value])) as CommunicationPreferences;
}

/** A family signs in, and holds what it shares, through its main account. */
export const mainAccountOf = (client: Pick<ClientRecord, 'id' | 'parent_family_account_id'>) =>
  client.parent_family_account_id || client.id;
