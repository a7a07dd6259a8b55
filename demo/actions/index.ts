/*
 * Collects the rooms of the demo, each of which answers a group of requests, into the single list
 * `rooms`. A room may bring handlers for reading, setting and deleting, and some also bring a
 * `catchUp` step or pages of their own. The list holds the room objects themselves and does
 * nothing with them.
 */
import type { Room } from '../engine/action';
import { account } from './account';
import { assessments } from './assessments';
import { assigning } from './assigning';
import { bookings } from './bookings';
import { calendar } from './calendar';
import { capture } from './capture';
import { categories } from './categories';
import { checkIn } from './check-in';
import { clientArea } from './client-area';
import { clientForms } from './client-forms';
import { clientLogins } from './client-logins';
import { clientServices } from './client-services';
import { clients } from './clients';
import { core } from './core';
import { dashboard } from './dashboard';
import { directDebit } from './direct-debit';
import { discounts } from './discounts';
import { documents } from './documents';
import { events } from './events';
import { exercises } from './exercises';
import { expenses } from './expenses';
import { families } from './families';
import { finances } from './finances';
import { gateways } from './gateways';
import { heldPackages } from './held-packages';
import { holdings } from './holdings';
import { integrations } from './integrations';
import { invoices } from './invoices';
import { messaging } from './messaging';
import { nutrition } from './nutrition';
import { paymentMethods } from './payment-methods';
import { payments } from './payments';
import { payNow } from './pay-now';
import { paypal } from './paypal';
import { periods } from './periods';
import { recurringPayments } from './recurring-payments';
import { services } from './services';
import { settings } from './settings';
import { signIn } from './sign-in';
import { signUp } from './sign-up';
import { staff } from './staff';
import { store } from './store';
import { trainingItems } from './training-items';
import { workouts } from './workouts';
import { workoutPrograms } from './workout-programs';
import { workoutRecords } from './workout-records';
import { workoutsAssignment } from './workouts-assignment';
import { workoutManaging } from './workout-managing';
import { workoutsLibrary } from './workouts-library';

/**
 * An import alone has no effect: a room has to be entered here as well to be in the list. Two
 * rooms may answer the same request code as long as their conditions differ. `gateways` and
 * `integrations` both take the setting request of the payment gateways, the first for reading the
 * details, the second for disconnecting, editing and enabling, so a new mode must be claimed by
 * one of them only. The parts of a room are optional, `holdings` for instance has nothing but
 * `get`, so code that walks the list must expect missing ones. The readonly type keeps users from
 * adding or reordering rooms.
 */
export const rooms: readonly Room[] = [
  signIn,
  signUp,
  core,
  categories,
  gateways,
  capture,
  holdings,
  periods,
  trainingItems,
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
  payments,
  paymentMethods,
  recurringPayments,
  workoutsLibrary,
  workoutManaging,
  exercises,
  workoutsAssignment,
  workoutPrograms,
  workoutRecords,
  services,
  discounts,
  assigning,
  clientServices,
  heldPackages,
  directDebit,
  integrations,
  payNow,
  paypal,
  invoices,
  nutrition,
  assessments,
  finances,
  expenses,
  store,
  dashboard,
  clientArea,
  settings,
  staff,
];
