import { User } from '#core/models/account/user';

type Rows = readonly object[];

/** What a login answers with: a session, or one list of accounts to choose from, or a refusal. */
export interface LoginResult {
  readonly token?: string;
  readonly user?: Partial<User>;
  /** The mode: `User.CLIENT_MODULE`, or anything else for trainers. */
  readonly module?: string;
  /** Set by the pages that switch accounts: a trainer then lands where the switch began. */
  readonly reload?: boolean;
  readonly error?: unknown;

  readonly extra_pts?: Rows;
  readonly additional_trainers?: Rows;
  readonly multiple_users?: Rows;
  readonly family_clients?: Rows;
  readonly family_email?: string;
  readonly available_accounts?: readonly { readonly account_id: string; readonly account_name: string }[];
}

export const CHOICE_PAGES = [
  '/authentication-extra-trainers',
  '/authentication-additional-accounts',
  '/authentication-multi-accounts',
  '/authentication-family-accounts',
  '/authentication-diffirent-accounts',
] as const;

export type AccountListName = 'extraPts' | 'additionalTrainers' | 'accounts' | 'familyAccounts' | 'diffAccounts';

/** One list of accounts, under the name that its page reads. */
export interface OfferedAccounts extends Partial<Readonly<Record<AccountListName, Rows>>> {
  readonly familyEmail?: string;
}

interface Choice {
  readonly page: (typeof CHOICE_PAGES)[number];
  readonly handOver: OfferedAccounts;
}

export type SignInStep =
  | ({ readonly to: 'choice' } & Choice)
  | { readonly to: 'session'; readonly token: string; readonly user: Partial<User>; readonly module: string }
  | { readonly to: 'refusal'; readonly error: string };

const CHANGED = 'The login information for this account has changed, please manually log in again';

/**
 * What follows a login. Accounts are offered only after typed credentials, since the choice repeats the login with
 * them. Without credentials, a list of accounts counts as a refusal.
 */
export function signInStep(result: LoginResult, hasCredentials: boolean): SignInStep {
  const choice = hasCredentials && choiceOf(result);
  if (choice) return { to: 'choice', ...choice };
  const { token, user, module, error } = result;
  if (token && user && module) return { to: 'session', token, user, module };
  return { to: 'refusal', error: typeof error === 'string' && error ? error : CHANGED };
}

function choiceOf(result: LoginResult): Choice | undefined {
  const { extra_pts, additional_trainers, multiple_users, family_clients, family_email, available_accounts } = result;
  if (extra_pts?.length) return { page: '/authentication-extra-trainers', handOver: { extraPts: extra_pts } };
  if (additional_trainers?.length) {
    return { page: '/authentication-additional-accounts', handOver: { additionalTrainers: additional_trainers } };
  }
  if (multiple_users?.length) return { page: '/authentication-multi-accounts', handOver: { accounts: multiple_users } };
  if (family_clients?.length) {
    return {
      page: '/authentication-family-accounts',
      handOver: { familyAccounts: family_clients, familyEmail: family_email },
    };
  }
  if (available_accounts?.length) {
    const isFirst = ({ account_id }: { account_id: string }, index: number) =>
      available_accounts.findIndex((other) => other.account_id === account_id) === index;
    return {
      page: '/authentication-diffirent-accounts',
      handOver: { diffAccounts: available_accounts.filter(isFirst) },
    };
  }
  return undefined;
}
