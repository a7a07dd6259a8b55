/*
 * Checks the request bodies that are built from the debit forms: which keys a DebitSuccess
 * suspension sends for its kind, and that fees and amounts with decimals arrive unchanged.
 */
import { paysmartSuspensionBody, scheduleBody, suspensionBody } from './debit-forms';

const startDate = '2030-03-01';
/**
 * `cycles` is 3 although `paymentCycles` is false, so the first two cases also prove that a
 * leftover count is not sent.
 */
const suspension = { indefinite: true, paymentCycles: false, startDate, cycles: 3, fee: 7.5, frequency: 'Weekly' };

it.each([
  ['without an end', {}, { susp_fee: 7.5 }],
  ['without a fee', { fee: null }, { susp_fee: 0 }],
  [
    'for some payments',
    { paymentCycles: true },
    { susp_fee: 7.5, ds_suspension_cycle_mode: 1, NumberOfPaymentCycles: 3 },
  ],
])('a DebitSuccess suspension %s', (_, changes, sent) => {
  // `toEqual` compares the whole body, so an extra key with a value fails the case.
  expect(suspensionBody('7', { ...suspension, ...changes })).toEqual({
    client_id: '7',
    EffectiveDate: '01 March 2030',
    effective_date: startDate,
    SuspensionFeeFrequency: 'Weekly',
    ...sent,
  });
});

it('sends the fee of a Paysmart suspension, and the amount of a schedule, as typed', () => {
  // The undefined `isUnlimited` is a switch that nobody has touched.
  const paysmart = { isUnlimited: undefined, startDate, endDate: '', hasFee: true, fee: 4.25, frequency: 'weekly' };
  expect(paysmartSuspensionBody('7', paysmart)).toMatchObject({ suspension_fee: 4.25, show_suspension_fee: true });
  const schedule = { startDate, amount: 49.5, frequency: 'Weekly', endDate: '' };
  expect(scheduleBody('7', schedule)).toMatchObject({ Installment: 49.5, MinimumEffectiveDate: startDate });
});
