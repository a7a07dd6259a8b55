/*
 * Builds what the app is told about clients and staff from their records and those that refer to
 * them. `clientAnswer` joins in logins, groups, custom fields and family, and `clientAnswerFor`
 * cuts its result down for staff with limited access. Trainers have a full answer and a short one
 * for clients. The password hash is looked at only to say whether there is one.
 */
import type { ByTrainer } from '../engine/action';
import type { Db } from '../records/db';
import type { ClientRecord, TrainerRecord } from '../records/people';

export function fullName(person: ClientRecord | TrainerRecord): string {
  // Clients have `first` and `last`, trainers `first_name` and `last_name`. Trimming removes the
  // space that an empty half leaves.
  return ('first' in person ? `${person.first} ${person.last}` : `${person.first_name} ${person.last_name}`).trim();
}

/** "yyyy-MM-dd", or "" while a part of it is unknown. */
export function birthdayOf({ birthday_year, birthday_month, birthday_day }: ClientRecord): string {
  if (!birthday_year || !birthday_month || !birthday_day) return '';
  // 1990, 3 and 7 give "1990-03-07"; the padding keeps such days sortable as text.
  return [birthday_year, birthday_month, birthday_day].map((part) => String(part).padStart(2, '0')).join('-');
}

/** The client with everything that follows from other records. `db` holds the records of its business. */
export function clientAnswer(db: Db, client: ClientRecord) {
  // What is named here stays out of `own`: the photo and the two marketing choices return below
  // under other names, the business id doesn't. Any field added to the record goes into the answer
  // unless it is named here.
  const { business_id, photo, communication_preferences, ...own } = client;
  // A family member has no login looked up for itself: the main account's counts for it.
  const login = db.logins.find({ person_id: client.parent_family_account_id || client.id });
  const children = db.clients.where({ parent_family_account_id: client.id });
  return {
    ...own,
    full_name: fullName(client),
    photo_filename_webpath: photo,
    groups_id: groupsOf(db, client.id),
    custom_fields: customFieldsOf(db, client.id),
    client_login_status: login?.enabled && login.password_hash ? 'Activated' : 'Inactive',
    is_not_suspended_account: login?.enabled ?? 0,
    passw_exists: login?.password_hash ? 1 : 0,
    has_sub_family_accounts: children.length ? 1 : 0,
    main_account: client.parent_family_account_id ? 0 : 1,
    email_marketing_news_promos_notifications: communication_preferences.email_marketing_news_promos_notifications,
    sms_marketing_news_promos_notifications: communication_preferences.sms_marketing_news_promos_notifications,
  };
}

/**
 * A membership of a group that can't be found keeps its id, with an empty name.
 */
function groupsOf(db: Db, client_id: string) {
  return db.group_members
    .where({ client_id })
    .map(({ group_id: id }) => ({ id, name: db.client_groups.get(id)?.name ?? '' }));
}

/** Every field of the business, with the client's value where there is one. */
export function customFieldsOf(db: Db, client_id?: string) {
  const values = db.custom_field_values.where({ client_id });
  return Object.fromEntries(
    db.custom_fields.all().map(({ id, label, show_on_client_side }) => {
      // A field the client hasn't filled in is still listed, with an empty value.
      const value = values.find(({ field_id }) => field_id === id)?.value ?? '';
      return [id, { label, value, show_on_client_side }];
    }),
  );
}

/** Staff who see the data of their own clients only get the others' names. */
export function clientAnswerFor(
  { db, user, isHeldBy }: Pick<ByTrainer, 'db' | 'user' | 'isHeldBy'>,
  client: ClientRecord,
) {
  const answer = clientAnswer(db, client);
  // Holding this permission narrows access: it leaves the full answer only for clients assigned to
  // the user.
  if (!isHeldBy('ACCESS_ASSIGNED_CLIENTS_DATA') || client.trainer_id === user.id) return answer;
  // The fields are picked one by one, so whatever is added to `clientAnswer` later stays hidden
  // here until it is named.
  const { id, first, last, full_name, photo_filename_webpath, color, status, trainer_id } = answer;
  return { id, first, last, full_name, photo_filename_webpath, color, status, trainer_id };
}

export function trainerAnswer(db: Db, trainer: TrainerRecord) {
  const { business_id, ...own } = trainer;
  // Without a login, both login fields below are 0.
  const login = db.logins.find({ person_id: trainer.id });
  return {
    ...own,
    login_enabled: login?.enabled ?? 0,
    passw_exists: login?.password_hash ? 1 : 0,
    current_payroll_rates: currentRates(db, trainer.id),
  };
}

/**
 * Rates without an end date are the current ones. They are keyed by type, so if two of one type
 * were open, the later in the list would win.
 */
function currentRates(db: Db, trainer_id: string) {
  return Object.fromEntries(
    db.trainer_rates
      .where({ trainer_id, end_date: '' })
      .map(({ rate_type, rate, mode, salary_frequency }) => [rate_type, { rate, mode, salary_frequency }]),
  );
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
  // Clients can tell who is a trainer, but not which other permissions a member of staff holds.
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
