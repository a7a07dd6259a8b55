/*
 * Adds the staff of the northside business and returns their records by first name, for the other
 * sample builders to hang lessons, templates and working hours on. Each person goes through the
 * inner `add`, which fills in contact details and passes them on to `addTrainer`. What differs
 * between people is mostly their permission keys, built from the lists at the top.
 */
import type { Clock } from '../engine/clock';
import type { Db } from '../records/db';
import { Permission, PERMISSIONS, RESTRICTIONS } from '../records/people';
import { addTrainer } from '../rules/accounts/businesses';
import { storeDrawing } from './files';
import { colorOf, phoneOf } from './names';
import { Looks, portrait } from './portraits';

const OWN_CALENDAR = ['LOGIN', 'IS_TRAINER', 'CALENDAR_OWN_EDIT', 'CALENDAR_OWN_RECONCILE'] as const;
const ONLY_OWN_CLIENTS = [
  'CLIENTS',
  'FINANCES',
  'ACCESS_ASSIGNED_CLIENTS_DATA',
  'ONLY_SHOW_ASSIGNED_CLIENTS_INFO',
] as const;
/**
 * KIOSK is named by hand after the filter, so a manager has it whatever RESTRICTIONS takes away.
 */
const MANAGER = [...PERMISSIONS.filter((key) => !RESTRICTIONS.includes(key)), 'KIOSK'] as const;

/** The staff, by the names that tests refer to. */
export function addStaff(db: Db, clock: Clock, hash: string) {
  const add = (
    first_name: string,
    last_name: string,
    permissions: readonly Permission[],
    looks: Looks | '',
    extra = {},
    password: string | undefined = hash,
  ) => {
    // `place` counts the trainers already in the table, so phone, colour and portrait depend on
    // the order of the calls below. Someone inserted in the middle changes all three for those who
    // follow.
    const [name, place] = [first_name.toLowerCase(), db.trainers.all().length];
    const details = {
      first_name,
      last_name,
      email: `${name}@northside.example`,
      mobile: phoneOf(900 + place),
      avatar_color: colorOf(place),
      photo: looks && storeDrawing(db, name, portrait(looks, place + 3)),
      permissions,
      ...extra,
    };
    return addTrainer(db, clock, details, password);
  };

  const owner = { email: 'owner@northside.example', is_owner: 1 };
  const mara = add('Mara', 'Ellison', PERMISSIONS, 'light brown bob', owner);
  const tom = add('Tom', 'Reyes', MANAGER, 'tan black quiff beard');
  const ines = add(
    'Ines',
    'Novak',
    ['LOGIN', 'IS_TRAINER', 'CALENDAR_OWN_EDIT', 'HIDE_BOOKING_PRICES'],
    'pale blond tail',
  );
  const jonas = add('Jonas', 'Weber', [...OWN_CALENDAR, ...ONLY_OWN_CLIENTS], 'light auburn swept');
  const sam = add('Sam', 'Idris', [...OWN_CALENDAR, 'CLIENTS'], 'dark black crop');
  const lou = add('Lou', 'Berg', OWN_CALENDAR, '');
  const carl = add('Carl', 'Boone', OWN_CALENDAR, '', { is_deactivated: 1 });
  const invitation = { activation_date: '', sent_activation_email_date: clock.day(-2) };
  // The empty password is passed on purpose: leaving the argument out, or giving undefined, would
  // bring in the default `hash`.
  const lena = add('Lena', 'Fox', ['LOGIN', 'IS_TRAINER'], '', invitation, '');

  // Starts 200 days back, well before the 112 days of past lessons in the timetable, so each of
  // Tom's lessons falls after its start.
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
