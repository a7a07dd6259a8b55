import { TestBed } from '@angular/core/testing';
import { Client } from '../models/clients/client';
import { Country } from '../models/account/country';
import { Event } from '../models/calendar/event';
import { PaymentGateway } from '../models/payments/payment-gateway';
import { Trainer } from '../models/account/trainer';
import { User } from '../models/account/user';
import { StateService } from '../state/state.service';
import { StorageService } from '../storage/storage.service';
import { BusinessService } from './business.service';

function signIn(user: object): BusinessService {
  TestBed.inject(StorageService).setUser(new User(user));
  TestBed.inject(StateService).initialState();
  return TestBed.inject(BusinessService);
}
const staff = (...keys: string[]) => ({
  trainer_id: '2',
  trainer_permissions: Object.fromEntries(keys.map((key) => [key, 1])),
});
const { CLIENTS_PERMISSION, FINANCES_PERMISSION } = Trainer;
const OWN = Trainer.CALENDAR_OWN_RECONCILE_PERMISSION;
const ALL = Trainer.CALENDAR_ALL_RECONCILE_PERMISSION;

test.each([
  ['the owner', {}, true, true],
  ['the owner, whose staff id comes as "0"', { trainer_id: '0' }, true, true],
  ['staff with one right', staff(CLIENTS_PERMISSION), true, false],
  ['staff whose right was taken away', { ...staff(), trainer_permissions: { [CLIENTS_PERMISSION]: 0 } }, false, false],
  [
    'staff whose right has any true value',
    { ...staff(), trainer_permissions: { CLIENTS: 'CLIENTS', FINANCES: '0' } },
    true,
    false,
  ],
  ['staff without any', { trainer_id: '2' }, false, false],
])('the rights of %s', (_, user, clients, finances) => {
  const business = signIn(user);
  expect([business.trainerAllowed(CLIENTS_PERMISSION), business.trainerAllowed(FINANCES_PERMISSION)]).toEqual([
    clients,
    finances,
  ]);
});

/** At 10:00: who, the event's trainer, start and state, and whether it can be reconciled now. */
const events: [string, object, object, boolean][] = [
  ['one that began a minute ago', {}, { date: '2024-01-07 09:59:00' }, true],
  ['one that begins in a minute', {}, { date: '2024-01-07 10:01:00' }, false],
  ['one that is reconciled', {}, { reconcile_status: 2 }, false],
  ['a colleague’s, with the right to all', staff(ALL), { trainer_id: '3' }, true],
  ['one’s own, with the right to all alone', staff(ALL), { trainer_id: '2' }, false],
  ['one’s own, with the right to it', staff(OWN), { trainer_id: '2' }, true],
  ['a colleague’s, with the right to one’s own', staff(OWN), { trainer_id: '3' }, false],
];
test.each(events)('reconciling %s', (_, user, event, expected) => {
  vi.useFakeTimers({ now: new Date(2024, 0, 7, 10) });
  const past = { date: '2024-01-06 09:00:00', reconcile_status: '1' };
  expect(signIn(user).isAllowReconcile(new Event({ ...past, ...event }))).toBe(expected);
  vi.useRealTimers();
});

test('a reconciled event may be open to its own trainer alone', () => {
  const business = signIn(staff(OWN));
  const isOpen = (event: object | null) => {
    const record = event && new Event(event);
    return [business.isEventReconciled(record), business.isEventReconciled(record, true)];
  };
  expect(isOpen({ reconcile_status: '2.0', trainer_id: '3' })).toEqual([true, false]);
  expect(isOpen({ reconcile_status: '2', trainer_id: '2' })).toEqual([true, true]);
  expect([isOpen({ reconcile_status: '' }), isOpen(null)]).toEqual([
    [false, false],
    [false, false],
  ]);
});

const { CLIENT_EZIDEBIT_BANK_ACCOUNT_TYPE, CLIENT_DEBITSUCCESS_BANK_ACCOUNT_TYPE } = PaymentGateway;
/** Gateway, a client's stored method, how the client's and the business's methods are called, locked fields. */
const gateways: [string | undefined, string, client: string, user: string, isSpecial: boolean][] = [
  ['stripe', 'stripe', 'card', 'Card', false],
  ['gocardless', 'gocardless', 'bank account', 'Bank Account', false],
  ['paysmart', 'any', 'bank account', 'Bank Account', true],
  ['stripe_and_gocardless', 'gocardless', 'bank account', 'Card or Bank Account', false],
  ['stripe_and_gocardless', 'stripe', 'card', 'Card or Bank Account', false],
  ['ezidebit', CLIENT_EZIDEBIT_BANK_ACCOUNT_TYPE, 'bank account', 'Card or Bank Account', false],
  ['ezidebit', PaymentGateway.CLIENT_EZIDEBIT_CREDIT_CARD_TYPE, 'card', 'Card or Bank Account', false],
  ['debitsuccess', CLIENT_DEBITSUCCESS_BANK_ACCOUNT_TYPE, 'bank account', 'Card or Bank Account', true],
  ['stripe', '', '', 'Card', false],
  ['Stripe', 'stripe', '', 'Card', false],
  [undefined, 'stripe', '', 'Card', false],
];
test.each(gateways)('%s with "%s"', (payment_gateway, force_clientpay_type, client, user, isSpecial) => {
  const business = signIn({ payment_gateway });
  expect(business.getMethodTypeByClient(new Client({ force_clientpay_type }))).toBe(client);
  expect([business.getMethodTypeByUser(), business.isSpecialPaymentGateway()]).toEqual([user, isSpecial]);
});

test.each([Country.USA, Number(Country.USA)])(
  'a business in the USA (%j) takes bank accounts through Stripe',
  (country_id) => {
    const business = signIn({ payment_gateway: 'stripe', country_id });
    expect(business.getMethodTypeByUser()).toBe('Card or Bank Account');
  },
);

test('two gateways at once, however they are written', () => {
  const business = signIn({ payment_gateway: 'Stripe_and_GoCardless' });
  expect([business.isIncludeStripe(), business.isIncludeGocardless(), business.isIncludeEzidebit()]).toEqual([
    true,
    true,
    false,
  ]);
});

test('the kiosk is for four brands', () => {
  const business = signIn({});
  const open = ['korvane', 'Korvane_DEV', 'korvane_pre_prod', 'halvora', 'quenby', '', undefined].filter((brand) =>
    business.isAllowKioskMode(brand),
  );
  expect(open).toEqual(['korvane', 'Korvane_DEV', 'korvane_pre_prod', 'halvora']);
});
