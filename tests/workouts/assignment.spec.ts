import type { Page } from '@playwright/test';
import { Workout } from '#core/models/training/workout';
import { laterOn } from '../support/later';
import { button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-02 09:00' });

const tap = (page: Page, name: string | RegExp) =>
  dialog(page).getByRole('button', { name, exact: true }).first().click();

async function pickClients(page: Page, clients: readonly { first: string; last: string }[]): Promise<void> {
  await tap(page, /^Clients/);
  for (const { first, last } of clients) {
    await dialog(page).getByRole('searchbox').fill(`${first} ${last}`);
    await dialog(page)
      .getByRole('checkbox', { name: `${first} ${last}` })
      .click();
  }
  await tap(page, 'Apply');
  await expect(page.getByRole('button', { name: `${clients.length} clients selected` })).toBeVisible();
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('a plan is assigned weekly to three clients', async ({ app, page, demo }) => {
  const { eli, omar, kim } = demo.sample;
  const plan_id = demo.db.workouts.find({ name: 'Kettlebell circuit' })!.id;
  await app.open('/workout-planner?tab=plans');
  await page.getByRole('button', { name: /^Strength/ }).click();
  await page.getByRole('button', { name: /^Kettlebell circuit/ }).click();
  await tap(page, 'Assign to client');
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('Please enter all required fields');

  await pickClients(page, [eli, omar, kim]);
  await dialog(page).getByLabel('Start date').fill('2026-03-03');
  await dialog(page).getByRole('switch', { name: 'Repeat' }).click();
  await dialog(page).getByLabel('Friday').check();
  await dialog(page).getByLabel('Until date').fill('2026-03-12');
  await dialog(page)
    .getByRole('switch', { name: /Email client/ })
    .click();
  demo.on(Workout.WORKOUT_RECURRING, { refuse: 'Not now', times: 1 });
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('That did not work');
  await tap(page, 'Save');
  await expect(notice(page)).toContainText('Workout plan has been assigned');
  for (const { id: client_id } of [eli, omar, kim]) {
    const days = demo.db.training_assignments.where({ client_id, plan_id }).map(({ assigned_date }) => assigned_date);
    expect(days).toEqual(['2026-03-03', '2026-03-06', '2026-03-10']);
  }
  expect(demo.db.mail_log.find({ to: eli.email, subject: 'Your workout plan: Kettlebell circuit' })?.body).toBeTruthy();
});

test('a program is built, assigned, archived for its client and removed', async ({ app, page, demo }) => {
  const { kim } = demo.sample;
  await app.open('/workout-planner?tab=programs');
  await page.locator('ion-fab-button').click();
  await page.getByPlaceholder('Enter Name of Program').fill('Spring');
  await page.getByPlaceholder('Enter Description').fill('Back into it');
  await tap(page, 'Day 1');
  await button(page, 'Add workout').click();
  for (const [category, plan] of [
    ['Strength', 'Leg day'],
    ['Others', 'Hill sprints'],
  ] as const) {
    await tap(page, category);
    await dialog(page).getByRole('checkbox', { name: plan }).click();
    await tap(page, 'Back');
    await expect(page.locator('app-workout-plan-list-modal')).toHaveCount(0);
  }
  await tap(page, 'Done');
  await expect(button(page, 'Day 1 : 2 workouts assigned')).toBeVisible();
  await tap(page, 'Day 2');
  await button(page, 'Add rest day').click();
  await button(page, '+ Add Week').click();
  await button(page, 'Create Program').last().click();
  await expect(notice(page)).toContainText('Program created');

  await button(page, 'Spring').click();
  await expect(dialog(page).getByText('Week 2')).toBeVisible();
  await tap(page, 'Assign program');
  await dialog(page).getByLabel('Start Date').fill('2026-03-09');
  await pickClients(page, [kim]);
  await tap(page, 'Assign Program');
  await expect(notice(page)).toContainText('Program has been assigned');
  expect(
    demo.db.training_assignments.where({ client_id: kim.id, kind: 'workout', assigned_date: '2026-03-09' }),
  ).toHaveLength(2);
  expect(demo.db.rest_days.where({ client_id: kim.id })).toMatchObject([{ assigned_day: '2026-03-10' }]);

  // The open editor knows of it.
  await expect(dialog(page).getByText(`already have this program assigned: ${kim.first} ${kim.last}`)).toBeVisible();
  await tap(page, 'More');
  await button(page, 'Assigned Clients: 1').click();
  await button(page, `${kim.first} ${kim.last}`).click();
  await button(page, 'Archive').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('No clients found')).toBeVisible();
  await tap(page, 'Back');
  await tap(page, 'More');
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('Program has been removed');
  expect(demo.db.programs.find({ name: 'Spring' })).toBeUndefined();
  expect(demo.db.program_assignments.where({ client_id: kim.id })).toMatchObject([{ is_archived: 1 }]);
});

test('what a colleague changes while a program is edited stays', async ({ app, page, demo }) => {
  const program = demo.db.programs.all()[0]!;
  const name = page.getByPlaceholder('Enter Name of Program');
  await app.open('/workout-planner?tab=programs');
  await page.getByText(program.name).click();
  await expect(name).toHaveValue(program.name);
  Object.assign(program, { description: 'Theirs' });
  await name.fill('Mine');
  await tap(page, 'Save');
  await expect(notice(page)).toHaveText('Program saved');
  expect(program).toMatchObject({ name: 'Mine', description: 'Theirs' });
});

test('a day that is chosen for a program counts, though a colleague has removed its week', async ({
  app,
  page,
  demo,
}) => {
  const { program } = demo.sample;
  await app.open('/workout-planner?tab=programs');
  await page.getByText(program.name).click();
  await dialog(page).getByText('Week 4').waitFor();
  await dialog(page).getByRole('button', { name: 'Day 3', exact: true }).last().click();
  await button(page, 'Add workout').click();
  await tap(page, 'Strength');
  await dialog(page).getByRole('checkbox', { name: 'Leg day' }).click();
  program.weeks = program.weeks.slice(0, 2);
  await laterOn(page, demo, '2026-03-02 09:20');
  await expect(page.getByText('Week 3')).toHaveCount(0);
  await tap(page, 'Back');
  await expect(page.locator('app-workout-plan-list-modal')).toHaveCount(0);
  await tap(page, 'Done');
  await tap(page, 'Save');
  await expect(notice(page)).toHaveText('Program saved');
  expect(program.weeks.map((days) => days[2]?.length)).toEqual([0, 0, 1]);
});
