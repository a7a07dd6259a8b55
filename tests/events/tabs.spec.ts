/*
 * Drives the forms and tabs of calendar events in a browser, and checks both what the page shows
 * and what lands in the demo database. The tests sign in, change sample records where needed
 * before the page loads, and then act through the page; openTab does this for a class or session,
 * while availability windows have their own openers. Calls to demo.on make a request be refused,
 * fail or lose its answer, so they have to come before the step that sends it. Notices and visible
 * text are awaited before the database is read, since a plain read does not retry.
 */
import type { Page } from '@playwright/test';
import type { EventRecord } from '../../demo/records/calendar';
import type { Demo } from '../../demo/start';
import { Calendar } from '#core/models/calendar/calendar';
import { Event } from '#core/models/calendar/event';
import type { App } from '../support/app';
import { holdRequest } from '../support/hold-request';
import { openWith } from '../support/open-with';
import { button, dialog, notice } from '../support/parts';
import { Workout } from '#core/models/training/workout';
import { expect, test } from '../support/test';

// A Monday.
test.use({ now: '2026-03-02 09:00' });

/** Moves an event to tonight in the owner's calendar, and opens one of its tabs. */
async function openTab(
  page: Page,
  { sample }: Demo,
  event: EventRecord,
  tab: string,
  title = event.description,
): Promise<void> {
  // The record is changed before the calendar loads, so that the page reads the new time. The
  // clock stands at 09:00 on the same day, which leaves the event still ahead.
  Object.assign(event, { date: '2026-03-02 19:00:00', trainer_id: sample.mara.id });
  await page.goto('/tabs/calendar');
  await page.locator('app-calendar').getByText(title, { exact: true }).first().click();
  await dialog(page).getByText('Edit', { exact: true }).click();
  await page.getByRole('tab', { name: tab }).click();
}

test.describe('the waiting list of a full class', () => {
  const entries = (page: Page) => page.locator('app-event-waiting-list-component app-list-row');
  const names = (page: Page) => entries(page).locator('.title');
  const choose = async (page: Page, name: string, action: string) => {
    await entries(page).filter({ hasText: name }).click();
    await button(page, action).click();
  };
  // Reads the clients' first names from the database in order of position, for one value of
  // failed. Kim, Dana and Omar have 0 at the start and Eli has 1, so the page lists four people
  // while the default call returns three.
  const waiting = ({ db, sample }: Demo, failed: 0 | 1 = 0) =>
    db.waiting_list
      .where({ event_id: sample.spin.id, failed })
      .sort((a, b) => a.position - b.position)
      .map(({ client_id }) => db.clients.get(client_id)!.first);

  test.beforeEach(async ({ app, page, demo }) => {
    await app.signIn('owner@northside.example');
    await openTab(page, demo, demo.sample.spin, 'Waiting list');
  });

  async function dragToTop(page: Page, name: string): Promise<void> {
    const handle = await entries(page).filter({ hasText: name }).locator('ion-reorder').boundingBox();
    const top = await entries(page).first().boundingBox();
    await page.mouse.move(handle!.x + 10, handle!.y + 10);
    await page.mouse.down();
    // A short move of 20 pixels up comes first, then the long one to the first row. Both are split
    // into steps, so the page gets several move events instead of one jump. The positions were
    // measured before the press, while the rows were at rest.
    await page.mouse.move(handle!.x + 10, handle!.y - 20, { steps: 4 });
    await page.mouse.move(handle!.x + 10, top!.y + 10, { steps: 8 });
    await page.mouse.up();
  }

  test('is put in order by dragging, unless the service refuses', async ({ page, demo }) => {
    await dragToTop(page, 'Omar Said');
    await expect(notice(page)).toHaveText('New clients order has been saved');
    // Omar moves from third to first, so Kim and Dana each go down one place.
    expect(waiting(demo)).toEqual(['Omar', 'Kim', 'Dana']);

    demo.on(Event.MANAGE_WAITING_LIST_REQUEST, { refuse: 'Not now' });
    await dragToTop(page, 'Dana Marsh');
    await expect(notice(page)).toHaveText('Not now');
    // The refused drag must leave the order of the first one on the page, with Dana back in third
    // place. Eli, whose record has failed set to 1, is listed last.
    await expect(names(page)).toHaveText(['Omar Said', 'Kim Lowe', 'Dana Marsh', 'Eli Marsh']);
  });

  test('gives a client a place, which the other tabs then show', async ({ page, demo }) => {
    const { spin, eli } = demo.sample;
    // Refused once, so the second attempt below goes through. After the refusal the class must
    // still have 6 places and Eli must still be waiting; a larger class without the new client
    // would be half a change.
    demo.on(Event.MANAGE_WAITING_LIST_REQUEST, { refuse: 'Not now', times: 1 });
    await choose(page, 'Eli Marsh', 'Assign to class');
    await expect(page.getByText("increase class 'Max number' value to the 7 clients and add Eli Marsh")).toBeVisible();
    await button(page, 'Yes').click();
    await expect(notice(page)).toHaveText('Unable to add client to the class');
    expect([waiting(demo, 1), spin.class_max_number]).toEqual([['Eli'], 6]);

    // What the client could pay with is looked up next.
    const lookUp = page.waitForResponse(`**/${Event.GET_SPECIFY_SERVICE_REQUEST}/`);
    // The wait is set up before the click, or a quick answer could be missed. This lookup fails
    // with 503, but by then the client has been given the place, so the page still has to report
    // success.
    demo.on(Event.GET_SPECIFY_SERVICE_REQUEST, { fail: 503, times: 1 });
    await choose(page, 'Eli Marsh', 'Assign to class');
    await button(page, 'Yes').click();
    await lookUp;
    await expect(notice(page)).toHaveText('Client has been added to the class');
    // Four entries less Eli leave 3, and the class goes from 6 to 7 places. The tabs must show
    // this without the page being loaded again.
    await expect(page.getByRole('tab', { name: 'Waiting list' })).toHaveText('Waiting list 3');
    await page.getByRole('tab', { name: 'Details' }).click();
    await expect(page.getByText('7 clients selected')).toBeVisible();
    await expect(page.getByLabel('Spaces')).toHaveValue('7');

    // Nothing is left to save.
    await button(page, 'Close').click();
    await expect(page).toHaveURL('/tabs/calendar');
    expect(demo.db.event_clients.find({ event_id: spin.id, client_id: eli.id })).toBeTruthy();
    expect([waiting(demo, 1), spin.class_max_number]).toEqual([[], 7]);
  });

  test('takes a newly created client, and does not offer those who are on it', async ({ page, demo }) => {
    await button(page, 'Add').click();
    await button(page, 'New client').click();
    await page.getByLabel('First name').fill('Nora');
    await page.getByLabel('Last name').fill('Quist');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    // One dialog is left: the form for the new client has closed and the picker is in front again.
    await expect(page.locator('ion-modal')).toHaveCount(1);
    await expect(dialog(page).getByText('Nora Quist')).toBeVisible();
    // Absence is checked once Nora is visible. Before that, the check would also pass on a list
    // that had not loaded yet.
    await expect(dialog(page).getByText(/Dana Marsh|Eli Marsh/)).toHaveCount(0);
    await button(page, 'Add to waiting list').click();
    await button(page, 'Yes').click();
    await expect(names(page).filter({ hasText: 'Nora Quist' })).toBeVisible();
    expect(waiting(demo)).toEqual(['Kim', 'Dana', 'Omar', 'Nora']);
  });

  test('adds and removes clients', async ({ page, demo }) => {
    await button(page, 'Add').click();
    const search = dialog(page).getByRole('searchbox');
    await search.fill('Gina');
    await expect(dialog(page).getByText('Gina Holt')).toBeVisible();
    await search.fill('Marsh');
    // Dana and Eli match the search but are already waiting, so neither may come up. That Gina
    // disappears as well proves that the new search has taken effect.
    await expect(dialog(page).getByText(/Gina Holt|Dana Marsh|Eli Marsh/)).toHaveCount(0);
    await search.fill('Gina');
    await dialog(page).getByText('Gina Holt').click();
    await button(page, 'Add to waiting list').click();
    await button(page, 'Yes').click();
    // Gina joins after Omar, the last one with failed at 0, and so stands before Eli.
    await expect(names(page)).toHaveText(['Kim Lowe', 'Dana Marsh', 'Omar Said', 'Gina Holt', 'Eli Marsh']);

    for (const name of ['Dana Marsh', 'Eli Marsh']) {
      await choose(page, name, 'Delete');
      await button(page, 'Yes').click();
      await expect(entries(page).filter({ hasText: name })).toHaveCount(0);
    }
    expect([waiting(demo), waiting(demo, 1)]).toEqual([['Kim', 'Omar', 'Gina'], []]);
  });
});

test.describe('an availability window', () => {
  const windows = ({ db, sample }: Demo, type: 'avail' | 'blocked' = 'avail') =>
    db.windows.where({ slot_trainer_id: sample.mara.id, type });
  const toggle = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });

  test.beforeEach(async ({ app, page, demo }) => {
    // No other window overlaps with a new one.
    demo.db.windows.remove(({ block_description }) => block_description !== 'Lunch');
    await app.signIn('owner@northside.example');
    await page.goto('/tabs/calendar');
  });

  async function openNew(page: Page): Promise<void> {
    await page.locator('app-calendar ion-fab-button').click();
    await page.locator('ion-segment-button', { hasText: 'Set Availability' }).click();
  }

  /** From the month's list of the day, which has this one window. */
  async function openExisting(page: Page, day: string): Promise<void> {
    await page.locator('ion-segment-button', { hasText: 'Month' }).click();
    // The pager can hold other months too, marked as inert. Without this filter a day such as 10
    // could match a button in more than one month, and the click would fail.
    const month = page.locator('app-period-pager ion-content:not([inert])');
    await month.getByRole('button', { name: day, exact: true }).click();
    await month
      .locator('h2', { hasText: `${day} March` })
      .getByRole('button', { name: 'Edit availability' })
      .click();
  }

  test('lasts a whole day by default', async ({ page, demo }) => {
    await openNew(page);
    await button(page, 'Set availability').click();
    await expect(notice(page)).toHaveText('Please fill in all required fields');
    await page.getByLabel('Type').selectOption('Available');
    // What is missing here does not matter once it is switched off.
    await toggle(page, 'Recurring').click();
    await page.getByText('Date range', { exact: true }).click();
    await toggle(page, 'Recurring').click();
    // The form is complete now, but a whole day overlaps with lunch, so the page asks first.
    // Nothing may be stored until that question is answered.
    await button(page, 'Set availability').click();
    await expect(page.getByText('Unavailable 02 Mar 2026, 12:30 - 13:30')).toBeVisible();
    expect(windows(demo)).toEqual([]);

    // The server carries it out, but its answer is lost.
    await page.route('**/data/set/**', async (route) => {
      // Fetching passes the request on to the server, and aborting then gives the page a network
      // error. The window is stored although the page cannot know it.
      await route.fetch();
      await route.abort();
    });
    await button(page, 'Yes').click();
    await expect(notice(page)).toContainText('may have gone through');
    await page.unrouteAll();
    await button(page, 'Set availability').click();
    await expect(page.locator('ion-alert')).toContainText('Send again?');
    // Both arrays must have the same length, so this also proves that the window was stored once.
    // The second press has only raised the question whether to send again.
    expect(windows(demo)).toMatchObject([{ wholeday: 1, first_day: '2026-03-02', last_day: '2026-03-02', repeat: '' }]);
  });

  test('repeats every second week', async ({ page, demo }) => {
    await openNew(page);
    await page.getByLabel('Type').selectOption('Available');
    await toggle(page, 'Whole day').click();
    await page.getByLabel('Start time').fill('18:00');
    await page.getByLabel('End time').fill('17:00');
    await toggle(page, 'Recurring').click();
    await page.getByText('Fortnightly', { exact: true }).click();
    await page.locator('app-event').getByText('Sun', { exact: true }).click();
    await page.getByLabel('Until date').fill('2026-04-30');
    await button(page, 'Set availability').click();
    await expect(notice(page)).toHaveText('End time should not be less than start time');
    await page.getByLabel('End time').fill('20:30');
    await button(page, 'Set availability').click();
    await expect(notice(page)).toHaveText('Timeslot is saved');
    // Monday, the current day, is chosen without a click and Sunday is added, hence weekdays 1 and
    // 7. The first attempt, with an end of 17:00 before the start of 18:00, must have stored
    // nothing, or there would be two windows here.
    expect(windows(demo)).toMatchObject([
      { time_from: '18:00', time_to: '20:30', repeat: '7', frequency: 2, weekdays: ['1', '7'], last_day: '2026-04-30' },
    ]);
  });

  test('changes on one day, then on all that follow', async ({ page, demo }) => {
    await openExisting(page, '10');
    await page.getByLabel('End time').fill('14:00');
    await button(page, 'Close').click();
    // The question of the page: "Yes" saves this day alone.
    await button(page, 'Yes').click();
    await expect(notice(page)).toHaveText('Timeslot is saved');
    // Changing one day splits it off: the original series keeps 13:30 and skips 10 March, and a
    // window without repeat holds 14:00 for that day.
    expect(windows(demo, 'blocked')).toMatchObject([
      { time_to: '13:30', except: ['2026-03-10'] },
      { time_to: '14:00', repeat: '', first_day: '2026-03-10' },
    ]);

    await openExisting(page, '17');
    await toggle(page, 'Whole day').click();
    await button(page, 'Save + future recurring').click();
    await expect(page).toHaveURL('/tabs/calendar');
    // Saving from the 17th onwards ends the original series on the 16th and starts a new one on
    // the 17th, which takes over the weekdays and the old end date. The window for the 10th stays
    // as it was.
    expect(windows(demo, 'blocked')).toMatchObject([
      { last_day: '2026-03-16' },
      { first_day: '2026-03-10' },
      {
        wholeday: 1,
        repeat: '7',
        weekdays: ['1', '2', '3', '4', '5'],
        first_day: '2026-03-17',
        last_day: '2027-03-02',
      },
    ]);
  });

  test('keeps the time that a colleague gives it while its description is edited', async ({ page, demo }) => {
    await openExisting(page, '10');
    await expect(page.getByLabel('End time')).toHaveValue('13:30');
    // The form has loaded once it shows 13:30, so this change is sure to come afterwards. Saving
    // must not put the stale 13:30 back, as only the description was edited.
    windows(demo, 'blocked')[0]!.time_to = '15:00';
    await page.locator('app-event textarea').fill('Dentist');
    await button(page, 'Save').click();
    await expect(notice(page)).toHaveText('Timeslot is saved');
    expect(windows(demo, 'blocked').at(-1)).toMatchObject({ block_description: 'Dentist', time_to: '15:00' });
  });

  test('is removed from one day, then from all that follow', async ({ page, demo }) => {
    // The first request of this kind is the one that loads the window, so opening it fails and
    // offers another try. The removal uses the same request, but by then the single failure is
    // spent.
    demo.on(Calendar.SET_CALENDAR_TIMESLOT_REQUEST, { fail: 500, times: 1 });
    await openExisting(page, '10');
    await button(page, 'Try again').click();
    await button(page, 'Remove').click();
    await button(page, 'Delete').click();
    await expect(notice(page)).toHaveText('Timeslot is removed');
    // Removing one day adds it to the exceptions, and the series keeps its end date.
    expect(windows(demo, 'blocked')).toMatchObject([{ except: ['2026-03-10'], last_day: '2027-03-02' }]);

    await openExisting(page, '17');
    await button(page, 'Remove').click();
    await toggle(page, 'Also remove future recurring Unavailable?').click();
    // Set after the window has loaded, so that the lost answer is that of the removal. The server
    // does carry it out, as the end date of 16 March shows, and the page has to return to the
    // calendar instead of staying on a window that may be gone.
    demo.on(Calendar.SET_CALENDAR_TIMESLOT_REQUEST, { lose: true, times: 1 });
    await button(page, 'Delete').click();
    await expect(notice(page)).toContainText('may have gone through');
    await expect(page).toHaveURL('/tabs/calendar');
    await expect(page.getByRole('button', { name: 'Edit availability' })).toHaveCount(0);
    expect(windows(demo, 'blocked')).toMatchObject([{ last_day: '2026-03-16' }]);
  });
});

test('each client of a class pays with the package or membership that the trainer chose', async ({
  app,
  page,
  demo,
}) => {
  const { openClass, dana, kim } = demo.sample;
  const paidBy = ({ id: client_id }: { id: string }) =>
    demo.db.event_clients.find({ event_id: openClass.id, client_id })!.paid_by;
  // The ampersand checks that the name is shown as it was stored, not as an entity.
  for (const held of demo.db.client_packages.where({ client_id: dana.id })) held.package_name = 'Dusk & dawn';
  await app.signIn('owner@northside.example');
  await openTab(page, demo, openClass, 'Details');
  await page.getByText('Use package or membership instead').click();

  const specify = () => page.getByText('Specify package or membership to deduct', { exact: true }).click();
  const choices = dialog(page).locator('app-card', { hasText: 'Dana Marsh' });
  const choice = (name: string) => choices.getByRole('switch', { name });
  await specify();
  // The two ways to pay exclude each other: the package switch is disabled until the membership
  // switch has been clicked.
  await expect(choice('Deduct Class from package?')).toBeDisabled();
  await choice('Deduct Class from membership?').click();
  await choice('Deduct Class from package?').click();
  await expect(choices.getByRole('combobox')).toContainText('Dusk & dawn');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The dialog is opened again before the class is saved, to check that the page remembers the
  // choice and does not fall back to the membership.
  await specify();
  await expect(choice('Deduct Class from package?')).toBeChecked();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Class has been changed');
  // Polled because the records may change later than the notice appears. Nothing was chosen for
  // Kim in the dialog, yet a package must be recorded for both.
  await expect.poll(() => [paidBy(dana), paidBy(kim)]).toEqual(['package', 'package']);
});

test('workout plans are given to a class and taken from it', async ({ app, page, demo }) => {
  const { spin } = demo.sample;
  const plans = () =>
    demo.db.event_workouts.where({ event_id: spin.id }).map(({ workout_id }) => demo.db.workouts.get(workout_id)!.name);
  await app.signIn('owner@northside.example');
  await openTab(page, demo, spin, 'Workout');
  // The first request for workouts is refused, so the picker opens on the second press of the
  // button.
  demo.on(Workout.CODE, { refuse: 'Not now', times: 1 });
  await button(page, 'Assign workout').click();
  await expect(notice(page)).toContainText('That did not work');
  await button(page, 'Assign workout').click();
  // The preview comes first and must not select anything. The plans are then assigned as Leg day,
  // Hill sprints, and the database has to keep that order. Only the preview needs the steps at the
  // end of the loop, which lead back to the picker.
  for (const [name, action] of [
    ['Hill sprints', 'Preview'],
    ['Leg day', 'Assign'],
    ['Hill sprints', 'Assign'],
  ] as const) {
    await button(page, name).click();
    await button(page, action).click();
    if (action !== 'Preview') continue;
    await expect(dialog(page).getByText('Walking lunge')).toBeVisible();
    await expect(dialog(page).getByRole('button', { name: /Start workout|More/ })).toHaveCount(0);
    await dialog(page).getByRole('button', { name: 'Back' }).click();
  }
  await expect(dialog(page).getByText('2 workouts selected')).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(notice(page)).toHaveText('Changes saved successfully');
  expect(plans()).toEqual(['Leg day', 'Hill sprints']);

  await page.locator('ion-item', { hasText: 'Leg day' }).click();
  await button(page, 'Unassign').click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toHaveText('Workout removed');
  expect(plans()).toEqual(['Hill sprints']);
});

test('a workout plan stays in a class when the next one is added at once', async ({ app, page, demo }) => {
  const { spin } = demo.sample;
  const assign = async (name: string) => {
    await button(page, name).click();
    await button(page, 'Assign').click();
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await app.signIn('owner@northside.example');
  await openTab(page, demo, spin, 'Workout');
  await button(page, 'Assign workout').click();
  await assign('Leg day');
  await button(page, 'Add').click();
  // Installed just before the second save, so that earlier loads of the workouts pass. While the
  // reload after that save is held, Add has to stay disabled: a picker opened then would know only
  // Leg day, and saving it could drop Hill sprints.
  const { release, sent } = await holdRequest(page, Event.GET_WORKOUT_REQUEST);
  await assign('Hill sprints');
  // Once the request is out, the check below is sure to fall within the reload.
  await sent;
  await expect(button(page, 'Add')).toBeDisabled();
  release();
  await button(page, 'Add').click();
  await expect(dialog(page).getByText('2 workouts selected')).toBeVisible();
});

test.describe('the notes of a session, as its client reads them', () => {
  async function openNotes(page: Page, app: App, { sample }: Demo): Promise<void> {
    await app.signIn('dana@northside.example');
    await page.goto('/tabs/dashboard');
    // The event is built from the sample record at this moment, so changes to the record have to
    // be made before the call.
    await openWith(page, '/event-info', { event: { ...new Event(sample.danaSession), is_booked: true } });
    await button(page, 'Notes').click();
  }

  test('hold links, and nothing private', async ({ app, page, context, demo }) => {
    const address = 'https://example.com/map?from=a&to=b';
    await app.signIn('owner@northside.example');
    // The calendar shows this session under the name of its client, which is why the default
    // title, the description, is replaced.
    await openTab(page, demo, demo.sample.danaSession, 'Notes', 'Dana Marsh');
    // The b tag is typed as plain text and has to be shown that way, while the address must become
    // a link with its ampersand intact.
    await page.getByLabel('Workout notes').fill(`Meet <b>here</b>:\n${address}`);
    await page.getByLabel('Private notes').fill('Always late');
    await button(page, 'Save').click();
    await expect(notice(page)).toHaveText('Session has been changed');
    await expect(page).toHaveURL('/tabs/calendar');

    await openNotes(page, app, demo);
    await expect(dialog(page).getByText('Meet <b>here</b>:')).toBeVisible();
    await expect(dialog(page).getByText('Always late')).toHaveCount(0);
    // The route is set on the context, because one on the page would not cover the new tab. This
    // and the wait for the tab both have to be in place before the click.
    await context.route('https://example.com/**', (route) => route.fulfill({ body: '' }));
    const opened = context.waitForEvent('page');
    await dialog(page).getByRole('link').click();
    await expect(await opened).toHaveURL(address);
  });

  test.describe('on an iPhone', () => {
    test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15' });

    test('unfold with "See More"', async ({ app, page, demo }) => {
      // The 24 lines are long enough to be folded and the short note is not. A second "See More"
      // would make the locator match two elements and fail.
      Object.assign(demo.sample.danaSession, { workout_plan: 'One more\n'.repeat(24), notes: 'Short' });
      await openNotes(page, app, demo);
      const note = dialog(page).getByText('One more');
      const height = async () => (await note.boundingBox())!.height;
      // The note has no size until the dialog is shown.
      await expect(dialog(page).getByText('See More')).toBeVisible();
      const before = await height();
      await dialog(page).getByText('See More').click();
      await expect(dialog(page).getByText('See More')).toHaveCount(0);
      expect(await height()).toBeGreaterThan(before);
    });
  });
});
