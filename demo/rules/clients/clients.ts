/*
 * Carries a client through its whole life: sign-up, creation by the business, changes,
 * deactivation and deletion. Besides the client record it keeps the dependent ones in step, namely
 * logins, the email of sub-clients, custom fields, bookings, memberships and recurring payments.
 * Input is checked before the first write, so a refusal leaves the data as it was. Events are left
 * through one shared path that also passes the freed places on, for deactivation and deletion
 * alike.
 */
import type { Body } from '../../engine/action';
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { BusinessRecord } from '../../records/business';
import { Db, tablesOf } from '../../records/db';
import { ClientRecord, newClient, PREFERENCES } from '../../records/people';
import type { New, Row } from '../../records/table';
import { offerPlaces, removeBooking } from '../bookings/booking';
import { sendMail } from '../messaging/mails';
import { hashPassword, passwordFault, setPassword } from '../accounts/passwords';
import { chosenSignUpFields, SIGN_UP_FIELDS } from '../accounts/sign-up-fields';
import { cancelSchedule } from '../payments/periods';
import { idIn } from '../named';
import { flag, int, isEmail, money, recordFrom, takeTexts, text } from '../texts';

/** A client who signs up without a trainer's help. `db` holds the records of the business. */
export function signUpClient(db: Db, clock: Clock, business: BusinessRecord, body: Body): ClientRecord {
  const refuse = (reason: string) => new Refusal(reason, { errors: reason });
  const [first, last, email] = [text(body.first || body.firstname), text(body.last || body.lastname), text(body.email)];
  const password = String(body.password ?? '');
  const own = (body.custom_field ?? {}) as Readonly<Record<string, unknown>>;
  const isMissing = Object.entries(chosenSignUpFields(db, business)).some(
    ([key, { mandatory }]) => mandatory && !text(body[key] ?? own[/\d+/.exec(key)?.[0] ?? '']),
  );
  // Either setting closes the sign-up: the client area as a whole being disabled, or just new
  // sign-ups.
  const { disabled, disallow_clients_signup } = business.client_area_settings;
  if (disabled || disallow_clients_signup) throw refuse('This business takes no sign-ups');
  if (!first || !last || isMissing) throw refuse('Please enter all fields');
  if (!isEmail(email)) throw refuse('Email is invalid');
  // Compares the password with its repetition as well, and gives the text of the refusal or
  // nothing.
  const fault = passwordFault(password, body.password2);
  if (fault) throw refuse(fault);
  if (db.clients.find((client) => client.email.toLowerCase() === email.toLowerCase())) {
    throw refuse('There is already an account with this email address. Please sign in.');
  }

  const fields = Object.keys(SIGN_UP_FIELDS).filter((key) => key in body && key !== 'birthday');
  // The order of the spreads matters: defaults first, then what was sent, and last the checked
  // name and email, which also cover the alternative names firstname and lastname.
  const client = db.clients.add({
    ...newClient(clock.time()),
    ...(Object.fromEntries(fields.map((key) => [key, text(body[key])])) as Partial<ClientRecord>),
    ...birthdayParts(text(body.birthday)),
    first,
    last,
    email,
    communication_preferences: preferencesFrom(body),
  });
  for (const [field_id, value] of Object.entries(own)) {
    if (db.custom_fields.get(field_id))
      db.custom_field_values.add({ field_id, client_id: client.id, value: text(value) });
  }
  db.logins.add({ email, password_hash: hashPassword(password), person_id: client.id, enabled: 1 });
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
  // Number('') is 0, so a birthday that was not sent ends as three nulls rather than zeros.
  const [year, month, day] = date.split('-').map(Number);
  return { birthday_day: day || null, birthday_month: month || null, birthday_year: year || null };
}

/** Preferences that were not sent stay as they are. */
export function preferencesFrom(body: Body, before = newClient('').communication_preferences) {
  // A preference sent as off still counts as sent and overrides `before`; the test is for the
  // name, not the value.
  const sent = PREFERENCES.filter((name) => name in body).map((name) => [name, flag(body[name])]);
  return { ...before, ...Object.fromEntries(sent) };
}

/** Adds a client to the business; with a password hash, one who can sign in. */
export function addClient(
  db: Db,
  clock: Clock,
  details: Partial<New<ClientRecord>>,
  password_hash?: string,
): ClientRecord {
  const client = db.clients.add({ ...newClient(clock.time()), ...details });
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

/**
 * `as const` keeps the literal names, from which changeClient derives the type of the members it
 * may set. A text member added here can be changed by a request at once.
 */
const TEXTS = [
  ...([
    'first',
    'last',
    'email',
    'phone1',
    'phone2',
    'client_business_name',
    'emergency_contact',
    'occupation',
  ] as const),
  ...(['address', 'city', 'state', 'zip', 'sign_up_date', 'important_notes'] as const),
  ...(['goals', 'injuries', 'medical_conditions', 'plan', 'nutrition', 'gender', 'status', 'custom_qr_code'] as const),
];

/** Saves a client, new without `known`. Members that were not sent stay as they are. */
export function changeClient(db: Db, clock: Clock, known: ClientRecord | undefined, body: Body): ClientRecord {
  // A shallow copy, so that a refusal in check leaves the stored record untouched. The empty ids
  // of a new client are placeholders, taken off again before it is added.
  const changed: ClientRecord = { ...(known ?? { ...newClient(clock.time()), id: '', business_id: '' }) };
  takeTexts<(typeof TEXTS)[number]>(changed, body, TEXTS);
  // The three parts are written together: a request that sends the day or year has to send the
  // others too, as an absent part becomes null.
  if ('birthday_year' in body || 'birthday_day' in body) {
    Object.assign(changed, {
      birthday_day: int(body.birthday_day) || null,
      birthday_month: int(body.birthday_month) || null,
      birthday_year: int(body.birthday_year) || null,
    });
  }
  if ('trainer_id' in body) changed.trainer_id = idIn(db.trainers, body.trainer_id);
  if ('business_name_receipt_enabled' in body)
    changed.business_name_receipt_enabled = flag(body.business_name_receipt_enabled);
  // Zero and anything that is not a number are stored as '', meaning no cost of its own.
  if ('default_session_cost' in body)
    changed.default_session_cost = Number(body.default_session_cost) ? money(body.default_session_cost) : '';
  check(db, changed, body);

  // Has to be read before Object.assign, which writes the new status into `known` and would make
  // this false every time.
  const isLeaving = known && known.status !== 'inactive' && changed.status === 'inactive';
  const { id, business_id, ...details } = changed;
  // A known client is updated in place, so references to it held elsewhere see the change.
  const client = known ? Object.assign(known, changed) : db.clients.add(details);
  if (!client.parent_family_account_id) setEmail(db, client, client.email);
  changeLogin(db, client, body);
  // Comes after changeLogin, since the same request may ask for access and would otherwise enable
  // the login again.
  if (isLeaving) inactivate(db, clock, client);
  // When the last custom field is removed no labels arrive at all; the flag then still lets the
  // removal run.
  if ('custom_field_label' in body || flag(body.extra_fields_total_removed)) changeCustomFields(db, client.id, body);
  return client;
}

function check(db: Db, client: ClientRecord, body: Body): void {
  if (!client.first || !client.last) throw new Refusal('Please enter first & last name');
  if (!['active', 'lead', 'inactive'].includes(client.status)) throw new Refusal('There is no such status');
  const needsEmail = flag(body.is_not_suspended_account);
  // An address that is given must be valid; an empty one passes unless the request grants access.
  if (client.email ? !isEmail(client.email) : needsEmail) throw new Refusal('Email is invalid');
  const code = client.custom_qr_code;
  // A code may equal neither another client's own code nor another client's id. An empty code is
  // not compared, so many clients can go without one.
  const isTaken =
    code && db.clients.find((other) => other.id !== client.id && [other.id, other.custom_qr_code].includes(code));
  if (isTaken) throw new Refusal('Another client already has this QR code');
  // An empty password means no change and is not checked.
  const fault = text(body.password) ? passwordFault(body.password) : undefined;
  if (fault) throw new Refusal(fault);
}

/** A client signs in with its own address, and its sub-clients with the same. */
export function setEmail(db: Db, client: ClientRecord, email: string): void {
  // Sub-clients and logins hold copies of the address, so a change that bypasses this function
  // would leave them with the old one.
  client.email = email;
  for (const child of db.clients.where({ parent_family_account_id: client.id })) child.email = email;
  for (const login of db.logins.where({ person_id: client.id })) login.email = email;
}

/** Sub-clients have no login of their own. */
function changeLogin(db: Db, { id, email, parent_family_account_id }: ClientRecord, body: Body): void {
  if (parent_family_account_id) return;
  // Three outcomes: 1 grants access, 0 takes it away, and undefined, when nothing was sent, leaves
  // the login as it is.
  const mayEnter = 'is_not_suspended_account' in body ? flag(body.is_not_suspended_account) : undefined;
  // A missing login is created just when access is granted. Its empty hash stands for "no password
  // yet".
  const login =
    db.logins.find({ person_id: id }) ??
    (mayEnter ? db.logins.add({ email, password_hash: '', person_id: id, enabled: 1 }) : undefined);
  if (!login) return;
  login.enabled = mayEnter ?? login.enabled;
  // A password takes effect only along with access granted in the same request; otherwise it is
  // ignored.
  if (mayEnter && text(body.password)) setPassword(db, login, String(body.password));
}

/** The request holds the fields of the whole business: one that is missing goes for all clients. */
function changeCustomFields(db: Db, client_id: string, body: Body): void {
  const part = (name: string) => recordFrom(body[name]);
  const [labels, values, shown] = [
    part('custom_field_label'),
    part('custom_field'),
    part('custom_field_show_on_client_side'),
  ];
  // Removing a field also deletes its values for every client, not just for the one being saved.
  for (const { id } of db.custom_fields.all()) {
    if (id in labels) continue;
    db.custom_fields.remove({ id });
    db.custom_field_values.remove({ field_id: id });
  }
  // An unknown id stands for a new field, which gets its own id from the table. The value and
  // visibility are therefore looked up by the id that was sent, but stored under field.id.
  for (const [sentId, label] of Object.entries(labels)) {
    const field = db.custom_fields.get(sentId) ?? db.custom_fields.add({ label: '', show_on_client_side: 0 });
    Object.assign(field, { label: text(label), show_on_client_side: flag(shown[sentId]) });
    // Removing before adding keeps one value per client and field.
    db.custom_field_values.remove({ field_id: field.id, client_id });
    db.custom_field_values.add({ field_id: field.id, client_id, value: text(values[sentId]) });
  }
}

/** Disables the client's login, and ends its later bookings, memberships and recurring payments. */
export function inactivate(db: Db, clock: Clock, client: ClientRecord): void {
  // Set here as well, so that callers other than changeClient get the full effect.
  client.status = 'inactive';
  client.force_status_former_at = '';
  for (const login of db.logins.where({ person_id: client.id })) login.enabled = 0;
  leaveEvents(db, clock, client);
  for (const held of db.client_memberships.where({ client_id: client.id, type: 'active' })) {
    held.type = 'cancelled';
    // Periods with an empty state go; those that carry a state stay on record.
    db.periods.remove({ of_id: held.id, state: '' });
  }
  for (const schedule of db.recurring_payments.where({ client_id: client.id, state: 'running' }))
    cancelSchedule(db, schedule);
}

/** Whoever waits for one of the places gets it. */
function leaveEvents(db: Db, clock: Clock, { id }: ClientRecord): void {
  const now = clock.time();
  // The client leaves the waiting lists first, or it could be offered a place that it gives up
  // below.
  db.waiting_list.remove({ client_id: id });
  for (const booking of db.event_clients.where({ client_id: id })) {
    const event = db.events.get(booking.event_id);
    // Bookings of events that have started or passed are kept as history.
    if (!event || event.date <= now) continue;
    removeBooking(db, booking);
    // Must follow removeBooking, as the place is not free before.
    offerPlaces(db, clock, event);
  }
}

/** A deleted client takes its records along, family members included. */
export function removeClient(db: Db, clock: Clock, client: ClientRecord): void {
  // Each family member goes through the full removal, so its places are offered on too.
  for (const child of db.clients.where({ parent_family_account_id: client.id })) removeClient(db, clock, child);
  // Has to run while the bookings still exist: the sweep below deletes them without offering the
  // places to anyone.
  leaveEvents(db, clock, client);
  // Every table is searched for rows that point to the client by client_id or person_id, so a new
  // table using either name is covered without a change here.
  for (const table of tablesOf(db)) {
    table.remove((row: Row & { client_id?: string; person_id?: string }) =>
      [row.client_id, row.person_id].includes(client.id),
    );
  }
  db.clients.remove({ id: client.id });
}
