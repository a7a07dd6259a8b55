/*
 * Follows a training program from the trainer who assigns it to the client who records a workout,
 * and back to the trainer who reads the result. switchUserOn joins the days: it moves the date and
 * changes the user on the same page. The small finders at the top look up rows by day and workout,
 * and fields by label, so that the steps read alike for both users. The closing checks compare the
 * stored assignments, sets and completions with what was tapped.
 */
import { dialogsOpen } from '../client-area/screen';
import { showList } from '../client-services/holdings';
import { row } from '../services/editors';
import { laterOn } from '../support/later';
import { button, dialog, notice, tab } from '../support/parts';
import { expect, test } from '../support/test';
import { openTab, rowsOn, tap } from '../training/steps';
import { goBack, openClient, openMainTab, switchUser } from './steps';

test.use({ now: '2026-03-02 09:00' });

const OWNER = 'owner@northside.example';

/** Only the clock is moved by hand; the records are read, never written. */
test('a program is assigned, recorded by the client and read by the trainer', async ({ app, page, demo }) => {
  test.setTimeout(180_000);
  const { db } = demo;
  const { id: client_id, email } = demo.sample.gina;
  const tick = (day: string, name: string) => rowsOn(page, day).getByRole('checkbox', { name: `Completed: ${name}` });
  const open = (day: string, name: string) => rowsOn(page, day).getByRole('button', { name, exact: true }).click();
  const box = (label: string) => dialog(page).getByLabel(label, { exact: true }).first();

  async function switchUserOn(day: string, user: string): Promise<void> {
    // The date moves before the sign-out, so that the next user signs in on the new day.
    await laterOn(page, demo, `${day} 09:00`);
    await switchUser(page, user);
  }

  await test.step('Monday: the trainer assigns the program from its fourth day, to start on Tuesday', async () => {
    await app.signIn(OWNER);
    await app.open('/');
    await openMainTab(page, 'Clients');
    await button(page, 'Workout Planner').click();
    await tab(page, 'Programs').click();
    await button(page, 'Four weeks to stronger').click();
    await tap(page, 'Assign program');
    await tap(page, /^Clients/);
    await dialog(page).getByRole('searchbox').fill('Gina');
    await dialog(page).getByRole('checkbox', { name: 'Gina Holt' }).click();
    await tap(page, 'Apply');
    await page.getByLabel('Start Date').fill('2026-03-03');
    // With day 4 on 3 March, day 1 would have been 28 February. Days 1 to 3 are left out, and no
    // workout is assigned for them.
    await page.getByLabel('Start Day').selectOption('Day 4');
    await tap(page, 'Assign Program');
    await expect(notice(page)).toContainText('Program has been assigned');
    await dialogsOpen(page, 1);
    await tap(page, 'Back');
    await goBack(page);
  });

  await test.step('Tuesday: the client finds it on her dashboard, and records the first workout', async () => {
    await switchUserOn('2026-03-03', email);
    // Eleven is also the length of the list of dates checked at the end.
    await button(page, 'Workout Plans 11 Upcoming').click();
    await open('03 Mar', 'Gentle core');
    await tap(page, 'Start workout');
    // Two of the set's three values are typed. The third, 60, is not touched here and is still
    // expected in the record.
    await box('Set 1 Kg').fill('2.5');
    await box('Set 1 Reps').fill('15');
    await page.getByPlaceholder('Enter notes').fill('Lower back stayed down');
    await page.getByPlaceholder('Overall workout summary notes').fill('No time for the superset');
    // Each answer moves on to the next of three steps. The second step is a superset of two
    // exercises, so one tap on Missed records two of them, and four completions are stored in the
    // end.
    await tap(page, 'Completed');
    await expect(page.getByText('Exercise 2 of 3')).toBeVisible();
    await tap(page, 'Missed');
    await expect(page.getByText('Exercise 3 of 3')).toBeVisible();
    await tap(page, 'Completed');
    await expect(tick('03 Mar', 'Gentle core')).toBeChecked();
    await goBack(page);
  });

  await test.step('Thursday: the trainer reads what was done, missed and left out', async () => {
    await switchUserOn('2026-03-05', OWNER);
    await openClient(page, 'Gina Holt');
    await button(page, 'Training').click();
    // On 5 March the list opens with what is still to come, such as 7 March; earlier days are
    // under Past.
    await expect(tick('07 Mar', 'Leg day')).not.toBeChecked();
    await showList(page, 'Past');
    await expect(tick('04 Mar', 'Kettlebell circuit')).not.toBeChecked();
    await expect(tick('03 Mar', 'Gentle core')).toBeChecked();

    await open('03 Mar', 'Gentle core');
    await expect(dialog(page)).toContainText('No time for the superset');
    await expect(dialog(page)).toContainText('Lower back stayed down');
    await expect(dialog(page).getByRole('img', { name: 'Missed' })).toHaveCount(2);
    await tap(page, 'Workout Graph');
    await expect(page.getByRole('img', { name: 'Mar 03: 2.5' })).toBeVisible();
    await tap(page, '03 March, 2026 Gentle core');
    await expect(dialog(page).getByRole('row', { name: '1 2.5 15 60' })).toBeVisible();
    // Three dialogs lie on one another. Waiting for the count to fall to 2, 1 and 0 makes sure
    // that each tap on Back closes its own.
    for (const left of [2, 1, 0]) {
      await tap(page, 'Back');
      await dialogsOpen(page, left);
    }

    await openTab(page, 'Assigned Programs');
    // Four weeks counted from 28 February end on 27 March, and 5 to 27 March, both included, are
    // 23 days.
    await expect(row(page, 'Four weeks to stronger').getByRole('img', { name: '23 days left' })).toBeVisible();
  });

  const assigned = db.training_assignments.where({ client_id, kind: 'workout' });
  // slice(8) cuts the day out of a date, so "2026-03-03" gives 3. The workouts fall on days 4, 5
  // and 8 of the program and repeat weekly, up to day 26 on 25 March.
  expect(assigned.map(({ assigned_date }) => Number(assigned_date.slice(8)))).toEqual([
    3, 4, 7, 10, 11, 14, 17, 18, 21, 24, 25,
  ]);
  // Records are gathered from all the assignments, so the single match also proves that no other
  // workout was recorded.
  const records = assigned.flatMap(({ id }) => db.workout_records.where({ assignment_id: id }));
  const assignment_id = assigned[0]!.id;
  expect(records).toMatchObject([{ assignment_id, date: '2026-03-03', summary: 'No time for the superset' }]);
  // String() makes the check independent of whether a value is stored as a number or as text.
  expect(records[0]!.sets[0]!.values_of_set.data.map(({ value }) => String(value))).toEqual(['2.5', '15', '60']);
  expect(db.exercise_completions.where({ assignment_id }).map(({ status }) => status)).toEqual([
    'completed',
    'missed',
    'missed',
    'completed',
  ]);
});
