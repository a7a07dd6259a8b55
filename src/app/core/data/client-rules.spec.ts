/*
 * Tables of cases for the rules on clients: which records a view lists or marks as disabled, which
 * payment tab a client gets, and which payment type a stored method stands for.
 */
import { clientsFor, ClientView, paymentTab, payType } from './client-rules';

/**
 * Ids mix texts and numbers because they are compared as texts. The empty trainer_id of client 3
 * matches no trainer, and the disabled flag of client 2 is overwritten by the view.
 */
const records = [
  { id: '1', trainer_id: '7' },
  { id: 2, trainer_id: 8, disabled: true },
  { id: '3', trainer_id: '' },
];

// A missing keptIds keeps all disabled clients, while an empty list drops them.
it.each<[string, ClientView, string]>([
  ['everybody', {}, '1 2 3'],
  ['only the clients of one trainer', { onlyOf: '8' }, '2'],
  ['the clients of other trainers as disabled', { assignedTo: '7' }, '1 2- 3-'],
  ['no clients of other trainers', { assignedTo: '7', keptIds: [] }, '1'],
  ['of the clients of other trainers only the kept ones', { assignedTo: '7', keptIds: ['2'] }, '1 2-'],
])('a list of clients shows %s', (_, view, shown) => {
  const clients = clientsFor(records, view).map(({ id, disabled }) => id + (disabled ? '-' : ''));
  expect(clients.join(' ')).toBe(shown);
});

const both = 'stripe_and_gocardless';

// Undefined stands for no client, which leaves the tab for both gateways without a route; an empty
// text is a client who has not chosen, and does get one.
it.each([
  ['stripe', undefined, 'Stripe', 'stripe', ''],
  ['ezidebit', undefined, 'Ezidebit', 'ezidebit', ''],
  ['debitsuccess', 'debitsuccess_credit_card', 'Debitsuccess', 'debitsuccess', ''],
  ['paysmart', undefined, 'Paysmart', 'paysmart', ''],
  ['gocardless', undefined, 'GoCardless', 'gocardless', ''],
  [both, 'stripe', 'Stripe', 'stripe-gocardless', ''],
  [both, 'gocardless', 'GoCardless', 'stripe-gocardless', 'gocardless'],
  [both, '', 'Stripe and GoCardless', 'stripe-gocardless', ''],
  [both, undefined, 'Stripe and GoCardless', '', ''],
  ['sepa', undefined, '', '', ''],
])('the payment tab with %s for a client paying by %s is "%s"', (gateway, paying, name, route, chosen) => {
  const client = paying === undefined ? undefined : { force_clientpay_type: paying };
  expect(paymentTab(gateway, client)).toEqual({ name, route, gateway: chosen });
});

// The choice passed below is the same each time, but counts only where the business has both
// gateways.
it.each([
  ['debitsuccess', true, 'debitsuccess_credit_card'],
  ['debitsuccess', false, 'debitsuccess_direct_debit'],
  ['ezidebit', true, 'ezidebit_credit_card'],
  ['ezidebit', false, 'ezidebit_direct_debit'],
  ['paysmart', true, 'paysmart_credit_card'],
  ['paysmart', false, 'paysmart_direct_debit'],
  [both, false, 'gocardless'],
  ['stripe', true, 'stripe'],
])('with %s (card: %s) a client pays by %s', (gateway, isCard, type) => {
  expect(payType(gateway, isCard, 'gocardless')).toBe(type);
});
