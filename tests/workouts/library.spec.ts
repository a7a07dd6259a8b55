import type { Page } from '@playwright/test';
import { ExerciseCategory } from '#core/models/training/exercise';
import { QzWorkout, Workout } from '#core/models/training/workout';
import { laterOn } from '../support/later';
import { button, dialog, expectDialogs, notice, openedPdf, tapBack } from '../support/parts';
import { expect, test } from '../support/test';

const tap = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).last().click();
const tab = (page: Page, name: string) => page.locator('ion-segment-button', { hasText: name }).click();

async function openPlan(page: Page, name: string): Promise<void> {
  await page.goto('/workout-planner?tab=plans');
  await page.getByText('Strength').click();
  await page.getByText(name).click();
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('staff without the right to the clients open no planner by its address', async ({ app, page }) => {
  await app.signIn('ines@northside.example');
  for (const path of ['/workout-planner', '/nutrition-planner']) {
    await app.open(path);
    await expect(page).toHaveURL(/dashboard/);
  }
});

test('a tap beside the sign of a legacy plan opens the plan', async ({ page }) => {
  await page.goto('/workout-planner?tab=plans');
  await page.getByText('Strength').click();
  const sign = page.locator('app-list-row', { hasText: 'Push day' }).locator('.legacy ion-icon');
  await sign.click();
  await expect(page.getByRole('tooltip')).toContainText('We recommend replacing');
  const { x, y, width, height } = (await sign.boundingBox())!;
  await page.mouse.click(x + width / 2 + 16, y + height / 2);
  await expect(dialog(page).getByText('Push day').first()).toBeVisible();
});

test('a plan with a superset and a circuit is built in "Other", and has no category', async ({ page, demo }) => {
  await page.goto('/workout-planner?tab=plans');
  await page.getByText('Other', { exact: true }).click();
  await expect(page.getByText('Travel workout')).toBeVisible();
  await button(page, 'Add workout').click();
  await page.getByLabel('Workout title').fill('Friday');
  await tap(page, 'Add Workout');
  await expect(notice(page)).toHaveText('Please enter names for all exercises');

  await tap(page, 'Browse exercises');
  await tab(page, 'Patterns');
  await dialog(page).getByLabel('Category').selectOption('Squat');
  await dialog(page).getByText('Goblet squat').click();
  await expectDialogs(page, 1);
  await tap(page, '+ Record set (optional)');
  await page.getByLabel('Set 1 Kg').fill('12,5');
  await page.getByLabel('Column 2').selectOption('RPE (0-10)');
  await page.getByLabel('Set 1 RPE').fill('12');
  await page.getByLabel('Column 3').selectOption('Time (m:s)');
  await page.getByPlaceholder('min').fill('1');
  await page.getByPlaceholder('sec').fill('75');
  await tap(page, '+ Superset');
  await page.getByRole('region', { name: 'Entry 1.b)' }).getByPlaceholder('Exercise name').fill('Wall sit');
  await tap(page, 'Move up');
  await tap(page, '+ Add Circuit');
  await page.getByPlaceholder('Circuit Name').fill('Finisher');
  await tap(page, 'Add Workout');
  await expect(notice(page)).toHaveText('Workout created');
  await expect(page.locator('app-list-row', { hasText: 'Friday' })).toBeVisible();

  const exercise_id = demo.db.exercises.find({ name: 'Goblet squat', is_qz_exercise: 1 })!.id;
  expect(demo.db.workouts.find({ name: 'Friday' })).toMatchObject({
    service_category_id: '',
    qz_exercises: [
      { name: 'Wall sit', mode: 'superset', batch_id: 1 },
      { exercise_id, batch_id: 1, exercise_sets: [[{ value: '12.5' }, { value: '10' }, { value: '135' }]] },
      { name: 'Finisher', mode: 'circuit', batch_id: 2 },
    ],
  });
});

test('a change for new assignments only leaves clients their plan', async ({ page, demo }) => {
  const plan = demo.db.workouts.find({ name: 'Heavy singles' })!;
  const held = demo.db.training_assignments.find({ plan_id: plan.id })!;
  await openPlan(page, plan.name);
  await dialog(page).getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Workout title').fill('Heavy doubles');
  await tap(page, 'Save');
  await button(page, 'Save for new assignments only').click();
  await expect(notice(page)).toHaveText('Workout saved');
  expect([plan.name, demo.db.workouts.get(held.plan_id)!.name]).toEqual(['Heavy doubles', 'Heavy singles']);

  await page.locator('app-list-row', { hasText: 'Heavy doubles' }).getByText('Clients:').click();
  await dialog(page).getByText(demo.sample.eli.last).click();
  await expect(page).toHaveURL(/clients-training/);
});

test('a custom exercise gets a video, and is found and deleted', async ({ page, demo }) => {
  await page.goto('/workout-planner');
  await expect(page.getByText('Stairwell climb')).toBeVisible();
  await button(page, 'Add exercise').click();
  await page.getByLabel('Exercise Name').fill('Bear crawl');
  await page.getByLabel('YouTube, Vimeo').fill('youtu.be/bear');
  await expect(page.locator('iframe')).toHaveAttribute('src', /\/video\/bear$/);
  await page.getByLabel('Instructions').fill('Knees low');
  await dialog(page).getByText('Primary muscles').click();
  await dialog(page).getByText('Shoulders').click();
  await tap(page, 'Back');
  await expectDialogs(page, 1);
  await tap(page, 'Add exercise');
  await expect(notice(page)).toHaveText('Exercise created');
  expect(demo.db.exercises.find({ name: 'Bear crawl' })?.fields).toMatchObject({ qz_primary_muscles: ['Shoulders'] });

  await page.getByRole('searchbox').fill('bear');
  await expect(page.locator('app-list-row')).toHaveCount(1);
  await page.getByText('Bear crawl').click();
  await tap(page, 'Edit');
  await button(page, 'Delete').click();
  await button(page, 'OK').click();
  await expectDialogs(page, 0);
  expect(demo.db.exercises.find({ name: 'Bear crawl' })).toBeUndefined();
});

test('saving a legacy exercise keeps the video link that was just set', async ({ page, demo }) => {
  await page.goto('/workout-planner');
  await page.getByText('Stairwell climb').click();
  await expect(dialog(page).getByText('Calves')).toBeVisible();
  await tap(page, 'Edit');
  await page.getByText('or set your own custom video link').click();
  await page.getByPlaceholder('Set your own').fill('stairs');
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Please enter a valid URL');
  await page.getByPlaceholder('Set your own').fill('youtu.be/stairs');
  await button(page, 'Save').click();
  await expect(button(page, 'Edit link')).toBeVisible();
  await page.getByText('BODY PART').click();
  await dialog(page).getByText('Glutes').click();
  await button(page, 'Update Custom Exercises').click();
  await expect(notice(page)).toHaveText('Custom exercise has been updated');
  expect(demo.db.exercises.find({ name: 'Stairwell climb' })).toMatchObject({
    video_link: 'youtu.be/stairs',
    category_id: demo.db.exercise_categories.find({ name: 'Glutes' })!.id,
  });
});

test('a legacy plan gets an exercise, and another one more sets', async ({ page, demo }) => {
  const { legacyPlan } = demo.sample;
  await openPlan(page, legacyPlan.name);
  await expect(page.getByText('Supersets: Overhead press')).toBeVisible();
  await tap(page, 'Edit');
  await button(page, 'Add exercises').click();
  demo.on(ExerciseCategory.CODE, { refuse: 'Not now', times: 1 });
  await page.getByRole('tab', { name: 'Browse by body part' }).click();
  await tap(page, 'Try again');
  await dialog(page).getByText('Cable fly').click();
  await button(page, 'Select').click();
  await expect(page.getByText('1 exercises selected')).toBeVisible();
  await button(page, 'Done').click();
  await expectDialogs(page, 2);

  await dialog(page).getByText('Bench press').click();
  await expectDialogs(page, 3);
  await tap(page, 'Edit');
  await page.getByRole('combobox', { name: 'Sets', exact: true }).selectOption('4');
  const lastSet = page.getByRole('group', { name: 'Set 4' });
  await lastSet.getByRole('button', { name: 'Rest Period' }).click();
  await button(page, 'OK').click();
  await expectDialogs(page, 3);
  await lastSet.getByRole('textbox', { name: 'Weight' }).fill('47.5');
  await tap(page, 'Save');
  await expect(notice(page)).toHaveText('Workout saved');
  await expectDialogs(page, 0);
  const [bench] = legacyPlan.legacy_exercises;
  expect(bench).toMatchObject({ exercises_count: 4, sets: { names: ['Reps', 'Weight', 'Time'] } });
  expect(bench?.sets.values[3]).toEqual(['8', '47.5 kg', '0m 0s']);
  expect(legacyPlan.legacy_exercises.at(-1)).toMatchObject({ name: 'Cable fly', exercises_count: 1 });
});

test('removing an exercise of a legacy plan brings back none that a colleague has removed, also after a refusal', async ({
  page,
  demo,
}) => {
  const { legacyPlan } = demo.sample;
  const [bench, press] = legacyPlan.legacy_exercises;
  const remove = async () => {
    await dialog(page).getByText('Bench press').click();
    await tap(page, 'Remove');
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).click();
  };
  await openPlan(page, legacyPlan.name);
  await tap(page, 'Edit');
  await expectDialogs(page, 2);
  Object.assign(legacyPlan, { legacy_exercises: [bench, press] });
  demo.on('set update_workout', { refuse: 'Not now', times: 1 });
  await remove();
  await expect(notice(page)).toContainText('Not now');
  await remove();
  await expect(notice(page)).toContainText('Workout saved');
  expect(legacyPlan.legacy_exercises.map(({ name }) => name)).toEqual([press!.name]);
});

test('a legacy plan can be reassigned only once its clients have loaded', async ({ page, demo }) => {
  const { eli, dana, kim } = demo.sample;
  const plan_id = demo.db.workouts.find({ name: 'Barbell basics' })!.id;
  const holds = ({ id }: { id: string }) =>
    !!demo.db.training_assignments.find({ plan_id, client_id: id, is_active: 1 });
  const mails = () => demo.db.mail_log.where({ to: dana.email, subject: 'Your workout plan: Barbell basics' });
  await openPlan(page, 'Barbell basics');
  // Without its text, the plan would be mailed without a word.
  demo.on(`get ${Workout.WORKOUT_CLIENTS_ASSIGNED_EMAIL_REQUEST}`, { refuse: 'No text', times: 1 });
  demo.on(Workout.WORKOUT_CLIENTS_ASSIGNED_REQUEST, { refuse: 'Not now', times: 1 });
  await tap(page, 'Assign to client');
  await expect(page.getByText('Not now')).toBeVisible();
  await expect(button(page, 'Save')).toBeDisabled();
  await button(page, 'Try again').click();

  await page.getByText('clients selected').click();
  await expectDialogs(page, 3);
  for (const { first, last } of [eli, dana]) {
    await dialog(page).getByRole('searchbox').fill(`${first} ${last}`);
    await dialog(page).getByText(`${first} ${last}`).click();
  }
  await tap(page, 'Apply');
  await expectDialogs(page, 2);
  // A colleague gives the plan to one more client.
  const { id: _, ...given } = demo.db.training_assignments.find({ plan_id, client_id: eli.id })!;
  demo.db.training_assignments.add({ ...given, client_id: kim.id });
  await page.getByLabel('Tuesday').check();
  await page.getByText('Email workout plan to client').click();
  await tap(page, 'Save');
  await expect(page.locator('ion-alert')).toContainText(`unassigned this workout: ${eli.first} ${eli.last}`);
  demo.on(Workout.ASSIGN_WORKOUT_REQUEST, { refuse: 'Not yet', times: 1 });
  await button(page, 'Proceed').click();
  await expect(notice(page)).toContainText('Not yet');
  expect(mails()).toEqual([]);

  demo.on(Workout.MANAGE_WORKOUT_REQUEST, { fail: 503, times: 1 });
  await tap(page, 'Save');
  await button(page, 'Proceed').click();
  await expect(notice(page)).toContainText('may have gone through');
  // The assignment has gone through, and only the mail is in doubt.
  await tap(page, 'Save');
  await button(page, 'Send again').click();
  await expect(notice(page)).toHaveText('Workout successfully assigned to client(s)');
  expect([eli, dana, kim].map(holds)).toEqual([false, true, true]);
  expect(mails()[0]).toMatchObject({ body: expect.stringContaining('Your new workout plan is attached') });
});

test('a plan is downloaded and removed, and a category added', async ({ page, demo }) => {
  const { legacyPlan } = demo.sample;
  await openPlan(page, legacyPlan.name);
  await tap(page, 'More');
  expect(await openedPdf(page, () => button(page, 'Download').click())).toMatch(/^%PDF/);
  await expectDialogs(page, 1);
  await tap(page, 'More');
  await button(page, 'Remove').click();
  await button(page, 'Remove workout plan').click();
  await expect(page.getByText(legacyPlan.name)).toHaveCount(0);
  expect(legacyPlan.is_template).toBe(0);

  await tapBack(page);
  await button(page, 'Manage categories').click();
  await button(page, 'New workout category').click();
  await page.getByLabel('Workout category name').fill('Rehab');
  await tap(page, 'Add');
  await expectDialogs(page, 0);
  await expect(page.locator('app-workout-plans-categories app-list-row')).toHaveText([
    /Beginners/,
    /Strength/,
    /Rehab/,
    /Other/,
  ]);
});

test('every editor asks before its changes are dropped, and only then', async ({ page, demo }) => {
  const leave = async (answer: string, remaining: number) => {
    await tap(page, 'Back');
    await expect(page.locator('ion-alert')).toContainText('Unsaved changes');
    await button(page, answer).click();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await expectDialogs(page, remaining);
  };
  await openPlan(page, 'Heavy singles');
  await tap(page, 'Edit');
  await expect(page.getByLabel('Workout title')).toBeVisible();
  await expectDialogs(page, 1);
  await tap(page, 'Back');
  await expectDialogs(page, 0);

  await button(page, 'Add workout').click();
  await page.getByPlaceholder('Exercise name').fill('Wall sit');
  await page.goBack();
  await button(page, 'No').click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page.getByPlaceholder('Exercise name')).toHaveValue('Wall sit');
  await leave('Yes', 0);

  await page.getByText(demo.sample.legacyPlan.name).click();
  await tap(page, 'Edit');
  await expectDialogs(page, 2);
  await tap(page, 'Back');
  await expectDialogs(page, 0);
  await page.getByText(demo.sample.legacyPlan.name).click();
  await tap(page, 'Edit');
  await page.getByLabel('Workout name').fill('Renamed');
  await leave('No', 2);
  await dialog(page).getByText('Bench press').click();
  await expectDialogs(page, 3);
  await tap(page, 'Edit');
  await page.getByRole('combobox', { name: 'Sets', exact: true }).selectOption('5');
  await expectDialogs(page, 3);
  await leave('Yes', 2);
  await leave('Yes', 0);

  await page.goto('/workout-planner');
  await button(page, 'Add exercise').click();
  await page.getByLabel('Exercise Name').fill('Bear crawl');
  await leave('Yes', 0);
  await page.getByText('Stairwell climb').click();
  await tap(page, 'Edit');
  await page.getByLabel('Equipment').fill('Stairs and a vest');
  await expectDialogs(page, 1);
  await leave('Yes', 0);
});

test('what a colleague changes while a plan or an exercise is edited stays', async ({ page, demo }) => {
  const { db, sample } = demo;
  const plan = db.workouts.find({ name: 'Heavy singles' })!;
  await openPlan(page, plan.name);
  await tap(page, 'Edit');
  await expect(page.getByPlaceholder('Exercise name').first()).toHaveValue(plan.qz_exercises[0]!.name);
  const qz_exercises = plan.qz_exercises.slice(1);
  Object.assign(plan, { name: 'Heavy doubles', qz_exercises });
  await page.getByLabel('Finishing notes').fill('Stretch');
  await tap(page, 'Save');
  await button(page, 'Save for new assignments only').click();
  await expect(notice(page)).toHaveText('Workout saved');
  expect(plan).toMatchObject({ name: 'Heavy doubles', qz_end_notes: 'Stretch' });
  expect(plan.qz_exercises).toHaveLength(qz_exercises.length);

  const { legacyPlan } = sample;
  await openPlan(page, legacyPlan.name);
  await tap(page, 'Edit');
  await expectDialogs(page, 2);
  const legacy_exercises = legacyPlan.legacy_exercises.slice(1);
  Object.assign(legacyPlan, { legacy_exercises });
  await page.getByLabel('Workout name').fill('Renamed');
  await tap(page, 'Save');
  await expect(page.locator('app-list-row', { hasText: 'Renamed' })).toBeVisible();
  expect(legacyPlan.legacy_exercises).toHaveLength(legacy_exercises.length);

  Object.assign(db.exercises.find({ is_qz_exercise: 1 })!, { name: 'Bear crawl', is_custom_exercise: 1 });
  await page.goto('/workout-planner');
  for (const [name, field] of [
    ['Stairwell climb', 'Equipment'],
    ['Bear crawl', 'Instructions'],
  ] as const) {
    const exercise = db.exercises.find({ name })!;
    await page.getByText(name).click();
    await tap(page, 'Edit');
    await expect(page.getByLabel(field)).toBeVisible();
    Object.assign(exercise, { name: `${name} 2` });
    await page.getByLabel(field).fill('Another');
    await dialog(page)
      .getByRole('button', { name: /^(Save|Update)/ })
      .click();
    await expect(page.locator('app-list-row', { hasText: `${name} 2` })).toBeVisible();
  }
});

test('a new plan outlasts a refusal, and is not sent again unasked after a lost answer', async ({ page, demo }) => {
  const { UPDATE_QZ_WORKOUT_REQUEST } = QzWorkout;
  await page.goto('/workout-planner/workouts-by-categories/others');
  await button(page, 'Add workout').click();
  await page.getByLabel('Workout title').fill('Friday');
  await page.getByPlaceholder('Exercise name').fill('Wall sit');
  demo.on(UPDATE_QZ_WORKOUT_REQUEST, { refuse: 'Not now', times: 1 });
  await tap(page, 'Add Workout');
  await expect(notice(page)).toHaveText('Not now');
  demo.on(UPDATE_QZ_WORKOUT_REQUEST, { fail: 500, times: 1 });
  await tap(page, 'Add Workout');
  await expect(notice(page)).toContainText('may have gone through');
  await tap(page, 'Add Workout');
  await button(page, 'Send again').click();
  await expect(notice(page)).toHaveText('Workout created');
  expect(demo.db.workouts.where({ name: 'Friday' })).toHaveLength(1);
});

test('a plan that is listed without its exercises keeps them when it is edited', async ({ page, demo }) => {
  const plan = demo.db.workouts.find({ name: 'Heavy singles' })!;
  const { qz_exercises } = plan;
  plan.qz_exercises = [];
  demo.on(Workout.WORKOUT_EXERCISES, { refuse: 'Not now', times: 1 });
  await openPlan(page, plan.name);
  await expect(page.getByText('Not now')).toBeVisible();
  plan.qz_exercises = qz_exercises;
  await tap(page, 'Edit');
  await expect(page.getByPlaceholder('Exercise name').first()).toHaveValue(qz_exercises[0]!.name);
});

test("a client's view of a legacy exercise offers its video unless the business hides it", async ({
  app,
  page,
  demo,
}) => {
  await app.signIn('dana@northside.example');
  await app.open('/client-workout-planner');
  await button(page, demo.sample.legacyPlan.name).first().click();
  await tap(page, 'View Bench press');
  await expect(button(page, 'WATCH EXERCISE VIDEO')).toBeVisible();
  await tap(page, 'Back');
  await expectDialogs(page, 1);

  demo.sample.northside.settings.hide_watch_exercise_video = 1;
  const setting = page.waitForResponse((reply) => !!reply.request().postData()?.includes('hide_watch_exercise_video'));
  await tap(page, 'View Bench press');
  await setting;
  await dialog(page).getByText('Main Muscle Worked').click();
  await expect(button(page, 'WATCH EXERCISE VIDEO')).toHaveCount(0);
});

test('an exercise that is chosen for a plan is there, though a colleague has renamed the one before', async ({
  page,
  demo,
}) => {
  const plan = demo.db.workouts.find({ name: 'Heavy singles' })!;
  const names = page.getByPlaceholder('Exercise name');
  await openPlan(page, plan.name);
  await tap(page, 'Edit');
  await expect(names.last()).toHaveValue('Deadlift');
  await tap(page, 'Browse exercises');
  plan.qz_exercises = plan.qz_exercises.map((one) => (one.name === 'Deadlift' ? { ...one, name: 'Rack pull' } : one));
  await laterOn(page, demo, demo.clock.time({ minutes: 20 }));
  await expect(names.last()).toHaveValue('Rack pull');
  await dialog(page).getByText('Goblet squat').click();
  await expect(names.last()).toHaveValue('Goblet squat');
  await expect(names).toHaveCount(4);
});
