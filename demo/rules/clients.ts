/*
 * Creates client records, either from a sign-up request or from details the business supplies,
 * together with the login that lets the client in. The sign-up first runs through its refusals and
 * then writes client, custom field values, login and form answer, so a refused request leaves no
 * records behind. The client has to be added first because the other records refer to its id. The
 * welcome mail comes last and depends on a setting of the business.
 */
import type { Body } from '../engine/action';
import { Refusal } from '../engine/action';
import type { Clock } from '../engine/clock';
import type { BusinessRecord } from '../records/business';
import type { Db } from '../records/db';
import { ClientRecord, newClient, PREFERENCES } from '../records/people';
import type { New } from '../records/table';
import { sendMail } from './mails';
import { hashPassword, isGoodPassword } from './passwords';
import { chosenSignUpFields, SIGN_UP_FIELDS } from './sign-up-fields';
import { flag, isEmail, text } from './texts';

/** A client who signs up without a trainer's help. `db` holds the records of the business. */
export function signUpClient(db: Db, clock: Clock, business: BusinessRecord, body: Body): ClientRecord {
  const refuse = (reason: string) => new Refusal(reason, { errors: reason });
  const [first, last, email] = [text(body.first || body.firstname), text(body.last || body.lastname), text(body.email)];
  const password = String(body.password ?? '');
  const own = (body.custom_field ?? {}) as Readonly<Record<string, unknown>>;
  // A mandatory key is looked up in the body first, then among the custom fields by the first
  // digits in the key: "field12" falls back to own['12']. An empty text in the body does not fall
  // back, as ?? passes over just null and undefined.
  const isMissing = Object.entries(chosenSignUpFields(db, business)).some(
    ([key, { mandatory }]) => mandatory && !text(body[key] ?? own[/\d+/.exec(key)?.[0] ?? '']),
  );
  if (business.client_area_settings.disallow_clients_signup) throw refuse('This business takes no sign-ups');
  if (!first || !last || isMissing) throw refuse('Please enter all fields');
  if (!isEmail(email)) throw refuse('Please enter a valid email address');
  if (!isGoodPassword(password)) throw refuse('Password must be between 8 and 32 characters');
  if (password !== body.password2) throw refuse('The passwords do not match.');
  if (db.clients.find((client) => client.email.toLowerCase() === email.toLowerCase())) {
    throw refuse('There is already an account with this email address. Please sign in.');
  }

  // Just the names in SIGN_UP_FIELDS are copied, so other members of the body cannot overwrite the
  // defaults of newClient. The birthday is kept out because the record holds it as three numbers.
  const fields = Object.keys(SIGN_UP_FIELDS).filter((key) => key in body && key !== 'birthday');
  const client = db.clients.add({
    ...newClient(clock.time()),
    ...(Object.fromEntries(fields.map((key) => [key, text(body[key])])) as Partial<ClientRecord>),
    ...birthdayParts(text(body.birthday)),
    first,
    last,
    email,
    communication_preferences: preferencesFrom(body),
  });
  // Values sent for a field id the business does not have are dropped.
  for (const [field_id, value] of Object.entries(own)) {
    if (db.custom_fields.get(field_id))
      db.custom_field_values.add({ field_id, client_id: client.id, value: text(value) });
  }
  db.logins.add({ email, password_hash: hashPassword(password), person_id: client.id, enabled: 1 });
  // '[]' is a form without questions, for which no answer is stored.
  if (business.default_form.questions !== '[]') {
    db.form_answers.add({
      form_id: '',
      client_id: client.id,
      name: 'Sign up',
      definition: business.default_form,
      quests_builder_answer: text(body.quests_builder_answer),
      digital_signature: '',
      quests_submittion_date: clock.time(),
    });
  }
  if (business.client_area_settings.client_self_signup_send_email) {
    sendMail(db, clock, email, `Welcome to ${business.business_name}`, `Hello ${first}, your account is ready.`);
  }
  return client;
}

export function birthdayParts(date: string): Pick<ClientRecord, 'birthday_day' | 'birthday_month' | 'birthday_year'> {
  // "1990-04-07" gives 1990, 4 and 7. An empty text splits into one part that becomes 0, and 0,
  // NaN and absent parts all end as null.
  const [year, month, day] = date.split('-').map(Number);
  return { birthday_day: day || null, birthday_month: month || null, birthday_year: year || null };
}

/** Preferences that were not sent stay as they are. */
export function preferencesFrom(body: Body, before = newClient('').communication_preferences) {
  const sent = PREFERENCES.filter((name) => name in body).map((name) => [name, flag(body[name])]);
  return { ...before, ...Object.fromEntries(sent) };
}

/** A client whom the business takes in; with a password hash one who can sign in. */
export function addClient(
  db: Db,
  clock: Clock,
  details: Partial<New<ClientRecord>>,
  password_hash?: string,
): ClientRecord {
  const client = db.clients.add({ ...newClient(clock.time()), ...details });
  // Without an email address no login is made, even when a hash is given. An inactive client gets
  // one that is disabled.
  if (password_hash && client.email) {
    db.logins.add({
      email: client.email,
      password_hash,
      person_id: client.id,
      enabled: client.status === 'inactive' ? 0 : 1,
    });
  }
  return client;
}
