import type { Flag } from '../record';

type Matter = 'booking' | 'payment' | 'packages_memberships' | 'marketing_news_promos';

/** What a client wants to be told of, by e-mail and by text message. A flag that was never set is missing. */
export type CommunicationPreferences = Partial<Record<`${'email' | 'sms'}_${Matter}_notifications`, Flag | string>>;

/** The hours before a booking or a payment at which a client is reminded. */
export type ReminderKind = `${'email' | 'sms'}_${'' | 'upcoming_payment_'}client_reminder_before_hours`;

/** The names of the texts that describe the business's own setting. Payment reminders use their kind. */
export type ReminderText = ReminderKind | `${'email' | 'sms'}_default_settings_text`;

/** For each kind the choice between the business's setting and other hours, then these hours. */
export type ReminderForm = Partial<Record<`${ReminderKind}_${'radio' | 'value'}` | ReminderText, string>>;
