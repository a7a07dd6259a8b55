/*
 * Fills in what surrounds the sample clients: group members, custom fields, notes, check-ins,
 * answered forms, documents, cards and payments. Most of it hangs on dana; gina gets the failed
 * payment and eli the unanswered forms. The clients must exist already, and `business` is changed
 * directly. Groups, fields and forms are added before the records that carry their ids.
 */
import type { Clock } from '../engine/clock';
import { storeFile } from '../engine/files';
import type { BusinessRecord } from '../records/business';
import type { Db } from '../records/db';
import type { DocumentRecord } from '../records/files';
import { newPayment } from '../records/finances';
import type { ClientRecord } from '../records/people';
import type { SampleClients } from './clients';
import { picture, titlePage } from './files';
import { addForms, fillIn } from './forms';
import { addMethod, CARD } from './payment-methods';

/** What the clients' own pages show: groups, fields, notes, forms, files, check-ins. */
export function addClientDetails(db: Db, clock: Clock, business: BusinessRecord, clients: SampleClients): void {
  const { others, ...named } = clients;
  const { dana, eli, gina, omar } = named;
  const [mornings, runners] = ['Mornings', 'Runners', 'Masters'].map((name) => db.client_groups.add({ name }));
  for (const { id } of [dana, eli, ...others.slice(0, 12)])
    db.group_members.add({ group_id: mornings!.id, client_id: id });
  // The slices overlap at 8 to 11, so those clients, like dana, belong to both groups.
  for (const { id } of [dana, ...others.slice(8, 16)]) db.group_members.add({ group_id: runners!.id, client_id: id });

  const shoes = db.custom_fields.add({ label: 'Shoe size', show_on_client_side: 1 });
  const source = db.custom_fields.add({ label: 'How did you find us?', show_on_client_side: 0 });
  db.custom_field_values.add({ field_id: shoes.id, client_id: dana.id, value: '39' });
  db.custom_field_values.add({ field_id: source.id, client_id: dana.id, value: 'A friend' });
  // Replaces the whole list. The last key holds the id of the shoe size field, which is why the
  // field is added first.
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
  // Weekly check-ins from 24 weeks ago to last week, oldest first, every fourth one by the
  // trainer. The remainder keeps the minutes between 50 and 58: week 24 gives 06:56.
  for (let week = 24; week > 0; week--) {
    const method = week % 4 ? 'CLIENT' : 'TRAINER';
    db.kiosk_records.add({
      client_id: dana.id,
      date: `${clock.day(-7 * week)} 06:${50 + (week % 9)}:00`,
      method,
      trainer_id: dana.trainer_id,
    });
  }

  const { health, waiver } = addForms(db);
  for (const client of [...Object.values(named), ...others]) {
    // eli is left out so that one sample client still has both required forms to fill in.
    if (client !== eli) for (const form of [health, waiver]) fillIn(db, clock, form, client);
  }
  addDocuments(db, clock, dana);

  addMethod(db, dana.id, 'Dana Marsh', CARD);
  addMethod(db, gina.id, 'Gina Holt', { ...CARD, last_digits: '0002' });
  db.charges.add({ client_id: gina.id, created: clock.day(-12), charge: '95.00', description: 'Session', for_id: '' });
  const declined = { type: 'stripe', status: 'failed', notes: 'Session' } as const;
  // The failed attempt to pay the 95.00 charged the day before. `declined` follows newPayment so
  // that its status wins over a default.
  db.payments.add({ ...newPayment(clock.day(-11)), ...declined, client_id: gina.id, amount: '95.00' });
  db.payments.add({ ...newPayment(clock.day(-12)), client_id: omar.id, amount: '60.00' });
}

function addDocuments(db: Db, clock: Clock, dana: ClientRecord): void {
  const add = (public_filename: string, details: Pick<DocumentRecord, 'kind'> & Partial<DocumentRecord>) => {
    // The name decides the content: png files get the posture picture, others a page titled with
    // the name less its last four characters, so House rules.pdf reads House rules.
    const bytes = public_filename.endsWith('png') ? picture('posture') : titlePage(public_filename.slice(0, -4));
    db.documents.add({
      client_id: '',
      assessment_id: '',
      public_filename,
      address: storeFile(db, public_filename, bytes),
      is_shared: 0,
      rotate: 0,
      uploaded_date: clock.day(-20),
      ...details,
    });
  };
  add('House rules.pdf', { kind: 'business', is_shared: 1 });
  add('Summer timetable.pdf', { kind: 'business', is_shared: 1 });
  add('Price list draft.pdf', { kind: 'business' });
  add('Training history.pdf', { kind: 'client', client_id: dana.id, is_shared: 1 });
  add('Posture.png', { kind: 'client', client_id: dana.id });
  add('Vaccination certificate.pdf', { kind: 'vaccine', client_id: dana.id });
  add('Signed waiver.pdf', { kind: 'form', client_id: dana.id });
}
