import type { Clock } from '../engine/clock';
import { recordsOf, Db } from '../records/db';
import { addBusiness } from '../rules/businesses';
import { hashPassword } from '../rules/passwords';
import { addBrands } from './brands';
import { addCatalogue, addProducts } from './catalogue';
import { addClientDetails, addClients, addStaff } from './northside';
import { addOtherBusinesses } from './other-businesses';
import { PASSWORD } from './sign-ins';

/** Everybody has the same password; hashing it once keeps the start short. */
const HASH = hashPassword(PASSWORD, 'sample');

/** The sample business and its neighbours. Every room adds its records here. Answers the people by their names. */
export function fillSample(all: Db, clock: Clock) {
  const northside = addNorthside(all);
  const db = recordsOf(all, northside.id);
  const staff = addStaff(db, clock, HASH);
  const clients = addClients(db, clock, HASH, staff);
  addClientDetails(db, clock, northside, clients, staff);
  addCatalogue(db);
  addProducts(db);
  addBrands(db);
  const others = addOtherBusinesses(all, clock, HASH);
  return { northside, ...staff, ...clients, ...others };
}

function addNorthside(all: Db) {
  const business = addBusiness(all, {
    business_name: 'Northside Studio',
    webaddr: 'northside',
    country_id: '36',
    address: '8 Quay Lane',
    city: 'Sydney',
    state: 'New South Wales',
    zip: '2000',
    phone: '0290 000 000',
    payment_gateway: 'stripe',
    billing_plan: 'Studio plan',
    sms_balance: 42,
  });
  Object.assign(business.settings, {
    enable_vaccine_verification: 1,
    display_vaccination_on_sign_up: 1,
    display_vaccination: 1,
  });
  Object.assign(business.kiosk_settings, {
    enabled: 1,
    onsite_check_in: 1,
    check_in_by_qr_code: 1,
    check_in_by_client_name: 1,
    class_check_in: 1,
    qr_code_id: 1,
    client_statuses: ['active'],
  });
  Object.assign(business.client_area_settings, {
    need_add_communication_preferences: true,
    has_two_payment_method: true,
    terms_conditions_options: JSON.stringify(['tc_display_on_client_signup', 'tc_display_purchasing_package']),
    terms_conditions_message: '<p>Please arrive <b>ten minutes</b> early and cancel a day ahead.</p>',
  });
  for (const gateway of ['stripe', 'paypal'] as const) {
    all.gateway_settings.add({ business_id: business.id, gateway, is_allowed: 1, is_connected: 1, options: {} });
  }
  return business;
}
