/*
 * Checks how one login answer is sorted into a choice of accounts, a session or a refusal. The
 * first table covers the lists that may be offered after typed credentials, the second everything
 * that ends in a session or an error.
 */
import { LoginResult, signInStep } from './sign-in-step';

const session = { token: 't', user: { id: '1' }, module: 'pts' };
const rows = [{ id: '1' }, { id: '2' }];
/**
 * The first and third rows share the id 7 under different names. Only the first two may remain, so
 * the earlier row wins.
 */
const accounts = ['7', '8', '7'].map((account_id, index) => ({ account_id, account_name: `Studio ${index}` }));
/**
 * Repeated here because the module does not export it, so the two texts have to change together.
 */
const CHANGED = 'The login information for this account has changed, please manually log in again';

describe('What follows a login', () => {
  // The staff case carries two lists at once, which fixes that additional trainers go before
  // multiple users.
  it.each<[string, LoginResult, string, object]>([
    ['owners', { extra_pts: rows }, '/authentication-extra-trainers', { extraPts: rows }],
    [
      'staff',
      { additional_trainers: rows, multiple_users: rows },
      '/authentication-additional-accounts',
      { additionalTrainers: rows },
    ],
    ['a mix', { multiple_users: rows }, '/authentication-multi-accounts', { accounts: rows }],
    [
      'a family',
      { family_clients: rows, family_email: 'a@b.example' },
      '/authentication-family-accounts',
      { familyAccounts: rows, familyEmail: 'a@b.example' },
    ],
    [
      'businesses, each once',
      { available_accounts: accounts },
      '/authentication-diffirent-accounts',
      { diffAccounts: accounts.slice(0, 2) },
    ],
  ])('lets typed credentials choose among %s', (_name, result, page, handOver) => {
    // A full session is added to each list, to show that the list wins over it when credentials
    // were typed.
    expect(signInStep({ ...result, ...session }, true)).toEqual({ to: 'choice', page, handOver });
  });

  // A session needs token, user and module together. An empty list counts as no list, and an error
  // text replaces the general message.
  it.each<[string, LoginResult, boolean, object]>([
    ['a session', session, true, { to: 'session', ...session }],
    [
      'a session beside a list, without credentials',
      { ...session, extra_pts: rows },
      false,
      { to: 'session', ...session },
    ],
    ['a list, without credentials', { extra_pts: rows }, false, { to: 'refusal', error: CHANGED }],
    ['an empty list', { extra_pts: [] }, true, { to: 'refusal', error: CHANGED }],
    ['a session without a user', { token: 't', module: 'pts' }, true, { to: 'refusal', error: CHANGED }],
    ['an error', { error: 'Closed' }, true, { to: 'refusal', error: 'Closed' }],
  ])('reads %s', (_name, result, hasCredentials, step) => {
    expect(signInStep(result, hasCredentials)).toEqual(step);
  });
});
