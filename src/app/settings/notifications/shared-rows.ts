import { html } from '#core/format/markup';
import { NotificationSettings } from '#core/models/settings/notification-settings';
import { RowOptions, rowsFor } from '#core/ui/settings/rows';

type Form = NotificationSettings;
type Channel = 'email' | 'sms';

const { caption, inline, oneOf, select } = rowsFor<Form>();
const {
  REMINDER_BEFORE_EVENT_HOURS,
  REMINDER_NEVER,
  REMINDER_PRIOR_HOURS,
  TIME_BEFORE_EVENT_HOUR,
  TIME_DAYS,
  TIME_HOURS,
} = NotificationSettings;

const optionsOf = (choices: typeof TIME_DAYS, after = '') =>
  choices.map(({ value, viewValue }) => ({ id: value, name: viewValue + after }));

export const DAYS = optionsOf(TIME_DAYS);

/** A label around the current value of a field. */
export const quoting = (before: string, field: keyof Form, after: string) => (form: Form) =>
  html`${before} <b>${String(form[field] ?? '')}</b> ${after}`;

const WORDS = { email: 'an email', sms: 'an SMS' };

function dayAndHour(kind: Channel | `${Channel}_upcoming_payment`, options?: RowOptions<Form>) {
  return oneOf(`${kind}_allow_radio`, REMINDER_PRIOR_HOURS, 'Specific day/time', {
    ...options,
    whileOn: [
      inline('Set time', [
        select(`${kind}_reminder_prior_hours_d`, 'Day', optionsOf(TIME_DAYS, ' before')),
        'at',
        select(`${kind}_reminder_prior_hours_h`, 'Hour', optionsOf(TIME_HOURS)),
      ]),
    ],
  });
}

export const bookingReminder = (channel: Channel) => [
  caption(`Send clients ${WORDS[channel]} reminder for their upcoming booking`),
  oneOf(`${channel}_allow_radio`, REMINDER_BEFORE_EVENT_HOURS, 'Before the session/class starts', {
    whileOn: [select(`${channel}_reminder_before_event_hours`, 'Set time', optionsOf(TIME_BEFORE_EVENT_HOUR))],
  }),
  dayAndHour(channel),
  oneOf(`${channel}_allow_radio`, REMINDER_NEVER, 'Never'),
];

export const paymentReminder = (channel: Channel, options?: RowOptions<Form>) => [
  caption(`Send clients ${WORDS[channel]} reminder for their upcoming payment`),
  dayAndHour(`${channel}_upcoming_payment`, options),
  oneOf(`${channel}_upcoming_payment_allow_radio`, REMINDER_NEVER, 'Never'),
];
