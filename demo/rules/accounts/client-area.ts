/*
 * Checks and stores a business's client area settings as they come from a form. Each field sent is
 * read by its own reader, or by one that suits the type of the stored value. Everything that can
 * refuse runs before the settings are written, so a refusal leaves them as they were.
 */
import { Body, Refusal } from '../../engine/action';
import type { BusinessRecord } from '../../records/business';
import { CLIENT_AREA_CHOICES, ClientAreaSettings } from '../../records/client-area-settings';
import type { Db } from '../../records/db';
import { flag, int, money, text } from '../texts';

/**
 * Skipped without an error when sent. `siteurl` changes only along with the web address, in
 * `rename`.
 */
const READ_ONLY = ['siteurl', 'has_two_payment_method'];

/**
 * Zero and negative numbers become "", which stands for no limit; 5 becomes "5".
 */
const limit = (value: unknown) => (int(value) > 0 ? String(int(value)) : '');
const atLeastOne = (value: unknown) => limit(value) || '1';
/**
 * `hasOwn` keeps inherited names such as "toString" from passing as choices.
 */
const keyOf = (choices: object) => (value: unknown) => {
  if (!Object.hasOwn(choices, text(value))) throw new Refusal('This choice does not exist');
  return text(value);
};

/** The fields that are neither flags nor plain texts. */
const READERS: Partial<Record<keyof ClientAreaSettings, (value: unknown) => unknown>> = {
  signup_class_pay_options: keyOf(CLIENT_AREA_CHOICES.signup_class_pay_options_array),
  signup_session_pay_options: keyOf(CLIENT_AREA_CHOICES.signup_session_pay_options_array),
  client_submits_session_request: keyOf(CLIENT_AREA_CHOICES.client_submits_session_request_array),
  restrict_booking_before_hours: limit,
  restrict_clients_booking_period_count: atLeastOne,
  // An empty limit turns into 0 and then null, so this field is a number or null, unlike its
  // neighbours, which are texts.
  restrict_class_bookings_per_day: (value) => Number(limit(value)) || null,
  session_cancellation_policy: limit,
  hourly_session_rate: money,
  session_default_minutes: limit,
  client_allow_blocked_requests_max_count: limit,
  // Accepts the stored form 'paypal' as well as a flag, so a form may send back what it was given.
  clientpay_onceoff_allowed: (value) => (value === 'paypal' || flag(value) ? 'paypal' : ''),
  timeslots_increment: (value) => limit(value) || '30',
  restrict_sessions_booking_before_hours: limit,
  restrict_clients_sessions_booking_period_count: atLeastOne,
  terms_conditions_options: (value) => text(value) || null,
};

/** Takes over the fields that were sent: all of them, or none when one is refused. */
export function saveClientArea(all: Db, business: BusinessRecord, body: Body): void {
  const stored = business.client_area_settings;
  // Goes through the stored names, not those sent, so unknown members of the body are ignored.
  const changes = Object.entries(stored)
    .filter(([name]) => name in body && !READ_ONLY.includes(name))
    .map(([name, value]) => {
      const read =
        READERS[name as keyof ClientAreaSettings] ??
        (typeof value === 'boolean' ? (sent: unknown) => !!flag(sent) : text);
      return [name, read(body[name])] as const;
    });
  // Comes after all readers and before the assignment: a refused choice leaves the address alone,
  // and a refused address leaves the settings alone.
  if ('webaddr' in body) rename(all, business, text(body.webaddr).toLowerCase());
  Object.assign(stored, Object.fromEntries(changes));
}

function rename(all: Db, business: BusinessRecord, webaddr: string): void {
  if (!/^[a-z0-9]{3,}$/.test(webaddr)) throw new Refusal('Invalid client area website. Try again');
  // A business that finds itself passes, so saving an unchanged address is no conflict.
  if ((all.businesses.find({ webaddr }) ?? business) !== business) throw new Refusal('Sorry, this address is taken.');
  business.webaddr = webaddr;
  business.client_area_settings.siteurl = `https://${webaddr}.example`;
}
