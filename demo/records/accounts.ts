import type { Flag, NewTable, Row } from './table';

/** Several logins may share an e-mail address; each has its own password. */
export interface LoginRecord extends Row {
  email: string;
  /** Empty until the person has chosen one. */
  password_hash: string;
  /** The trainer or client who signs in with it. */
  person_id: string;
  enabled: Flag;
}

export interface SessionRecord extends Row {
  token: string;
  login_id: string;
  /** The login's own person, or a sub-client of it. */
  person_id: string;
  /** What the typed password has proven: switching to one of these logins asks for no password. */
  proofs: readonly string[];
  device_token: string;
  /** When it ended, "" while it lives. */
  ended: string;
}

export interface RememberedSessionRecord extends Row {
  session_id: string;
  login_id: string;
  person_id: string;
  /** Its login opens without a password as long as this holds a proof for it. */
  proofs: readonly string[];
  device_token: string;
  save_password: Flag;
}

/** Opens one thing once: a new password from a mail, a single sign-on. */
export interface KeyRecord extends Row {
  key: string;
  purpose: 'new password' | 'single sign-on';
  login_id: string;
  until: string;
}

export interface SignInFailureRecord extends Row {
  email: string;
  at: string;
}

export const accountTables = (table: NewTable) => ({
  logins: table<LoginRecord>(),
  sessions: table<SessionRecord>(),
  remembered_sessions: table<RememberedSessionRecord>(),
  keys: table<KeyRecord>(),
  sign_in_failures: table<SignInFailureRecord>(),
});
