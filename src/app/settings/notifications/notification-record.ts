/*
 * Translates between the notification record of the server and the form that the settings tabs
 * edit. Reading builds many small partial objects, one for each field or group, and merges them
 * into a `NotificationSettings`, whose own values remain wherever the record gives nothing. Flags,
 * recipient lists, reminder times and the SMS window are each stored differently from how the form
 * shows them, so each has a helper. The rest checks the SMS window and picks the fields for the
 * separate SMS request.
 */
import type { SmsServiceBody } from '#core/data/setting.service';
import { isNonZero, isSet, isTrue } from '#core/format/checks';
import { pick, withoutNulls } from '#core/format/objects';
import { NotificationSettings } from '#core/models/settings/notification-settings';
import { PLAIN_VALUES, FLAGS, RECIPIENT_NOTICES, SMS_PLAIN_VALUES, SMS_FLAGS } from '#core/data/notification-keys';

type Fields = Readonly<Record<string, unknown>>;

const { REMINDER_BEFORE_EVENT_HOURS, REMINDER_NEVER, REMINDER_PRIOR_HOURS } = NotificationSettings;

/** Turns the server's record into the form. `ownerId` is the recipient of a notice that names none. */
export function getSettingFormat(record: Fields, ownerId: string | undefined): NotificationSettings {
  // A key counts as present even if its value is null or empty, so a flag that is sent empty is
  // still read, while an absent one keeps the value of the model.
  const present = (keys: readonly string[]) => keys.filter((key) => key in record);
  const owner = ownerId ? [String(ownerId)] : [];
  // The parts are merged in this order, so a later one wins where two set the same field. A part
  // that returns an empty object leaves the model's value alone.
  const parts: Fields[] = [
    ...present([...RECIPIENT_NOTICES, 'email_client_stripe_failed_charge']).map((key) =>
      recipients(key, record[key], owner),
    ),
    ...present([...FLAGS, ...SMS_FLAGS]).map((key) => ({ [key]: isTrue(record[key]) })),
    ...[...PLAIN_VALUES, ...SMS_PLAIN_VALUES].map((key) => (record[key] ? { [key]: record[key] } : {})),
    ...present(['email_pts_notification_client_inactive_days']).map((key) => ({ [key]: record[key] })),
    isSet(record['email_packages_out'])
      ? { email_packages_out_expiry_date_checkbox: false, ...expiry(record, 'email_packages_out') }
      : {},
    expiry(record, 'email_packages_out_to_client'),
    expiry(record, 'sms_packages_out_to_client'),
    ...['email', 'sms', 'email_upcoming_payment', 'sms_upcoming_payment'].map((kind) => reminder(record, kind)),
    { email_trainer_when_records_workout: isNonZero(record['email_trainer_when_records_workout']) },
    smsWindow(record),
  ];
  return new NotificationSettings(Object.assign({}, ...parts) as object);
}

/** The value is "1" for the owner alone, or the JSON text of a list of ids. Anything else reads as off. */
function recipients(key: string, value: unknown, owner: readonly string[]): Fields {
  // '[1, "4"]' becomes ['1', '4'], while '0' parses to a number and '[broken' does not parse at
  // all, so both read as off.
  const ids = isTrue(value) ? owner : parseIds(value);
  // A notice that is off still gets the owner as its recipient, ready for when it is switched on.
  // The text '[]' is different: it reads as on with an empty list, which `trainerSelectedTitle`
  // shows as all trainers.
  return { [key]: !!ids, [`${key}_trainer_ids`]: ids ?? owner };
}

function parseIds(value: unknown): readonly string[] | undefined {
  try {
    const ids: unknown = typeof value === 'string' ? JSON.parse(value) : value;
    return Array.isArray(ids) ? ids.map(String) : undefined;
  } catch {
    return undefined;
  }
}

function expiry(record: Fields, notice: string): Fields {
  const key = `${notice}_expiry_date`;
  // The checkbox has no field of its own in what is read here: a stored date means it is on.
  // Without a date, neither field is set.
  return isSet(record[key]) ? { [key]: record[key], [`${key}_checkbox`]: true } : {};
}

/** The record holds a day and an hour as one number of hours. */
function reminder(record: Fields, kind: string): Fields {
  const [choice, before, prior] = [
    `${kind}_allow_radio`,
    `${kind}_reminder_before_event_hours`,
    `${kind}_reminder_prior_hours`,
  ];
  // Hours before the event take precedence: a record with 50 prior hours and 6 hours before the
  // event selects the second choice and ignores the 50.
  if (isSet(record[before])) return { [choice]: REMINDER_BEFORE_EVENT_HOURS, [before]: record[before] };
  if (!isSet(record[prior])) return { [choice]: REMINDER_NEVER };
  // 50 hours become 2 days (50 / 24 rounded down) and 2 hours (the remainder), both as text for
  // the form.
  const hours = parseInt(String(record[prior]), 10);
  return {
    [choice]: REMINDER_PRIOR_HOURS,
    [`${prior}_d`]: String(Math.floor(hours / 24)),
    [`${prior}_h`]: String(hours % 24),
  };
}

function smsWindow({ sms_time_restrict_from: from, sms_time_restrict_to: to }: Fields): Fields {
  if (
    from === NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_FROM &&
    to === NotificationSettings.DEFAULT_SMS_TIME_RESTRICT_TO
  ) {
    // Both ends must equal the default exactly, seconds included, so this test comes before the
    // times are shortened. The form then keeps the model's own times.
    return { restrict_radio: NotificationSettings.RESTRICT_RADIO_DEFAULT };
  }
  // Cuts '09:30:00' to '09:30'. If either end is missing, both are left to the model, so a stored
  // time is never paired with a default one.
  const times =
    from && to
      ? { sms_time_restrict_from: String(from).slice(0, 5), sms_time_restrict_to: String(to).slice(0, 5) }
      : {};
  return { restrict_radio: NotificationSettings.RESTRICT_RADIO_TIME, ...times };
}

export const WINDOW_MESSAGE = 'The second value must be greater than the first value';

/**
 * The times are compared as text, which gives the right order only while both have two-digit
 * hours, as in '09:00' and '21:00'. Other choices than a custom time are not checked.
 */
export const isWindowInvalid = (form: NotificationSettings): boolean =>
  form.restrict_radio === NotificationSettings.RESTRICT_RADIO_TIME &&
  form.sms_time_restrict_from > form.sms_time_restrict_to;

/** The fields of the SMS tab that have a request of their own. */
export function smsServicePayload(form: NotificationSettings): SmsServiceBody {
  const fields = [
    ...SMS_FLAGS,
    ...SMS_PLAIN_VALUES,
    'sms_packages_out_to_client_expiry_date_checkbox',
    'sms_packages_out_to_client_expiry_date',
  ] as const;
  // The failed charge flag comes after the spread so that it is sent as 1 or 0 even if the picked
  // fields contain it as a boolean or lack it.
  return {
    ...withoutNulls(pick(form, fields)),
    sms_client_stripe_failed_charge: form.sms_client_stripe_failed_charge ? 1 : 0,
  };
}
