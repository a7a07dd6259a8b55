import type { Clock } from '../engine/clock';
import { storeFile } from '../engine/files';
import type { Db } from '../records/db';
import type { ClientRecord } from '../records/people';
import { addClient } from '../rules/clients/clients';
import { portrait } from './files';
import { colorOf, firstName, lastName, mailOf } from './names';
import type { SampleStaff } from './staff';

/** The clients, by the names that have a part to play; the others make the lists long. */
export function addClients(db: Db, clock: Clock, hash: string, { mara, tom, jonas }: SampleStaff) {
  const add = (first: string, last: string, email: string, extra: Partial<ClientRecord> = {}) =>
    addClient(db, clock, { first, last, email, phone1: '0400 000 200', trainer_id: mara.id, ...extra }, hash);

  const dana = add('Dana', 'Marsh', 'dana@northside.example', {
    photo: storeFile(db, 'dana.png', portrait(0.05)),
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
  const eli = add('Eli', 'Marsh', 'eli@northside.example', { sign_up_date: clock.day(-1) });
  const gina = add('Gina', 'Holt', 'gina@northside.example', { trainer_id: tom.id });
  const omar = add('Omar', 'Said', 'omar@northside.example', { trainer_id: tom.id });
  const ana = add('Ana', 'Costa', 'family@northside.example');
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
      birthday_day: (index % 28) + 1,
      birthday_month: (index % 12) + 1,
      birthday_year: 1960 + index,
      ...special[index],
    });
  });
  return { dana, eli, gina, omar, ana, lia, teo, kim, others };
}

export type SampleClients = ReturnType<typeof addClients>;
