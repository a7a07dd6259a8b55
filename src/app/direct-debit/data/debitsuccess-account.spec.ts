/*
 * Checks that the rows and facts of a DebitSuccess account come out the same although the records
 * bring lists, flags and dates in several shapes.
 */
import { customerFacts, scheduleRows } from './debitsuccess-account';

describe('a DebitSuccess account', () => {
  it('has the same schedules as a list and keyed by position', () => {
    const first = {
      ds_id: 'a',
      is_active_today: '0',
      has_connected_membership: 1,
      membership_minimal_term: '6 months',
    };
    const second = { ds_id: 'b', is_active_today: true, payment_frequency: 'Weekly' };
    // Whole-number keys are read in ascending order, so 2 comes before 10 although 10 is written
    // first. `String` serves as the price function.
    const rows = scheduleRows({ ds_schedules: { 10: second, 2: first } }, String);
    expect(rows).toEqual(scheduleRows({ ds_schedules: [first, second] }, String));
    expect(rows.map(({ title }) => title)).toEqual(['Frequency: ', 'Frequency: Weekly (Active)']);
    expect(rows[0]?.lines[0]).toBe('(connected membership with minimal term 6 months)');
  });

  it.each([
    ['2030-03-01T00:00:00+13:00', '01 March, 2030'],
    ['March 1, 2030', '01 March, 2030'],
    ['soon', ''],
    [undefined, ''],
  ])('shows the start %s as "%s"', (DateAccountStarted, shown) => {
    // The establishment date is the last of the customer facts, hence `at(-1)`.
    expect(customerFacts({ DateAccountStarted }).at(-1)?.value).toBe(shown);
  });
});
