import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { LoginRecord, SessionRecord } from '../../records/accounts';
import type { Db } from '../../records/db';

/** Cheap on purpose: this service holds no real people's passwords and must start in a moment. */
const COST = { N: 1024 };
const [SHORTEST, LONGEST] = [8, 32];
const MOST_FAILURES = 5;

export function hashPassword(password: string, salt = randomBytes(12).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32, COST).toString('hex')}`;
}

export function isPassword(password: string, hash: string): boolean {
  const [salt] = hash.split(':');
  return !!salt && timingSafeEqual(Buffer.from(hashPassword(password, salt)), Buffer.from(hash));
}

export const newToken = (): string => randomBytes(24).toString('base64url');

/** What is wrong with a new password, typed twice where the screen asks for that. */
export function passwordFault(password: unknown, again: unknown = password): string | undefined {
  const { length } = String(password ?? '');
  if (length < SHORTEST || length > LONGEST) return `Password must be between ${SHORTEST} and ${LONGEST} characters`;
  return password === again ? undefined : 'The passwords do not match.';
}

/** Whoever was signed in with the old password is signed out, but for the session that changes it. */
export function setPassword(db: Db, login: LoginRecord, password: string, kept?: SessionRecord): void {
  login.password_hash = hashPassword(password);
  db.sessions.remove((session) => session.login_id === login.id && session !== kept);
}

/** The logins that a password opens. Too many wrong ones, wherever they are typed, lock the address for a minute. */
export function tryPassword(all: Db, clock: Clock, email: string, password: string): LoginRecord[] {
  const address = email.trim().toLowerCase();
  const aMinuteAgo = clock.time({ minutes: -1 });
  all.sign_in_failures.remove(({ at }) => at <= aMinuteAgo);
  if (all.sign_in_failures.where({ email: address }).length >= MOST_FAILURES) {
    throw new Refusal('Too many attempts. Please wait a minute and try again.');
  }
  const logins = all.logins.where(
    (login) => login.email.toLowerCase() === address && isPassword(password, login.password_hash),
  );
  if (!logins.length) all.sign_in_failures.add({ business_id: 'any', email: address, at: clock.time() });
  return logins;
}

/** Shows that a login's password was known. It ends with that password, on whatever device it is kept. */
export const proofOf = ({ id, password_hash }: LoginRecord): string => `${id} ${password_hash}`;

/** A page that takes a new password, for whoever reads the mail with its address. */
export function newPasswordPage(db: Db, clock: Clock, login: LoginRecord): string {
  const key = newToken();
  db.keys.add({
    business_id: login.business_id,
    key,
    purpose: 'new password',
    login_id: login.id,
    until: clock.time({ days: 2 }),
  });
  return `demo/new-password/${key}`;
}
