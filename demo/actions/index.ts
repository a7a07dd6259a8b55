import type { Room } from '../engine/action';
import { account } from './account';
import { bookings } from './bookings';
import { calendar } from './calendar';
import { checkIn } from './check-in';
import { clientForms } from './client-forms';
import { clientLogins } from './client-logins';
import { clients } from './clients';
import { core } from './core';
import { documents } from './documents';
import { events } from './events';
import { families } from './families';
import { messaging } from './messaging';
import { signIn } from './sign-in';
import { signUp } from './sign-up';
import { workouts } from './workouts';

/** Every room adds its actions here. */
export const rooms: readonly Room[] = [
  signIn,
  signUp,
  core,
  account,
  clients,
  clientLogins,
  clientForms,
  documents,
  families,
  checkIn,
  calendar,
  events,
  bookings,
  messaging,
  workouts,
];
