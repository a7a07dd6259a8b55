import { isFuture, parseISO } from 'date-fns';
import { isSameId } from '#core/base/records-by-id';
import { AppConstants } from '#core/base/app-constants';
import { fullName } from '#core/format/words';
import { SignupClientData, SignupField } from '#core/models/account/signup-client-data';
import { User } from '#core/models/account/user';
import { signupAnswers } from '#core/rules/questions';
import { required, Rule } from '#core/ui/form/rules';
import { isEmail } from '#core/format/checks';
import { LoginExtra } from '#session/data/user.service';

/** What was typed, by the keys of the fields. */
export type Entries = Readonly<Record<string, string | null>>;

/** Asked for by every business, before its own fields. */
const FIXED_FIELDS: readonly SignupField[] = [
  { key: 'firstname', name: 'First name', mandatory: true, values: '' },
  { key: 'lastname', name: 'Last name', mandatory: true, values: '' },
  { key: 'email', name: 'Email', mandatory: true, type: 'email', values: '' },
  { key: 'password', name: 'Password', mandatory: true, type: 'password', values: '' },
];

export const signUpFields = ({ signupFields }: SignupClientData) => [...FIXED_FIELDS, ...signupFields];

/** The validation rules of a sign-up, in the order in which their messages are shown. */
export const signUpRules = (fields: readonly SignupField[]): readonly Rule<Entries>[] => [
  ...fields.filter(({ mandatory }) => mandatory).map(({ key }) => required<Entries>(key)),
  {
    field: 'birthday',
    isBroken: ({ birthday }) => isFuture(parseISO(birthday ?? '')),
    message: 'Birthday is not future days',
  },
  { field: 'email', isBroken: ({ email }) => !isEmail(email ?? ''), message: AppConstants.INVALID_EMAIL_MESSAGE },
  {
    field: 'password',
    isBroken: ({ password }) => !password || password.length < 8 || password.length > 32,
    message: 'Password must be between 8 and 32 characters',
  },
];

const OWN_FIELD = /custom_field\[(.+)\]/;

/** The request for the account, but for the preferences, which may still change. */
export interface ClientInfo {
  readonly pt_id: string;
  readonly first: string;
  readonly last: string;
  readonly email: string;
  readonly password: string;
  readonly [member: string]: unknown;
}

/**
 * Whether a chosen account is the one that was just made. The same address and password may open accounts with other
 * businesses, and those of a family.
 */
export function isNewAccount(
  { pt_id, first, last }: ClientInfo,
  { diff_account_id }: LoginExtra,
  user: Partial<User> | undefined,
): boolean {
  const nameOf = (person: { readonly first?: string; readonly last?: string }) =>
    fullName(person).replace(/\s+/g, ' ').trim().toLowerCase();
  return (!diff_account_id || isSameId(diff_account_id, pt_id)) && (!user || nameOf(user) === nameOf({ first, last }));
}

export function clientInfoOf(pt_id: string, entries: Entries, data: SignupClientData): ClientInfo {
  const { firstname, lastname, email, password } = entries;
  const sent = Object.entries(entries).map(([key, value]) => ({
    key,
    id: OWN_FIELD.exec(key)?.[1],
    value: value || null,
  }));
  return {
    ...Object.fromEntries(sent.filter(({ id }) => !id).map(({ key, value }) => [key, value])),
    custom_field: Object.fromEntries(sent.filter(({ id }) => id).map(({ id, value }) => [id, value])),
    pt_id,
    first: firstname ?? '',
    last: lastname ?? '',
    email: email ?? '',
    password: password ?? '',
    password2: password,
    exist_communication_preferences: data.communication_preferences ?? '',
    // Questions of an older kind, which no screen shows: sent with the values that the business preset.
    quests_builder_answer: JSON.stringify(signupAnswers(data.questions)),
  };
}

/** One screen of a sign-up. */
export interface Step {
  readonly path: string;
  /** The form that it asks for. */
  readonly formId?: string;
}

/**
 * The screens between the login page and the new account, of which the last one makes it. Preferences that the business
 * does not ask for come empty, which may be an empty text, list or object.
 */
export function signUpSteps(
  forms: readonly { readonly id: string }[],
  preferences: SignupClientData['communication_preferences'],
): readonly Step[] {
  return [
    { path: '/client-signup' },
    ...forms.map(({ id }) => ({ path: '/client-signup/client-form', formId: id })),
    ...(preferences && Object.keys(preferences).length ? [{ path: '/client-signup/communication-pref' }] : []),
  ];
}
