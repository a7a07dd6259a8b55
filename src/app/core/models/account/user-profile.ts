import type { Account } from './account';
import type { User } from './user';

export interface ProfileChoices {
  /** Groups of names by time-zone id. */
  readonly timezones?: Readonly<Record<string, Readonly<Record<string, string>>>> | null;
  readonly date_format?: Readonly<Record<string, string>> | null;
  readonly measurements?: readonly string[] | null;
}

/** The signed-in person's profile. Only a trainer's has more than `personal`. */
export interface UserProfile {
  readonly personal?: Partial<User>;
  readonly organization?: Readonly<Partial<Record<string, string>>>;
  readonly static_data?: ProfileChoices;
  /** Other businesses of the same owner. */
  readonly extra_accounts_list?: readonly Account[];
}
