import { businessNow } from '#core/format/business-time';
import { isNonZero } from '#core/format/checks';
import { readJson } from '#core/models/forms/form-question';
import { Raw } from '#core/models/record';
import { Choices, ClientAreaFields, ClientAreaSettings } from '#core/models/settings/client-area-settings';
import {
  detectMembershipEnforceStartDate,
  MEMBERSHIP_ENFORCE_START_DATE_TYPE as KIND,
  StartRuleForm,
  startRulePayload,
} from '#core/rules/membership-start';

/** Preset in the field for the business's own web address. */
export const URL_START = 'http://';

/** Switches that the record does not hold: each stays on while its field is emptied for typing. */
function switchesOf(record: ClientAreaFields) {
  return {
    hasWebsiteCustomUrl: !!record.website_custom_url,
    enabledCustomBookClassText: !!record.custom_book_class_text,
    enableRestrictBookingBeforeHours: isNonZero(record.restrict_booking_before_hours),
    enabledRestrictClientsBookingPeriod: !!record.restrict_clients_booking_period,
    enableRestrictClassesBookingPerDay: isNonZero(record.restrict_class_bookings_per_day),
    enableClientAllowBlockedRequestsMaxCount: isNonZero(record.client_allow_blocked_requests_max_count),
    enableRestrictSessionsBookingBeforeHours: isNonZero(record.restrict_sessions_booking_before_hours),
    enabledRestrictSessionsBookingPeriod: !!record.restrict_clients_sessions_booking_period,
  };
}

export type Switches = ReturnType<typeof switchesOf>;

/** The record while it is edited. `switches` and `startRule` are the form's own, and are not sent. */
export interface SettingsForm extends ClientAreaFields {
  readonly switches: Switches;
  readonly startRule: StartRuleForm & { isOn: boolean };
}

/** Converts the server's record once, when it arrives. */
export function settingsFormOf(answer: Raw, today = businessNow()): SettingsForm {
  const record = ClientAreaSettings.read(answer);
  const pages = redirectNames(record);
  const page = (name = '') => (pages.includes(name) ? name : (pages[0] ?? name));
  return {
    ...record,
    switches: switchesOf(record),
    startRule: {
      isOn: !!record.membership_enforce_start_date,
      ...detectMembershipEnforceStartDate(record, record.membership_enforce_start_date_array, today),
    },
    redirect_after_signup: page(record.redirect_after_signup),
    redirect_after_login: page(record.redirect_after_login),
    signup_class_pay_options: record.signup_class_pay_options || firstKey(record.signup_class_pay_options_array),
    client_submits_session_request:
      record.client_submits_session_request || firstKey(record.client_submits_session_request_array),
    restrict_booking_before_hours_period: orOne(record.restrict_booking_before_hours_period),
    restrict_clients_booking_period_count: orOne(record.restrict_clients_booking_period_count),
    restrict_clients_sessions_booking_period_count: orOne(record.restrict_clients_sessions_booking_period_count),
    restrict_sessions_booking_before_hours: Number(record.restrict_sessions_booking_before_hours) || 0,
    hourly_session_rate: Number(record.hourly_session_rate) || 0,
    session_cancellation_policy: Number(record.session_cancellation_policy) || 0,
    session_default_minutes: Number(record.session_default_minutes) || 0,
  };
}

const firstKey = (choices?: Choices) => Object.keys(choices ?? {})[0] ?? '';
export const orOne = (amount: string | number | null | undefined) => (amount && Number(amount) ? amount : '1');

export function redirectNames({ redirects_array }: ClientAreaFields): string[] {
  return Array.isArray(redirects_array)
    ? redirects_array.flatMap((entry: object | null) => Object.keys(entry ?? {})[0] ?? [])
    : [];
}

export function termsPlaces({ terms_conditions_options }: ClientAreaFields): readonly string[] {
  const places = readJson(terms_conditions_options);
  return Array.isArray(places) ? (places as string[]) : [];
}

/** The first label of the web site's host name. */
export function clientAreaName(siteurl = ''): string {
  try {
    return new URL(siteurl).hostname.split('.')[0] ?? '';
  } catch {
    return '';
  }
}

/** The whole record as it is saved; `webaddr` only on a rename. */
export function settingsRequest({ switches: _, startRule, ...record }: SettingsForm, webaddr?: string) {
  const terms = record.terms_conditions_options;
  return {
    ...record,
    ...(webaddr && { webaddr }),
    ...(record.website_custom_url === URL_START && { website_custom_url: '' }),
    ...(startRule.isOn ? startRuleFields(startRule) : { membership_enforce_start_date: '' }),
    ...(!record.mywebsite_show_clients_store && { hide_store: true, hide_homepage_store: true }),
    terms_conditions_options: Array.isArray(terms) ? JSON.stringify(terms) : terms || null,
  };
}

/** The switch of the communication preferences does not count, since it saves itself. */
export function hasEdits(edited: SettingsForm, loaded: SettingsForm): boolean {
  const sent = (form: SettingsForm) =>
    JSON.stringify(settingsRequest({ ...form, need_add_communication_preferences: 0 }));
  return sent(edited) !== sent(loaded);
}

/** The detail that each kind of start rule asks for. */
const DETAILS: Readonly<Record<string, keyof StartRuleForm>> = {
  [KIND.DAY_OF_WEEK]: 'membership_enforce_day_of_week',
  [KIND.DAY_OF_MONTH]: 'membership_enforce_day_of_month',
  [KIND.SPECIFIC_DATE]: 'membership_enforce_fixed_start_date',
  [KIND.CUSTOM]: 'membership_enforce_fixed_start_date_custom',
};

/** The details of the other kinds only hold the form's presets, and stay as they are stored. */
function startRuleFields(rule: StartRuleForm) {
  const detail = DETAILS[rule.membership_enforce_start_date];
  const { membership_enforce_start_date } = startRulePayload(rule);
  return { membership_enforce_start_date, ...(detail && { [detail]: rule[detail] }) };
}
