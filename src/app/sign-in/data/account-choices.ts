import { compare } from '#core/format/objects';
import { isSameId } from '#core/base/records-by-id';
import { plainText } from '#core/format/plain-text';
import { Account } from '#core/models/account/account';
import { toPhotoUrl } from '#core/models/value-parsers';
import { AccountListName } from '#session/data/sign-in-step';

/** An account to choose. */
export interface AccountRow {
  readonly name: string;
  readonly note?: string;
  /** The heading above it. */
  readonly group?: string;
  readonly person?: AccountPerson;
  /** Sent with the login, so that it opens this account. */
  readonly login: Readonly<Record<string, string | undefined>>;
}

export interface AccountPerson {
  readonly photo?: string;
  readonly first?: string;
  readonly last?: string;
  readonly color?: string;
}

/** One way in which a login can open several accounts. */
export interface AccountChoice {
  readonly title: string;
  readonly note: (familyEmail: string) => string;
  /** The member of the hand-over that holds the accounts. */
  readonly list: AccountListName;
  readonly rows: (accounts: readonly Account[]) => readonly AccountRow[];
  /** The chosen account may open a further choice, which needs the password again. */
  readonly isFirstStep?: boolean;
  /** Trainers land on the settings menu, as after a switch of accounts. */
  readonly isSwitch?: boolean;
}

export const ACCOUNT_CHOICES = {
  extraTrainers: {
    title: 'Choose your account',
    note: () => 'Select which business account to continue with...',
    list: 'extraPts',
    rows: (accounts) => accounts.map(businessRow).reverse(),
  },
  additionalAccounts: {
    title: 'Choose Your Account',
    note: () => "Please choose which business account you'd like to sign in to...",
    list: 'additionalTrainers',
    rows: (accounts) =>
      accounts.map(({ id, name_pt, business_name_pt }) => ({
        name: `${name_pt} (${business_name_pt})`,
        login: { additional_trainer_id: id },
      })),
    isSwitch: true,
  },
  multiAccounts: {
    title: 'Choose Your Account',
    note: () => "Please choose which type account you'd like to sign in to...",
    list: 'accounts',
    rows: mixedRows,
  },
  familyAccounts: {
    title: 'Choose your account',
    note: (familyEmail) => `As this is a shared client email address (${familyEmail}), please choose your name below:`,
    list: 'familyAccounts',
    rows: (accounts) =>
      accounts.map(({ client_id, first, last, photo_url: photo, avatar_color: color }) => ({
        name: `${first ?? ''} ${last ?? ''}`,
        person: { photo, first, last, color },
        login: { family_client_id: client_id },
      })),
  },
  differentAccounts: {
    title: 'Choose Your Account',
    note: () => 'Please choose one account to sign in:',
    list: 'diffAccounts',
    rows: (accounts) =>
      accounts.map(({ account_id, account_name }) => ({
        name: plainText(account_name),
        login: { diff_account_id: account_id },
      })),
    isFirstStep: true,
  },
} satisfies Record<string, AccountChoice>;

/** The businesses of a signed-in owner. */
export function extraAccountRows(accounts: readonly Account[]): readonly AccountRow[] {
  return byName(accounts.map(businessRow).reverse());
}

/** The other accounts that the signed-in user may switch to. */
export function otherTrainerRows(accounts: readonly Account[], ownId: string): readonly AccountRow[] {
  return accounts
    .filter(({ id }) => !isSameId(id, ownId))
    .map((account) => ({
      ...accountRow(account, account.user_name),
      login: { id: account.user_id, login_as: account.login_as },
    }));
}

function businessRow(account: Account): AccountRow {
  return { ...accountRow(account, account.name), login: { id: account.id, login_as: account.login_as } };
}

function accountRow({ photo_url, avatar_color, billing_plan }: Account, given: Account['name']) {
  const name = given ?? '';
  const [first, ...others] = name.trim().split(' ');
  const person = { photo: toPhotoUrl(photo_url), first, last: others.at(-1), color: avatar_color };
  return { name, note: billing_plan, person };
}

const GROUPS: readonly (readonly [title: string, kinds: readonly (string | undefined)[]])[] = [
  ['Owner Trainers', ['pts']],
  ['Trainers', ['pt', 'trainer']],
  ['Clients', ['client']],
];

function mixedRows(accounts: readonly Account[]): readonly AccountRow[] {
  return GROUPS.flatMap(([group, kinds]) =>
    byName(accounts.filter(({ login_as }) => kinds.includes(login_as)).map((account) => mixedRow(account, group))),
  );
}

function mixedRow(account: Account, group: string): AccountRow {
  const { user_id, login_as, user_name, last, photo_url: photo, avatar_color: color } = account;
  const name = user_name ?? '';
  const row = { name, group, login: { id: user_id, login_as } };
  if (login_as === 'pts') return row;
  const note = login_as === 'client' ? account.status : account.billing_plan;
  return { ...row, note, person: { photo, first: name, last, color } };
}

function byName(rows: readonly AccountRow[]): readonly AccountRow[] {
  const key = ({ name }: AccountRow) => name.toLowerCase();
  return rows.toSorted((a, b) => compare(key(a), key(b)));
}
