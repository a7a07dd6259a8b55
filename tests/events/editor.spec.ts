/*
 * Drives the calendar's form for sessions, classes and weekly series in a browser, and checks both
 * what the page shows and what ends up in the demo's records. The clock starts at a fixed time, so
 * dates can be expected literally. The tests act through the page, while `demo` stands for
 * everything behind it: they read its tables, change them under an open form, or make a request
 * fail. Checks of saved records come after the page has shown an outcome, because a plain `expect`
 * on a record does not retry.
 */
import type { Page } from '@playwright/test';
import type { EventRecord } from '../../demo/records/calendar';
import { recordsOf } from '../../demo/records/db';
import { addBooking } from '../../demo/rules/bookings/booking';
import { settle } from '../../demo/rules/payments/settlement';
import type { Demo } from '../../demo/start';
import { Event } from '#core/models/calendar/event';
import { Client } from '#core/models/clients/client';
import { holdRequest } from '../support/hold-request';
import { laterOn } from '../support/later';
import { openWith } from '../support/open-with';
import { answer, button, dialog, expectDialogs, leavePage, notice, tap } from '../support/parts';
import { expect, test } from '../support/test';

// A Monday.
test.use({ now: '2026-03-02 09:00' });

// The helpers and tests begin with a tap on the calendar, so it has to be open first. The staff
// test signs in again as somebody else on top of this.
test.beforeEach(async ({ app }) => {
  await app.signIn('owner@northside.example');
  await app.open('/tabs/calendar');
});

/** Tomorrow's class, which repeats every week: from the calendar to its form. */
async function openMorningFlow(page: Page): Promise<void> {
  await button(page, 'Next').click();
  await page.getByText('Morning Flow').first().click();
  await dialog(page).getByText('Edit', { exact: true }).click();
  // Waits for the loaded values, so that what a test types next comes after them.
  await expect(page.getByLabel('Class name')).toHaveValue('Morning Flow');
}

/** Ticks or unticks clients in the picker, of which a double tap must open only one. */
async function choose(page: Page, ...names: readonly string[]): Promise<void> {
  await page.getByText('clients selected').dblclick();
  // A tap toggles, so the same call adds a client who is not in the class and removes one who is.
  // Nothing counts until Apply.
  for (const name of names) await dialog(page).getByText(name, { exact: true }).click();
  await button(page, 'Apply').click();
}

/**
 * Rows marked as left are skipped, so a client counts as gone whether the row was deleted or only
 * marked.
 */
const clientsOf = ({ db }: Demo, { id: event_id }: Pick<EventRecord, 'id'>) =>
  db.event_clients.where({ event_id, has_left: 0 }).map(({ client_id }) => client_id);
/** The records of the business, for a test that adds some. */
const recordsFor = ({ db, sample }: Demo) => recordsOf(db, sample.northside.id);
/**
 * Dates are stored as 'YYYY-MM-DD HH:MM:SS', so sorting them as text is sorting by time. Index 0
 * is the earliest class.
 */
const seriesOf = ({ db }: Demo, { series_id }: Pick<EventRecord, 'series_id'>) =>
  db.events.where({ series_id }).sort((a, b) => a.date.localeCompare(b.date));

test('a session is booked with a few taps', async ({ page, demo }) => {
  // Listens in the capture phase, so a handler that stops the event cannot hide a tap, and
  // `isTrusted` leaves out clicks made by scripts. The counter lives on `window` and would be lost
  // if the page reloaded during the test.
  await page.evaluate(() => {
    Object.assign(window, { taps: 0 });
    document.addEventListener(
      'click',
      ({ isTrusted }) => isTrusted && (window as unknown as { taps: number }).taps++,
      true,
    );
  });
  await page.locator('app-calendar ion-fab-button').click();
  await choose(page, 'Dana Marsh');
  await button(page, 'Book session').click();
  // Another one runs until half past ten.
  await button(page, 'Yes').click();
  await expect(notice(page)).toHaveText('Session has been booked');

  // Nobody chose a time: at 09:00 the form proposes 10:00, the next full hour.
  const booked = demo.db.events.where({ date: '2026-03-02 10:00:00', description: '' });
  expect(booked).toHaveLength(1);
  // Records keep the duration in seconds, so 3600 is one hour, while the form's Duration field
  // takes minutes.
  expect(booked[0]).toMatchObject({ is_class: 0, duration: 3600, trainer_id: demo.sample.mara.id });
  expect(clientsOf(demo, booked[0]!)).toEqual([demo.sample.dana.id]);
  // The steps above make seven taps, with the double tap on the picker counting as two.
  expect(await page.evaluate(() => (window as unknown as { taps: number }).taps)).toBeLessThan(10);
});

test('a save waits until the clients to notify have loaded', async ({ page, demo }) => {
  // The hold has to be in place before the form opens, or the clients could load before Save is
  // tapped.
  const clients = await holdRequest(page, Client.CODE);
  await openMorningFlow(page);
  await page.getByText('Send email now').click();
  // Listening starts before the tap, so the request cannot be missed, but is awaited only after
  // the release: awaiting it here would block, as the save itself waits for the clients.
  const saving = page.waitForRequest('**/data/set/event/');
  await button(page, 'Save').click();
  clients.release();
  const { event } = JSON.parse((await saving).postData()!) as { event: Record<string, unknown> };
  // Both lists come from the same request, so everyone in the saved class has to be among those to
  // notify.
  expect([event['notify_clients'], event['notify_clients_ids']]).toEqual([true, event['clients']]);
});

test('a weekly class runs for twelve weeks', async ({ page, demo }) => {
  await page.locator('app-calendar ion-fab-button').click();
  await page.locator('ion-segment-button', { hasText: 'Book Class' }).click();
  // With Notes in front, the name field is out of sight. Booking without a name has to bring it
  // back into view.
  await page.getByRole('tab', { name: 'Notes' }).click();
  await button(page, 'Book class').click();
  await expect(page.getByLabel('Class name')).toBeInViewport();
  await page.getByLabel('Service').selectOption('Yoga Basics');
  await page.getByLabel('Time').fill('20:15');
  await page.getByText('Recurring class').click();
  await dialog(page).getByText('Mon', { exact: true }).click();
  await button(page, 'Save').click();
  // Without an end date the dialog refuses to save and stays open, so the next step can still fill
  // in the date.
  await expect(notice(page)).toHaveText('Select a recurring end date');
  await dialog(page).getByLabel('Until').fill('2026-05-18');
  await button(page, 'Save').click();
  await button(page, 'Book class').click();
  await expect(notice(page)).toHaveText('Classes has been booked');

  const made = demo.db.events.where(({ date }) => date.endsWith('20:15:00'));
  // The end date is inclusive: 18 May is a Monday, eleven weeks after 2 March, which makes twelve
  // classes. The filter on 20:15 picks them out from the demo's other events.
  expect(made.map(({ date }) => date.slice(0, 10))).toEqual([
    ...['2026-03-02', '2026-03-09', '2026-03-16', '2026-03-23', '2026-03-30', '2026-04-06'],
    ...['2026-04-13', '2026-04-20', '2026-04-27', '2026-05-04', '2026-05-11', '2026-05-18'],
  ]);
  // No step typed a name, a size or a price. The name is that of the chosen service.
  expect(made[11]).toMatchObject({ description: 'Yoga Basics', class_max_number: 12, class_rate: '20.00' });
});

test('a class is saved despite a refused look-up, and an answer without a saved event is a failure', async ({
  page,
  demo,
}) => {
  await openMorningFlow(page);
  await page.getByLabel('Duration').fill('75');
  demo.on('invoice_exists_related', { refuse: 'Not now' });
  demo.on('get event', { refuse: '' });
  // The reply carries no saved event, only an error text, and the form has to show that text. It
  // is used for one request, so the second save reaches the demo. Within this test `answer` hides
  // the imported helper of the same name.
  const answer = { result: { event: { new_events: [], errors: 'The room is taken' } }, message: 'event' };
  await page.route('**/data/set/event/', (route) => route.fulfill({ json: answer }), { times: 1 });
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('The room is taken');

  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Class has been changed');
  expect(demo.db.events.get(demo.sample.morningFlow.id)?.duration).toBe(75 * 60);
});

test('one class of a series changes, then all that follow', async ({ page, demo }) => {
  const { morningFlow } = demo.sample;
  await openMorningFlow(page);
  await page.getByLabel('Duration').fill('75');
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Class has been changed');
  // Durations in minutes, joined in date order: 75 for the edited class, then eleven times 60, so
  // a plain Save touched one class out of twelve.
  expect(
    seriesOf(demo, morningFlow)
      .map(({ duration }) => duration / 60)
      .join(),
  ).toBe(`75${',60'.repeat(11)}`);

  // The calendar still shows tomorrow here. Calling `openMorningFlow` again would tap Next and
  // move past the class.
  await page.getByText('Morning Flow').first().click();
  await dialog(page).getByText('Edit', { exact: true }).click();
  await page.getByLabel('Class name').fill('Evening Flow');
  await page.getByLabel('Time').fill('19:00');
  await button(page, 'Save + future recurring').click();
  await button(page, 'No, leave clients (recommended)').click();
  await expect(notice(page)).toHaveText('Classes has been changed');
  const series = seriesOf(demo, morningFlow);
  // `slice(10)` cuts off the date but keeps the space before the time, which gives 'Evening Flow
  // 19:00:00'.
  expect(series.map(({ description, date }) => description + date.slice(10))).toEqual(
    Array.from({ length: 12 }, () => 'Evening Flow 19:00:00'),
  );
  // A class from the middle of the series still has its four clients, as the answer about leaving
  // them promised.
  expect(clientsOf(demo, series[5]!)).toHaveLength(4);
});

test('a series moves to another weekday, once the trainer is sure', async ({ page, demo }) => {
  await openMorningFlow(page);
  await page.getByText('Edit schedule').click();
  const day = (name: string) => dialog(page).getByRole('checkbox', { name });
  await dialog(page).getByText('Edit recurring option').click();
  // Thursday is added first, so the series still has a weekday once Tuesday is gone.
  await day('Thu').check();
  // After 'No' the box is still ticked, so the same tap asks again in the second round, and 'Yes'
  // then unticks it.
  for (const answer of ['No', 'Yes']) {
    await day('Tue').click();
    const question = page.getByRole('alertdialog');
    await expect(question).toContainText('remove all of these future recurring Tuesday classes');
    await expect(question.getByRole('button')).toHaveText(['No', 'Yes']);
    await button(page, answer).click();
    await expect(day('Tue')).toBeChecked({ checked: answer === 'No' });
  }
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await button(page, 'Save + future recurring').click();
  await button(page, 'No, leave clients (recommended)').click();
  await expect(notice(page)).toHaveText('Classes has been changed');
  const classes = demo.db.events.where({ description: 'Morning Flow' });
  // The twelve Tuesdays ran from 3 March to 19 May. The Thursdays within that span run from 5
  // March to 14 May, which is eleven. The set shrinks to a single 4 only if every class falls on a
  // Thursday.
  expect([classes.length, new Set(classes.map(({ date }) => new Date(date).getDay()))]).toEqual([11, new Set([4])]);
});

test('a client who joins a series may not fit into all of its classes', async ({ page, demo }) => {
  const { morningFlow, dana } = demo.sample;
  const series = seriesOf(demo, morningFlow);
  // Each class has four clients, so a limit of four leaves no place free. This writes to the
  // demo's own records, which is why the same objects show the new limits after the save.
  for (const event of series) event.class_max_number = 4;
  await openMorningFlow(page);
  await choose(page, 'Dana Marsh');
  await button(page, 'Save + future recurring').click();
  await expect(dialog(page)).toContainText('Dana Marsh will be added to');
  await dialog(page).getByRole('group', { name: '10 Mar 2026' }).getByLabel('add to wait-list').check();
  await button(page, 'Proceed').click();
  await expect(notice(page)).toHaveText('Classes has been changed');

  // Skips the edited class itself. The second is that of 10 March, for which the wait-list was
  // ticked, and the third was left as the dialog proposed.
  const [, full, third] = series;
  const waiting = demo.db.waiting_list.where({ client_id: dana.id, event_id: full!.id });
  // The wait-list keeps the second class at four of four, with one entry waiting. In the third,
  // Dana is booked and the limit has grown to five to make room.
  expect([clientsOf(demo, full!).length, full!.class_max_number, waiting.length]).toEqual([4, 4, 1]);
  expect([clientsOf(demo, third!).includes(dana.id), third!.class_max_number]).toEqual([true, 5]);
});

test('a class takes a room that was made on the way', async ({ page, demo }) => {
  await openMorningFlow(page);
  await page.getByRole('switch', { name: 'Shared room/resource' }).click();
  await button(page, 'Manage rooms/resources').click();
  await button(page, 'Add room').click();
  await dialog(page).getByRole('textbox').fill('Sauna');
  // The list behind it is not there yet when it is left.
  demo.on(Event.EVENT_ROOMS, { fail: 503, times: 1 });
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // Saving the room closes its own dialog and leaves the list open behind it.
  await expectDialogs(page, 1);
  await tap(page, 'Back');
  // The new room has to be on offer although one load of the rooms failed. `selectOption` waits
  // for the option to appear.
  await page.getByRole('combobox', { name: 'Room' }).selectOption({ label: 'Sauna' });
});

test('two people change the same class, and both changes stay', async ({ page, demo }) => {
  const { morningFlow, dana } = demo.sample;
  await openMorningFlow(page);
  await page.getByLabel('Duration').fill('75');

  // One client goes and another comes while the form is open. The number stays the same, so the
  // change can only be noticed by who is in the list.
  const [gone] = demo.db.event_clients.where({ event_id: morningFlow.id });
  demo.db.event_clients.remove({ id: gone!.id });
  addBooking(recordsFor(demo), morningFlow, dana.id);
  const theirs = { class_rate: '25.00', restrict_booking_opts: 'payment_only' };
  Object.assign(morningFlow, theirs);

  await button(page, 'Save').click();
  await expect(page.getByText('The client list has been changed to the original class.')).toBeVisible();
  // The first save only reports the changed list and stores nothing, so the class still lasts an
  // hour.
  expect(morningFlow.duration).toBe(3600);
  await button(page, 'OK').click();
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Class has been changed');
  // The form was loaded with the old price and booking option. Only the duration was edited in it,
  // so the other person's values must not be overwritten with the old ones.
  expect(morningFlow).toMatchObject({ ...theirs, duration: 75 * 60 });
  expect(clientsOf(demo, morningFlow)).toContain(dana.id);
  expect(clientsOf(demo, morningFlow)).not.toContain(gone!.client_id);
});

test('clients who paid are removed, one with a refund and one without', async ({ page, demo }) => {
  const { morningFlow, dana, eli } = demo.sample;
  const db = recordsFor(demo);
  // Both clients join before the form opens, which brings the class from four to six.
  for (const { id } of [dana, eli]) {
    const booking = addBooking(db, morningFlow, id, { booked_by_client: 1 });
    settle(db, demo.clock, booking, { by: 'payment', amount: '20.00', payment: { type: 'stripe' } });
  }
  const refunded = ({ id: client_id }: { id: string }) =>
    db.payments.where({ client_id, refunded_amount: '20.00' }).length;

  await openMorningFlow(page);
  await choose(page, 'Dana Marsh', 'Eli Marsh');
  await button(page, 'Save').click();
  await expect(dialog(page)).toContainText('You have removed the clients listed below from this class');
  // Going back from the question has to cancel the whole save, so all six are still booked.
  await tap(page, 'Back');
  expect(clientsOf(demo, morningFlow)).toHaveLength(6);

  // The save after the removal gets lost: the next one must not remove, tell or refund anybody again.
  demo.on('event', { fail: 500, times: 1 });
  await button(page, 'Save').click();
  // Dana's refund stays ticked and Eli's is taken off, hence one refund and none at the end.
  await dialog(page).locator(`#also_refund_payment_${eli.id}`).uncheck();
  await button(page, 'Yes, send email').click();
  await expect(notice(page)).toContainText('The service has a problem');
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Class has been changed');

  expect(clientsOf(demo, morningFlow)).toHaveLength(4);
  expect([refunded(dana), refunded(eli)]).toEqual([1, 0]);
  // Counts the removal requests over all the saves: the repeated save must send only the class,
  // not the removal.
  expect(demo.requests.filter(({ action }) => action === 'event_cancel_booking_clients')).toHaveLength(1);
});

test('a class whose answer is lost is not booked again unasked, and the form keeps its entries', async ({
  page,
  demo,
}) => {
  await page.locator('app-calendar ion-fab-button').click();
  await page.locator('ion-segment-button', { hasText: 'Book Class' }).click();
  await page.getByLabel('Service').selectOption('Yoga Basics');
  await page.getByLabel('Time').fill('20:15');
  await page.getByLabel('Class name').fill('Full Moon Yoga');

  // Lets the request through and then drops its answer: the class is stored, but the page cannot
  // know that.
  await page.route('**/hapi/data/set/event/', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await button(page, 'Book class').click();
  await expect(notice(page)).toContainText('may have gone through');
  await expect(page.getByLabel('Class name')).toHaveValue('Full Moon Yoga');
  await page.unroute('**/hapi/data/set/event/');
  await button(page, 'Book class').click();
  // The trainer has a class at that time by now.
  await answer(page, 'Yes');
  await expect(page.locator('ion-alert')).toContainText('Send again?');
  // The repeat stops at the question, so only the class from the first attempt exists.
  expect(demo.db.events.where({ description: 'Full Moon Yoga' })).toHaveLength(1);
});

test('a new session that was left open overnight is for the new day, unless its day was chosen', async ({
  page,
  demo,
}) => {
  const day = page.locator('app-event input[type=date]').first();
  const time = page.getByLabel('Time');
  await page.locator('app-calendar ion-fab-button').click();
  // Besides checking for a full hour, this waits until the form has set its time before the clock
  // moves on.
  await expect(time).toHaveValue(/:00$/);
  await laterOn(page, demo, '2026-03-03 07:20');
  await expect(day).toHaveValue('2026-03-03');
  // The proposal is worked out afresh: at 07:20 the next full hour is 08:00.
  await expect(time).toHaveValue('08:00');
  await page.locator('ion-segment-button', { hasText: 'Set Availability' }).click();
  await expect(page.locator('app-event-availability-component input[type=date]').first()).toHaveValue('2026-03-03');
  await page.locator('ion-segment-button', { hasText: 'Book Session' }).click();
  // From here on the day and time are the user's own, so the next change of day must leave both
  // alone.
  await day.fill('2026-03-20');
  await time.fill('11:15');
  await laterOn(page, demo, '2026-03-04 07:20');
  await expect(day).toHaveValue('2026-03-20');
  await expect(time).toHaveValue('11:15');
});

test('a user who leaves before the answer arrives stays on the next page', async ({ page, demo }) => {
  await page.locator('app-calendar ion-fab-button').click();
  await page.getByLabel('Time').fill('20:15');
  const booking = await holdRequest(page, 'set/event');
  await button(page, 'Book session').click();
  // The request must be on its way before the page changes, or the test would not cover a late
  // answer.
  await booking.sent;
  // As a tapped notification does.
  await openWith(page, '/event-check-in', { event: new Event(demo.sample.morningFlow) });
  booking.release();
  await expect(notice(page)).toHaveText('Session has been booked');
  await expect(button(page, 'Came: Hannah Kaur')).toBeVisible();
  // The late answer shows its notice here but must not take the user back to the calendar.
  await expect(page).toHaveURL('/event-check-in');
  expect(demo.db.events.where({ date: '2026-03-02 20:15:00' })).toHaveLength(1);
});

test('staff can open a class that they may not edit, without an error toast', async ({ app, page, demo }) => {
  const { ines, doneClass } = demo.sample;
  // Set before Ines signs in, so that her session begins with the restriction.
  ines.permissions = [...ines.permissions, 'PREVENT_EDITING_PAST_RECONCILED_BOOKINGS'];
  doneClass.trainer_id = ines.id;
  await app.signIn('ines@northside.example');
  await app.open('/tabs/calendar');
  await openWith(page, '/event', { event: new Event(doneClass) });
  await expect(page.getByText('Ethan Brooks (attended)')).toBeVisible();
  await button(page, 'Save').click();
  await expect(page.getByText('No permission to change')).toBeVisible();
  // A count of zero passes at once if nothing is there yet, so it is checked only after the
  // refusal has appeared on the page.
  await expect(notice(page)).toHaveCount(0);
});

test('leaving asks only about edits', async ({ page, demo }) => {
  await openMorningFlow(page);
  // Looking through the tabs is not an edit, so Close has to leave without asking.
  for (const tab of ['Notes', 'Workout', 'Waiting list', 'Details']) await page.getByRole('tab', { name: tab }).click();
  await button(page, 'Close').click();
  await expect(page.locator('app-event')).toHaveCount(0);

  await page.getByText('Morning Flow').first().click();
  await dialog(page).getByText('Edit', { exact: true }).click();
  await page.getByLabel('Class name').fill('Morning Glow');
  await page.goBack();
  await expect(page.getByText('Would you like to save the changes?')).toBeVisible();
  await button(page, 'Yes').click();
  await expect(notice(page)).toHaveText('Class has been changed');
  await expect(page.locator('app-event')).toHaveCount(0);
  expect(demo.sample.morningFlow.description).toBe('Morning Glow');
});

test("the browser's back button does not answer the question about edits, and skips a closed editor", async ({
  page,
}) => {
  // Puts the dashboard before the calendar in the history, so the last step can tell where Back
  // leads.
  await page.getByRole('tab', { name: 'Dashboard' }).click();
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await openMorningFlow(page);
  await page.getByLabel('Class name').fill('Morning Glow');
  const question = page.getByText('Would you like to save the changes?');
  // The first Back opens the question, the second closes it unanswered and the third opens it
  // again. The editor keeps its address throughout.
  for (const isOpen of [true, false, true]) {
    await page.goBack();
    await expect(question).toHaveCount(isOpen ? 1 : 0);
    await expect(page).toHaveURL('/event');
  }
  await leavePage(page, () => button(page, 'No').click());
  await expect(page).toHaveURL('/tabs/calendar');

  await page.getByText('Morning Flow').first().click();
  await dialog(page).getByText('Edit', { exact: true }).click();
  // 'No' dropped the typed name, so the reopened form shows the stored one.
  await expect(page.getByLabel('Class name')).toHaveValue('Morning Flow');
  await leavePage(page, () => button(page, 'Close').click());
  await expect(page).toHaveURL('/tabs/calendar');
  // One step back has to reach the dashboard, without stopping at either of the two closed
  // editors.
  await page.goBack();
  await expect(page).toHaveURL(/dashboard/);
});
