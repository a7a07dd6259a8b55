import { Event } from '#core/models/calendar/event';
import { typeCard } from '../payment-methods/capture';
import { holdRequest } from '../support/hold-request';
import { laterOn } from '../support/later';
import { openWith } from '../support/open-with';
import { button, dialog, leavePage, notice, tapBack } from '../support/parts';
import { expect, test } from '../support/test';
import {
  answerTo,
  bookingsOf,
  giveEliACard,
  NOW,
  paymentsOf,
  radio,
  row,
  tapClass,
  tapInMonth,
  toPaypal,
  turnFormsOff,
} from './booking';

/** Runs in the page. Only an installed app has a version, and with it PayPal's buttons. */
function installApp(): void {
  const { Capacitor } = window as unknown as { Capacitor: object };
  Object.assign(Capacitor, {
    isNativePlatform: () => true,
    PluginHeaders: [{ name: 'App', methods: [{ name: 'getInfo', rtype: 'promise' }] }],
    nativePromise: async () => ({ version: '7.0.0' }),
  });
}

test.use({ now: NOW });
test.beforeEach(({ demo }) => turnFormsOff(demo));

for (const [way, who, name, choice, field] of [
  ['a package', 'dana', 'membersLift', 'Use Package', 'client_package_id'],
  ['a membership', 'dana', 'membersLift', 'Use Membership', 'client_membership_id'],
  // Chosen already: no card is stored, and the funds cover the class.
  ['funds in credit', 'omar', 'workshop', '', 'id'],
  ['nothing, when it is free', 'eli', 'openGym', '', 'id'],
] as const) {
  test(`a class is booked with ${way}`, async ({ app, page, demo }) => {
    const [client, event] = [demo.sample[who], demo.sample[name]];
    const paid = paymentsOf(demo, client);
    await tapClass(app, who, event);
    if (choice) await radio(page, choice).click();
    await button(page, 'Confirm booking').click();
    await expect(page).toHaveURL(/my-booking/);
    await expect(row(page, event.description).filter({ hasText: 'Booked in' })).toBeVisible();
    expect(demo.db.event_clients.find({ event_id: event.id, client_id: client.id })?.[field]).toBeTruthy();
    expect(paymentsOf(demo, client)).toEqual(paid);
  });
}

test('a card is added on the way, and charged once although the answer is lost', async ({ app, page, demo }) => {
  await tapClass(app, 'eli', demo.sample.workshop);
  await button(page, 'Confirm booking').click();
  await typeCard(page, '4242424242424242');
  demo.on('client_do_class_booking', { lose: true, times: 1 });
  await dialog(page).locator('ion-footer ion-button').last().click();
  await answerTo(page, 'purchase this class for $35.00?');
  await expect(notice(page).locator('.toast-danger')).toBeVisible();
  await button(page, 'Confirm booking').click();
  await expect(page).toHaveURL(/my-booking/);
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['35.00 stripe']);
});

for (const road of ['web checkout', 'buttons']) {
  for (const [choice, isPaid] of [
    ['Pay', true],
    ['Pay, confirmed late', true],
    ['Cancel', false],
    ['close', false],
  ] as const) {
    if (road === 'buttons' && choice === 'Cancel') continue;
    test(`PayPal's ${road}: ${choice}`, async ({ app, page, demo }) => {
      await tapClass(app, 'eli', demo.sample.workshop);
      await radio(page, 'Paypal').click();
      if (road === 'buttons') {
        await page.evaluate(installApp);
        await button(page, 'Confirm booking').click();
        const declined = page.frameLocator('iframe[title=PayPal]');
        await button(page, 'Decline').click();
        await declined.getByText('Fail').click();
        await expect(notice(page)).toHaveText('Processing failed, please try again!');
        await button(page, 'Decline').click();
        await declined.getByText('Cancel').click();
        if (choice === 'Pay') {
          await button(page, 'Decline').click();
          await declined.getByText('Pay with another card').click();
        } else {
          await dialog(page)
            .getByRole('button', { name: isPaid ? choice : 'Back', exact: true })
            .click();
        }
      } else {
        const popup = await toPaypal(page, 'Confirm booking');
        await (choice === 'close' ? popup.close() : button(popup, choice).click({ noWaitAfter: true }));
      }
      await expect
        .poll(() => demo.db.paypal_orders.all()[0]?.state, { timeout: 30_000 })
        .toBe(isPaid ? 'paid' : 'cancelled');
      await expect(page).toHaveURL(isPaid ? /my-booking/ : /event-class-booking/, { timeout: 30_000 });
      await expect(notice(page).locator('.toast-danger')).toHaveCount(0);
      expect(paymentsOf(demo, demo.sample.eli)).toEqual(isPaid ? ['35.00 paypal'] : []);
      expect(bookingsOf(demo, demo.sample.eli)).toHaveLength(isPaid ? 1 : 0);
    });
  }
}

test('a booking that was cancelled too late is restored', async ({ app, page, demo }) => {
  const { earlyRun, dana } = demo.sample;
  await tapClass(app, 'dana', earlyRun);
  await button(page, 'Book').click();
  await button(page, 'Restore booking').click();
  await answerTo(page, 'restore your booking');
  await expect(page).toHaveURL(/my-booking/);
  expect(demo.db.event_clients.find({ event_id: earlyRun.id, client_id: dana.id })?.checkin_attendance).toBe('');
});

test('a class that was moved since the month was loaded shows its new time', async ({ app, page, demo }) => {
  const { membersLift } = demo.sample;
  const permission = await holdRequest(page, Event.GET_BOOKING_PERMISSION_REQUEST);
  await app.signIn('dana@northside.example');
  await app.open('/tabs/bookings/classes');
  await row(page, membersLift.description).first().waitFor();
  await tapInMonth(page, membersLift);
  await permission.sent;
  // So late that the list of the next classes, which had it too, has not.
  membersLift.date = '2026-03-30 19:45:00';
  permission.release();
  await expect(page.locator('app-event-class-booking')).toContainText('7:45 PM');
});

test('a class that was left open shows when it is by then, what it costs, and that it has begun', async ({
  app,
  page,
  demo,
}) => {
  const { workshop } = demo.sample;
  const booking = page.locator('app-event-class-booking');
  await tapClass(app, 'omar', workshop);
  await expect(booking).toContainText('$35.00');
  const day = workshop.date.slice(0, 10);
  Object.assign(workshop, { class_rate: '99.00', date: `${day} 19:45:00` });
  // It would have begun by now.
  await laterOn(page, demo, `${day} 11:05`);
  await expect(booking).toContainText('$99.00');
  await expect(booking).toContainText('7:45 PM');
  await expect(booking).not.toContainText('$35.00');
  await laterOn(page, demo, `${day} 19:55`);
  await expect(booking).toContainText('unavailable for booking due time restrictions');
  await expect(booking).not.toContainText('removed');
  await expect(button(page, 'Confirm booking')).toBeHidden();
});

test('a class that fills up before it is booked is full in the list too', async ({ app, page, demo }) => {
  const { spin } = demo.sample;
  spin.class_max_number++;
  await tapClass(app, 'gina', spin);
  await expect(button(page, 'Confirm booking')).toBeVisible();
  await expect(page.getByText('Spaces left', { exact: true })).toBeVisible();
  // The page itself reads the class again when it opens.
  const permission = await holdRequest(page, Event.GET_BOOKING_PERMISSION_REQUEST);
  await button(page, 'Confirm booking').click();
  spin.class_max_number--;
  permission.release();
  await expect(button(page, 'Join waiting list')).toBeVisible();
  await expect(page.getByText('Spaces left', { exact: true })).toBeHidden();
  await tapBack(page);
  await expect(row(page, 'Spin 45').first()).toContainText('FULL');
});

test('what the client has said yes to is sent: it is refused aloud, and booked though the client goes back', async ({
  app,
  page,
  demo,
}) => {
  const { eli, workshop } = demo.sample;
  giveEliACard(demo);
  await tapClass(app, 'eli', workshop);
  await button(page, 'Confirm booking').click();
  const places = workshop.class_max_number;
  await page.locator('ion-alert').waitFor();
  workshop.class_max_number = demo.db.event_clients.where({ event_id: workshop.id }).length;
  await answerTo(page, 'purchase this class for $35.00?');
  await expect(notice(page)).toContainText('already booked out');
  workshop.class_max_number = places;
  await button(page, 'Confirm booking').click();
  await page.locator('ion-alert').waitFor();
  const requests = await holdRequest(page, 'data/**');
  await answerTo(page, 'purchase this class for $35.00?');
  await requests.sent;
  await page.goBack();
  requests.release();
  await expect(notice(page)).toContainText('Class booked');
  expect(paymentsOf(demo, eli)).toEqual(['35.00 stripe']);
});

test('a full class offers its waiting list', async ({ app, page, demo }) => {
  const { spin, gina } = demo.sample;
  await tapClass(app, 'gina', spin);
  await answerTo(page, 'Join the class waiting list');
  await expect(row(page, 'Spin 45')).toContainText('WL 4');
  expect(demo.db.waiting_list.find({ event_id: spin.id, client_id: gina.id })).toBeTruthy();
});

test('five classes of a series are paid at once, and not again after a lost answer', async ({ app, page, demo }) => {
  giveEliACard(demo);
  await tapClass(app, 'eli', demo.sample.morningFlow);
  await button(page, 'Book multiple classes').click();
  const classes = page.locator('app-event-classes-booking app-event-item-component time');
  for (let index = 0; index < 5; index++) {
    if (index) await classes.nth(index).click();
    await expect(radio(page, 'Paypal')).toHaveCount(index ? 0 : 1);
    await radio(page, /Pay with card/).click();
  }
  demo.on('multi_booking_pay', { lose: true, times: 1 });
  await button(page, 'Make a payment $100.00').click();
  await answerTo(page, 'purchase 5 these classes for $100.00?');
  await expect(row(page, 'Booked in')).toHaveCount(5);
  await expect(page.getByRole('button', { name: 'Make a payment' })).toHaveCount(0);
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['100.00 stripe']);
});

test('without a card a whole series is preselected, and paid at the price of then once a card is added', async ({
  app,
  page,
  demo,
}) => {
  await tapClass(app, 'eli', demo.sample.morningFlow);
  await button(page, 'Book multiple classes').click();
  await button(page, 'Make a payment $240.00').waitFor();
  // A second tap takes the open class out.
  await radio(page, /Pay with card/).click();
  const raiseTo = (class_rate: string) => {
    const { series_id } = demo.sample.morningFlow;
    for (const event of demo.db.events.where({ series_id })) event.class_rate = class_rate;
  };
  raiseTo('30.00');
  await button(page, 'Make a payment $220.00').click();
  await answerTo(page, 'purchase 11 these classes for $330.00?');
  await typeCard(page, '4242424242424242');
  raiseTo('40.00');
  await dialog(page).locator('ion-footer ion-button').last().click();
  await answerTo(page, 'purchase 11 these classes for $440.00?');
  await expect(page).toHaveURL(/my-booking/);
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['440.00 stripe']);
  expect(bookingsOf(demo, demo.sample.eli)).toHaveLength(11);
});

test('funds in credit for one class do not stand in for a card that pays for two', async ({ app, page, demo }) => {
  const { morningFlow, omar } = demo.sample;
  for (const event of demo.db.events.where({ series_id: morningFlow.series_id })) event.class_rate = '40.00';
  await tapClass(app, 'omar', morningFlow);
  await button(page, 'Book multiple classes').click();
  await radio(page, /Pay with card/).click();
  await page.locator('app-event-classes-booking app-event-item-component time').nth(1).click();
  await radio(page, /Pay with card/).click();
  await button(page, 'Make a payment $80.00').click();
  await answerTo(page, 'purchase 2 these classes for $80.00?');
  await typeCard(page, '4242424242424242');
  await dialog(page).locator('ion-footer ion-button').last().click();
  await expect(page).toHaveURL(/my-booking/);
  expect(paymentsOf(demo, omar)).toEqual(['60.00 cash', '80.00 stripe']);
});

test('a client who goes back during a slow booking stays on the list, which shows it', async ({ app, page, demo }) => {
  const { openGym } = demo.sample;
  await tapClass(app, 'eli', openGym);
  const held = await holdRequest(page, 'client_do_class_booking');
  await button(page, 'Confirm booking').click();
  await held.sent;
  await page.goBack();
  await expect(page.locator('app-event-class-booking')).toHaveCount(0);
  held.release();
  await expect(row(page, openGym.description).first()).toContainText('Booked In');
  await expect(page).toHaveURL(/classes/);
});

test('an answer that comes late opens nothing over the page that shows by then', async ({ app, page }) => {
  await app.signIn('eli@northside.example');
  await app.open('/tabs/stores');
  await page.getByRole('button', { name: /^Packages/ }).waitFor();
  await page.locator('ion-tab-button', { hasText: 'Bookings' }).click();
  await page.locator('ion-segment-button', { hasText: 'Classes' }).click();
  const permission = await holdRequest(page, Event.GET_BOOKING_PERMISSION_REQUEST);
  await row(page, 'Evening Flow').first().locator('time').click();
  await permission.sent;
  await page.evaluate(() => history.back());
  await expect(page).toHaveURL(/stores$/);
  permission.release();
  await expect(page.getByRole('status', { name: 'Please wait' })).toHaveCount(0);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('one class of a series is booked with a credit and cancelled again', async ({ app, page, demo }) => {
  const { morningFlow } = demo.sample;
  const booking = () => demo.db.event_clients.find({ event_id: morningFlow.id, client_id: demo.sample.dana.id });
  await tapClass(app, 'dana', morningFlow);
  await button(page, 'Book multiple classes').click();
  await radio(page, 'Use Package').click();
  await button(page, 'Book class').click();
  await button(page, 'Cancel this booking').waitFor();
  expect(booking()?.client_package_id).toBeTruthy();
  await button(page, 'Cancel this booking').click();
  await answerTo(page, 'Cancel booking confirmation');
  await radio(page, 'Use Package').waitFor();
  expect(booking()).toBeUndefined();
});

test('the past bookings keep their place while the upcoming ones show', async ({ app, page }) => {
  await app.signIn('dana@northside.example');
  await app.open('/tabs/bookings/my-booking');
  const rows = page.locator('app-slide:not([inert]) app-event-item-component');
  const show = (name: string) => page.getByRole('tab', { name }).click();
  await show('Past');
  await expect(page.getByRole('tab', { name: 'Past' })).toHaveAttribute('aria-selected', 'true');
  await rows.nth(12).scrollIntoViewIfNeeded();
  await show('Upcoming');
  await expect(rows.first()).toBeInViewport();
  await show('Past');
  await expect(rows.nth(12)).toBeInViewport();
});

test('a notification opens its event once, and says so when it is gone', async ({ app, page, demo }) => {
  await app.signIn('dana@northside.example');
  await app.open('/tabs/bookings/classes');
  await page.locator('app-event-item-component').first().waitFor();
  await openWith(page, '/tabs/bookings/my-booking', { eventId: demo.sample.danaSession.id });
  await expect(page.locator('app-event-info-box-component')).toContainText('Mara');
  await leavePage(page, () => page.goBack());
  await row(page, 'Booked in').first().waitFor();
  await expect(page).toHaveURL(/my-booking/);
  await openWith(page, '/tabs/bookings/classes', {});
  await Promise.all([
    openWith(page, '/tabs/bookings/my-booking', { eventId: '999999' }),
    expect(notice(page)).toHaveText('This booking is not available'),
  ]);
});

test('the trainer filter and the view are kept on the device', async ({ app, page, demo }) => {
  await app.signIn('dana@northside.example');
  await app.open('/tabs/bookings/classes');
  await page.getByRole('tab', { name: 'Week' }).click();
  await button(page, 'Filter').click();
  await page.getByRole('button', { name: 'Trainers' }).click();
  await dialog(page).getByText('Mara Ellison').click();
  await dialog(page)
    .getByRole('button', { name: /Apply|Back/ })
    .last()
    .click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await button(page, 'Save').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.reload();
  await expect(page.locator('app-week-days')).toBeVisible();
  await expect(row(page, 'Tom').first()).toBeVisible();
  await expect(row(page, 'Mara')).toHaveCount(0);
  expect(demo.requests.findLast(({ action }) => action === 'client_dashboard_classes_available')?.body).toMatchObject({
    from: '2026-03-02 09:00:00',
    to: '2026-03-08',
  });
});
