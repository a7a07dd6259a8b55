import { Package } from '#core/models/services/package';
import { answer, button, dialog, notice, tap } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';
import { card, choose, openTab, showList } from './holdings';

test.use({ now: '2026-03-02 09:00' });
test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('credits, expiry and renewal change on the card, and a refused total goes back', async ({ page, demo }) => {
  const held = demo.db.client_packages.find({ client_id: demo.sample.ana.id })!;
  await openTab(page, demo.sample.ana, 'packages');
  const shown = card(page, '10 sessions');
  const total = shown.getByLabel('Total sessions');
  const type = async (count: string) => {
    await total.fill(count);
    await total.press('Enter');
    await answer(page, 'Yes');
  };
  demo.on(Package.MANAGEMENT_REQUEST, { refuse: 'Not now', times: 1 });
  await type('15');
  await expect(notice(page)).toContainText('Unable to change number of session');
  await expect(total).toHaveValue('10');
  await type('12');
  await expect(shown).toContainText('12 left from');

  await choose(shown, 'Edit expiry date');
  await dialog(page).locator('input[type=date]').fill('2026-03-02');
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('Expiry date must be greater than today');
  await dialog(page).locator('input[type=date]').fill('2026-03-03');
  await tap(page, 'Save');
  await expect(shown).toContainText('Exp. on 03 March, 2026');
  expect(held).toMatchObject({ count_sessions: 12, expiry_date: '2026-03-03' });

  await choose(shown, 'Auto-renew');
  await answer(page, 'Okay');
  await expect(shown).toContainText('Auto renew: ON');
});

test('the editor saves the pending family choice, unlimited credits and no expiry', async ({ page, demo }) => {
  const { ana, lia, teo } = demo.sample;
  const package_description = '<p>Bring a towel.</p><p>Be on time.</p>';
  Object.assign(demo.db.client_packages.find({ client_id: ana.id })!, { package_description });
  await openTab(page, ana, 'packages');
  await choose(card(page, '10 sessions'), 'Edit');
  await expect(page.getByLabel('Package description')).toHaveValue(package_description);
  // Both share the package. Each visit to the picker starts from the last choice, not from what is stored.
  for (const [{ first, last }, count] of [
    [teo, 1],
    [lia, 0],
    [teo, 1],
  ] as const) {
    await page.getByRole('button', { name: /Share with family members/ }).click();
    await dialog(page).getByText(`${first} ${last}`).click();
    await tap(page, 'Apply');
    await expect(page.locator('ion-modal')).toHaveCount(1);
    await expect(page.getByText(`${count} members selected`)).toBeVisible();
  }
  await page.getByLabel('Package name').fill('Family pass');
  await page.getByRole('switch', { name: 'Unlimited' }).last().click();
  await page.getByRole('switch', { name: /expire after/ }).click();
  await expect(page.getByRole('switch', { name: /Automatically renew/ })).toBeDisabled();
  await tap(page, 'Save');
  await expect(card(page, 'Family pass')).toContainText('unlimited');
  expect(demo.db.client_packages.find({ client_id: ana.id })).toMatchObject({
    count_sessions: 10,
    count_classes: -1,
    expiry_date: '',
    share_with: [teo.id],
  });
});

test('what a colleague changes while a package or membership is renamed stays', async ({ page, demo }) => {
  const { holder, latePayer } = demo.sample;
  const cases = [
    {
      client: holder,
      tab: 'packages',
      shown: '5 classes',
      field: 'Package name',
      record: demo.db.client_packages.find({ client_id: holder.id, package_name: '5 classes' })!,
      theirs: { count_classes: 8, expiry_date: '2026-06-01' },
    },
    {
      client: latePayer,
      tab: 'memberships',
      shown: '2 classes a week',
      field: 'Name',
      record: demo.db.client_memberships.find({ client_id: latePayer.id })!,
      theirs: { owing: '45.00', term_count: 9 },
    },
  ] as const;
  for (const { client, tab, shown, field, record, theirs } of cases) {
    await openTab(page, client, tab);
    await choose(card(page, shown), 'Edit');
    if (tab === 'memberships') await tap(page, 'Edit');
    await dialog(page).getByLabel(field).fill('Renamed');
    Object.assign(record, theirs);
    await tap(page, 'Save');
    await expect(card(page, 'Renamed')).toBeVisible();
    expect(record).toMatchObject(theirs);
  }
});

test('a package is cancelled, restored, and deleted with its charge', async ({ page, demo }) => {
  const held = demo.db.client_packages.find({ client_id: demo.sample.holder.id, package_name: '5 classes' })!;
  await openTab(page, demo.sample.holder, 'packages');
  const shown = card(page, '5 classes');
  for (const [list, action] of [
    ['Active', 'Cancel'],
    ['History', 'Restore'],
    ['Active', 'Cancel'],
    ['History', 'Delete'],
  ] as const) {
    await showList(page, list);
    expect(demo.db.charges.find({ for_id: held.id })).toBeDefined();
    await choose(shown, action);
    await answer(page, 'Yes');
    await expect(shown).toHaveCount(0);
  }
  expect(demo.db.charges.find({ for_id: held.id })).toBeUndefined();
});

test('after a lost answer the editor of a cancelled package closes over the list without it', async ({
  page,
  demo,
}) => {
  await openTab(page, demo.sample.ana, 'packages');
  await choose(card(page, '10 sessions'), 'Edit');
  demo.on(Package.MANAGEMENT_REQUEST, { lose: true, times: 1 });
  await tap(page, 'Cancel');
  await answer(page, 'Yes');
  await expect(notice(page)).toContainText('may have gone through');
  await expect(page.getByText('No active packages found')).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test("a cancelled package leaves the client's summary", async ({ page, demo }) => {
  await openProfile(page, `${demo.sample.holder.first} ${demo.sample.holder.last}`);
  const summary = page.locator('app-summary-packages');
  await button(page, 'Summary').click();
  await expect(summary).toContainText('5 classes');
  await page.goBack();
  await button(page, 'Services').click();
  await choose(card(page, '5 classes'), 'Cancel');
  await answer(page, 'Yes');
  await expect(card(page, '5 classes')).toHaveCount(0);
  await page.goBack();
  await button(page, 'Summary').click();
  await expect(summary).toContainText('PACKAGE');
  await expect(summary).not.toContainText('5 classes');
});

test('staff who may not assign remove a product with its charge; its payment stays', async ({ app, page, demo }) => {
  const tom = demo.db.trainers.find({ email: 'tom@northside.example' })!;
  tom.permissions = tom.permissions.filter((right) => right !== 'CLIENTS_PACKAGES_MEMBERSHIPS');
  await app.signIn(tom.email);
  const { id: for_id, name } = demo.db.client_products.find({ client_id: demo.sample.holder.id })!;
  await openTab(page, demo.sample.holder, 'products');
  await choose(card(page, name), 'Remove');
  await answer(page, 'Yes');
  await expect(page.getByText('No products found')).toBeVisible();
  await expect(button(page, 'Assign product')).toHaveCount(0);
  expect([demo.db.charges.where({ for_id }).length, demo.db.payments.where({ for_id }).length]).toEqual([0, 1]);
});

test('the allocation names the place that a credit paid for, and who in the family took it', async ({ page, demo }) => {
  const { ana, lia } = demo.sample;
  const { id: client_package_id, business_id } = demo.db.client_packages.find({ client_id: ana.id })!;
  const { id: event_id } = demo.db.events.find({ business_id, is_class: 0 })!;
  Object.assign(demo.db.event_clients.find({ event_id })!, { client_id: lia.id, client_package_id });
  await openTab(page, ana, 'packages');
  await card(page, '9 left from').getByRole('button', { name: 'View sessions' }).click();
  await expect(dialog(page).locator('app-list-row')).toHaveText([/\(Lia Costa\)/]);
});
