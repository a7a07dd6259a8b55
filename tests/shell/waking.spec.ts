import { row } from '../bookings/booking';
import { laterOn } from '../support/later';
import { answer, button, dialog, expectDialogs } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-05 18:00' });

const NEXT_MORNING = '2026-03-06 08:00';

test('a right that was taken away overnight is gone in the morning', async ({ app, page, demo }) => {
  const { tom } = demo.sample;
  await app.signIn(tom.email);
  await app.open('/tabs/dashboard/upcoming');
  const clients = page.getByRole('tab', { name: 'Clients' });
  await expect(clients).toBeVisible();
  tom.permissions = tom.permissions.filter((right) => right !== 'CLIENTS');
  await laterOn(page, demo, NEXT_MORNING);
  await expect(clients).toBeHidden();
});

test("a client's home shows in the morning what was charged in the evening", async ({ app, page, demo }) => {
  const { dana } = demo.sample;
  await app.signIn(dana.email);
  await app.open('/tabs/dashboard');
  const home = page.locator('app-dashboard-client-home, ion-content:visible').first();
  await expect(home).not.toContainText('1,234.00');
  demo.db.charges.add({
    business_id: dana.business_id,
    client_id: dana.id,
    created: '2026-03-05',
    charge: '10234.00',
    description: 'Camp',
    for_id: '',
  });
  await laterOn(page, demo, NEXT_MORNING);
  await expect(home).toContainText(/\$10,\d\d\d/);
});

for (const [who, path] of [
  ['trainer', '/tabs/dashboard/upcoming'],
  ['client', '/tabs/bookings/my-booking'],
] as const) {
  test(`a ${who}'s list shows in the morning what a location is called by then`, async ({ app, page, demo }) => {
    await app.signIn(who === 'client' ? demo.sample.dana.email : 'owner@northside.example');
    await app.open(path);
    const events = page.locator('app-event-item-component');
    await expect(events.filter({ hasText: 'Main studio' }).first()).toBeVisible();
    demo.db.locations.find({ name: 'Main studio' })!.name = 'Old brewery';
    await laterOn(page, demo, NEXT_MORNING);
    await expect(events.filter({ hasText: 'Old brewery' }).first()).toBeVisible();
  });
}

test("yesterday's class can't be booked in the morning, also without a network", async ({ app, page, demo }) => {
  const { dana, workshop } = demo.sample;
  workshop.date = '2026-03-05 19:00:00';
  await app.signIn(dana.email);
  await app.open('/tabs/bookings/classes');
  const book = row(page, workshop.description).getByText('Book', { exact: true });
  await expect(book).toBeVisible();
  demo.on('get', { fail: 503 });
  await laterOn(page, demo, NEXT_MORNING);
  await expect(book).toBeHidden();
});

test('who removes a payment far down a long list stays there', async ({ app, page, demo }) => {
  const { dana } = demo.sample;
  const [known] = demo.db.payments.where({ client_id: dana.id });
  for (let day = 1; day <= 70; day++)
    demo.db.payments.add({ ...known!, id: undefined, amount: `${1000 + day}.00`, date: '2026-02-01 00:00:00' });
  await app.signIn('owner@northside.example');
  await app.open('/finances/payments');
  const rows = page.locator('app-payments app-list-row');
  const neighbour = rows.filter({ hasText: '1,012.00' });
  await expect(async () => {
    await page.mouse.move(200, 400);
    await page.mouse.wheel(0, 3000);
    await expect(neighbour).toBeAttached({ timeout: 300 });
  }).toPass({ intervals: [50] });
  await neighbour.scrollIntoViewIfNeeded();
  await rows.filter({ hasText: '1,010.00' }).getByRole('button').click();
  await button(page, 'Remove').click();
  await answer(page, 'Yes');
  await expect(rows.filter({ hasText: '1,010.00' })).toHaveCount(0);
  await expect(neighbour).toBeInViewport();
});

test('an edited question and an edited food stay themselves when a colleague adds one above them', async ({
  app,
  page,
  demo,
}) => {
  const save = () => dialog(page).getByRole('button', { name: 'Save' }).click();
  await app.signIn('owner@northside.example');
  await app.open('/setting-client-area?tab=CLIENT_FORM_SETUP_TAB');
  const form = demo.db.forms.find({ name: 'Goals' })!;
  const questions = JSON.parse(form.definition.questions) as object[];
  const added = { type: 'text', label: 'Why now?' };
  await page.locator('app-list-row', { hasText: 'Goals' }).getByRole('button', { name: 'More' }).click();
  await button(page, 'Edit').click();
  await button(page, 'By when?').click();
  await button(page, 'Edit').click();
  await page.getByRole('switch', { name: 'Required' }).click();
  form.definition = { ...form.definition, questions: JSON.stringify([added, ...questions]) };
  await laterOn(page, demo, NEXT_MORNING);
  await expect(page.locator('app-client-form-builder')).toContainText('Why now?');
  await save();
  await expectDialogs(page, 1);
  await save();
  await expectDialogs(page, 0);
  expect(JSON.parse(form.definition.questions)).toMatchObject([
    added,
    questions[0],
    { ...questions[1], required: true },
  ]);

  const plan = demo.sample.nutritionPlan;
  const [breakfast, ...others] = plan.meals;
  await app.open('/nutrition-planner');
  await button(page, plan.name).click();
  await button(page, 'Edit').click();
  await expectDialogs(page, 2);
  await dialog(page).getByRole('button', { name: /^Oats/ }).click();
  await page.getByLabel('Quantity').fill('70');
  plan.meals = [{ ...breakfast!, items: [others[0]!.items[0]!, ...breakfast!.items] }, ...others];
  await laterOn(page, demo, '2026-03-07 08:00');
  // Under the dialog, where screen readers don't see it.
  await expect(page.getByRole('group', { name: 'Breakfast', includeHidden: true }).last()).toContainText('Chicken');
  await save();
  await expectDialogs(page, 2);
  await save();
  await expectDialogs(page, 0);
  expect(plan.meals[0]!.items.map(({ amount }) => amount)).toEqual([150, 70, 1, 80]);
});
