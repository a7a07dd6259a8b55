/*
 * Checks which field `paymentRules` reports first for a complete payment, after each case has
 * changed either the form or its limits.
 */
import { Client } from '#core/models/clients/client';
import { Payment } from '#core/models/payments/payment';
import { formOf, paymentRules } from './payment-form';

const limits = { isRequiredNotes: false, isAmountFixed: false };
const paid = { client: new Client({ id: '7' }), type_id: 'cash', date: '2026-03-02', amount: 20 };

it.each([
  ['a payment', {}, {}, undefined],
  ['nothing paid', { amount: 0 }, {}, 'amount'],
  ['less than nothing', { amount: -5 }, {}, 'amount'],
  ['what is left after a full refund', { amount: 0 }, { isAmountFixed: true }, undefined],
  ['all that is owed', { amount: '19.99' }, { maxAmount: 19.99 }, undefined],
  ['more than is owed', { amount: 20 }, { maxAmount: 19.99 }, 'amount'],
  ['a payment without the notes that it needs', {}, { isRequiredNotes: true }, 'notes'],
])('%s, case %#', (_, changes, limit, field) => {
  // Later spreads win: a complete payment is laid over an empty start, then the case's change over
  // both.
  const form = { ...formOf(Payment.startFor(), []), ...paid, ...changes };
  const rules = paymentRules({ ...limits, ...limit });
  // `find` stops at the first broken rule, so the order of the rules counts.
  expect(rules.find((rule) => rule.isBroken(form))?.field).toBe(field);
});
