import type { ClientAreaSettings } from './client-area-settings';
import type { FormDefinition } from './forms';
import type { Flag, NewTable, Row } from './table';

/** Its id is also the owner's account id, `pt_id` and `brand_pt_id`. */
export interface BusinessRecord extends Row {
  business_name: string;
  /** The client area's name in web addresses; no two businesses share one. */
  webaddr: string;
  address: string;
  city: string;
  state: string;
  zip: string;
  country_id: string;
  phone: string;
  phone_code: string;
  currency: string;
  /** The plurals of the store's kinds, once the owner has sorted them. */
  store_types_order?: readonly string[];
  timezone: string;
  date_format: string;
  measurement: 'metric' | 'imperial';
  payment_gateway: PaymentGatewayId;
  default_cost: string;
  /** Seconds. */
  default_session_duration: number;
  default_class_duration: number;
  billing_plan: string;
  sms_balance: number;
  /** May send no e-mails or SMS of its own until support has verified it. */
  is_sending_locked?: boolean;
  logo: string;
  closed: Flag;
  /** Other locations that a new client may choose instead. */
  related_business_ids: readonly string[];

  settings: BusinessSettings;
  client_area_settings: ClientAreaSettings;
  kiosk_settings: KioskSettingsRecord;
  sign_up_fields: readonly SignUpField[];
  /** Questions that belong to the sign-up itself. */
  default_form: FormDefinition;
  /** What is not set is missing here and answered as "". */
  notification_settings: Readonly<Record<string, string>>;
}

export type PaymentGatewayId =
  '' | 'stripe' | 'gocardless' | 'stripe_and_gocardless' | 'ezidebit' | 'debitsuccess' | 'paysmart' | 'paypal' | 'sepa';

export interface BusinessSettings {
  hide_watch_exercise_video: Flag;
  calendar_hide_prices: Flag;
  start_calendar_week_on_sunday: Flag;
  disable_chat: Flag;
  disable_chat_email_notifications: Flag;
  notify_clients: { email: Flag; sms: Flag };
  enable_vaccine_verification: Flag;
  display_vaccination_on_sign_up: Flag;
  display_vaccination: Flag;
  strict_balance_for_trainers: Flag;
  assignment_email_text: string;
  disallow_register_payment_info_without_purchases: Flag;
}

export interface KioskSettingsRecord {
  enabled: Flag;
  onsite_check_in: Flag;
  check_in_by_qr_code: Flag;
  check_in_by_client_name: Flag;
  account_sign_up: Flag;
  class_check_in: Flag;
  book_a_class: Flag;
  book_a_session: Flag;
  store: Flag;
  /** Clients may have a check-in code of their own. */
  qr_code_id: Flag;
  client_statuses: readonly string[];
}

/** `key` names a field of the client, or one of the business's own fields as "custom_field[id]". */
export interface SignUpField {
  readonly key: string;
  readonly mandatory: Flag;
}

export interface BrandRecord extends Row {
  name: string;
  signin_logo: string;
  main_color: string;
  signin_fonts_color: string;
  signin_background_color: string;
  css_template: 'dark' | '';
  disallow_clients_signup: Flag;
  sso_login_enabled: Flag;
  contact_lines: readonly string[];
}

/** Every mail and SMS that the service would send. Mails hold links, never passwords. */
export interface SentMailRecord extends Row {
  kind: 'email' | 'sms';
  to: string;
  subject: string;
  body: string;
  sent_at: string;
}

export const businessTables = (table: NewTable) => ({
  businesses: table<BusinessRecord>(),
  brands: table<BrandRecord>(),
  mail_log: table<SentMailRecord>(),
});

export const businessSettings = (): BusinessSettings => ({
  hide_watch_exercise_video: 0,
  calendar_hide_prices: 0,
  start_calendar_week_on_sunday: 0,
  disable_chat: 0,
  disable_chat_email_notifications: 0,
  notify_clients: { email: 1, sms: 0 },
  enable_vaccine_verification: 0,
  display_vaccination_on_sign_up: 0,
  display_vaccination: 0,
  strict_balance_for_trainers: 0,
  assignment_email_text: 'Your trainer has assigned a new plan to you.',
  disallow_register_payment_info_without_purchases: 0,
});

export const kioskSettings = (): KioskSettingsRecord => ({
  enabled: 0,
  onsite_check_in: 0,
  check_in_by_qr_code: 0,
  check_in_by_client_name: 0,
  account_sign_up: 0,
  class_check_in: 0,
  book_a_class: 0,
  book_a_session: 0,
  store: 0,
  qr_code_id: 0,
  client_statuses: [],
});
