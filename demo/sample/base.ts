/*
 * Builds the sample data in a fixed order, with one business in full and the others in brief.
 * Later steps take what earlier ones return, such as staff, clients, services and holdings, so a
 * step cannot move above those it draws on. The result hands these pieces on together with both
 * views of the records.
 */
import type { Clock } from '../engine/clock';
import { recordsOf, Db } from '../records/db';
import { hashPassword } from '../rules/accounts/passwords';
import { addBrands } from './brands';
import { addNamedEvents, addSessionRequests } from './calendar';
import { addCatalogue, addProducts } from './catalogue';
import { addClientDetails } from './client-details';
import { addClients } from './clients';
import { addHoldings } from './holdings';
import { addNorthside } from './northside';
import { addOtherBusinesses } from './other-businesses';
import { addServices } from './services';
import { PASSWORD } from './sign-ins';
import { addStaff } from './staff';
import { addTemplates } from './templates';
import { addSmallTimetable, addTimetable } from './timetable';
import { addWindows } from './windows';
import { addWorkouts } from './workouts';

/** Everybody has the same password; hashing it once keeps the start short. */
export const HASH = hashPassword(PASSWORD, 'sample');

/** The businesses, people, catalogue and calendar on which the samples of all rooms build. */
export function addBaseSample(all: Db, clock: Clock) {
  const northside = addNorthside(all);
  // The business must exist before its id can narrow the records. The steps up to `addBrands`
  // write through this view, while `addOtherBusinesses` gets `all`.
  const db = recordsOf(all, northside.id);
  const staff = addStaff(db, clock, HASH);
  const clients = addClients(db, clock, HASH, staff);
  addClientDetails(db, clock, northside, clients);
  addCatalogue(db);
  addProducts(db);
  const services = addServices(db);
  // Draws on staff, clients and services, and is itself needed by the timetable and the named
  // events.
  const holdings = addHoldings(db, clock, staff, clients, services);
  addTemplates(db, staff, services);
  addWindows(db, clock, staff);
  addTimetable(db, clock, staff, clients, holdings);
  const events = addNamedEvents(db, clock, northside, staff, clients, services, holdings);
  addSessionRequests(db, clock, staff, clients);
  addWorkouts(db);
  addBrands(db);
  const others = addOtherBusinesses(all, clock, HASH);
  // Has to follow `addOtherBusinesses`, or the loop would miss the businesses added there.
  // Northside is left out because it already has its full timetable. The comparison is by object,
  // so `northside` must be the stored record itself and not a copy.
  for (const { id } of all.businesses.where((business) => business !== northside)) {
    addSmallTimetable(recordsOf(all, id), clock);
  }
  return { all, db, clock, northside, staff, clients, services, holdings, events, others };
}

/** `db` holds Northside Studio alone, `all` every business. */
export type BaseSample = ReturnType<typeof addBaseSample>;
