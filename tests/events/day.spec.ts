/*
 * Follows one class, and a few bookings of a client, through the day: check-in, reconciling,
 * finishing, cancelling. The clock stands on the Thursday after the class, and both groups have an
 * open function that leads from the calendar or a booking to the page under test. Amounts and
 * credits are measured before and after through accountOf, so a test does not depend on what the
 * sample clients owed at the start. Changes to demo records play a colleague or trainer at work
 * elsewhere. Routes, holds and demo.on decide which answers fail, arrive late or get lost, and
 * therefore have to be set before the tap that sends the request.
 */
import type { Page } from '@playwright/test';
import type { EventRecord } from '../../demo/records/calendar';
import { membershipCredits, packageCredits } from '../../demo/rules/services/holdings';
import { balanceOf } from '../../demo/rules/payments/money';
import type { Demo } from '../../demo/start';
import { Caller } from '../../demo/testing/caller';
import { AppConstants } from '#core/base/app-constants';
import { Calendar } from '#core/models/calendar/calendar';
import { Event } from '#core/models/calendar/event';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { holdRequest } from '../support/hold-request';
import { laterOn } from '../support/later';
import { openFor } from '../support/open-for';
import { openWith } from '../support/open-with';
import { button, dialog, notice, tapBack } from '../support/parts';
import { expect, test } from '../support/test';

// A Thursday: "Power Hour" was on Monday evening.
test.use({ now: '2026-03-05 12:00' });

/**
 * Bookings that the client has left don't count. The result is the live record or undefined: tests
 * write marks into it to play a colleague, and look it up again to see what was saved.
 */
const bookingOf = ({ db }: Demo, { id: event_id }: EventRecord, { id: client_id }: { id: string }) =>
  db.event_clients.find({ event_id, client_id, has_left: 0 });

test.describe('a trainer', () => {
  test.beforeEach(async ({ app, page }) => {
    await app.signIn('owner@northside.example');
    await app.open('/tabs/calendar');
    // Monday's class lies in the same week as the clock's Thursday, so the week view is enough to
    // reach it.
    await page.locator('ion-segment-button', { hasText: 'Week' }).click();
  });

  // Expects the calendar in its week view. The day comes first, as the class is only looked for
  // after Monday is chosen.
  async function open(page: Page, action: string): Promise<void> {
    await button(page, 'Mon 02').click();
    await page.locator('app-event-item-component', { hasText: 'Power Hour' }).click();
    await dialog(page).getByText(action, { exact: true }).click();
  }

  const toggle = (page: Page, name: string) => dialog(page).locator('ion-toggle', { hasText: name });
  // Callers pass the full name, since clients such as Dana and Eli Marsh share a surname.
  const row = (page: Page, name: string) => page.locator('app-reconcile .client', { hasText: name });

  test('checks clients in, and one who came without a booking', async ({ page, demo }) => {
    const { openClass, kim, dana, eli } = demo.sample;
    await open(page, 'Check-in');
    // These marks are kept on the page only; nothing is stored before "Save check in".
    await button(page, 'Came: Kim Lowe').click();
    await button(page, 'Did not come: Dana Marsh').click();

    await button(page, 'Add/remove client').click();
    await dialog(page).getByText('Eli Marsh', { exact: true }).click();
    // A tap on someone who is booked takes the booking away, so Eli is added and Gina removed in
    // one step.
    await dialog(page).getByText('Gina Holt', { exact: true }).click();
    await button(page, 'Apply').click();
    await button(page, 'Save').click();
    await button(page, 'Yes').click();
    await button(page, 'Came: Eli Marsh').click();
    // The mark was not saved yet when the list of clients changed, and it has to survive that
    // change.
    await expect(button(page, 'Came: Kim Lowe')).toHaveAttribute('aria-pressed', 'true');
    await expect(button(page, 'Came: Gina Holt')).toBeHidden();

    demo.on(Event.SET_CHECKIN_REQUEST, { fail: 500, times: 1 });
    await button(page, 'Save check in').click();
    await expect(notice(page)).toContainText('problem');
    // The failed request has stored nothing. The marks are still on the page, so the next tap
    // alone is enough to save them.
    expect(bookingOf(demo, openClass, kim)?.checkin_attendance).toBe('');
    await button(page, 'Save check in').click();
    await expect(page).toHaveURL('/tabs/calendar');
    const marks = [kim, dana, eli].map((client) => bookingOf(demo, openClass, client)?.checkin_attendance);
    // "Did not come" is stored as cancelled, and Eli, who had no booking at first, now has one
    // that is marked.
    expect(marks).toEqual(['attended', 'cancelled', 'attended']);
  });

  test('leaves the marks that a colleague sets at the same door', async ({ page, demo }) => {
    const { openClass, kim, dana } = demo.sample;
    await open(page, 'Check-in');
    await button(page, 'Came: Kim Lowe').click();
    // The page has already loaded Dana without a mark. If it saved all rows as it sees them, it
    // would wipe out this one.
    bookingOf(demo, openClass, dana)!.checkin_attendance = 'attended';
    await button(page, 'Save check in').click();
    await expect(page).toHaveURL('/tabs/calendar');
    expect([kim, dana].map((client) => bookingOf(demo, openClass, client)?.checkin_attendance)).toEqual([
      'attended',
      'attended',
    ]);
  });

  test('sees at the door, and later at the desk, what a colleague has changed meanwhile', async ({ page, demo }) => {
    const { openClass } = demo.sample;
    const head = page.locator('app-event-head');
    // Changes the class in place behind the page's back. Each call passes another time and name,
    // so the second round can't pass on what the first has left on the screen.
    const change = (time: string, description: string) =>
      Object.assign(openClass, { date: `2026-03-02 ${time}:00`, description, class_rate: '31.00' });
    await open(page, 'Check-in');
    // The old state has to be on the screen first, or the page might load the new one straight
    // away and prove nothing.
    await expect(button(page, 'Came: Kim Lowe')).toBeVisible();
    change('17:15', 'Strong Hour');
    openClass.location_id = demo.db.locations.find({ name: 'Roof garden' })!.id;
    // Two hours go by, and the open page has to catch up without being opened again.
    await laterOn(page, demo, '2026-03-05 14:00');
    for (const text of ['Strong Hour', '05:15 PM', 'Roof garden', '$31.00']) await expect(head).toContainText(text);

    await button(page, 'Back').click();
    await page.locator('app-event-item-component', { hasText: 'Strong Hour' }).click();
    await dialog(page).getByText('Reconcile', { exact: true }).click();
    await button(page, 'Add notes').click();
    // This text is typed but not saved when the class changes, and it must not be lost in the
    // update.
    await page.getByRole('textbox', { name: 'Private notes' }).fill('Good mood');
    await expect(row(page, 'Gina Holt')).toBeVisible();
    change('17:45', 'Long Hour');
    openClass.notes = 'Bring a mat';
    await laterOn(page, demo, '2026-03-05 16:00');
    for (const text of ['Long Hour', '05:45 PM']) await expect(head).toContainText(text);
    // The untouched field takes over the colleague's text, while the one with unsaved input keeps
    // what was typed.
    await expect(page.getByRole('textbox', { name: 'Client notes' })).toHaveValue('Bring a mat');
    await expect(page.getByRole('textbox', { name: 'Private notes' })).toHaveValue('Good mood');
  });

  test('checks clients in also while the names of staff and locations do not load', async ({ page, demo }) => {
    // No number of times is given, so both lists keep failing up to the end of the test.
    for (const list of [EventLocation.CODE, Trainer.CODE]) demo.on(list, { fail: 503 });
    await laterOn(page, demo, '2026-03-05 18:00');
    await open(page, 'Check-in');
    await button(page, 'Came: Kim Lowe').click();
    await button(page, 'Save check in').click();
    await expect(page).toHaveURL('/tabs/calendar');
    expect(bookingOf(demo, demo.sample.openClass, demo.sample.kim)?.checkin_attendance).toBe('attended');
  });

  test('corrects a client who was checked out, and finds the correction next time', async ({ page, demo }) => {
    bookingOf(demo, demo.sample.openClass, demo.sample.dana)!.checkin_attendance = 'cancelled';
    // The mark was written straight into the record, and the reload makes the calendar read it.
    await page.reload();
    await page.locator('ion-segment-button', { hasText: 'Week' }).click();
    await open(page, 'Check-in');
    await expect(button(page, 'Did not come: Dana Marsh')).toHaveAttribute('aria-pressed', 'true');
    await button(page, 'Came: Dana Marsh').click();
    // Returning to the calendar starts a new load of its events. The class is opened again only
    // after that answer, as the old entry could still carry the old mark.
    const reloaded = page.waitForResponse(`**/${Calendar.GET_EVENTS_REQUEST}/`);
    await button(page, 'Save check in').click();
    await reloaded;
    await open(page, 'Check-in');
    await expect(button(page, 'Came: Dana Marsh')).toHaveAttribute('aria-pressed', 'true');
  });

  /** What a client owes in cents, and how many credits it has left for the class. */
  function accountOf({ db, sample }: Demo, { id: client_id }: { id: string }) {
    // Each package and membership is turned into the credits it has left for this one class, and
    // the sum covers all of them. Both figures come from the demo's own rules and not from the
    // screen.
    const credits = [
      ...db.client_packages.where({ client_id }).map((held) => packageCredits(db, held, sample.openClass)),
      ...db.client_memberships.where({ client_id }).map((held) => membershipCredits(db, held, sample.openClass)),
    ];
    return [balanceOf(db, client_id), credits.reduce((total, left) => total + left, 0)] as const;
  }

  test('settles a class in seven ways, and takes all of it back', async ({ page, demo }) => {
    const { openClass, kim, member, dana, gina, omar } = demo.sample;
    // Limited to Dana's business, as another one may have a client with the same first name.
    const named = (first: string) => demo.db.clients.find({ business_id: dana.business_id, first })!;
    const grace = named('Grace');
    // The order matters: the list of expected changes below has one entry for each client in this
    // order, and Grace is expected at index 3.
    const clients = [kim, member, dana, grace, gina, omar, named('Ethan')];
    const accounts = () => clients.map((client) => accountOf(demo, client));
    const before = accounts();
    openClass.reconcile_private_notes = 'Late start';
    await open(page, 'Reconcile');
    // The page must have loaded the first note before the colleague's replaces it, or there would
    // be no old text that it could write back.
    await row(page, 'Kim Lowe').waitFor();
    openClass.reconcile_private_notes = 'By a colleague';

    for (const { first, last } of clients) {
      await row(page, `${first} ${last}`).click();
      if (first === 'Dana') {
        await toggle(page, 'Make a payment').click();
        // Dana has a stored card, and paying with it is already switched on once a payment is
        // made.
        await expect(toggle(page, 'Pay with the stored card')).toHaveAttribute('aria-checked', 'true');
      }
      // Grace pays 50 for a class of 20. She owes 2000 cents for the class and pays 5000, so her
      // balance moves by -3000.
      if (first === grace.first) {
        await toggle(page, 'Make a payment').click();
        await dialog(page).getByLabel('Paid amount').fill('50');
      }
      await button(page, 'Reconcile client').click();
      // A charge to the stored card has to be confirmed; the other ways go through without a
      // question.
      if (first === 'Dana') await button(page, 'Yes').click();
      await expect(row(page, `${first} ${last}`)).toContainText('Reconciled');
    }
    // Seven clients were reconciled, and none of these steps may send back the note that the page
    // loaded at the start.
    expect(openClass.reconcile_private_notes).toBe('By a colleague');
    // Gives, for each client, the change in cents owed and in credits left. Dana's pair is zero
    // because the 2000 for the class and the 2000 from the card cancel out.
    const changes = accounts().map(([owed, left], index) => [owed - before[index]![0], left - before[index]![1]]);
    expect(changes).toEqual([
      [0, -1], // a package
      [0, -1], // a membership
      [0, 0], // the stored card
      [-3000, 0], // 50 in cash for a class of 20
      [2000, 0], // more debts
      [2000, 0], // from the credit of the account
      [0, 0], // paid online before
    ]);
    // Exactly one payment belongs to the booking, so the card was charged once.
    expect(demo.db.payments.where({ for_id: bookingOf(demo, openClass, dana)!.id })).toMatchObject([
      { type: 'stripe', amount: '20.00' },
    ]);

    // A tap on a reconciled row offers to undo it. For Grace this removes the 2000 of the class
    // but not her 5000 in cash: -3000 - 2000 leaves her at -5000 against the start.
    for (const { first, last } of clients) {
      await row(page, `${first} ${last}`).click();
      await button(page, 'Yes').click();
      await expect(row(page, `${first} ${last}`)).not.toContainText('Reconciled');
    }
    // Cash is not paid back: it stays in Grace's account. Online payments are refunded.
    expect(accounts()).toEqual(before.map(([owed, left], index) => [owed - (index === 3 ? 5000 : 0), left]));
  });

  test('finishes a class only when the service agrees', async ({ page, demo }) => {
    const { openClass, gina } = demo.sample;
    const owed = accountOf(demo, gina)[0];
    await open(page, 'Reconcile');
    await button(page, 'Add notes').click();
    await page.getByRole('textbox', { name: 'Private notes' }).fill('Good mood');

    // Only the first attempt is refused, so that the same steps can succeed afterwards.
    demo.on(Event.FINISH_RECONCILE_REQUEST, { refuse: 'The books are closed', times: 1 });
    await button(page, 'Finish reconciling').click();
    await expect(dialog(page)).toContainText("You haven't finished reconciling 7 of the clients in this class.");
    await button(page, 'Finish reconciling all clients').click();
    // This question comes because there are notes that have not been saved.
    await button(page, 'Yes, save notes').click();
    await expect(notice(page)).toHaveText('The books are closed');
    await expect(page).toHaveURL('/event-reconcile');
    // Notes and finishing are separate steps: the note is stored although the finish was refused,
    // and the class stays open.
    expect(openClass).toMatchObject({ reconcile_private_notes: 'Good mood', reconcile_status: '1' });

    await button(page, 'Finish reconciling').click();
    // The note was saved in the first attempt, so this time nothing asks about it.
    await button(page, 'Finish reconciling all clients').click();
    await expect(notice(page)).toHaveText('Class has been reconciled');
    await expect(page).toHaveURL('/tabs/calendar');
    await expect(
      page.locator('app-event-item-component', { hasText: 'Power Hour' }).getByText('R', { exact: true }),
    ).toBeVisible();
    // The status moves from 1 to 2, and Gina, who was not reconciled by hand, is charged the 20
    // for the class.
    expect([openClass.reconcile_status, accountOf(demo, gina)[0] - owed]).toEqual(['2', 2000]);
  });

  test('after a lost answer, finishes by what the service has settled', async ({ page, demo }) => {
    const { gina } = demo.sample;
    const owed = accountOf(demo, gina)[0];
    await open(page, 'Reconcile');
    // The service finishes the class, but the page does not hear of it.
    demo.on(Event.FINISH_RECONCILE_REQUEST, { lose: true, times: 1 });
    await button(page, 'Finish reconciling').click();
    await button(page, 'Finish reconciling all clients').click();
    // The page learns from the service, not from the lost answer, that the clients are settled.
    await expect(row(page, 'Gina Holt')).toContainText('Reconciled');
    // Now that no client is open, finishing needs no further question. The check below shows that
    // the second attempt has not charged Gina again.
    await button(page, 'Finish reconciling').click();
    await expect(page).toHaveURL('/tabs/calendar');
    expect(accountOf(demo, gina)[0] - owed).toBe(2000);
  });

  test('does not finish a class by rows that still show what was taken back', async ({ page, demo }) => {
    const { openClass, gina } = demo.sample;
    // Leaves Gina as the only client, so that the dialog at the end has to count exactly one.
    demo.db.event_clients.remove((booked) => booked.event_id === openClass.id && booked.client_id !== gina.id);
    await open(page, 'Reconcile');
    await row(page, 'Gina Holt').click();
    await button(page, 'Reconcile client').click();
    await expect(row(page, 'Gina Holt')).toContainText('Unreconcile');

    await row(page, 'Gina Holt').click();
    // The question must be open before the requests are blocked, so that nothing needed to show it
    // is held back.
    await button(page, 'Yes').waitFor();
    // The row alone can't be read after the step, and all rows take a while.
    const { release } = await holdRequest(page, Event.GET_RECONCILE_DATA_REQUEST);
    // Playwright tries the route added last first. This one fails the next read and is then used
    // up, so the read of all rows after it runs into the hold.
    await page.route(`**/${Event.GET_RECONCILE_DATA_REQUEST}/`, (route) => route.abort(), { times: 1 });
    await button(page, 'Yes').click();
    // Gina's row still says that she is reconciled, which is no longer true. Finishing by such
    // rows would skip the question about open clients.
    await expect(button(page, 'Finish reconciling')).toBeDisabled();
    release();
    // The click waits until the button is enabled again, which happens after the held answer has
    // come in.
    await button(page, 'Finish reconciling').click();
    await expect(dialog(page)).toContainText("You haven't finished reconciling 1 of the clients in this class.");
    expect(openClass.reconcile_status).toBe('1');
  });

  /** Changes the server's answer to one that the demo service would never give. */
  const answerWith = (page: Page, action: string, change: (member: object) => unknown) =>
    page.route(`**/${action}/`, async (route) => {
      // The request is really sent, so the service carries it out and only the answer differs. An
      // answer names its content in message and keeps it in result under that name, so just that
      // one entry is replaced. If change returns undefined, the entry is missing from the JSON
      // altogether.
      const response = await route.fetch();
      const { result, message } = (await response.json()) as { result: Record<string, object>; message: string };
      await route.fulfill({ response, json: { result: { [message]: change(result[message]!) }, message } });
    });

  test('finishes a class although the server leaves out all optional data', async ({ page, demo }) => {
    await answerWith(page, Event.GET_BOOKING_RESTRICTIONS_REQUEST, () => undefined);
    await answerWith(page, Event.GET_RECONCILE_DATA_REQUEST, (data) => ({ ...data, attendance: undefined }));
    // A bare true instead of an object still has to count as saved.
    await answerWith(page, Event.SET_RECONCILED_NOTES_REQUEST, () => true);
    await open(page, 'Reconcile');
    await button(page, 'Add notes').click();
    await page.getByRole('textbox', { name: 'Private notes' }).fill('Good mood');
    await button(page, 'Finish reconciling').click();
    await button(page, 'Finish reconciling all clients').click();
    await button(page, 'Yes, save notes').click();
    await expect(notice(page)).toHaveText('Class has been reconciled');
    expect(demo.sample.openClass.reconcile_status).toBe('2');
  });

  test('stays at the check-in that was not confirmed', async ({ page }) => {
    // The request arrives and is answered, but with false, which must not pass for success.
    await answerWith(page, Event.SET_CHECKIN_REQUEST, () => false);
    await open(page, 'Check-in');
    await button(page, 'Came: Kim Lowe').click();
    await button(page, 'Save check in').click();
    await expect(notice(page)).toHaveText(AppConstants.CLIENT_ERROR_MESSAGE);
    await expect(page).toHaveURL('/event-check-in');
  });

  test('unreconciles only one client with a double tap on "Yes"', async ({ page }) => {
    await open(page, 'Reconcile');
    await row(page, 'Gina Holt').click();
    await button(page, 'Reconcile client').click();
    await expect(row(page, 'Gina Holt')).toContainText('Reconciled');
    await row(page, 'Gina Holt').click();
    // What a second tap would hit, asked as the dialog starts to close: a real tap could come too late on a slow machine.
    const { x, y, height } = (await row(page, 'Kim Lowe').boundingBox())!;
    // Installs a probe in the page: as soon as an alert or modal starts to close, it looks up what
    // lies under the middle of Kim's row and notes the result on the body. "app" means that a tap
    // there would reach something inside ion-app; an element outside it, or none at all, gives
    // "nothing".
    await page.evaluate(
      ([left, top]) => {
        const look = () =>
          (document.body.dataset['hit'] = document.elementFromPoint(left, top)?.closest('ion-app') ? 'app' : 'nothing');
        for (const name of ['ionAlertWillDismiss', 'ionModalWillDismiss']) document.addEventListener(name, look);
      },
      [x + 60, y + height / 2] as const,
    );
    // The first tap confirms for Gina. The second follows at once, while the dialog is closing
    // over the other rows.
    await button(page, 'Yes').dblclick();
    await expect(row(page, 'Gina Holt')).not.toContainText('Reconciled');
    await expect(page.locator('body')).toHaveAttribute('data-hit', 'nothing');
    // No new dialog may have opened, as it would if the second tap had reached another client's
    // row.
    await expect(page.locator('ion-modal, ion-alert')).toHaveCount(0);
  });

  test('cancels and removes a class from the reconcile page', async ({ page, demo }) => {
    await open(page, 'Reconcile');
    await expect(row(page, 'Gina Holt')).toBeVisible();
    // The page also comes back from an editor that was left before it had loaded.
    const { release, sent } = await holdRequest(page, Event.CODE);
    await button(page, 'Edit').click();
    // Going back before the request is on its way would not test an editor left in the middle of
    // loading.
    await sent;
    // The wait for the response is set up before going back, so a fast answer isn't missed.
    await Promise.all([page.waitForResponse('**/reconcile_event_data/'), page.goBack()]);
    // The late answer now arrives for an editor that is no longer open, and the reconcile page has
    // to stay usable.
    release();
    await expect(row(page, 'Gina Holt')).toBeVisible();
    // The order matters: a cancelled class can still be edited from this page, while removing it
    // ends the page and returns to the calendar.
    for (const action of ['Cancel', 'Remove']) {
      await button(page, 'Edit').click();
      await button(page, action).click();
      // The dialog's button carries the same label as the one on the page, so the search is
      // limited to the dialog.
      await dialog(page).getByRole('button', { name: action, exact: true }).click();
      await expect(notice(page)).toBeVisible();
      if (action === 'Cancel') await expect(page.getByText('(Cancelled)')).toBeVisible();
    }
    await expect(page).toHaveURL('/tabs/calendar');
    expect(demo.db.events.get(demo.sample.openClass.id)).toBeUndefined();
  });

  test('keeps the amount without a network, and charges once although the answer is lost', async ({
    page,
    context,
    demo,
  }) => {
    const { gina } = demo.sample;
    const owed = accountOf(demo, gina)[0];
    await open(page, 'Reconcile');
    await row(page, 'Gina Holt').click();
    const amount = dialog(page).getByLabel('Amount charged');
    await amount.selectText();
    // Typed key by key over the selected text, and the focus stays in the field, so the amount is
    // still being edited when the form is sent.
    await amount.pressSequentially('12.5');

    await context.route('**/hapi/**', (route) => route.abort());
    // Some phones leave the keyboard open, and the focus in the field.
    await button(page, 'Reconcile client').dispatchEvent('click');
    // The network is down, so the form has to stay open, with 12.5 written out as 12.50.
    await expect(notice(page)).toBeVisible();
    await expect(amount).toHaveValue('12.50');
    await context.unrouteAll();

    // The server carries it out, but its answer is lost.
    await page.route('**/reconcile_event_client/', async (route) => {
      // Sends the request to the service and then drops the answer, so the charge exists although
      // the page sees a failure.
      await route.fetch();
      await route.abort();
    });
    await button(page, 'Reconcile client').click();
    await expect(row(page, 'Gina Holt')).toContainText('Reconciled');
    await expect(page.locator('ion-modal')).toHaveCount(0);
    // 12.50 is 1250 cents. A second charge after the lost answer would make it 2500.
    expect(accountOf(demo, gina)[0] - owed).toBe(1250);
  });

  test('records a payment on the day when it is taken, also in a form that was opened before midnight', async ({
    page,
    demo,
  }) => {
    const { dana } = demo.sample;
    await open(page, 'Reconcile');
    await row(page, 'Dana Marsh').click();
    await toggle(page, 'Make a payment').click();
    // An unusual amount, by which the payment can be found again among the others of this client.
    await dialog(page).getByLabel('Paid amount').fill('12.34');
    // Midnight passes while the form is open, so the date from when it was opened is now
    // yesterday's.
    await laterOn(page, demo, '2026-03-06 00:10');
    await button(page, 'Reconcile client').click();
    await button(page, 'Yes').click();
    await expect(row(page, 'Dana Marsh')).toContainText('Reconciled');
    // A string given to toMatch only has to occur in the value, so a time after the date does not
    // matter.
    expect(demo.db.payments.find({ client_id: dana.id, amount: '12.34' })?.date).toMatch('2026-03-06');
  });

  test('does not send a charge again unasked whose outcome could not be read', async ({ page }) => {
    await open(page, 'Reconcile');
    await row(page, 'Gina Holt').waitFor();
    // Tapping the row reads the data once more. That answer has to be in before the next read is
    // blocked, or the block would be spent on it and not on the read after the charge.
    await Promise.all([page.waitForResponse('**/reconcile_event_data/'), row(page, 'Gina Holt').click()]);
    let sent = 0;
    await page.route('**/reconcile_event_client/', async (route) => {
      // Counts the charges that leave the page; each is carried out by the service and then loses
      // its answer.
      sent++;
      await route.fetch();
      await route.abort();
    });
    await page.route('**/reconcile_event_data/', (route) => route.abort(), { times: 1 });
    // The charge itself fails as well, so the wait looks for the address of the reload. Only when
    // that has failed too is the outcome really unknown to the page.
    const reloadFailed = page.waitForEvent('requestfailed', (request) =>
      request.url().includes('reconcile_event_data'),
    );
    await button(page, 'Reconcile client').click();
    await reloadFailed;

    await button(page, 'Reconcile client').click();
    // Declining the question must not send anything, and the row then shows what the first charge
    // has done.
    await page.locator('ion-alert').getByRole('button', { name: 'Cancel' }).click();
    await expect(row(page, 'Gina Holt')).toContainText('Reconciled');
    expect(sent).toBe(1);
  });
});

test('staff who reconcile what only a client leads them to keep the private note of a colleague', async ({
  app,
  page,
  demo,
}) => {
  const { openClass, gina, ines } = demo.sample;
  // Adds to the permissions Ines already has: one to reach the class through a client's page, one
  // to reconcile it.
  ines.permissions = [...ines.permissions, 'CLIENTS', 'CALENDAR_ALL_RECONCILE'];
  openClass.reconcile_private_notes = 'Late start';
  await app.signIn('ines@northside.example');
  await openFor(page, gina, '/clients-events');
  await page.locator('app-tabbed ion-segment-button', { hasText: 'Past' }).click();
  await page.locator('app-event-item-component', { hasText: 'Power Hour' }).first().click();
  await dialog(page).getByText('Reconcile', { exact: true }).click();
  const client = page.locator('app-reconcile .client', { hasText: 'Gina Holt' });
  await client.waitFor();
  // The page already holds "Late start" at this point and could write it back when the client is
  // reconciled.
  openClass.reconcile_private_notes = 'By a colleague';
  await client.click();
  await button(page, 'Reconcile client').click();
  await expect(client).toContainText('Reconciled');
  expect(openClass.reconcile_private_notes).toBe('By a colleague');
});

test.describe('a client', () => {
  // The promise is returned, so each test waits until the sign-in is complete.
  test.beforeEach(({ app }) => app.signIn('dana@northside.example'));

  /** As a tap on the booking in one of the client's lists does. */
  async function open(page: Page, demo: Demo, { id }: EventRecord): Promise<void> {
    await page.goto('/tabs/dashboard');
    // Asks the demo service directly, without the browser, for the list of bookings that the app
    // would get, so the page opens with the same data as after a tap.
    const dana = await new Caller(demo).signIn('dana@northside.example');
    const { member } = await dana.get(Event.CLIENT_BOOKING_REQUEST, { page: 1 });
    // The answer is an object and not an array, and the ids are compared as text because the
    // service may give them as numbers.
    const record = Object.values(member as Record<string, { id: string }>).find((event) => String(event.id) === id);
    await openWith(page, '/event-info', { event: { ...new Event(record), is_booked: true, isPast: false } });
  }

  test('cancels a session in time, and not later, or asks the trainer to', async ({ page, demo }) => {
    const { danaSession, northside } = demo.sample;
    // The session is more than 24 but less than 72 hours away: this policy blocks the
    // cancellation, and the one of 24 hours further down allows it.
    northside.client_area_settings.session_cancellation_policy = '72';
    await open(page, demo, danaSession);
    await expect(button(page, 'Cancel this booking')).toBeDisabled();
    await expect(
      page.getByText("you can't cancel this session due to the 72 hour(s) cancellation policy"),
    ).toBeVisible();

    northside.client_area_settings.allow_clients_cancel_without_approval = false;
    // The first request fails and leaves its outcome open, so the second round has to pass the
    // question before it is sent.
    demo.on(Event.CANCELLATION_REQUEST, { fail: 503, times: 1 });
    for (const told of ['may have gone through', 'Your session request has been sent']) {
      await open(page, demo, danaSession);
      await button(page, 'Request cancellation').click();
      await button(page, 'Submit').click();
      // Only the second round, whose text starts with "Your", meets the question about sending
      // again.
      if (told.startsWith('Your')) await button(page, 'Send again').click();
      await expect(notice(page)).toContainText(told);
    }

    northside.client_area_settings.allow_clients_cancel_without_approval = true;
    northside.client_area_settings.session_cancellation_policy = '24';
    // The booking is opened anew after each change of the policy, so the page works with the new
    // settings.
    await open(page, demo, danaSession);
    await button(page, 'Cancel this booking').click();
    await dialog(page).getByLabel('Leave a comment (optional)').fill('Ill');
    await button(page, 'Cancel Session').click();
    await expect(notice(page)).toHaveText('Session has been cancelled');
    await expect(page).not.toHaveURL('/event-info');
    expect(danaSession).toMatchObject({ cancelled: 1, cancellation_reason: 'Ill' });
  });

  test('finds a cancelled session gone from the count on the home', async ({ app, page, demo }) => {
    await app.open('/tabs/dashboard');
    const sessions = page.getByRole('button', { name: /^Sessions \d+ Upcoming/ });
    // Takes the first number in the button's text: "Sessions 3 Upcoming" gives 3.
    const count = async () => Number(/\d+/.exec(await sessions.innerText())?.[0]);
    const before = await count();
    await page.locator('ion-tab-button', { hasText: 'Bookings' }).click();
    await page.locator('app-event-item-component', { hasText: 'Session' }).first().click();
    await button(page, 'Cancel this booking').click();
    await button(page, 'Cancel Session').click();
    await expect(notice(page)).toHaveText('Session has been cancelled');
    expect(demo.sample.danaSession.cancelled).toBe(1);
    await page.locator('ion-tab-button', { hasText: 'Dashboard' }).click();
    // The home was loaded before the cancellation, so the count is polled until the new figure
    // replaces the old one.
    await expect.poll(count).toBe(before - 1);
  });

  test('learns after a refusal that the trainer has cancelled the session', async ({ app, page, demo }) => {
    await app.open('/tabs/bookings/my-booking');
    // Limited to what is visible, as pages further back may remain in the document with entries of
    // their own.
    const session = page.locator('app-event-item-component:visible', { hasText: 'Session' }).first();
    await session.click();
    // The page must offer the cancellation before the trainer acts, so that it works with an
    // outdated booking.
    await button(page, 'Cancel this booking').waitFor();
    demo.sample.danaSession.cancelled = 1;
    await button(page, 'Cancel this booking').click();
    await button(page, 'Cancel Session').click();
    await expect(notice(page)).toHaveText('Unable to cancel this booking');
    await tapBack(page);
    // Going back shows the list that was opened before, and it has to have learned of the
    // cancellation as well.
    await expect(session).toContainText('Canceled');
  });

  test('finds in the morning what became of a booking that was left open', async ({ app, page, demo }) => {
    const { danaSession } = demo.sample;
    // Moved to 8 March, so that the session is still ahead on both mornings below and can't vanish
    // just because it is over.
    danaSession.date = '2026-03-08 10:00:00';
    await app.open('/tabs/bookings/my-booking');
    await page.locator('app-event-item-component:visible', { hasText: 'Session' }).first().click();
    const booking = page.locator('app-event-info');
    await expect(booking).toContainText('10:00');
    danaSession.date = '2026-03-08 15:30:00';
    await laterOn(page, demo, '2026-03-06 08:00');
    // The new time is shown and the booking still stands: a change of time must not look like a
    // cancellation.
    await expect(booking).toContainText('3:30');
    await expect(booking).toContainText('Booked in');
    danaSession.cancelled = 1;
    await laterOn(page, demo, '2026-03-07 08:00');
    await expect(booking).not.toContainText('Booked in');
    await expect(button(page, 'Cancel this booking')).toBeHidden();
  });

  test('leaves a class too late, and pays for it', async ({ page, demo }) => {
    const { dana, morningFlow } = demo.sample;
    // Books the class through the service, paid with a credit from Dana's package, so that there
    // is something to lose.
    const caller = await new Caller(demo).signIn('dana@northside.example');
    const [held] = demo.db.client_packages.where({ client_id: dana.id });
    const request = { event_id: morningFlow.id, mode: 'deduct_package', client_package_id: held!.id };
    await caller.set(Event.BOOK_CLASS_REQUEST, request);
    // The class starts in less than two days, so with this policy the client is already too late
    // to leave free of charge.
    Object.assign(morningFlow, { class_cancellation_policy: 2, class_cancellation_policy_type: 'days' });

    await open(page, demo, morningFlow);
    await button(page, 'Cancel this booking').click();
    await expect(page.getByText('You can cancel, but will still be charged for the class.')).toBeVisible();
    await button(page, 'Yes').click();
    await expect(notice(page)).toHaveText('Class booking has been cancelled');
    // The booking is kept and not marked as left. It is cancelled but still tied to the package,
    // and that is how the client pays for the class.
    expect(bookingOf(demo, morningFlow, dana)).toMatchObject({
      checkin_attendance: 'cancelled',
      client_package_id: held!.id,
    });
  });
});
