/*
 * Writes, assigns, edits and reads nutrition plans through the page, as a trainer and as a client,
 * and compares the result with the records of the sample service. Much of the work goes on in
 * dialogs that lie one over the other, such as plan preview, plan editor, food search and food
 * form, so the count given to expectDialogs tells how far they have closed. A colleague's edit is
 * made by changing the sample objects while an editor is open. Lost and refused answers are set up
 * with demo.on before the click that meets them.
 */
import type { Page } from '@playwright/test';
import { FoodItem, NutritionPlan } from '#core/models/training/nutrition';
import { laterOn } from '../support/later';
import { answer, button, dialog, expectDialogs, notice, openedPdf } from '../support/parts';
import { expect, test } from '../support/test';
import { choose, openTraining, rowsOn, tap } from './steps';

test.use({ now: '2026-03-02 09:00' });

const OWNER = 'owner@northside.example';
const summary = (page: Page, row: string) => dialog(page).getByRole('row').filter({ hasText: row }).getByRole('cell');
const addFoodTo = (page: Page, meal: string) =>
  dialog(page).getByRole('group', { name: meal }).getByRole('button', { name: '+ Food' }).click();
async function findFoodFor(page: Page, meal: string): Promise<void> {
  await addFoodTo(page, meal);
  await dialog(page).getByRole('searchbox').fill('banana');
  await tap(page, 'Banana');
}
const openCustomFoods = (page: Page) => page.locator('ion-segment-button', { hasText: 'My custom foods' }).click();

test('a plan is written with a searched and a custom food, against its targets', async ({ app, page, demo }) => {
  await app.signIn(OWNER);
  await app.open('/nutrition-planner');
  await button(page, 'Add nutrition plan').click();
  await page.getByLabel('Target calories').fill('300');
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('Please enter all required fields');
  await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Race week');

  await addFoodTo(page, 'Breakfast');
  await dialog(page).getByRole('searchbox').fill('banana');
  await tap(page, 'Banana');
  await page.getByLabel('Quantity').fill('1500');
  await expect(notice(page)).toContainText('no more than 3 digits');
  await expect(page.getByLabel('Quantity')).toHaveValue('100');
  await page.getByLabel('Unit').selectOption({ label: 'medium (120g)' });
  // One medium banana is 120 g, and at 89 calories per 100 g that is 89 * 1.2 = 106.8. Choosing
  // the unit has thus also turned the quantity of 100 into one piece.
  await expect(page.getByText('106.8 cal')).toBeVisible();
  // Saved before the debounce time is over.
  await page.getByLabel('Quantity').fill('2');
  await tap(page, 'Save');
  await expectDialogs(page, 1);
  // Twice 106.8 is 213.6, so the quantity typed just before the save has counted.
  await expect(summary(page, 'TOTAL')).toHaveText(['213.6', '2.64', '55.2', '0.72']);

  await addFoodTo(page, 'Lunch');
  await openCustomFoods(page);
  await tap(page, 'Add custom food');
  await page.locator('app-nutrition-custom-food-form-modal').getByLabel('Name').fill('Gel');
  await page.getByLabel('Calories(cal)').fill('247');
  await page.getByLabel('Gram').selectOption('50');
  // A refusal is an outright no, so the next Save may send again without a question, unlike after
  // a lost answer.
  demo.on(FoodItem.MANAGE_CUSTOM_FOOD_ITEM_REQUEST, { refuse: 'No', times: 1 });
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('An error occurred');
  await tap(page, 'Save');
  await expectDialogs(page, 2);
  await tap(page, 'Gel');
  await tap(page, 'Add');
  // The calories are per 100 g: 247 * 50 / 100 = 123.5.
  await expect(page.getByText('123.5 cal')).toBeVisible();
  await tap(page, 'Save');
  await expectDialogs(page, 1);
  // 300 - (213.6 + 123.5) = -37.1. The other three stay blank, as they have no target.
  await expect(summary(page, 'REMAINING')).toHaveText(['-37.1', '', '', '']);
  await tap(page, 'Save');
  await expect(page.getByRole('button', { name: 'Race week' })).toBeVisible();

  const plan = demo.db.nutrition_plans.find({ name: 'Race week' })!;
  // An amount is kept in the unit chosen: 2 stands for pieces of banana, 50 for grams of gel. The
  // third meal of the new plan is stored empty.
  expect(plan.meals.map(({ items }) => items.map(({ amount }) => amount))).toEqual([[2], [50], []]);
  expect(plan.target?.energy).toBe(300);
});

test('a deleted custom food leaves every meal, and an unloaded plan cannot be saved', async ({ app, page, demo }) => {
  const plan = demo.sample.nutritionPlan;
  const bar = plan.meals[2]!.items[0]!;
  // Puts the bar into every meal, and a second time into the third, which held it already.
  // Deleting it has to leave 3, 4, 1 and 3 foods, so the third meal must lose both of its portions
  // and not just the first one found.
  plan.meals = plan.meals.map((meal) => ({ ...meal, items: [...meal.items, bar] }));
  await app.signIn(OWNER);
  await app.open('/tabs/clients');
  await page.getByText('Nutrition Planner').click();
  await button(page, plan.name).click();
  await expect(page.getByText('Soak the oats')).toBeVisible();
  demo.on('nutrition_plan_details', { refuse: 'Not now', times: 1 });
  await tap(page, 'Edit');
  await expect(page.getByText('Not now')).toBeVisible();
  await expect(button(page, 'Save')).toBeDisabled();
  await tap(page, 'Try again');
  await addFoodTo(page, 'Breakfast');
  await openCustomFoods(page);
  await tap(page, 'Northside oat bar');
  await tap(page, 'Delete');
  await answer(page, 'OK');
  await expect(notice(page)).toContainText('Custom food item has been deleted');
  // The browser's Back takes away the food search and leaves the editor over the preview.
  await page.goBack();
  await expectDialogs(page, 2);
  await tap(page, 'Save');
  await expectDialogs(page, 0);
  expect(plan.meals.map(({ items }) => items.length)).toEqual([3, 4, 1, 3]);
});

test('meals are added, removed and dragged; an edited custom food changes its portions', async ({
  app,
  page,
  demo,
}) => {
  const plan = demo.sample.nutritionPlan;
  Object.assign(plan.meals[2]!.items[0]!, { amount: 75 });
  const meal = (name: string) => dialog(page).getByRole('group', { name, exact: true });
  await app.signIn(OWNER);
  await app.open('/nutrition-planner');
  await button(page, plan.name).click();
  await tap(page, 'Edit');
  await expectDialogs(page, 2);
  await meal('Lunch').getByRole('button', { name: 'Remove meal' }).click();
  await answer(page, 'Yes');
  await meal('Snack').getByRole('button', { name: 'Remove food' }).last().click();
  await answer(page, 'Yes');
  await tap(page, '+ Meal');
  // With Lunch removed three meals are left, so the new one has index 3.
  await page.getByLabel('Meal name').nth(3).fill('Supper');

  await addFoodTo(page, 'Supper');
  await openCustomFoods(page);
  await tap(page, 'Northside oat bar');
  await tap(page, 'Edit');
  await page.getByLabel('Calories(cal)').clear();
  // Typed key by key, since the decimal comma and the trailing unit are to pass through the field
  // as a person would enter them; fill would put the text in at once.
  await page.getByLabel('Calories(cal)').pressSequentially('201,5 cal');
  await tap(page, 'Save');
  await expectDialogs(page, 3);
  await tap(page, 'Back');
  await expectDialogs(page, 2);
  // The typed 201,5 was read as 201.5 for 50 g, and the bar's amount was set to 75 g above: 201.5
  // * 75 / 50 = 302.25.
  await expect(meal('Snack')).toContainText('calories 302.25');

  await meal('Breakfast').getByRole('button', { name: 'Collapse meal' }).click();
  const handle = meal('Breakfast').locator('ion-reorder');
  await expect(handle).toHaveCount(1);
  // Near an edge the list would scroll under the finger.
  await handle.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await handle.hover();
  // Both places are measured after the scroll, as earlier ones would no longer hold.
  const [from, over] = [(await handle.boundingBox())!, (await meal('Snack').boundingBox())!];
  await page.mouse.down();
  // Moves in twelve steps, because a drag is followed by its moves and one jump could be missed.
  // The target is the middle of Snack, which comes next below Breakfast now that Lunch has gone.
  await page.mouse.move(from.x + 10, over.y + over.height / 2, { steps: 12 });
  await page.mouse.up();
  await expect(page.getByLabel('Meal name').first()).toHaveValue('Snack');
  const total = await summary(page, 'TOTAL').allTextContents();
  await tap(page, 'Save');
  await expectDialogs(page, 0);
  expect(plan.meals.map(({ name, items }) => `${name} ${items.length}`)).toEqual([
    'Snack 1',
    'Breakfast 3',
    'Dinner 3',
    'Supper 0',
  ]);

  await button(page, plan.name).click();
  await expect(summary(page, 'TOTAL')).toHaveText(total);
  expect(await openedPdf(page, () => choose(page, 'Export'))).toMatch(/^%PDF/);
});

test('what a colleague changes while a plan or a custom food is edited stays', async ({ app, page, demo }) => {
  const plan = demo.sample.nutritionPlan;
  await app.signIn(OWNER);
  await app.open('/nutrition-planner');
  await button(page, plan.name).click();
  await tap(page, 'Edit');
  await expectDialogs(page, 2);
  await addFoodTo(page, 'Lunch');
  await openCustomFoods(page);
  await tap(page, 'Northside oat bar');
  await tap(page, 'Edit');
  const food = demo.db.custom_foods.find({ name: 'Northside oat bar' })!;
  // A filled field shows that the form has the old name before the colleague changes it; otherwise
  // there would be no stale name to write back.
  await expect(page.getByLabel('Calories(cal)')).not.toHaveValue('');
  Object.assign(food, { name: 'Oat bar' });
  await page.getByLabel('Calories(cal)').fill('201');
  await tap(page, 'Save');
  await expect(dialog(page).getByText('Oat bar', { exact: true })).toBeVisible();
  expect(food).toMatchObject({ name: 'Oat bar', figures: { energy: 201 } });
  await tap(page, 'Back');
  await expectDialogs(page, 2);

  // The colleague takes away the first meal and renames the plan while the editor still holds the
  // old version. Saving the protein target must not bring the meal or the name back.
  const meals = plan.meals.slice(1);
  Object.assign(plan, { name: 'Race day', meals });
  await page.getByLabel('Target protein').fill('99');
  await tap(page, 'Save');
  await expect(button(page, 'Race day')).toBeVisible();
  expect(plan).toMatchObject({ name: 'Race day', target: { protein: 99 } });
  expect(plan.meals).toHaveLength(meals.length);
});

test('a library plan is duplicated, assigned and removed', async ({ app, page, demo }) => {
  await app.signIn(OWNER);
  await app.open('/nutrition-planner');
  // As a regular expression this would be invalid, with its group left open, so the search has to
  // take it as plain text.
  await page.getByRole('searchbox').fill('(2,');
  await expect(page.locator('app-list-row')).toHaveText([/Muscle gain/]);
  await page.locator('app-list-row').click();
  await choose(page, 'Duplicate');
  await dialog(page).getByLabel('Name').fill('Bulk');
  await tap(page, 'Duplicate nutrition plan');
  await expectDialogs(page, 0);
  await button(page, 'Bulk').click();

  await tap(page, 'Assign to client');
  await tap(page, /^Clients assignment/);
  await dialog(page).getByRole('searchbox').fill('Dana Marsh');
  await dialog(page).getByRole('checkbox', { name: 'Dana Marsh' }).click();
  await tap(page, 'Apply');
  await page.getByLabel('Start date').fill('2026-03-04');
  await page.getByLabel('Until date').fill('2026-03-12');
  await tap(page, 'Save');
  await expectDialogs(page, 1);
  await choose(page, 'Remove');
  await answer(page, 'Remove forever');
  await expect(notice(page)).toContainText('Nutrition plan removed');
  await expect(page.locator('app-nutrition-planner app-list-row')).toHaveCount(4);
  // Removing the plan from the library keeps its record with in_library at 0, and the days
  // assigned to it stay. They are 04 and 11 March, a week apart; the next, 18 March, would be past
  // the until date.
  const { id: plan_id, in_library } = demo.db.nutrition_plans.find({ name: 'Bulk' })!;
  expect([in_library, ...demo.db.training_assignments.where({ plan_id }).map((day) => day.assigned_date)]).toEqual([
    0,
    '2026-03-04',
    '2026-03-11',
  ]);
});

test('a plan is assigned weekly; one day is moved, the later ones are changed, the last is removed', async ({
  app,
  page,
  demo,
}) => {
  const { eli } = demo.sample;
  // Looks up the plan's name for each day at the time of the call, which shows both the days that
  // are left and the plan that each one points to.
  const held = () =>
    demo.db.training_assignments
      .where({ client_id: eli.id, kind: 'nutrition' })
      .map((day) => `${day.assigned_date} ${demo.db.nutrition_plans.get(day.plan_id)!.name}`);
  await app.signIn(OWNER);
  await openTraining(page, `${eli.first} ${eli.last}`, 'Nutrition');
  await expect(page).toHaveURL(/clients-training\/nutritions$/);
  await expect(page.getByText('No upcoming nutrition plans')).toBeVisible();
  await button(page, 'Assign nutrition plan').click();
  await tap(page, /^Nutrition/);
  await tap(page, 'Light rest day');
  await page.getByLabel('Until date').fill('2026-03-23');
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('Please select at least one day of week');
  // From 02 to 23 March there are four Mondays: 02, 09, 16 and 23.
  await page.getByLabel('Monday').check();
  await tap(page, 'Save');

  await rowsOn(page, '02 Mar').getByRole('button').click();
  await choose(page, 'Shift assigned date');
  await page.locator('app-date-dialog app-date-control input').fill('2026-03-03');
  await tap(page, 'Save');
  await expect(rowsOn(page, '03 Mar')).toBeVisible();

  await rowsOn(page, '09 Mar').getByRole('button').click();
  await choose(page, 'Edit');
  await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Lighter');
  await tap(page, 'Save');
  await page.getByRole('switch', { name: /Also update/ }).click();
  await tap(page, 'Update');
  await rowsOn(page, '23 Mar').getByRole('button', { name: 'Lighter' }).click();
  await choose(page, 'Remove');
  await page.locator('app-future-too').getByRole('button', { name: 'Remove' }).click();
  await expect(rowsOn(page, '23 Mar')).toHaveCount(0);
  // The 2nd was moved to the 3rd and, lying before the edited day, keeps its name; the 9th and
  // 16th have the new one, and the 23rd was removed.
  expect(held()).toEqual(['2026-03-03 Light rest day', '2026-03-09 Lighter', '2026-03-16 Lighter']);

  await page.locator('app-clients-training').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/clients-setting/);
});

test('the client reads a plan without its targets, and downloads it', async ({ app, page, demo }) => {
  await app.signIn(demo.sample.dana.email);
  await app.open('/client-nutrition-planner');
  await expect(page.locator('h2.day').first()).toHaveText(/02 Mar, 2026\(Monday\)\s+Today/);
  await page.locator('ion-segment-button', { hasText: 'Past' }).click();
  await expect(page.locator('h2.day')).toHaveText([/27 Feb/, /28 Feb/, /01 Mar/]);
  await button(page, demo.sample.nutritionPlan.name).first().click();
  await expect(summary(page, 'TOTAL')).toHaveCount(4);
  // The totals are checked first to show that the table is there, without which a missing row
  // would mean nothing.
  await expect(summary(page, 'TARGET')).toHaveCount(0);
  expect(await openedPdf(page, () => tap(page, 'Download'))).toMatch(/^%PDF/);
  await tap(page, /^Banana/);
  await expect(page.getByLabel('Quantity')).toBeDisabled();
  await expect(button(page, 'Save')).toHaveCount(0);
});

test('a new plan is neither dropped nor, after a lost answer, sent again unasked', async ({ app, page, demo }) => {
  await app.signIn(OWNER);
  await app.open('/nutrition-planner');
  await button(page, 'Add nutrition plan').click();
  await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Race week');
  await tap(page, 'Back');
  await answer(page, 'No');

  // The plan is stored and its answer lost, so a second Save has to ask. After Cancel and leaving,
  // the list shows the plan, and a single record proves that nothing was sent twice.
  demo.on(NutritionPlan.MANAGE_NUTRITION_PLAN_REQUEST, { lose: true, times: 1 });
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('may have gone through');
  await tap(page, 'Save');
  await answer(page, 'Cancel');
  await tap(page, 'Back');
  await answer(page, 'Yes');
  await button(page, 'Race week').click();
  expect(demo.db.nutrition_plans.where({ name: 'Race week' })).toHaveLength(1);

  // The preview under the editor has the plan from before the change, so it goes too.
  await tap(page, 'Edit');
  await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Race day');
  // This time a plan that exists is changed, so a repeat would not add a second one, and the
  // message asks to try again.
  demo.on(NutritionPlan.MANAGE_NUTRITION_PLAN_REQUEST, { lose: true, times: 1 });
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('try again');
  // It has loaded again, and nothing is left to be saved.
  await expect(button(page, 'Save')).toBeEnabled();
  await tap(page, 'Back');
  await expectDialogs(page, 0);
  await expect(button(page, 'Race day')).toBeVisible();
});

test('a new custom food whose answer was lost is not sent again unasked', async ({ app, page, demo }) => {
  await app.signIn(OWNER);
  await app.open('/nutrition-planner');
  await button(page, 'Add nutrition plan').click();
  await addFoodTo(page, 'Lunch');
  await openCustomFoods(page);
  await tap(page, 'Add custom food');
  await page.locator('app-nutrition-custom-food-form-modal').getByLabel('Name').fill('Gel');
  demo.on(FoodItem.MANAGE_CUSTOM_FOOD_ITEM_REQUEST, { lose: true, times: 1 });
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('may have gone through');
  await tap(page, 'Save');
  await answer(page, 'Cancel');
  await tap(page, 'Back');
  await answer(page, 'Yes');
  await expectDialogs(page, 2);
  await expect(dialog(page).getByText('Gel', { exact: true })).toBeVisible();
  expect(demo.db.custom_foods.where({ name: 'Gel' })).toHaveLength(1);
});

// Both ways of reaching the quantity run through the same test: a food newly chosen for Lunch and
// one that the plan already holds. The last entry is what the dialog must show after 77 g is
// typed.
for (const [what, open, measured] of [
  ['chosen', (page: Page) => findFoodFor(page, 'Lunch'), 'Banana - 77 g'],
  ['measured anew', (page: Page) => tap(page, /^Chicken/), 'Chicken breast, grilled - 77 g'],
] as const) {
  test(`a food that is ${what} is there, though a colleague has renamed its meal`, async ({ app, page, demo }) => {
    const plan = demo.sample.nutritionPlan;
    await app.signIn(OWNER);
    await app.open('/nutrition-planner');
    await button(page, plan.name).click();
    await tap(page, 'Edit');
    await expectDialogs(page, 2);
    await open(page);
    await page.getByLabel('Quantity').fill('77');
    plan.meals = plan.meals.map((meal) => (meal.name === 'Lunch' ? { ...meal, name: 'Midday' } : meal));
    await laterOn(page, demo, '2026-03-02 09:20');
    // The preview below the editor loads again too.
    const editor = page.locator('ion-modal').nth(1);
    // The food dialog on top can hide the editor from the accessibility tree, hence includeHidden.
    // The wait for the new name matters: without it the save could come before the reload, and the
    // renamed meal would not be tested.
    await expect(editor.getByRole('group', { name: 'Midday', includeHidden: true })).toHaveCount(1);
    await tap(page, 'Save');
    await expectDialogs(page, 2);
    await expect(dialog(page).getByText(measured)).toBeVisible();
  });
}
