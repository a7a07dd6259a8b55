/*
 * Opens, switches and ends sessions, and keeps the list of accounts remembered on a device. One
 * email can open several accounts, so a password sign-in first collects them, narrows them by what
 * the user chose, and either starts a session or answers with a list to choose from. A session and
 * a remembered row both carry proofs of the logins that were opened, which later let a switch or a
 * restore go without a password. The paths that succeed end in `startSession`, after their checks
 * have passed.
 */
import { User } from '#core/models/account/user';
import { anyone, Call, Refusal, Room, trainerOrClient } from '../engine/action';
import type { Flag } from '../records/table';
import {
  Account,
  accountId,
  accountOfSession,
  accountRows,
  accountsInReach,
  accountsOf,
  loginAs,
  openAccounts,
  startSession,
  userOf,
} from '../rules/accounts/accounts';
import { newToken, proofOf } from '../rules/accounts/passwords';
import { fullName } from '../rules/accounts/people';
import { escape, flag, text } from '../rules/texts';

const REFUSED = 'Sorry, your email & password was incorrect or your account is not active. Please try again.';
const CHANGED = 'The login information for this account has changed, please manually log in again';

export const signIn: Room = {
  post: {
    [User.LOGIN_REQUEST]: anyone((call) => {
      // A switch comes in through the same request as a sign-in, so `reload` has to be tested
      // first; otherwise a switch would be handled as a fresh sign-in.
      if (flag(call.body.reload)) return switchAccount(call);
      return 'sso_auth_token' in call.body ? signInOnce(call) : signInWithPassword(call);
    }),

    [User.LOGOUT_REQUEST]: anyone(({ all, token, clock }) => {
      // An open session has an empty `ended`. Signing out with an unknown or already ended token
      // changes nothing and still answers with success.
      const session = all.sessions.find({ token, ended: '' });
      if (session) session.ended = clock.time();
      return { success: 1 };
    }),
  },

  get: {
    [User.USER_LOGINED_CODE]: trainerOrClient(({ all, session }) => userOf(all, accountOfSession(all, session)!)),

    [User.MULTIPLE_USERS]: trainerOrClient(({ all, session, business, isClient, address }) => {
      const own = accountOfSession(all, session)!;
      const { email } = own.login;
      const reached = accountsInReach(all, session);
      // An address is not verified, so it proves nothing to another business. A client is asked for a password only on
      // the way to a trainer's account.
      const others = all.logins
        .where({ email, business_id: business.id })
        .flatMap((login) => accountsOf(all, login))
        .filter(
          ({ kind, person }) => !reached.some((other) => other.person === person) && !(isClient && kind === 'client'),
        );
      // Accounts the session already reaches come first. The others were filtered by the person
      // object, so nobody already reached is listed again.
      const accounts = [...reached, ...others];
      // With just one account there is nothing to switch to, so the list is empty.
      return accounts.length > 1 ? accountRows(accounts, address, own.kind === 'owner' ? business : undefined) : [];
    }),

    /** Only whoever has just signed out on a device may see who else signs in there. */
    [User.REMEMBER_USERS_REQUEST]: anyone(({ all, body, token, clock, address }) => {
      const device_token = text(body.device_token);
      // The end must lie less than ten minutes back: after signing out at 12:00, a request at
      // 12:09 is answered and one at 12:11 is not. A session that is still open has an empty
      // `ended`, which sorts before any time and so doesn't match.
      const left = all.sessions.find(
        (session) => session.token === token && session.ended > clock.time({ minutes: -10 }),
      );
      // The device named in the body must be the one the ended session ran on. Otherwise the
      // answer is an empty object, not an error.
      if (!left || !device_token || left.device_token !== device_token) return {};
      // Remembered rows whose account can no longer be found are left out, so one stale row
      // doesn't spoil the list.
      const remembered = all.remembered_sessions.where({ device_token }).flatMap((row) => {
        const account = accountOfSession(all, row);
        return account ? [{ row, account }] : [];
      });
      return Object.fromEntries(
        remembered.map(({ row, account: { kind, person, login } }) => [
          row.id,
          {
            name: escape(fullName(person)),
            email: login.email,
            session_id: row.session_id,
            save_password: row.save_password,
            ...(kind === 'client' && { client_id: person.id }),
            photo: person.photo && address(person.photo),
            avatar_color: kind === 'client' ? person.color : person.avatar_color,
          },
        ]),
      );
    }),
  },

  set: {
    [User.REMEMBERME_RESTORE_REQUEST]: anyone((call) => {
      const remembered = rememberedSession(call);
      // Without a saved password this yields a falsy value, so the next line refuses and the user
      // has to type the password.
      const account = remembered?.save_password && accountOfSession(call.all, remembered);
      // The login's present proof must be among those stored when the account was remembered. Once
      // `proofOf` gives another value for the login, the row no longer opens a session.
      if (!account || !remembered.proofs.includes(proofOf(account.login))) throw new Refusal(CHANGED);
      return startSession(call, account, remembered.proofs);
    }),

    [User.REMEMBERME_CLEAR_REQUEST]: anyone((call) => {
      const remembered = rememberedSession(call);
      if (!remembered) throw new Refusal('This account is not remembered on this device');
      call.all.remembered_sessions.remove({ id: remembered.id });
    }),
  },
};

/** A remembered session works from its own device only. */
function rememberedSession({ all, body }: Call) {
  const [session_id, device_token] = [text(body.session_id), text(body.device_token)];
  // Both values are needed. An empty one ends the lookup here instead of being compared with
  // stored rows.
  return session_id && device_token ? all.remembered_sessions.find({ session_id, device_token }) : undefined;
}

/** A switch says nothing about saving the password, so what was chosen before holds. */
function remember(
  { all, body }: Call,
  { login, person, business }: Account,
  proofs: readonly string[],
  save?: Flag,
): void {
  const device_token = text(body.device_token);
  // Without a device token there is nothing to tie the row to, so nothing is remembered and the
  // sign-in goes on.
  if (!device_token) return;
  const known = { device_token, login_id: login.id, person_id: person.id };
  // Must be read before the old row is removed below. `??` lets an explicit 0 win: an earlier 1
  // with `save` 0 gives 0, an earlier 1 with no `save` gives 1, and no earlier row gives 0.
  const save_password = save ?? all.remembered_sessions.find(known)?.save_password ?? 0;
  all.remembered_sessions.remove(known);
  // The old row is replaced by one with a new `session_id`, so the id handed out before stops
  // matching.
  all.remembered_sessions.add({ ...known, business_id: business.id, session_id: newToken(), proofs, save_password });
}

function signInWithPassword(call: Call) {
  const { all, body, clock } = call;
  const opened = openAccounts(all, clock, text(body.email), String(body.password ?? ''));
  // `opened` is kept beside the narrowed list because the proofs below are taken from everything
  // the password opened.
  const accounts = opened.filter(isChosenBy(body));
  const [account] = accounts;
  if (!account) throw new Refusal(REFUSED);
  // No session starts yet. The app repeats the sign-in with the chosen id, and `isChosenBy` then
  // narrows the list.
  if (accounts.length > 1) return choiceOf(accounts, call);
  // Has to run before anything is remembered or started, since it may refuse the client.
  admitClient(account);
  const proofs = proofsOf(opened);
  if (flag(body.remember_me)) remember(call, account, proofs, flag(body.save_password));
  return startSession(call, account, proofs);
}

/** What the business's client area says about a client who signs in. */
function admitClient({ kind, person, business }: Account): void {
  if (kind !== 'client') return;
  const { disabled, clients_reactivate } = business.client_area_settings;
  if (disabled) throw new Refusal('The client area of this business is switched off');
  // Only an inactive client needs more than the switch above; other statuses pass unchanged.
  if (person.status !== 'inactive') return;
  // Uses the same words as a wrong password, so the answer doesn't reveal that the account exists
  // but is inactive.
  if (!clients_reactivate) throw new Refusal(REFUSED);
  person.status = 'active';
}

/**
 * Accounts that share a login give the same proof, and the set keeps it once: three accounts on
 * two logins give two proofs at most.
 */
const proofsOf = (accounts: readonly Account[]) => [...new Set(accounts.map(({ login }) => proofOf(login)))];

/** The members with which a choice page repeats the login. */
function isChosenBy({ diff_account_id, family_client_id, additional_trainer_id, id, login_as }: Call['body']) {
  // A member missing from the body puts no limit on the list, so a first sign-in with none of them
  // keeps each opened account. Those present must all match.
  return (account: Account) =>
    (!diff_account_id || account.business.id === text(diff_account_id)) &&
    (!family_client_id || account.person.id === text(family_client_id)) &&
    (!additional_trainer_id || account.person.id === text(additional_trainer_id)) &&
    (!id || isAccount(account, id, login_as));
}

/**
 * The id alone isn't enough: `login_as` must fit too, in either of the two forms `loginAs` gives,
 * with or without the business.
 */
function isAccount(account: Account, id: unknown, as: unknown): boolean {
  return (
    accountId(account) === text(id) && [loginAs(account), loginAs(account, account.business)].includes(as as never)
  );
}

/** A list to choose from, in the one member that suits these accounts. */
function choiceOf(accounts: readonly Account[], { address }: Call) {
  const kinds = new Set(accounts.map(({ kind }) => kind));
  const businesses = [...new Set(accounts.map(({ business }) => business))];
  const rows = accountRows(accounts, address);
  // Mixed kinds are tested first, so the branches below may rely on the accounts being of a single
  // kind.
  if (kinds.size > 1) return { multiple_users: rows };
  if (kinds.has('owner')) {
    // Rows and accounts are matched by index, which needs `accountRows` to keep the order and
    // number of the accounts.
    return { extra_pts: rows.map((row, index) => ({ ...row, name: accounts[index]?.business.business_name })) };
  }
  if (kinds.has('staff')) {
    return {
      additional_trainers: accounts.map(({ person, business }) => ({
        id: person.id,
        name_pt: fullName(person),
        business_name_pt: business.business_name,
      })),
    };
  }
  // Clients of several businesses choose the business first. That choice comes back as
  // `diff_account_id`, and if several accounts remain there, the next answer lists the family.
  if (businesses.length > 1) {
    return {
      available_accounts: businesses.map(({ id, business_name }) => ({
        account_id: id,
        account_name: escape(business_name),
      })),
    };
  }
  return {
    family_email: accounts[0]?.login.email,
    family_clients: accounts.map(({ person }, index) => ({
      ...rows[index],
      client_id: person.id,
      first: 'first' in person ? person.first : '',
    })),
  };
}

/** A key that the sign-on page has handed out opens one session. */
function signInOnce(call: Call) {
  const { all, body, clock } = call;
  // Anything from the first question mark on is dropped: `abc?x=1` looks up `abc`.
  const [key] = text(body.sso_auth_token).split('?');
  const found = all.keys.find((row) => row.purpose === 'single sign-on' && row.key === key && row.until > clock.time());
  const login = found && all.logins.get(found.login_id);
  const [account] = login ? accountsOf(all, login) : [];
  if (!found || !account) throw new Refusal(REFUSED);
  // Removed before the session starts, so the key can't be used again. A refused attempt leaves it
  // in place.
  all.keys.remove({ id: found.id });
  return startSession(call, account, proofsOf([account]));
}

/** The app has already left the old session, so that one ends whatever the answer. */
function switchAccount(call: Call) {
  const { all, body, token, clock } = call;
  const left = all.sessions.find({ token, ended: '' });
  if (!left) throw new Refusal(CHANGED);
  left.ended = clock.time();
  // With a password, the choice is made among the accounts it opens; without one, among those the
  // old session already reached.
  const reached = body.password
    ? openAccounts(all, clock, text(body.email), String(body.password))
    : accountsInReach(all, left);
  const account = reached.find((other) => isAccount(other, body.id, body.login_as));
  if (!account) throw new Refusal(body.password ? REFUSED : CHANGED);

  const known = body.password ? proofsOf(reached) : left.proofs;
  // The session keeps the wider set of proofs only if it covers the chosen account. With known
  // proofs A and B and an account proved by C, the new session holds just C.
  const proofs = known.includes(proofOf(account.login)) ? known : proofsOf([account]);
  if (flag(body.remember_me)) remember(call, account, proofs);
  return startSession(call, account, proofs);
}
