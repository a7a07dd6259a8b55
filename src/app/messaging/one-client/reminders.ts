import { html } from '#core/format/markup';
import { isNonZero } from '#core/format/checks';
import { ReminderForm, ReminderKind, ReminderText } from '#core/models/clients/client-notifications';
import { NotificationSettings } from '#core/models/settings/notification-settings';
import { rowsFor } from '#core/ui/settings/rows';
import { ReminderHours, ReminderTexts } from '../data/client-messages.service';

const NOTIFY_DEFAULT = 'default';
const NOTIFY_OTHER = 'other';

const BOOKING = 'Before session/class starts';
const PAYMENT = 'Before the payment';

interface ReminderRow {
  readonly title: string;
  readonly key: ReminderKind;
  /** The member that describes the business's default, where that is not the key itself. */
  readonly text?: ReminderText;
  readonly channel: string;
  readonly before: string;
}

const KINDS: readonly ReminderRow[] = [
  {
    title: 'Upcoming booking email reminder',
    key: 'email_client_reminder_before_hours',
    text: 'email_default_settings_text',
    channel: 'email',
    before: BOOKING,
  },
  {
    title: 'Upcoming payment email reminder',
    key: 'email_upcoming_payment_client_reminder_before_hours',
    channel: 'email',
    before: PAYMENT,
  },
  {
    title: 'Upcoming booking SMS reminder',
    key: 'sms_client_reminder_before_hours',
    text: 'sms_default_settings_text',
    channel: 'SMS Text',
    before: BOOKING,
  },
  {
    title: 'Upcoming payment SMS reminder',
    key: 'sms_upcoming_payment_client_reminder_before_hours',
    channel: 'SMS Text',
    before: PAYMENT,
  },
];

const INTERVALS = [
  NotificationSettings.TIME_BEFORE_EVENT_HOUR_NEVER,
  ...NotificationSettings.TIME_BEFORE_EVENT_HOUR,
].map(({ value, viewValue }) => ({ id: value, name: viewValue }));

const { heading, oneOf, select } = rowsFor<ReminderForm>();

export const REMINDER_ROWS = KINDS.flatMap(({ title, key, text = key, channel, before }) => {
  const mode = `${key}_radio` as const;
  const is = (value: string) => (record: ReminderForm) => record[mode] === value;
  return [
    heading(title),
    oneOf(
      mode,
      NOTIFY_DEFAULT,
      (record) => html`Use the default ${channel} reminder setting of <b>${record[text] ?? ''}</b>`,
      { off: is(NOTIFY_DEFAULT) },
    ),
    oneOf(mode, NOTIFY_OTHER, `Use a different ${channel} interval for this client`, {
      off: is(NOTIFY_OTHER),
      whileOn: [select(`${key}_value`, before, INTERVALS)],
    }),
  ];
});

/** The server stores 0 or nothing for the business's default, and the empty text for "Never". */
export function reminderForm(own: ReminderHours, defaultTexts: ReminderTexts): ReminderForm {
  const form: ReminderForm = { ...defaultTexts };
  for (const { key } of KINDS) {
    const hours = own[key];
    const isOwn = hours === '' || isNonZero(hours);
    form[`${key}_radio`] = hours === undefined ? undefined : isOwn ? NOTIFY_OTHER : NOTIFY_DEFAULT;
    form[`${key}_value`] = isOwn ? String(hours) : '';
  }
  return form;
}

/**
 * A kind that neither the server nor the trainer has said anything about is left out. So is an empty text that stayed
 * as it was loaded: some servers mean the business's default by it, and sent back it would switch the reminder off.
 */
export function reminderPayload(form: ReminderForm, loaded: ReminderForm): ReminderHours {
  const isNever = (fields: ReminderForm, key: ReminderKind) =>
    fields[`${key}_radio`] === NOTIFY_OTHER && fields[`${key}_value`] === '';
  const sent = KINDS.filter(({ key }) => form[`${key}_radio`] && !(isNever(form, key) && isNever(loaded, key)));
  return Object.fromEntries(
    sent.map(({ key }) => [key, form[`${key}_radio`] === NOTIFY_DEFAULT ? 0 : String(form[`${key}_value`])]),
  );
}
