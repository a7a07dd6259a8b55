/*
 * Saves, invites and removes staff members together with their logins. Saving checks the form
 * first, then fills the trainer record and hands it to saveLogin, which sets a password or calls
 * invite. Records are changed in place, without a separate write afterwards, so the order of
 * checks and changes matters. Removal deletes the member's own rows before it clears references in
 * the remaining tables.
 */
import { businessMidnight } from '#core/format/business-time';
import { Body, ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import { Db, tablesOf } from '../../records/db';
import { newTrainer, PERMISSIONS, TrainerRecord } from '../../records/people';
import { dayFrom } from '../dates';
import { sendMail } from '../messaging/mails';
import { flag, isEmail, money, takeTexts, text } from '../texts';
import { newPasswordPage, passwordFault, setPassword } from './passwords';

/** A staff member other than the owner, whom nobody edits, deactivates or removes. */
export function employeeOf(db: Db, id: unknown): TrainerRecord {
  const member = db.trainers.get(id);
  if (!member) throw new Refusal('This staff member no longer exists');
  if (member.is_owner) throw new Refusal(NO_PERMISSION);
  return member;
}

export function saveStaff(call: ByTrainer): TrainerRecord {
  const { db, clock, business, body } = call;
  // Without an id in the form this is a new member, and known stays undefined through the checks.
  const known = body.id ? employeeOf(db, body.id) : undefined;
  checkStaff(db, body, known);
  const start = body.enrollment_date ? dayFrom(body.enrollment_date) : '';
  // Worked out before the add below, so a conversion that throws leaves no new record behind. A
  // rate of 0, or one that is not a number, is stored as "".
  const details = {
    birthday: body.birthday ? dayFrom(body.birthday) : '',
    enrollment_date: start && businessMidnight(start, business.timezone),
    is_percent_rate: flag(body.percentage_rate === 'percent'),
    rate: Number(body.rate) ? money(body.rate) : '',
  };

  // The empty activation_date lets saveLogin fill it in once a password is set.
  const member = known ?? db.trainers.add({ ...newTrainer(clock.time()), activation_date: '' });
  takeTexts(member, body, ['first_name', 'last_name', 'email', 'mobile', 'notes', 'address', 'avatar_color']);
  const granted = PERMISSIONS.filter((key) => flag((body.permissions as Body | undefined)?.[key]));
  // The editor does not know the kiosk key, so it can't take it away.
  const kept = member.permissions.filter((key) => key === 'KIOSK' || granted.includes(key));
  // kept repeats keys that are in granted as well, and the Set drops the duplicates. Holding KIOSK
  // and being granted IS_TRAINER ends as both.
  Object.assign(member, details, { permissions: [...new Set([...kept, ...granted])] });
  saveLogin(call, member);
  return member;
}

function checkStaff(db: Db, body: Body, known?: TrainerRecord): void {
  if (!text(body.first_name) || !text(body.last_name)) throw new Refusal('Please enter first & last name');
  // With the login off, the email is checked neither for its form nor for duplicates.
  if (!flag(body.login_enabled)) return;
  const email = text(body.email).toLowerCase();
  if (!isEmail(email)) throw new Refusal('Email is invalid');
  // The member being edited is skipped by object identity, so saving an unchanged email passes.
  // For a new member everybody is compared.
  if (db.trainers.find((other) => other !== known && other.email.toLowerCase() === email)) {
    throw new Refusal('Another staff member uses this email address');
  }
  const fault = body.trainer_password_option === 'set_password' && passwordFault(body.password);
  if (fault) throw new Refusal(fault);
}

function saveLogin(call: ByTrainer, member: TrainerRecord): void {
  const { db, all, clock, body, session } = call;
  const [enabled, { id: person_id, email }] = [flag(body.login_enabled), member];
  // A login row is created even when it is disabled, so switching it on later finds the same row.
  const login = db.logins.find({ person_id }) ?? db.logins.add({ person_id, email, password_hash: '', enabled });
  // Runs on each save, so the login follows a changed email of the member.
  Object.assign(login, { email, enabled });
  if (!enabled) return;
  if (body.trainer_password_option === 'set_password') {
    setPassword(all, login, String(body.password), session);
    // Keeps the first activation date when the password is set again.
    member.activation_date ||= clock.time();
  } else if (!login.password_hash && !member.sent_activation_email_date) invite(call, member);
}

/** Mails a link to choose a password, and returns the address that it went to. */
export function invite({ db, clock, address, business }: ByTrainer, member: TrainerRecord): string {
  // A disabled login is not found here and leads to the same refusal as none.
  const login = db.logins.find({ person_id: member.id, enabled: 1 });
  if (!login) throw new Refusal('This staff member has no login');
  const link = address(newPasswordPage(db, clock, login));
  sendMail(
    db,
    clock,
    login.email,
    `Your login at ${business.business_name}`,
    `Hello ${member.first_name}, choose your password here: ${link}`,
  );
  // saveLogin reads this date and does not invite again once it is set.
  member.sent_activation_email_date = clock.day();
  return login.email;
}

/** What was the member's own goes; what was assigned to them becomes unassigned. */
export function removeStaff(db: Db, { id }: TrainerRecord): void {
  // These removals must come before the sweep below, which would blank the trainer ids that rates
  // and windows are found by.
  db.trainers.remove({ id });
  db.logins.remove({ person_id: id });
  db.trainer_rates.remove({ trainer_id: id });
  db.windows.remove({ slot_trainer_id: id });
  for (const row of tablesOf(db).flatMap((table) => table.all())) {
    for (const [name, value] of Object.entries(row) as [string, unknown][]) {
      // Matches by the end of the field name, so slot_trainer_id is covered too. Names ending in
      // "trainer_ids" fail this test and go to the next one, where ["4", "7"] without "4" becomes
      // ["7"].
      if (name.endsWith('trainer_id') && value === id) Object.assign(row, { [name]: '' });
      if (name.endsWith('trainer_ids') && Array.isArray(value))
        Object.assign(row, { [name]: value.filter((other) => other !== id) });
    }
  }
}
