/*
 * Checks which hub links and which finance and summary tabs a user gets for a client. Both tables
 * combine a user, built as owner or as staff with chosen permissions, with a main account or a
 * family member. The first table lists the labels that are hidden, so an empty list means that the
 * whole menu shows.
 */
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { shownLinks } from '#core/ui/layout/link-menu';
import { HubContext, hubLinks } from '../hub/hub-links';
import { financeTabs } from '../shells/finance-tabs';
import { summaryTabs } from '../summary/summary-tabs';
import { profileGates } from './profile-gates';

const {
  CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION: NO_METHOD,
  FINANCES_CLIENTS_PERMISSION: FINANCES,
  HIDE_CLIENT_SERVICES,
  KIOSK_PERMISSION,
} = Trainer;

/**
 * Has no trainer_id, which is what makes isAllowKioskMode go by the kiosk settings.
 */
const owner = new User({ has_clientpay_no_paypal: 1 });
/**
 * Turns keys into a permission record: staff('a', 'b') gets { a: 1, b: 1 }. The trainer_id makes
 * isAllowKioskMode ask for the kiosk permission.
 */
const staff = (...keys: string[]) =>
  new User({
    has_clientpay_no_paypal: 1,
    trainer_id: '7',
    trainer_permissions: Object.fromEntries(keys.map((key) => [key, 1])),
  });
const main = new Client({ id: '1', gatewayName: 'Stripe', gatewayRoute: 'stripe' });
const member = new Client({ id: '2', parent_family_account_id: '1' });
/**
 * Meets every condition of the context, so a row names only what it switches off.
 */
const ALL_ON: HubContext = {
  isKioskBrand: true,
  isKioskEnabled: true,
  enableVaccineVerified: true,
  goToAssessments: () => undefined,
};

it.each<[string, User, Client, Partial<HubContext>, string[]]>([
  ['the owner', owner, main, {}, []],
  ['a family member', owner, member, {}, ['Services', 'Messaging', 'Finances', 'Family Accounts']],
  [
    'switched off',
    owner,
    main,
    { isKioskEnabled: false, enableVaccineVerified: false },
    ['Onsite Check-In', 'Vaccine Verification'],
  ],
  ['another brand', staff(KIOSK_PERMISSION), main, { isKioskBrand: false }, ['Onsite Check-In']],
  ['staff go by their permission', staff(KIOSK_PERMISSION), main, { isKioskEnabled: false }, []],
  ['restricted staff', staff(HIDE_CLIENT_SERVICES, NO_METHOD), main, {}, ['Services', 'Finances', 'Onsite Check-In']],
])('hidden links: %s', (_, user, client, context, hidden) => {
  // The row's context is spread last so that it overrides ALL_ON.
  const links = hubLinks(user, client, { ...ALL_ON, ...context });
  // The labels keep the menu's order, and toEqual compares order too, so moving a link in hubLinks
  // can break a row.
  expect(links.filter((link) => !shownLinks(links).includes(link)).map(({ label }) => label)).toEqual(hidden);
});

it.each<[User, string, string, string]>([
  [owner, 'Finances', 'Transactions Invoices Stripe', 'Services Payments Bookings Training'],
  [staff(HIDE_CLIENT_SERVICES), 'Stripe', 'Stripe', 'Bookings Training'],
  [staff(HIDE_CLIENT_SERVICES, FINANCES, NO_METHOD), 'Finances', 'Transactions Invoices', 'Payments Bookings Training'],
])('the tabs of finances and summary %#', (user, title, finances, summary) => {
  const titles = (tabs: readonly { title: string }[]) => tabs.map((tab) => tab.title).join(' ');
  const offered = financeTabs(user, main);
  expect([offered.title, titles(offered.tabs), titles(summaryTabs(profileGates(user, main)))]).toEqual([
    title,
    finances,
    summary,
  ]);
});
