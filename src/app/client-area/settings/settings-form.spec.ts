import { describe, expect, it } from 'vitest';
import { Raw } from '#core/models/record';
import { cardsOf } from '#core/ui/settings/cards';
import { settingsFormOf, settingsRequest } from './settings-form';
import { settingsRows } from './settings-rows';

const RECORD = {
  mywebsite_show_clients_store: '1',
  redirects_array: [{ Bookings: 'x' }, null, { Store: 'x' }],
  membership_enforce_start_date_array: {
    sameday: { title: 'Same day' },
    day_of_month: { title: 'Month' },
    mon: { title: 'Monday', is_hide: 1 },
  },
};

/** Flips the switches whose labels hold these words, and gives what a save would send. */
function sent(stored: Raw, ...flips: string[]) {
  const form = settingsFormOf({ ...RECORD, ...stored });
  const rows = settingsRows(form, { locations: [], categories: [] }, () => undefined);
  for (const words of flips) {
    const shown = cardsOf(rows, form)
      .flatMap((card) => card.rows)
      .find(({ label }) => String(label).includes(words))!;
    shown.row.set!(form, !shown.value);
  }
  return settingsRequest(form);
}

describe('what the settings of the client area send', () => {
  it.each<[Raw, string[], object]>([
    [
      { hide_shared: '0', hide_workout: '1', clientpay_onceoff_allowed: 'paypal', unknown: 7 },
      [],
      { hide_shared: false, hide_workout: true, clientpay_onceoff_allowed: true, unknown: 7 },
    ],
    [
      { redirect_after_login: 'Gone' },
      [],
      { redirect_after_login: 'Bookings', redirects_array: RECORD.redirects_array },
    ],
    [{}, [], { membership_enforce_start_date: '' }],
    [{ membership_enforce_start_date: '45' }, [], { membership_enforce_start_date: '45' }],
    [{ membership_enforce_start_date: 'mon' }, [], { membership_enforce_start_date: 'mon' }],
    [{}, ['Membership Start Date'], { membership_enforce_start_date: 'sameday' }],
    [{}, ['Store purchases</b>'], { hide_store: true, hide_homepage_store: true }],
    [{}, ['<b>Finances', '<b>Finances'], { hide_payments: false, hide_charges_payments: true }],
    [{}, ['own website'], { website_custom_url: '' }],
    [{ website_custom_url: 'https://a.example' }, ['own website'], { website_custom_url: null }],
    [{}, ['classes beyond'], { restrict_clients_booking_period_count: '1', restrict_clients_booking_period: '-1' }],
    [{ restrict_class_bookings_per_day: 3 }, ['only 3 class'], { restrict_class_bookings_per_day: null }],
    [
      { restrict_sessions_booking_before_hours: '2' },
      ['within 2 hours of the session'],
      { restrict_sessions_booking_before_hours: 0 },
    ],
    [{}, ['with my approval only'], { allow_clients_book_without_approval: true }],
    [
      { terms_conditions_options: ['tc_display_purchasing_product'] },
      ['<b>Product'],
      { terms_conditions_options: '[]' },
    ],
  ])('%j after %j', (stored, flips, expected) => {
    expect(sent(stored, ...flips)).toMatchObject(expected);
  });
});
