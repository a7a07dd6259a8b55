/*
 * Works out which people a login can act as, and turns the chosen one into a session and the user
 * object that the app receives. `accountsOf` is the base: the lookup for a session, the password
 * sign-in and the list of accounts in reach all go through it, so a closed business or a login
 * that is switched off shuts each of these ways at once. Nothing about an account is stored beyond
 * the ids in the session; it is built from the records on each call.
 */
import { User } from '#core/models/account/user';
import type { Call } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { LoginRecord, SessionRecord } from '../../records/accounts';
import type { BusinessRecord } from '../../records/business';
import { countryOf, currencySign } from '../../records/countries';
import type { Db } from '../../records/db';
import type { ClientRecord, TrainerRecord } from '../../records/people';
import { newToken, proofOf, tryPassword } from './passwords';
import { birthdayOf, fullName } from './people';

/** Somebody as whom a login can sign in: its own person, or a family member who has no login. */
export type Account = { readonly login: LoginRecord; readonly business: BusinessRecord } & (
  | { readonly kind: 'owner' | 'staff'; readonly person: TrainerRecord }
  | { readonly kind: 'client'; readonly person: ClientRecord }
);

/**
 * An owner is 'pts' and a client 'client'. Staff are 'pt' when their business is the one passed as
 * `ownerOf`, otherwise 'trainer'.
 */
export type LoginAs = 'pts' | 'pt' | 'trainer' | 'client';

/** Everybody whom a login opens at present; nobody when it is switched off. */
export function accountsOf(db: Db, login: LoginRecord): Account[] {
  const business = db.businesses.get(login.business_id);
  if (!business || business.closed || !login.enabled) return [];
  // `person_id` may belong to a trainer or a client, so trainers are tried first. A deactivated
  // trainer ends the search with no accounts instead of going on to the clients.
  const trainer = db.trainers.get(login.person_id);
  if (trainer) {
    return trainer.is_deactivated
      ? []
      : [{ login, business, kind: trainer.is_owner ? 'owner' : 'staff', person: trainer }];
  }
  const client = db.clients.get(login.person_id);
  if (!client) return [];
  // Children are found by their link to this client, one level deep: a child of a child is not
  // reached.
  const children = db.clients.where(
    (child) => child.parent_family_account_id === client.id && child.status !== 'inactive',
  );
  // The login's own person comes first, then the children, and all of them carry the same login.
  return [client, ...children].map((person) => ({ login, business, kind: 'client', person }));
}

/**
 * Resolves a session's ids against the present records. It gives undefined once the login is gone
 * or disabled, the business is closed, or the person is no longer among those the login opens,
 * even though the session row still exists.
 */
export function accountOfSession(
  db: Db,
  { login_id, person_id }: Pick<SessionRecord, 'login_id' | 'person_id'>,
): Account | undefined {
  const login = db.logins.get(login_id);
  return login && accountsOf(db, login).find(({ person }) => person.id === person_id);
}

/** The id under which an account signs in: the owner's is that of the business. */
export const accountId = ({ kind, business, person }: Account): string => (kind === 'owner' ? business.id : person.id);

/**
 * `ownerOf` is compared by identity, which works because tables return their stored objects.
 * Without it, staff are always 'trainer'.
 */
export function loginAs({ kind, business }: Account, ownerOf?: BusinessRecord): LoginAs {
  if (kind === 'owner') return 'pts';
  if (kind === 'client') return 'client';
  return business === ownerOf ? 'pt' : 'trainer';
}

/** Accounts that the holder of a session may enter without a password: it has been typed, or they are in its care. */
export function accountsInReach(db: Db, session: SessionRecord): Account[] {
  // A proof contains the password hash, so after a password change the stored proof no longer
  // equals the new one and that login drops out. The session's own login needs no proof.
  const logins = db.logins.where((login) => login.id === session.login_id || session.proofs.includes(proofOf(login)));
  // Only an owner's session reaches the logins of its business without their passwords. The filter
  // for staff below then drops the clients and the owner that these logins also open.
  const staff =
    accountOfSession(db, session)?.kind === 'owner' ? db.logins.where({ business_id: session.business_id }) : [];
  const reached = [
    ...logins.flatMap((login) => accountsOf(db, login)),
    ...staff.flatMap((login) => accountsOf(db, login)).filter(({ kind }) => kind === 'staff'),
  ];
  // Keeps the first entry for each person. A staff member whose password the owner has also typed
  // turns up in both lists, but is shown once.
  return reached.filter(({ person }, index) => index === reached.findIndex((other) => other.person === person));
}

/** Every account that e-mail and password open. */
export const openAccounts = (db: Db, clock: Clock, email: string, password: string): Account[] =>
  tryPassword(db, clock, email, password).flatMap((login) => accountsOf(db, login));

/**
 * Stores a session and returns what the app needs to go on. The row goes into `call.all` with its
 * business named explicitly, and `person_id` records which of the login's accounts was chosen, so
 * a parent acting as a child stays that child on later lookups.
 */
export function startSession(call: Pick<Call, 'all' | 'body'>, account: Account, proofs: readonly string[]) {
  const token = newToken();
  call.all.sessions.add({
    business_id: account.business.id,
    token,
    login_id: account.login.id,
    person_id: account.person.id,
    proofs,
    device_token: String(call.body['device_token'] ?? ''),
    ended: '',
  });
  // The user is built from the account that was passed in; only clients get the client module,
  // while owners and staff share 'pts'.
  return { token, user: userOf(call.all, account), module: account.kind === 'client' ? User.CLIENT_MODULE : 'pts' };
}

/** The signed-in person as the app keeps it. */
export function userOf(db: Db, account: Account) {
  // `kind` decides which members are spread in: clients and trainers store names, phones and
  // colours under different fields, and the two helpers bring them to one shape.
  const { kind, person, business } = account;
  // For an owner this is the id of the business, which is why the trainer id is added separately
  // as `account_owner_trainer_id`.
  const id = accountId(account);
  const country = countryOf(business.country_id);
  // Limited to connected gateways of this business. The two flags made from them are independent:
  // with PayPal and another gateway connected, both are 1.
  const gateways = db.gateway_settings.of(business.id).where({ is_connected: 1 });
  const { hide_schedule_rate, redirect_after_login, redirect_after_signup } = business.client_area_settings;
  return {
    id,
    user_id: id,
    ...(kind === 'client' ? clientMembers(person) : trainerMembers(person)),
    ...(kind === 'owner' && { account_owner_trainer_id: person.id }),
    ...(kind === 'staff' && { trainer_id: person.id, trainer_permissions: permissionsOf(person) }),
    email: account.login.email,
    business_name: business.business_name,
    country_id: business.country_id,
    country_name: country?.name ?? '',
    dial_code: country?.phone_code ?? '',
    currency: business.currency,
    currency_sign: currencySign(business.currency),
    date_format: business.date_format,
    timezone: business.timezone,
    measurement: business.measurement,
    default_cost: business.default_cost,
    default_session_duration: business.default_session_duration,
    default_class_duration: business.default_class_duration,
    billing_plan: business.billing_plan,
    payment_gateway: business.payment_gateway,
    has_clientpay_no_paypal: gateways.some(({ gateway }) => gateway !== 'paypal') ? 1 : 0,
    has_paypal_clientpay: gateways.some(({ gateway }) => gateway === 'paypal') ? 1 : 0,
    disallow_register_payment_info_without_purchases:
      business.settings.disallow_register_payment_info_without_purchases,
    hide_schedule_rate: hide_schedule_rate ? 1 : 0,
    redirect_after_login,
    redirect_after_signup,
  };
}

/**
 * Gives a trainer the same contact members as a client, with "" for those that are not taken from
 * the trainer record.
 */
function trainerMembers(trainer: TrainerRecord) {
  return {
    first: trainer.first_name,
    last: trainer.last_name,
    phone: trainer.mobile,
    phone1: trainer.mobile,
    phone2: '',
    phone_code: '',
    address: trainer.address,
    emergency_contact: '',
    birthday: trainer.birthday,
    gender: '',
    photo: trainer.photo,
    avatar_color: trainer.avatar_color,
  };
}

/**
 * The ids, the QR code and the vaccine mark exist for clients only; the other members match those
 * of `trainerMembers`.
 */
function clientMembers(client: ClientRecord) {
  return {
    client_id: client.id,
    client_trainer_id: client.trainer_id,
    parent_family_account_id: client.parent_family_account_id,
    custom_qr_code: client.custom_qr_code,
    vaccine_verified: client.vaccine_verified,
    first: client.first,
    last: client.last,
    phone: client.phone1,
    phone1: client.phone1,
    phone2: client.phone2,
    phone_code: client.phone_code_custom,
    address: client.address,
    emergency_contact: client.emergency_contact,
    birthday: birthdayOf(client),
    gender: client.gender,
    photo: client.photo,
    avatar_color: client.color,
  };
}

/**
 * Turns the list into a lookup: ['LOGIN'] becomes { LOGIN: 1 }, and a permission that is not held
 * is absent, not 0.
 */
const permissionsOf = ({ permissions }: TrainerRecord) => Object.fromEntries(permissions.map((key) => [key, 1]));

/** Rows of the pages that let somebody choose among accounts; these show picture addresses as they come. */
export function accountRows(accounts: readonly Account[], address: Call['address'], ownerOf?: BusinessRecord) {
  // The business name is added to each name only when the list spans two or more businesses, since
  // otherwise it would tell nobody anything.
  const isOfOne = new Set(accounts.map(({ business }) => business)).size < 2;
  // `has_sub_family_accounts` looks only at the accounts in this list, so a parent whose children
  // are not listed gets 0.
  return accounts.map((account) => {
    const { kind, person, business } = account;
    return {
      id: accountId(account),
      user_id: accountId(account),
      login_as: loginAs(account, ownerOf),
      user_name: isOfOne ? fullName(person) : `${fullName(person)}, ${business.business_name}`,
      last: kind === 'client' ? person.last : person.last_name,
      photo_url: person.photo && address(person.photo),
      avatar_color: kind === 'client' ? person.color : person.avatar_color,
      billing_plan: kind === 'owner' ? business.billing_plan : '',
      ...(kind === 'client' && {
        status: person.status,
        parent_family_account_id: person.parent_family_account_id,
        has_sub_family_accounts: accounts.some(({ person: other }) => isChildOf(other, person)) ? 1 : 0,
      }),
    };
  });
}

/**
 * `other` may be a trainer, so the `in` check has to come before the member is read.
 */
const isChildOf = (other: Account['person'], { id }: ClientRecord) =>
  'parent_family_account_id' in other && other.parent_family_account_id === id;
