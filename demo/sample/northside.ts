import type { Clock } from '../engine/clock';
import { storeFile } from '../engine/files';
import type { BusinessRecord } from '../records/business';
import type { Db } from '../records/db';
import type { DocumentRecord } from '../records/files';
import { ClientRecord, Permission, PERMISSIONS } from '../records/people';
import { addTrainer } from '../rules/businesses';
import { addClient } from '../rules/clients';
import { pdf } from '../rules/pdf';
import { portrait } from './files';
import { addForms, fillIn } from './forms';
import { colorOf, firstName, lastName, mailOf } from './names';

const OWN_CALENDAR = ['LOGIN', 'IS_TRAINER', 'CALENDAR_OWN_EDIT', 'CALENDAR_OWN_RECONCILE'] as const;

/** The staff, by the names that have a part to play. */
export function addStaff(db: Db, clock: Clock, hash: string) {
  const add = (
    first_name: string,
    last_name: string,
    permissions: readonly Permission[],
    extra = {},
    password?: string,
  ) =>
    addTrainer(
      db,
      clock,
      {
        first_name,
        last_name,
        email: `${first_name.toLowerCase()}@northside.example`,
        mobile: '0400 000 100',
        avatar_color: colorOf(first_name.length + last_name.length),
        permissions,
        ...extra,
      },
      password,
    );

  const mara = add(
    'Mara',
    'Ellison',
    PERMISSIONS,
    { email: 'owner@northside.example', is_owner: 1, photo: storeFile(db, 'mara.png', portrait(0.75)) },
    hash,
  );
  const tom = add('Tom', 'Reyes', [...PERMISSIONS, 'KIOSK'], { photo: storeFile(db, 'tom.png', portrait(0.55)) }, hash);
  const ines = add('Ines', 'Novak', ['LOGIN', 'IS_TRAINER', 'CALENDAR_OWN_EDIT', 'HIDE_BOOKING_PRICES'], {}, hash);
  const jonas = add(
    'Jonas',
    'Weber',
    [...OWN_CALENDAR, 'CLIENTS', 'FINANCES', 'ACCESS_ASSIGNED_CLIENTS_DATA'],
    {},
    hash,
  );
  const sam = add('Sam', 'Idris', [...OWN_CALENDAR, 'CLIENTS'], {}, hash);
  const lou = add('Lou', 'Berg', OWN_CALENDAR, {}, hash);
  const carl = add('Carl', 'Boone', OWN_CALENDAR, { is_deactivated: 1 }, hash);
  const lena = add('Lena', 'Fox', ['LOGIN', 'IS_TRAINER'], {
    activation_date: '',
    sent_activation_email_date: clock.day(-2),
  });
  for (let index = 0; index < 14; index++) add(firstName(index + 7), lastName(index + 3), OWN_CALENDAR, {}, hash);

  db.trainer_rates.add({
    trainer_id: tom.id,
    rate_type: 'session_rate',
    rate: '45.00',
    mode: 'number',
    salary_frequency: null,
    start_date: clock.day(-200),
    end_date: '',
  });
  return { mara, tom, ines, jonas, sam, lou, carl, lena };
}

type Staff = ReturnType<typeof addStaff>;

/** The clients, by the names that have a part to play; the others make the lists long. */
export function addClients(db: Db, clock: Clock, hash: string, { mara, tom, jonas }: Staff) {
  const add = (first: string, last: string, email: string, extra: Partial<ClientRecord> = {}) =>
    addClient(db, clock, { first, last, email, phone1: '0400 000 200', trainer_id: mara.id, ...extra }, hash);

  const dana = add('Dana', 'Marsh', 'dana@northside.example', {
    photo: storeFile(db, 'dana.png', portrait(0.05)),
    ...{ birthday_day: 14, birthday_month: 3, birthday_year: 1988 },
    gender: 'Female',
    address: '12 Harbour Street',
    city: 'Sydney',
    state: 'New South Wales',
    zip: '2000',
    occupation: 'Architect',
    emergency_contact: 'Eli Marsh, 0400 000 201',
    goals: 'Run a half marathon in autumn',
    injuries: 'Left knee, healed',
    sign_up_date: clock.day(-400),
    vaccine_verified: 1,
  });
  const eli = add('Eli', 'Marsh', 'eli@northside.example', { sign_up_date: clock.day(-1) });
  const gina = add('Gina', 'Holt', 'gina@northside.example', { trainer_id: tom.id });
  const omar = add('Omar', 'Said', 'omar@northside.example', { trainer_id: tom.id });
  const ana = add('Ana', 'Costa', 'family@northside.example');
  const child = {
    email: 'family@northside.example',
    parent_family_account_id: ana.id,
    family_member_relationship: 'Child',
  };
  const lia = addClient(db, clock, { first: 'Lia', last: 'Costa', trainer_id: mara.id, ...child });
  const teo = addClient(db, clock, { first: 'Teo', last: 'Costa', trainer_id: mara.id, ...child });
  const kim = add('Kim', 'Lowe', 'kim@northside.example', { trainer_id: '' });

  const special: Readonly<Record<number, Partial<ClientRecord>>> = {
    5: { force_status_former_at: clock.day(7) },
    6: { email: '' },
    7: { custom_qr_code: 'NORTH-7' },
    8: { birthday_day: 29, birthday_month: 2, birthday_year: null },
    45: { status: 'lead' },
    46: { status: 'lead' },
    47: { status: 'inactive' },
    48: { status: 'inactive' },
    49: { status: 'inactive' },
  };
  const others = Array.from({ length: 50 }, (_, index) => {
    const [first, last] = [firstName(index), lastName(index)];
    return add(first, last, mailOf(first, last), {
      trainer_id: index < 4 ? jonas.id : index % 3 ? tom.id : mara.id,
      sign_up_date: clock.day(-7 * index - 5),
      color: colorOf(index),
      ...{ birthday_day: (index % 28) + 1, birthday_month: (index % 12) + 1, birthday_year: 1960 + index },
      ...special[index],
    });
  });
  return { dana, eli, gina, omar, ana, lia, teo, kim, others };
}

type Clients = ReturnType<typeof addClients>;

/** What the clients' own pages show: groups, fields, notes, forms, files, check-ins. */
export function addClientDetails(
  db: Db,
  clock: Clock,
  business: BusinessRecord,
  { others, ...named }: Clients,
  { tom }: Staff,
) {
  const { dana, eli } = named;
  const [mornings, runners] = ['Mornings', 'Runners', 'Masters'].map((name) => db.client_groups.add({ name }));
  for (const client of [dana, eli, ...others.slice(0, 12)])
    db.group_members.add({ group_id: mornings!.id, client_id: client.id });
  for (const client of [dana, ...others.slice(8, 16)])
    db.group_members.add({ group_id: runners!.id, client_id: client.id });

  const shoes = db.custom_fields.add({ label: 'Shoe size', show_on_client_side: 1 });
  const source = db.custom_fields.add({ label: 'How did you find us?', show_on_client_side: 0 });
  db.custom_field_values.add({ field_id: shoes.id, client_id: dana.id, value: '39' });
  db.custom_field_values.add({ field_id: source.id, client_id: dana.id, value: 'A friend' });
  business.sign_up_fields = [
    { key: 'phone1', mandatory: 1 },
    { key: 'gender', mandatory: 0 },
    { key: 'birthday', mandatory: 0 },
    { key: `custom_field[${shoes.id}]`, mandatory: 0 },
  ];

  const notes = ['Prefers early sessions.', 'Knee felt fine after the long run.', 'Asked about nutrition plans.'];
  notes.forEach((note_body, index) =>
    db.client_notes.add({ client_id: dana.id, created_date: clock.day(10 * index - 40), note_body, deleted: 0 }),
  );
  for (let week = 24; week > 0; week--) {
    const method = week % 4 ? 'CLIENT' : 'TRAINER';
    db.kiosk_records.add({ client_id: dana.id, date: clock.time({ weeks: -week }), method, trainer_id: tom.id });
  }

  const { health, waiver } = addForms(db);
  for (const client of [...Object.values(named), ...others]) {
    if (client !== eli) for (const form of [health, waiver]) fillIn(db, clock, form, client);
  }
  addDocuments(db, clock, dana);
}

function addDocuments(db: Db, clock: Clock, dana: ClientRecord): void {
  const add = (public_filename: string, details: Pick<DocumentRecord, 'kind'> & Partial<DocumentRecord>) =>
    db.documents.add({
      client_id: '',
      assessment_id: '',
      public_filename,
      address: storeFile(
        db,
        public_filename,
        public_filename.endsWith('png') ? portrait(0.3) : pdf(public_filename.slice(0, -4)),
      ),
      is_shared: 0,
      shared_globally: 0,
      rotate: 0,
      uploaded_date: clock.day(-20),
      ...details,
    });
  add('House rules.pdf', { kind: 'business', shared_globally: 1 });
  add('Summer timetable.pdf', { kind: 'business', shared_globally: 1 });
  add('Price list draft.pdf', { kind: 'business' });
  add('Training history.pdf', { kind: 'client', client_id: dana.id, is_shared: 1 });
  add('Posture.png', { kind: 'client', client_id: dana.id });
  add('Vaccination certificate.pdf', { kind: 'vaccine', client_id: dana.id });
  add('Signed waiver.pdf', { kind: 'form', client_id: dana.id });
}
