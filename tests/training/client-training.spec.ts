/*
 * Checks the trainer's view of a client's training: rest days, workouts, plans and programs are
 * added, moved, edited and taken away through the page, and the tables of the sample service are
 * then read to see that the change is there. Every test begins on the same client's training page
 * and finds its rows by their day. Tables are read without waiting, so a page check or a click
 * that does wait goes before them.
 */
import { Workout } from '#core/models/training/workout';
import { answer, button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { choose, openTab, openTraining, rowsOn, tap } from './steps';

test.use({ now: '2026-03-02 09:00' });

test.beforeEach(async ({ app, page }) => {
  await app.signIn('owner@northside.example');
  await openTraining(page, 'Dana Marsh');
});

test('a rest day is added, shifted and removed', async ({ page, demo }) => {
  await expect(rowsOn(page, '02 Mar')).toBeVisible();
  await button(page, 'Add workout or rest day').click();
  await tap(page, 'Add Rest Day');
  await page.locator('app-date-dialog input').fill('2026-03-08');
  await tap(page, 'Add');
  await rowsOn(page, '08 Mar').getByText('Rest day').click();
  await tap(page, 'Shift');
  await page.locator('app-date-dialog input').fill('2026-03-05');
  await tap(page, 'Save');
  await rowsOn(page, '05 Mar').getByText('Rest day').click();
  expect(demo.db.rest_days.where({ assigned_day: '2026-03-05' })).toHaveLength(1);
  await tap(page, 'Remove');
  await expect(rowsOn(page, '05 Mar')).toHaveCount(0);
  expect(demo.db.rest_days.where({ assigned_day: '2026-03-05' })).toEqual([]);
});

test('a tab that was loaded shows what it holds, until something changes', async ({ page, demo }) => {
  await expect(rowsOn(page, '02 Mar')).toBeVisible();
  // Listening starts after Upcoming has loaded, so that load is not counted. Past then asks once
  // and the return to Upcoming not at all, which makes 1; a tab that loaded anew on the way back
  // would make 2.
  const requests: string[] = [];
  page.on('request', (request) => request.url().includes('/client_workouts/') && requests.push(request.url()));
  await page.getByRole('tab', { name: 'Past' }).click();
  await expect(rowsOn(page, '02 Mar')).toHaveCount(0);
  await expect(page.locator('app-workout-list .title').first()).toBeVisible();
  await page.getByRole('tab', { name: 'Upcoming' }).click();
  await expect(rowsOn(page, '02 Mar')).toBeVisible();
  expect(requests).toHaveLength(1);
});

test('a first-generation workout is moved up, duplicated, shifted and removed', async ({ page, demo }) => {
  const { plan_id, client_id } = demo.sample.legacyToday;
  // Read afresh at each call. The dates are ISO texts, which sort as dates do, so the comparison
  // leaves out what lies before today.
  const days = () =>
    demo.db.training_assignments
      .where({ plan_id, client_id })
      .map((day) => day.assigned_date)
      .filter((day) => day >= '2026-03-02');
  // Exact, because the button "Move up: Push day" holds the same words.
  const open = (day: string) => rowsOn(page, day).getByRole('button', { name: 'Push day', exact: true }).click();
  await button(page, 'Move up: Push day').click();
  await expect(rowsOn(page, '02 Mar').locator('.title').first()).toHaveText('Push day');

  await open('02 Mar');
  await choose(page, 'Duplicate');
  await page.getByLabel('Start date').fill('2026-03-05');
  await tap(page, 'Save');
  await open('05 Mar');
  await choose(page, 'Shift assigned date');
  await page.locator('app-date-dialog app-date-control input').fill('2026-03-08');
  await tap(page, 'Save');
  await expect(rowsOn(page, '08 Mar')).toContainText('Push day');
  await open('02 Mar');
  await choose(page, 'Remove/Unassign Workout');
  await page.locator('app-future-too').getByRole('button', { name: 'Remove' }).click();
  await expect(notice(page)).toContainText('Workout removed');
  // Duplicating made 02 and 05 March, the shift turned 05 into 08, and the removal took 02, so one
  // date is left.
  expect(days()).toEqual(['2026-03-08']);
});

test("the client's copy of a plan is edited, with the later ones of its series", async ({ page, demo }) => {
  const library = demo.db.workouts.find({ name: 'Pull day' })!;
  // Taken before the edit: afterwards the changed days point to plans of their own, and a search
  // by the library plan's id would miss them. The plan_id of these same records is read again at
  // the end.
  const series = demo.db.training_assignments.where({ client_id: demo.sample.dana.id, plan_id: library.id });
  await rowsOn(page, '09 Mar').getByRole('button', { name: 'Pull day', exact: true }).click();
  await expect(dialog(page).getByText(library.qz_exercises[0]!.name).first()).toBeVisible();
  await choose(page, 'Edit');
  await page.getByLabel('Workout title').fill('Pull harder');
  await tap(page, 'Save');
  await dialog(page).getByRole('switch').click();
  await tap(page, 'Update');
  await expect(rowsOn(page, '09 Mar')).toContainText('Pull harder');
  // The last four days are the one before 09 March, which keeps the name, and the three from 09
  // March on, which get the new one. The library plan itself must not change, as this is the
  // client's copy.
  const plans = series.slice(-4).map(({ plan_id }) => demo.db.workouts.get(plan_id)!);
  expect([library, ...plans].map(({ name }) => name)).toEqual([
    'Pull day',
    'Pull day',
    'Pull harder',
    'Pull harder',
    'Pull harder',
  ]);
  expect(plans[1]!.qz_exercises).toHaveLength(library.qz_exercises.length);
});

test.describe('while dialogs close one over the other', () => {
  // That takes animations.
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('an unscheduled plan is e-mailed, archived and restored', async ({ page, demo }) => {
    await page.getByRole('tab', { name: 'Unscheduled' }).click();
    await button(page, 'Hill sprints').click();
    await choose(page, 'Email');
    await tap(page, 'Preview Email');
    await expect(page.getByText('Hi Dana,')).toBeVisible();
    // An answer of 503 does not tell whether the mail went out, so the app warns, and the next
    // attempt has to be confirmed.
    demo.on(Workout.MANAGE_WORKOUT_REQUEST, { fail: 503, times: 1 });
    await tap(page, 'Send Email');
    await expect(notice(page)).toContainText('may have gone through');
    await tap(page, 'Send Email');
    await answer(page, 'Send again');
    await expect(page.locator('ion-modal')).toHaveCount(1);
    expect(demo.db.mail_log.all().at(-1)).toMatchObject({
      to: demo.sample.dana.email,
      subject: 'Your workout plan: Hill sprints',
    });

    await choose(page, 'Move to Archived');
    await answer(page, 'Yes');
    await expect(page.getByText('No unscheduled workout plans.')).toBeVisible();
    await button(page, 'Filter').click();
    await tap(page, 'Archived');
    await page.getByRole('button', { name: /^Travel workout/ }).click();
    await choose(page, 'Restore to Active');
    await answer(page, 'Yes');
    // The archived list is still shown, so the plan archived above is in it and the restored one
    // has gone.
    await expect(page.locator('app-workout-list .title')).toHaveText(['Hill sprints']);
  });
});

test('a program is assigned and archived', async ({ page, demo }) => {
  await openTab(page, 'Assigned Programs');
  await expect(page.getByRole('img', { name: '22 days left' })).toBeVisible();
  await button(page, 'Assign program').click();
  await tap(page, 'First week');
  await page.getByLabel('Start Date').fill('2026-03-05');
  await tap(page, 'Assign Program');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await rowsOn(page, '05 Mar').getByText('First week').click();
  await tap(page, 'Move to Archived');
  await answer(page, 'OK');
  await expect(rowsOn(page, '05 Mar')).toHaveCount(0);
  // Archiving keeps the record and marks it; a deleted one would give undefined here.
  expect(demo.db.program_assignments.find({ start_date: '2026-03-05' })?.is_archived).toBe(1);
});
