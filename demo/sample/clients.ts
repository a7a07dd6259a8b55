/*
 * Creates the sample clients in a fixed order and hands back by name the ones that other sample
 * data needs, with the long list as `others`. The local `add` derives phone, colour and portrait
 * from how many clients there are already, so moving or inserting a client changes the details of
 * those after it. Staff must exist first, as clients carry their trainer's id.
 */
import type { Clock } from '../engine/clock';
import type { Db } from '../records/db';
import type { ClientRecord } from '../records/people';
import { addClient } from '../rules/clients/clients';
import { storeDrawing } from './files';
import { colorOf, mailOf, OTHERS, phoneOf } from './names';
import { Looks, portrait } from './portraits';
import type { SampleStaff } from './staff';

/** The day on which the client at this place of the long list joined, counted from today. */
export const joined = (index: number): number => 7 * index - 400;

/** The clients. Those whom tests refer to are returned by name; the others make the lists long. */
export function addClients(db: Db, clock: Clock, hash: string, { mara, tom, jonas }: SampleStaff) {
  const add = (first: string, last: string, email: string, looks: Looks | '', extra: Partial<ClientRecord> = {}) => {
    const place = db.clients.all().length;
    const photo = looks && storeDrawing(db, `${first}-${last}`.toLowerCase(), portrait(looks, place));
    const details = { first, last, email, photo, phone1: phoneOf(place), color: colorOf(place), trainer_id: mara.id };
    // Without a date given, later clients joined longer ago: at place 2, gina gets 30 * 2 + 70 =
    // 130 days. `created_date` follows whichever date is used.
    const sign_up_date = extra.sign_up_date ?? clock.day(-30 * place - 70);
    return addClient(db, clock, { ...details, sign_up_date, created_date: `${sign_up_date} 10:20:00`, ...extra }, hash);
  };

  const dana = add('Dana', 'Marsh', 'dana@northside.example', 'light auburn tail', {
    birthday_day: 14,
    birthday_month: 3,
    birthday_year: 1988,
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
  const eli = add('Eli', 'Marsh', 'eli@northside.example', '', { sign_up_date: clock.day(-1) });
  const gina = add('Gina', 'Holt', 'gina@northside.example', 'dark black bob', { trainer_id: tom.id });
  const omar = add('Omar', 'Said', 'omar@northside.example', 'brown black crop beard', { trainer_id: tom.id });
  const ana = add('Ana', 'Costa', 'family@northside.example', 'tan black long');
  // The children share ana's email and carry her id, so she must be added before them.
  const [lia, teo] = ['Lia', 'Teo'].map((first) =>
    addClient(db, clock, {
      first,
      last: 'Costa',
      email: ana.email,
      trainer_id: mara.id,
      parent_family_account_id: ana.id,
      family_member_relationship: 'Child',
    }),
  ) as [ClientRecord, ClientRecord];
  const kim = add('Kim', 'Lowe', 'kim@northside.example', 'light black swept', { trainer_id: '' });

  // Keyed by index in OTHERS and spread last, so these win: client 8 would be born on 9 September
  // 1968, but gets 29 February with no year.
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
  const others = OTHERS.map(({ first, last, looks }, index) => {
    // jonas has 0 to 3, mara 4 to 6 and tom 7 to 9; from 10 on, multiples of three such as 12 go
    // to mara and the others to tom. Joining dates move up a week per index, from 400 days ago at
    // 0 to 57 days ago at 49.
    return add(first, last, mailOf(first, last), looks, {
      gender: index % 2 ? 'Male' : 'Female',
      trainer_id: (index < 4 ? jonas : index < 7 ? mara : index < 10 || index % 3 ? tom : mara).id,
      sign_up_date: clock.day(joined(index)),
      birthday_day: (index % 28) + 1,
      birthday_month: (index % 12) + 1,
      birthday_year: 1960 + index,
      ...special[index],
    });
  });
  return { dana, eli, gina, omar, ana, lia, teo, kim, others };
}

export type SampleClients = ReturnType<typeof addClients>;
