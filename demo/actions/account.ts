/*
 * Serves the requests by which a signed-in trainer or client reads and changes their own profile,
 * password and sign-in address. Handlers change the user, business and login records in place,
 * with no separate save step, so checks that can refuse come before the writes they guard.
 * Password and trainer address changes both pass through `checkPassword`, which throws a `Refusal`
 * unless the current password opens the login of this session.
 */
import { User } from '#core/models/account/user';
import { Body, ByClient, ByTrainer, client, NO_PERMISSION, Refusal, Room, trainer } from '../engine/action';
import { countryOf, isCurrency } from '../records/countries';
import { accountOfSession, accountRows, accountsInReach, userOf } from '../rules/accounts/accounts';
import { setEmail } from '../rules/clients/clients';
import { passwordFault, setPassword, tryPassword } from '../rules/accounts/passwords';
import { isEmail, takeTexts, text } from '../rules/texts';

const WRONG_PASSWORD = 'The current password is incorrect';

/**
 * These names are both the keys read from the business and the keys sent to the page. What may be
 * written is listed separately in `changeBusiness`, so a field added here is shown but not yet
 * saved.
 */
const ORGANIZATION = [
  ...(['business_name', 'address', 'city', 'state', 'zip', 'country_id', 'currency', 'phone', 'phone_code'] as const),
  ...(['timezone', 'date_format', 'measurement'] as const),
];

/** The signed-in person's own profile and password. */
export const account: Room = {
  get: {
    [User.GET_USER_PROFILE_REQUEST]: trainer((call) => ({
      personal: ownUser(call),
      organization: Object.fromEntries(ORGANIZATION.map((name) => [name, call.business[name]])),
      static_data: STATIC_DATA,
      ...extraAccounts(call),
    })),
    [User.GET_CLIENT_PROFILE_REQUEST]: client((call) => ({
      personal: ownUser(call),
      restrict_edition: {
        restrict_edit_my_profile: call.business.client_area_settings.restrict_edit_my_profile ? 1 : 0,
      },
      ...extraAccounts(call),
    })),
  },

  set: {
    [User.UPDATE_USER_PROFILE_REQUEST]: trainer((call) => {
      const { body, user } = call;
      // One request serves three purposes, tried in this order. A new password wins over a new
      // address, and both return before the name is looked at, so neither needs a name to be sent.
      if (body.new_password) return changePassword(call, body.new_password as Body);
      if (body.change_email) return changeTrainerEmail(call, body.change_email as Body);
      const personal = (body.personal ?? {}) as Body;
      const [first_name, last_name] = [text(personal.first), text(personal.last)];
      // This comes before `changeBusiness`, so a request without a full name leaves the business
      // untouched as well.
      if (!first_name || !last_name) throw new Refusal('Please enter first & last name');
      if (body.organization) changeBusiness(call, body.organization as Body);
      Object.assign(user, { first_name, last_name });
      return undefined;
    }),
    [User.UPDATE_CLIENT_ACCOUNT_SETTINGS_REQUEST]: client(({ db, business, body, user }) => {
      const personal = (body.personal ?? {}) as Body;
      if (business.client_area_settings.restrict_edit_my_profile) throw new Refusal(NO_PERMISSION);
      if (!isEmail(text(personal.email))) throw new Refusal('Email is invalid');
      // For a user with a parent family account the address must still be valid, but it is not
      // stored. The phone numbers and the other texts are saved either way.
      if (!user.parent_family_account_id) setEmail(db, user, text(personal.email));
      takeTexts(user, personal, ['phone1', 'phone2', 'address', 'emergency_contact']);
    }),
    [User.UPDATE_CLIENT_PERSONAL_SETTINGS_REQUEST]: client((call) =>
      changePassword(call, (call.body.new_password ?? {}) as Body),
    ),
    [User.CHECK_TRAINER_PASS_REQUEST]: trainer((call) => checkPassword(call, call.body.password)),
    [User.CHECK_CLIENT_PASS_REQUEST]: client((call) => checkPassword(call, call.body.password)),
  },
};

type Caller = ByTrainer | ByClient;

/**
 * The `!` relies on the session of a call leading to an account.
 */
const ownUser = ({ all, session }: Caller) => userOf(all, accountOfSession(all, session)!);

/** Other businesses of the same person, which the sign-in has opened already. */
function extraAccounts({ all, session, business, address }: Caller) {
  // Accounts are told apart by their business object, so any account in the current business is
  // left out, not just the one in use.
  const others = accountsInReach(all, session).filter((other) => other.business !== business);
  // Names are matched by position: `accountRows` has to give one row per account in the order of
  // `others`, or a row would get the name of another business.
  const rows = accountRows(others, address).map(({ id, login_as, photo_url, avatar_color, billing_plan }, index) => ({
    ...{ id, login_as, photo_url, avatar_color, billing_plan },
    name: others[index]?.business.business_name,
  }));
  // Without other accounts the key is missing from the answer rather than holding an empty list.
  return rows.length ? { extra_accounts_list: rows } : {};
}

function checkPassword({ all, clock, session }: Caller, password: unknown) {
  const login = all.logins.get(session.login_id)!;
  // The password must open this very login; a match that leaves it out is refused. A missing
  // password is tried as an empty text.
  if (!tryPassword(all, clock, login.email, String(password ?? '')).includes(login)) throw new Refusal(WRONG_PASSWORD);
  return { success: 1 };
}

function changePassword(call: Caller, { old_password, new_password, new_password_confirm }: Body): void {
  checkPassword(call, old_password);
  // The current password has been checked by now, so a wrong one is reported first even if the new
  // one has a fault too. The raw value is judged before it is turned into a string.
  const fault = passwordFault(new_password, new_password_confirm);
  if (fault) throw new Refusal(fault);
  setPassword(call.all, call.all.logins.get(call.session.login_id)!, String(new_password), call.session);
}

/** The address of the sign-in changes only with the password. */
function changeTrainerEmail(call: ByTrainer, { email, old_password }: Body): void {
  checkPassword(call, old_password);
  if (!isEmail(text(email))) throw new Refusal('Email is invalid');
  // The address stands on the user and on the login. Both must change together, because
  // `checkPassword` looks the password up by the address of the login.
  call.user.email = text(email);
  call.all.logins.get(call.session.login_id)!.email = text(email);
}

/** The profile page always sends the business too. For staff without the right, it stays as it is. */
function changeBusiness({ business, may }: ByTrainer, organization: Body): void {
  // This returns instead of refusing, because the same request also carries the person's name,
  // which is still to be saved.
  if (!may('SETTINGS')) return;
  const country = countryOf(text(organization.country));
  takeTexts(business, organization, ['business_name', 'address', 'city', 'state', 'zip', 'phone', 'phone_code']);
  takeTexts(business, organization, ['timezone', 'date_format']);
  // A country that is not found keeps the current one, and an unknown currency is passed over in
  // the same way.
  business.country_id = country?.id ?? business.country_id;
  if (isCurrency(text(organization.currency))) business.currency = text(organization.currency);
  // The page may send the place in the list of measurements instead of the word.
  business.measurement = ['imperial', '1'].includes(text(organization.measurement)) ? 'imperial' : 'metric';
}

/** By continent, each zone under its own id. */
function timezones(): Record<string, Record<string, string>> {
  const groups: Record<string, Record<string, string>> = {};
  for (const zone of Intl.supportedValuesOf('timeZone')) {
    // 'America/Argentina/Buenos_Aires' goes into the group 'America' with the label 'Argentina,
    // Buenos Aires'. A zone without a slash, such as 'UTC', forms its own group and is its own
    // label.
    const [continent = zone, ...place] = zone.split('/');
    (groups[continent] ??= {})[zone] = (place.join(', ') || zone).replaceAll('_', ' ');
  }
  return groups;
}

/**
 * Built once when the module loads and shared by all answers. The order of `measurements` matters:
 * `changeBusiness` takes '1', the place of 'imperial' in this list, for that word.
 */
const STATIC_DATA = {
  timezones: timezones(),
  date_format: { 'dd/MM/yyyy': 'Day/Month/Year', 'MM/dd/yyyy': 'Month/Day/Year', 'yyyy-MM-dd': 'Year-Month-Day' },
  measurements: ['metric', 'imperial'],
};
