/*
 * Drives the client's workout planner in a browser and checks both what the page shows and what
 * the demo's tables hold afterwards. The shared hook signs a client in and opens the planner, then
 * a test picks a workout from a day's card, records it and saves. Tests script failing answers
 * with `demo.on`, and change demo rows directly to stand for a trainer or another device acting
 * meanwhile. Unfinished recordings live in the browser's local storage, so reloads, sign-outs and
 * failed saves are followed by a look at what came back. Saving sends the record first and the
 * marks after it, and several tests stop between those two steps.
 */
import type { Page } from '@playwright/test';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { PASSWORD } from '../../demo/sample/sign-ins';
import type { Demo } from '../../demo/start';
import { holdRequest } from '../support/hold-request';
import { button, dialog, notice, tap } from '../support/parts';
import { expect, test } from '../support/test';

// The dates expected below hang on this day: "Today" is 2 March, shown as 02/03/2026 in the
// workout dialog and as "02, Mar 2026" under the graph.
test.use({ now: '2026-03-02 09:00' });

/**
 * The `+` takes the card directly after the heading. `has-text` matches part of the heading, so
 * "04 Mar" is enough to find a longer title.
 */
const day = (page: Page, text: string) => page.locator(`h2:has-text("${text}") + .card`);
const openToday = (page: Page, name: string) => day(page, 'Today').getByRole('button', { name, exact: true }).click();
/**
 * Exercises done together repeat the same label in one step, and Playwright refuses to act on
 * several matches. `first()` settles on the topmost exercise.
 */
const box = (page: Page, label: string) => dialog(page).getByLabel(label, { exact: true }).first();
const recorder = (page: Page) => page.locator('app-qz-client-workout-step-record');
/**
 * Gives one status per completion row in stored order, so expected lists can be compared by
 * position. An empty list means that no mark was stored.
 */
const statuses = ({ db, sample }: Demo) =>
  db.exercise_completions.where({ assignment_id: sample.qzToday.id }).map(({ status }) => status);
/**
 * Returns the raw JSON text: "[]" once the drafts have been emptied, null if the key was never
 * written.
 */
const drafts = (page: Page) => page.evaluate(() => localStorage.getItem('korvane_workout_records'));

/**
 * `next` is the number of the exercise shown after the mark. Waiting for it keeps a following tap
 * from landing on the exercise just marked. The last exercise has no next one and its mark sends
 * the workout, so tests tap that one directly.
 */
async function mark(page: Page, status: 'Missed' | 'Completed', next: number): Promise<void> {
  await tap(page, status);
  await expect(page.getByText(`Exercise ${next} of 3`)).toBeVisible();
}

test.beforeEach(async ({ app }) => {
  await app.signIn('dana@northside.example');
  await app.open('/client-workout-planner');
});

test('a recording outlives a restart and failed requests, and is saved once', async ({ page, demo }) => {
  const assignment_id = demo.sample.qzToday.id;
  const records = () => demo.db.workout_records.where({ assignment_id });
  await openToday(page, 'Pull day');
  await tap(page, 'Start workout');
  // Typed with a decimal comma; the form shows 52.5 after the restart, and the stored record holds
  // "52.5" too.
  await box(page, 'Set 1 Kg').fill('52,5');
  // The leading "<" checks that a note is shown as typed instead of being taken for markup.
  await page.getByPlaceholder('Enter notes').fill('<5 kg to go');
  await mark(page, 'Missed', 2);
  await box(page, 'Set 2 Reps').fill('9');

  // A reload drops what the page holds in memory, so the values found afterwards must come from
  // storage.
  await page.reload();
  await openToday(page, 'Pull day');
  await expect(dialog(page).getByText('<5 kg to go')).toBeVisible();
  await tap(page, 'Start workout');
  await expect(box(page, 'Set 1 Kg')).toHaveValue('52.5');
  // Exercise 1 is passed without a new mark. The "missed" at the head of the final statuses
  // therefore comes from before the reload.
  await tap(page, 'Next exercise');
  await expect(box(page, 'Set 2 Reps')).toHaveValue('9');
  await mark(page, 'Completed', 3);

  // A 503 leaves open whether the record was stored, which is why the notice is worded as a
  // possibility and the next attempt has to be confirmed with "Send again".
  demo.on('set_record_workout', { fail: 503, times: 1 });
  await tap(page, 'Completed');
  await expect(notice(page)).toContainText('may have gone through');

  demo.on('set_record_workout', { refuse: 'Not now', times: 1 });
  await tap(page, 'Completed');
  await button(page, 'Send again').click();
  await expect(notice(page)).toContainText('Not now');
  // A refused record must stop the save before the marks are sent, or the workout would count as
  // done without a result.
  expect(demo.db.exercise_completions.where({ assignment_id })).toEqual([]);

  // Now the record is stored but the marks are refused. The draft has to stay, as the save is only
  // half finished.
  demo.on(Workout.COMPLETE_EX_DATA, { refuse: 'No marks', times: 1 });
  await tap(page, 'Completed');
  await expect(notice(page)).toContainText('No marks');
  expect(await drafts(page)).toContain('52.5');

  // Without `times` the refusal stays in force. The save can succeed only if it skips the record,
  // already stored, and sends just the marks.
  demo.on('set_record_workout', { refuse: 'Sent twice' });
  await tap(page, 'Completed');
  await expect(day(page, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' })).toBeChecked();
  expect(records()).toHaveLength(1);
  expect(records()[0]!.sets[0]!.values_of_set.data[0]).toEqual({ name: 'kg', value: '52.5' });
  // Three steps give four statuses because the second step holds two exercises that share one
  // mark: missed, then completed twice, then completed.
  expect(statuses(demo)).toEqual(['missed', 'completed', 'completed', 'completed']);
  expect(await drafts(page)).toBe('[]');
});

test('an unfinished recording survives a lost connection and a sign-out', async ({ app, context, page, demo }) => {
  const record = () => demo.db.workout_records.find({ assignment_id: demo.sample.qzToday.id });
  await openToday(page, 'Pull day');
  await tap(page, 'Start workout');
  await box(page, 'Set 1 Kg').fill('57.5');

  // On a phone the app's own files need no network.
  await context.route(/\.(svg|js)$/, async (route) => route.fulfill({ response: await route.fetch() }));
  // Going offline before leaving the recorder means that reopening it has to work from what the
  // device already holds.
  await context.setOffline(true);
  await tap(page, 'Back');
  // Waits until the old recorder is gone, so that 57.5 is read from a newly opened one and not
  // from the form still closing.
  await expect(recorder(page)).toHaveCount(0);
  await tap(page, 'Start workout');
  await expect(box(page, 'Set 1 Kg')).toHaveValue('57.5');
  await page.getByPlaceholder('Overall workout summary notes').fill('No signal');
  await mark(page, 'Completed', 2);
  await mark(page, 'Missed', 3);
  await tap(page, 'Completed');
  await expect(notice(page)).toContainText('may have gone through');
  await context.setOffline(false);
  // "wait" lets running route handlers finish before they are removed, so none is cut off halfway
  // through its fetch.
  await context.unrouteAll({ behavior: 'wait' });

  await app.open('/setting-menu');
  await button(page, 'Sign Out').click();
  await button(page, 'OK').click();
  await page.getByRole('textbox', { name: 'Email', exact: true }).fill('dana@northside.example');
  await page.getByRole('textbox', { name: 'Password', exact: true }).fill(PASSWORD);
  await button(page, 'Sign in').click();
  await page.getByRole('button', { name: /Workout Plans/ }).click();
  await openToday(page, 'Pull day');
  await tap(page, 'Start workout');
  await tap(page, 'Completed date');
  await page.getByRole('textbox', { name: 'Completed date' }).fill('2026-03-01');
  await tap(page, 'Save');
  // The first two exercises are only stepped over, so their marks must be the ones set while
  // offline. The expected statuses are completed, missed twice for the shared second step, and
  // completed.
  await tap(page, 'Next exercise');
  await tap(page, 'Next exercise');
  await tap(page, 'Completed');
  // The question appears although the app was left and signed in to again: the draft also
  // remembers that an earlier attempt had an unknown outcome.
  await button(page, 'Send again').click();
  await expect(notice(page)).toContainText('Workout results saved');
  expect(record()).toMatchObject({ date: '2026-03-01', summary: 'No signal' });
  expect(record()!.sets[0]!.values_of_set.data[0]!.value).toBe('57.5');
  expect(statuses(demo)).toEqual(['completed', 'missed', 'missed', 'completed']);
});

test('a workout that is open in two tabs is saved once', async ({ context, page, demo }) => {
  const other = await context.newPage();
  // Set before the page loads, so that both tabs agree on the day and find the workout under
  // "Today".
  await other.clock.setFixedTime(new Date('2026-03-02 09:00'));
  await other.goto(page.url());
  for (const tabPage of [page, other]) {
    await openToday(tabPage, 'Pull day');
    await tap(tabPage, 'Start workout');
    // Both tabs hold an unfinished recording of the same assignment before either one saves.
    await box(tabPage, 'Set 1 Kg').fill('52.5');
  }
  await mark(page, 'Completed', 2);
  await mark(page, 'Completed', 3);
  await tap(page, 'Completed');
  await expect(notice(page)).toContainText('Workout results saved');
  // The second tab is neither reloaded nor touched after the save, yet its checkbox has to become
  // ticked as well.
  for (const tabPage of [page, other])
    await expect(day(tabPage, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' })).toBeChecked();
  expect(demo.db.workout_records.where({ assignment_id: demo.sample.qzToday.id })).toHaveLength(1);
});

test('a draft follows a shifted workout, but keeps a date that was chosen', async ({ page, demo }) => {
  await openToday(page, 'Pull day');
  await tap(page, 'Start workout');
  await box(page, 'Set 1 Kg').fill('55');
  // Moves the assignment two days on while the draft exists. `resume` then looks under "04 Mar",
  // since the workout no longer lies under "Today".
  demo.sample.qzToday.assigned_date = '2026-03-04';
  const resume = async () => {
    await page.reload();
    await day(page, '04 Mar').getByRole('button', { name: 'Pull day', exact: true }).click();
    await tap(page, 'Start workout');
  };
  await resume();
  // No date was picked, so the draft takes the assignment's new one. Once 1 March is chosen, the
  // same reload must leave it alone.
  await expect(recorder(page)).toContainText('04 Mar, 2026');
  await tap(page, 'Completed date');
  await page.getByRole('textbox', { name: 'Completed date' }).fill('2026-03-01');
  await tap(page, 'Save');
  await expect(recorder(page)).toContainText('01 Mar, 2026');
  await resume();
  await expect(recorder(page)).toContainText('01 Mar, 2026');
});

test('a change after the marks failed edits the record, also where the answer did not name it', async ({
  page,
  demo,
}) => {
  // The request still reaches the demo and the record is stored, but the page gets an answer
  // without the record's id and must learn it in another way.
  await page.route('**/data/set/set_record_workout/', async (route) => {
    const json = { result: { set_record_workout: { success: true } }, message: 'set_record_workout' };
    await route.fulfill({ response: await route.fetch(), json });
  });
  await openToday(page, 'Pull day');
  await tap(page, 'Start workout');
  await mark(page, 'Completed', 2);
  await mark(page, 'Completed', 3);
  demo.on(Workout.COMPLETE_EX_DATA, { refuse: 'No marks', times: 1 });
  await tap(page, 'Completed');
  await expect(notice(page)).toContainText('No marks');
  const { id } = demo.db.workout_records.find({ assignment_id: demo.sample.qzToday.id })!;

  await page.getByPlaceholder('Overall workout summary notes').fill('Hard');
  // Starts listening before the tap and is awaited later; a request sent before the listener
  // exists would be missed.
  const sent = page.waitForRequest('**/data/set/set_record_workout/');
  await tap(page, 'Completed');
  // The changed summary makes the record go out again. `edit_record_id` is what turns this into an
  // edit of the stored record instead of a second one.
  expect(JSON.parse((await sent).postData()!)).toMatchObject({
    set_record_workout: { edit_record_id: id, record_notes: 'Hard' },
  });
  await expect(notice(page)).toContainText('Workout results saved');
});

test('only what was entered stays as it was when the trainer changes the plan', async ({ page, demo }) => {
  const plan = demo.db.workouts.get(demo.sample.qzToday.plan_id)!;
  // Overwrites each planned figure in the plan, reps included, so a box that still shows an older
  // number must have got it from the draft.
  const target = (value: string) => {
    plan.qz_exercises = plan.qz_exercises.map((exercise) => ({
      ...exercise,
      exercise_sets: exercise.exercise_sets.map((set) => set.map((cell) => ({ ...cell, value }))),
    }));
  };
  const start = async () => {
    await page.reload();
    await openToday(page, 'Pull day');
    await tap(page, 'Start workout');
    await expect(recorder(page)).toBeVisible();
  };
  // Left without `first()` because the second step shows two such boxes and both are checked. The
  // locator is looked up anew at each use, so it keeps working after reloads.
  const kilos = dialog(page).getByLabel('Set 1 Kg', { exact: true });
  // Opening the recorder without entering anything must not freeze the plan's figures, so after
  // the change to 31 the box shows 31.
  await start();
  target('31');
  await start();
  await expect(box(page, 'Set 1 Kg')).toHaveValue('31');

  const inSuperset = async (...values: string[]) => {
    await start();
    await tap(page, 'Next exercise');
    for (const [index, value] of values.entries()) await expect(kilos.nth(index)).toHaveValue(value);
  };
  // Marking counts as entering: exercise 1 keeps 31 from here on, even after the plan moves to 32.
  await mark(page, 'Completed', 2);
  await kilos.first().fill('77');
  target('32');
  // Within one step, the exercise with a typed 77 keeps it, while its untouched neighbour follows
  // the plan to 32.
  await inSuperset('77', '32');
  await tap(page, 'Back');
  await expect(kilos).toHaveCount(1);
  await expect(kilos).toHaveValue('31');

  const [first] = plan.qz_exercises;
  // Each old exercise moves one step back to make room for the warm-up. Draft values must follow
  // their exercise and not its position: 31 is now expected in step two and 77 in step three.
  const later = plan.qz_exercises.map((exercise) => ({ ...exercise, batch_id: exercise.batch_id + 1 }));
  const qz_exercises = [{ ...first!, id: 'new', exercise_id: null, name: 'Warm-up' }, ...later];
  // As a trainer's change does, it gives the assignment a plan of its own.
  demo.sample.qzToday.plan_id = demo.db.workouts.add({ ...plan, id: undefined, qz_exercises }).id;
  await start();
  await tap(page, 'Next exercise');
  await expect(kilos).toHaveValue('31');
  await tap(page, 'Next exercise');
  await expect(kilos.first()).toHaveValue('77');
});

test('an update starts from the stored result, whatever was begun on this device', async ({ page, demo }) => {
  const tick = day(page, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' });
  const update = async (value: string) => {
    await page.reload();
    await openToday(page, 'Pull day');
    await tap(page, 'Update workout');
    await expect(box(page, 'Set 1 Kg')).toHaveValue(value);
    // Leaves an unfinished update behind, which the next call must not bring back.
    await box(page, 'Set 1 Kg').fill('7');
  };
  await openToday(page, 'Pull day');
  await tap(page, 'Start workout');
  // Read before it is overwritten, since ticking the checkbox later stores the planned figures as
  // the result.
  const planned = await box(page, 'Set 1 Kg').inputValue();
  await box(page, 'Set 1 Kg').fill('77');
  await tap(page, 'Back');
  await tap(page, 'Back');
  await tick.click();
  await expect(tick).toBeChecked();

  await update(planned);
  const record = demo.db.workout_records.find({ assignment_id: demo.sample.qzToday.id })!;
  // Changes only the first set of the stored record, behind the page's back. The next update must
  // show 81, not the 7 typed last nor the 77 of the first draft.
  record.sets = record.sets.map((set, index) =>
    index ? set : { ...set, values_of_set: { data: set.values_of_set.data.map((cell) => ({ ...cell, value: '81' })) } },
  );
  await update('81');
});

test('a result without sets has no id, and is neither updated nor edited', async ({ page, demo }) => {
  const tick = day(page, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' });
  await tick.click();
  await expect(tick).toBeChecked();
  demo.db.workout_records.find({ assignment_id: demo.sample.qzToday.id })!.sets = [];
  await openToday(page, 'Pull day');
  // Waits for the result to be loaded. Otherwise the check for a missing button could pass simply
  // because nothing had been drawn yet.
  await expect(dialog(page).getByText('02/03/2026')).toBeVisible();
  await expect(button(page, 'Update workout')).toHaveCount(0);
  await tap(page, 'Workout Graph');
  await dialog(page).getByText('02, Mar 2026').click();
  await page.locator('app-qz-workout-record').getByRole('button', { name: 'More' }).click();
  // A visible "Remove" proves that the menu is open, which gives the absence of "Edit" its
  // meaning.
  await expect(button(page, 'Remove')).toBeVisible();
  await expect(button(page, 'Edit')).toHaveCount(0);
});

test('an update starts from the correction that was just made under the graph', async ({ page }) => {
  const tick = day(page, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' });
  await tick.click();
  await expect(tick).toBeChecked();
  await openToday(page, 'Pull day');
  await tap(page, 'Workout Graph');
  await dialog(page).getByText('02, Mar 2026').click();
  await page.locator('app-qz-workout-record').getByRole('button', { name: 'More' }).click();
  await button(page, 'Edit').click();
  await box(page, 'Set 1 Kg').fill('61');
  await tap(page, 'Save recorded workout');
  await expect(notice(page)).toContainText('Workout results saved');

  // The hold has to be in place before "Back", which makes the page ask for the history again.
  // While the answer is out, the update button stays disabled, because an update begun then would
  // start from the figures before 61.
  const { release, sent } = await holdRequest(page, Client.GET_WORKOUT_HISTORY_DETAILS_REQUEST);
  await tap(page, 'Back');
  await sent;
  await expect(button(page, 'Update workout')).toBeDisabled();
  release();
  await tap(page, 'Update workout');
  await expect(box(page, 'Set 1 Kg')).toHaveValue('61');
});

test('a workout whose record is removed from the graph is not completed any more', async ({ page }) => {
  const tick = day(page, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' });
  await tick.click();
  await expect(tick).toBeChecked();
  await openToday(page, 'Pull day');
  await expect(dialog(page).getByText('02/03/2026')).toBeVisible();
  await tap(page, 'Workout Graph');
  await dialog(page).getByText('02, Mar 2026').click();
  await page.locator('app-qz-workout-record').getByRole('button', { name: 'More' }).click();
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('The record has been removed!');
  await tap(page, 'Back');
  // Removing the record must also take back the completion, and the planner has to show it without
  // a reload.
  await expect(tick).not.toBeChecked();
});

test('an update keeps the recorded date, and a completion can be undone', async ({ page, demo }) => {
  const record = () => demo.db.workout_records.find({ assignment_id: demo.sample.qzToday.id });
  const tick = day(page, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' });
  await tick.click();
  await expect(tick).toBeChecked();
  // Sets the recorded date a day before the assignment's, so an update that fell back to today or
  // to the planned day would be noticed.
  record()!.date = '2026-03-01';

  await openToday(page, 'Pull day');
  await tap(page, 'Update workout');
  await page.getByPlaceholder('Overall workout summary notes').fill('Easy');
  await mark(page, 'Completed', 2);
  await mark(page, 'Completed', 3);
  await tap(page, 'Completed');
  // The closed dialogs show that the save is over; reading the record earlier could still find the
  // old summary.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(record()).toMatchObject({ date: '2026-03-01', summary: 'Easy' });

  await openToday(page, 'Pull day');
  await expect(dialog(page).getByText('01/03/2026')).toBeVisible();
  await tap(page, 'More');
  await button(page, 'Undo completed workout').click();
  await expect(notice(page)).toContainText('Workout completion removed');
  expect(record()).toBeUndefined();

  await tick.click();
  await expect(tick).toBeChecked();
  await openToday(page, 'Pull day');
  // The undo takes effect but its answer is lost. The notice can only say that it may have worked,
  // while the checkbox still has to end up showing the real state.
  demo.on(Workout.UNDO_WORKOUT_COMPLETION, { lose: true, times: 1 });
  await tap(page, 'More');
  await button(page, 'Undo completed workout').click();
  await expect(notice(page)).toContainText('may have gone through');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(tick).not.toBeChecked();
});

test('an update keeps what is recorded on another phone meanwhile', async ({ page, demo }) => {
  const record = () => demo.db.workout_records.find({ assignment_id: demo.sample.qzToday.id })!;
  const kilos = () => record().sets[0]!.values_of_set.data[0]!.value;
  const tick = day(page, 'Today').getByRole('checkbox', { name: 'Completed: Pull day' });
  await tick.click();
  await expect(tick).toBeChecked();
  await openToday(page, 'Pull day');
  await tap(page, 'Update workout');
  await page.getByPlaceholder('Overall workout summary notes').fill('Easy');
  // Stands for the other phone: all figures become 81 after this form was filled from the older
  // ones. Saving must send on the changed summary without putting the old figures back.
  record().sets = record().sets.map((set) => ({
    ...set,
    values_of_set: { data: set.values_of_set.data.map((cell) => ({ ...cell, value: '81' })) },
  }));
  await mark(page, 'Completed', 2);
  await mark(page, 'Completed', 3);
  await tap(page, 'Completed');
  await expect(notice(page)).toContainText('Workout results saved');
  expect([record().summary, kilos()]).toEqual(['Easy', '81']);
});

test('an entry of the history is corrected with its own summary, and removed', async ({ page, demo }) => {
  const record = () => demo.db.workout_records.find({ date: '2026-02-23' });
  const choose = async (action: string) => {
    await dialog(page).getByText('23, Feb 2026').click();
    await page.locator('app-qz-workout-record').getByRole('button', { name: 'More' }).click();
    await button(page, action).click();
  };
  await openToday(page, 'Pull day');
  await tap(page, 'Workout Graph');
  await expect(dialog(page).locator('canvas')).toBeVisible();
  await choose('Edit');
  await expect(page.getByPlaceholder('Enter your notes here')).toHaveValue(/A new best/);
  // The summary changes after the form was opened. As only the weight is corrected here, the newer
  // text must survive the save.
  Object.assign(record()!, { summary: 'A new best, they say' });
  await box(page, 'Set 1 Kg').fill('60');
  await tap(page, 'Back');
  // Leaving with unsaved changes asks first, and "No" stays in the form with the 60 still entered.
  await button(page, 'No').click();
  await tap(page, 'Save recorded workout');
  await expect(notice(page)).toContainText('Workout results saved');
  expect(record()!.sets[0]!.values_of_set.data[0]!.value).toBe('60');
  expect(record()!.summary).toBe('A new best, they say');

  await choose('Remove');
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('The record has been removed!');
  expect(record()).toBeUndefined();
});

test('a first-generation form keeps what was typed when the previous record cannot be loaded', async ({
  page,
  demo,
}) => {
  const record = () => demo.db.workout_records.find({ assignment_id: demo.sample.legacyToday.id });
  await openToday(page, 'Push day');
  await tap(page, 'Start workout');
  await box(page, 'Set 1 Weight').fill('45');
  await box(page, 'Set 1 done').check();
  // Taking over the previous record would replace what was typed. When loading it fails, the 45
  // and the tick must both remain and be saved.
  demo.on(Client.GET_PREVIOUS_RECORD_REQUEST, { refuse: 'Not now', times: 1 });
  await tap(page, 'Use previous recorded');
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('Not now');
  await tap(page, 'Save recorded workout');
  await expect(day(page, 'Today').getByRole('checkbox', { name: 'Completed: Push day' })).toBeChecked();
  expect(record()!.legacy_ticks).toHaveLength(1);
  // Reads the first exercise's entry under key 1, matching "Set 1", where the weight is kept as a
  // pair of value and unit. The chart's preview later joins them as "45 kg".
  expect(Object.values(record()!.legacy_results)[0]![1]!['Weight']).toEqual(['45', 'kg']);

  await openToday(page, 'Push day');
  await tap(page, 'Progress chart');
  await dialog(page).getByText('02, Mar 2026').click();
  await expect(page.locator('app-workout-preview-modal').filter({ hasText: 'Recorded Date' })).toContainText('45 kg');
});
