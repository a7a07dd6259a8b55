/*
 * Turns client and trainer records into names, dates and the reduced objects that are sent out.
 * Trainer data comes in three widths: the own answer with login state and rates, the view for
 * colleagues and the view for clients. The colleagues' view is built on the clients' view, so a
 * field added for clients reaches colleagues too.
 */
import type { Db } from '../../records/db';
import type { ClientRecord, TrainerRecord } from '../../records/people';

export function fullName(person: ClientRecord | TrainerRecord): string {
  // Client records carry "first", trainer records "first_name". The trim drops the space left when
  // one half is empty.
  return ('first' in person ? `${person.first} ${person.last}` : `${person.first_name} ${person.last_name}`).trim();
}

/** "yyyy-MM-dd", or "" while a part of it is unknown. */
export function birthdayOf({ birthday_year, birthday_month, birthday_day }: ClientRecord): string {
  if (!birthday_year || !birthday_month || !birthday_day) return '';
  // Padding leaves a four-digit year alone: 1990, 3 and 7 give "1990-03-07".
  return [birthday_year, birthday_month, birthday_day].map((part) => String(part).padStart(2, '0')).join('-');
}

export function trainerAnswer(db: Db, trainer: TrainerRecord) {
  const { business_id, ...own } = trainer;
  const login = db.logins.find({ person_id: trainer.id });
  return {
    ...own,
    login_enabled: login?.enabled ?? 0,
    passw_exists: login?.password_hash ? 1 : 0,
    current_payroll_rates: currentRates(db, trainer.id),
  };
}

function currentRates(db: Db, trainer_id: string) {
  // Rows with an empty end_date are the running rates. Should two share a rate_type, the later row
  // wins.
  return Object.fromEntries(
    db.trainer_rates
      .where({ trainer_id, end_date: '' })
      .map(({ rate_type, rate, mode, salary_frequency }) => [rate_type, { rate, mode, salary_frequency }]),
  );
}

/** Pay, addresses and notes are only for those who manage the staff. */
export function trainerForColleagues(trainer: TrainerRecord) {
  const { email, mobile, permissions } = trainer;
  // permissions must follow the spread: it puts the full list back over the one that
  // trainerForClients cut down to IS_TRAINER.
  return { ...trainerForClients(trainer), email, mobile, permissions };
}

/** What clients learn about the staff. */
export function trainerForClients({
  id,
  first_name,
  last_name,
  photo,
  avatar_color,
  is_owner,
  is_deactivated,
  permissions,
}: TrainerRecord) {
  return {
    id,
    first_name,
    last_name,
    photo,
    avatar_color,
    is_owner,
    is_deactivated,
    permissions: permissions.filter((key) => key === 'IS_TRAINER'),
  };
}
