import type { Page } from '@playwright/test';
import { Event } from '#core/models/calendar/event';
import type { Demo } from '../../demo/start';
import { tapClassAnew } from '../bookings/booking';
import type { App } from '../support/app';
import { openFor } from '../support/open-for';
import { openWith } from '../support/open-with';
import { button, dialog, tab, typePassword } from '../support/parts';

interface Phone {
  readonly app: App;
  readonly page: Page;
  readonly demo: Demo;
}

interface Way {
  /** Who signs in, where the usual owner or client is not offered the page. */
  readonly as?: string;
  readonly go?: (phone: Phone, path: string) => Promise<unknown>;
}

const row = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) }).first();

/** Opens a page, and taps the first button that starts with each of the names. */
const taps = (start: string, ...names: string[]): Way => ({
  async go({ app, page }) {
    await app.open(start);
    for (const name of names) await row(page, name).click();
  },
});

const after = (way: Way, step: (page: Page) => Promise<unknown>): Way => ({
  ...way,
  go: (phone, path) => way.go!(phone, path).then(() => step(phone.page)),
});

const handed = (record: (demo: Demo) => object, to?: string): Way => ({
  async go({ app, page, demo }, path) {
    await app.open('/setting-menu');
    await page.locator('ion-content').waitFor();
    await openWith(page, to ?? path, record(demo));
  },
});

const atGateway = (business: string): Way => ({
  as: `owner@${business}.example`,
  go: ({ page, demo }, path) => openFor(page, demo.db.clients.find({ email: `regular@${business}.example` })!, path),
});

const password = (name: string): Way => ({
  async go({ app, page }) {
    await app.open('/authentication-login');
    await typePassword(page, `${name}@northside.example`);
  },
});

const powerHour = (action: string): Way =>
  after(taps('/tabs/calendar'), async (page) => {
    await tab(page, 'Week').click();
    await button(page, 'Mon 02').click();
    await page.locator('app-event-item-component', { hasText: 'Power Hour' }).locator('time').click();
    await dialog(page).getByText(action, { exact: true }).click();
  });

const morningFlow: Way = {
  as: 'omar@northside.example',
  go: ({ app, demo }) => tapClassAnew(app, demo.sample.morningFlow),
};

const firstRow = (within: string) => (page: Page) =>
  page.locator(`${within} app-list-row:visible`).getByRole('button').first().click();

const firstAssessment = firstRow('app-assessment-history app-list');

const inStore = (...names: string[]): Way =>
  after(taps('/tabs/stores'), async (page) => {
    await page
      .getByText(/\d available/)
      .first()
      .waitFor();
    for (const name of names) await row(page, name).click();
  });

function catalogue(type: string, kind: string, category: string): Record<string, Way> {
  const list = taps('/tabs/services', kind, category);
  const store = inStore(kind, category);
  return {
    [`/services-${type}-list`]: list,
    [`/services-${type}`]: after(list, firstRow('app-catalogue-list')),
    [`/services-${type}-actives`]: after(list, (page) =>
      page.locator('app-catalogue-list app-facts button', { hasText: /[1-9]/ }).first().click(),
    ),
    [`/stores-${type}-list`]: store,
    [`/stores-${type}-details`]: after(store, (page) => button(page, 'Buy').first().click()),
  };
}

/** A Thursday, after the sample's "Power Hour". */
export const NOW = '2026-03-05 12:00';

/** How to reach the pages that their address alone does not open. */
export const WAYS: Readonly<Record<string, Way>> = {
  ...catalogue('package', 'Packages', 'Sessions'),
  ...catalogue('membership', 'Memberships', 'Classes'),
  ...catalogue('product', 'Products', 'Gear'),
  '/services-categories': taps('/tabs/services', 'Packages'),
  '/services-event-template': after(taps('/services-class-template-list'), firstRow('app-list')),
  '/services-discount-list/details/:id': after(taps('/services-discount-list'), firstRow('app-list')),
  '/stores-categories': inStore('Packages'),
  '/stores-booking-menu': handed(() => ({ bookingType: 'class' })),

  '/event': handed(() => ({})),
  '/dashboard-reminder': handed(() => ({})),
  '/event-check-in': powerHour('Check-in'),
  '/event-reconcile': powerHour('Reconcile'),
  '/event-info': handed(({ sample }) => ({ event: Object.assign(new Event(sample.danaSession), { is_booked: true }) })),
  '/event-class-booking': after(morningFlow, (page) => button(page, 'Book class').click()),
  '/event-classes-booking': after(morningFlow, (page) => button(page, 'Book multiple classes').click()),

  '/clients-details': handed(({ sample }) => ({ client: sample.dana })),
  '/clients-payments/ezidebit': atGateway('dunes'),
  '/clients-payments/gocardless': atGateway('westgate'),
  '/clients-payments/debitsuccess': atGateway('ferny'),
  '/clients-payments/paysmart': atGateway('orchard'),
  '/clients-payments/stripe-gocardless': {
    as: 'owner@bridge.example',
    go: ({ page, demo }, path) => openFor(page, demo.db.clients.find({ email: 'new@bridge.example' })!, path),
  },
  '/clients-training/:action': {
    go: ({ page, demo }) => openFor(page, demo.sample.dana, '/clients-training/nutrition'),
  },
  '/assessment': after(
    handed(({ sample }) => ({ client: sample.dana }), '/client-assessments'),
    firstAssessment,
  ),
  '/my-assessment': after(taps('/my-assessments'), firstAssessment),
  '/workout-planner/workouts-by-categories/:id': after(taps('/workout-planner?tab=plans'), (page) =>
    page.getByText('Strength').click(),
  ),
  '/trainer-management/:id': after(taps('/trainer-management'), (page) => page.getByText('Tom Reyes').click()),

  '/authentication-extra-trainers': password('pat'),
  '/authentication-additional-accounts': password('lou'),
  '/authentication-multi-accounts': password('sam'),
  '/authentication-family-accounts': password('family'),
  '/authentication-diffirent-accounts': password('kim'),
  '/authentication-remembers': after(password('dana'), async (page) => {
    await button(page, 'Settings').click();
    await button(page, 'Sign Out').click();
    await button(page, 'OK').click();
  }),
  '/authentication-additional-trainers': { as: 'owner@northside.example' },
  '/authentication-extra-accounts': handed(() => ({ extraAccounts: [{ id: '2', name: 'Noor Yoga' }] })),
  '/authentication-trainer-business': after(
    taps('/authentication-login', 'Sign up', 'Client of a trainer'),
    async (page) => {
      await page.getByRole('textbox', { name: 'Search by business name' }).fill('noor');
      await page.keyboard.press('Enter');
    },
  ),
  '/client-signup': {
    go: ({ app, demo }, path) => app.open(`${path}?ptid=${demo.sample.northside.id}&businessName=Northside Studio`),
  },
};

/** Opens a page as its users reach it. The pages of a client's profile show Dana's. */
export async function openPage(phone: Phone, path: string): Promise<void> {
  const { go } = WAYS[path] ?? {};
  if (go) await go(phone, path);
  else if (path.startsWith('/clients-')) await openFor(phone.page, phone.demo.sample.dana, path);
  else await phone.app.open(path);
}
