import { isNonZero } from '#core/format/checks';
import { rowsFor } from '#core/ui/settings/rows';

export const SETTING_FIELDS = [
  'hide_watch_exercise_video',
  'calendar_hide_prices',
  'start_calendar_week_on_sunday',
  'disable_chat',
  'disable_chat_email_notifications',
] as const;
export const NOTIFY_FIELDS = ['email', 'sms'] as const;
export const VACCINE_FIELDS = [
  'enable_vaccine_verification',
  'display_vaccination_on_sign_up',
  'display_vaccination',
] as const;

/** The business-wide switches, which the server keeps in three records. */
export type Switches = Record<(typeof SETTING_FIELDS | typeof NOTIFY_FIELDS | typeof VACCINE_FIELDS)[number], boolean>;

/** A switch is on when its value is a number other than 0. */
export const flagsOf = <K extends string>(record: object | undefined, fields: readonly K[]) =>
  Object.fromEntries(
    fields.map((field) => [field, isNonZero((record as Record<K, unknown> | undefined)?.[field])]),
  ) as Record<K, boolean>;

export const bitsOf = <K extends keyof Switches>(switches: Switches, fields: readonly K[]) =>
  Object.fromEntries(fields.map((field) => [field, switches[field] ? 1 : 0])) as Record<K, 0 | 1>;

const { group, toggle } = rowsFor<Switches>();

export const SWITCH_GROUPS = [
  group('Calendar Settings', [
    toggle('calendar_hide_prices', 'Hide the pricing from showing on the Calendar view?'),
    toggle('start_calendar_week_on_sunday', 'Start Calendar week on Sunday'),
  ]),
  group('Notify Clients', [
    toggle(
      'email',
      "On the booking form, always tick/enable the 'Send email now' client notification option by default",
    ),
    toggle('sms', "On the booking form, always tick/enable the 'Send SMS now' client notification option by default"),
  ]),
  group('Workout Planner', [
    toggle('hide_watch_exercise_video', "Disable/hide the 'Watch Exercise Video' button for all workout plans"),
  ]),
  group('Chat', [
    toggle('disable_chat', "Disable the 'Chat' feature", {
      changed: (switches, isOn) => (switches.disable_chat_email_notifications ||= isOn),
    }),
    toggle(
      'disable_chat_email_notifications',
      'Disable email notifications to trainers when clients send a chat message',
      {
        off: (switches) => switches.disable_chat,
      },
    ),
  ]),
  group('Covid-19 Vaccine Verification', [
    toggle('enable_vaccine_verification', 'Enable Covid-19 Vaccine Verification', {
      changed: (switches, isOn) => {
        switches.display_vaccination_on_sign_up &&= isOn;
        switches.display_vaccination &&= isOn;
      },
    }),
    toggle(
      'display_vaccination_on_sign_up',
      `On the client 'Sign up' form, display and enforce the question "Are you Covid-19 vaccinated?"`,
      {
        off: (switches) => !switches.enable_vaccine_verification,
        changed: (switches, isOn) => (switches.display_vaccination &&= isOn),
      },
    ),
    toggle(
      'display_vaccination',
      'If client selects that they are vaccinated, display and enforce uploading their vaccination certificate/document',
      {
        off: (switches) => !switches.enable_vaccine_verification || !switches.display_vaccination_on_sign_up,
      },
    ),
  ]),
  group('Finances Settings', []),
];
