/*
 * Completes tom's profile, gives him pay rates of three types, and adds a login for lena. The rows
 * spread the shared rate object first, so each can replace the mode, the end date or the salary
 * frequency.
 */
import { businessMidnight } from '#core/format/business-time';
import type { BaseSample } from '../base';

export function addStaffSample({ db, clock, northside, staff: { tom, lena } }: BaseSample) {
  Object.assign(tom, {
    address: '12 Quarry Lane, Northside',
    notes: 'First-aid certificate to be renewed in spring.',
    birthday: '1990-03-05',
    enrollment_date: businessMidnight(clock.day(-400), northside.timezone),
    rate: '40.00',
  });
  const rate = { trainer_id: tom.id, mode: 'number', salary_frequency: null, end_date: '' } as const;
  // This class rate ends on day -91 and the next starts on day -90, so no day has two class rates
  // and none in between is left without.
  db.trainer_rates.add({
    ...rate,
    rate_type: 'class_rate',
    rate: '50.00',
    start_date: clock.day(-400),
    end_date: clock.day(-91),
  });
  db.trainer_rates.add({ ...rate, rate_type: 'class_rate', rate: '57.50', start_date: clock.day(-90) });
  // With this mode, '5.00' is a share and not a sum of money.
  db.trainer_rates.add({
    ...rate,
    rate_type: 'service_rate',
    rate: '5.00',
    mode: 'percentage',
    start_date: clock.day(-90),
  });
  db.trainer_rates.add({
    ...rate,
    rate_type: 'salary',
    rate: '2400.00',
    salary_frequency: 'monthly',
    start_date: clock.day(-400),
  });

  // Invited, and yet to choose a password.
  db.logins.add({ person_id: lena.id, email: lena.email, password_hash: '', enabled: 1 });
  return {};
}
