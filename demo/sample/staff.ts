import type { Clock } from '../engine/clock';
import { storeFile } from '../engine/files';
import type { Db } from '../records/db';
import { Permission, PERMISSIONS, RESTRICTIONS } from '../records/people';
import { addTrainer } from '../rules/accounts/businesses';
import { portrait } from './files';
import { colorOf, firstName, lastName } from './names';

const OWN_CALENDAR = ['LOGIN', 'IS_TRAINER', 'CALENDAR_OWN_EDIT', 'CALENDAR_OWN_RECONCILE'] as const;
const MANAGER = [...PERMISSIONS.filter((key) => !RESTRICTIONS.includes(key)), 'KIOSK'] as const;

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
  const tom = add('Tom', 'Reyes', MANAGER, { photo: storeFile(db, 'tom.png', portrait(0.55)) }, hash);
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

export type SampleStaff = ReturnType<typeof addStaff>;
