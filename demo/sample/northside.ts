/*
 * Creates the main sample business and switches on the features that the sample shows.
 * `addBusiness` makes the record first; its nested settings are then changed in place, and the
 * same record is returned.
 */
import type { BusinessRecord } from '../records/business';
import type { Db } from '../records/db';
import { addBusiness } from '../rules/accounts/businesses';

export function addNorthside(all: Db): BusinessRecord {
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
  // The options are stored as JSON text, whereas the kiosk's `client_statuses` above is a plain
  // array.
  Object.assign(business.client_area_settings, {
    need_add_communication_preferences: true,
    has_two_payment_method: true,
    terms_conditions_options: JSON.stringify(['tc_display_on_client_signup', 'tc_display_purchasing_package']),
    terms_conditions_message: '<p>Please arrive <b>ten minutes</b> early and cancel a day ahead.</p>',
  });
  // `all` spans every business, so `business_id` is given here. Both gateways are connected,
  // although the business itself names 'stripe'.
  for (const gateway of ['stripe', 'paypal'] as const) {
    all.gateway_settings.add({ business_id: business.id, gateway, is_allowed: 1, is_connected: 1, options: {} });
  }
  return business;
}
