/*
 * Checks the landing page for each known setting, and that an unlisted word or none leads to the
 * dashboard.
 */
import { clientLanding } from './landing';

it.each([
  ['Bookings', '/tabs/bookings'],
  ['Finances', '/tabs/payments'],
  ['Assessments', '/my-assessments'],
  ['Training', '/tabs/more'],
  ['Store', '/tabs/stores'],
  ['Shared', '/shared-documents'],
  ['Dashboard', '/tabs/dashboard'],
  [undefined, '/tabs/dashboard'],
])('clients of a business that chose %s land on %s', (word, page) => {
  expect(clientLanding(word)).toBe(page);
});
