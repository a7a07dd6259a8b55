/*
 * Works through the mailbox as a trainer and, in some tests, as a client: listing, searching,
 * composing, answering session requests and opening messages that fail or have gone. Every test
 * starts signed in as the trainer on the messaging page, and tests that need a client sign in
 * again on the same page. The helpers look at the slide in view or at the open dialog, so a test
 * has to switch tabs or close dialogs before it uses them on something else. Many tests change the
 * demo store or arrange a failing answer first, then check the screen and the stored records.
 */
import type { Page } from '@playwright/test';
import { Client } from '#core/models/clients/client';
import { Message } from '#core/models/messaging/message';
import { answer, button, dialog, expectDialogs, notice, tap } from '../support/parts';
import { expect, test } from '../support/test';

/**
 * Inbox and Sent lie in separate slides. Leaving out inert slides makes the same helper follow
 * whichever tab is in view.
 */
const rows = (page: Page) => page.locator('app-slide:not([inert]) app-message-item');
const openRow = (page: Page, words: string) => rows(page).filter({ hasText: words }).first().locator('.title').click();
const editor = (page: Page) => dialog(page).locator('[contenteditable=true]');
/**
 * The last match is taken because the name is a substring and several segment buttons on the page
 * may contain it.
 */
const tab = (page: Page, name: string) => page.locator('ion-segment-button', { hasText: name }).last();

test.beforeEach(async ({ app, demo }) => {
  await app.signIn(demo.sample.mara.email);
  await app.open('/messaging');
});

test('the inbox pages, searches and removes', async ({ page, demo }) => {
  await expect(rows(page)).toHaveCount(20);
  const { length } = demo.db.messages.where({ from: 'client', business_id: demo.sample.northside.id });
  // Scrolling to the last row makes the list load more, and one scroll need not be enough. The
  // block is repeated until the number of rows equals the number of client messages in the store.
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded();
    expect(await rows(page).count()).toBe(length);
  }).toPass();

  await page.getByRole('searchbox').fill('Members WALL');
  await expect(rows(page)).toHaveCount(1);
  await openRow(page, 'Dana Marsh');
  await expect(dialog(page).getByText('portrait.png')).toBeVisible();
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('No messages in your inbox')).toBeVisible();
  // Removing hides the message from the trainer and keeps the record, so the client still has it.
  // It counts as read because it was opened before it was removed.
  expect(demo.db.messages.find({ subject: 'My new profile picture' })).toMatchObject({
    is_read: 1,
    hidden_from_trainer: 1,
    hidden_from_client: 0,
  });
});

test('each tab keeps its place, and a search starts at the top', async ({ page }) => {
  // A locator is resolved anew at each use. While Sent is in view this would be the sixteenth row
  // there, so it is checked again after the return to Inbox, where it shows that the scroll
  // position was kept.
  const read = rows(page).nth(15);
  await read.scrollIntoViewIfNeeded();
  await tab(page, 'Sent').click();
  await expect(rows(page).first()).toBeInViewport();
  await tab(page, 'Inbox').click();
  await expect(read).toBeInViewport();
  await page.getByRole('searchbox').fill('a');
  await expect(rows(page).first()).toBeInViewport();
});

test('a formatted e-mail to a group reaches each subscriber once, by name', async ({ page, demo }) => {
  await button(page, 'New message').click();
  await button(page, 'Send Email').click();
  await expect(page.getByText('Please enter Email message')).toBeVisible();
  await page.getByText('Select clients...').click();
  await button(page, 'By group').click();
  await page.getByRole('switch', { name: 'Runners' }).click();
  await dialog(page).getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByRole('checkbox', { name: 'Dana Marsh' })).toBeChecked();
  // The picker still lists a client who unsubscribed, with a mark beside the name. The count of 8
  // further down matches the number of mails, and that client's address is not among them.
  await dialog(page).getByRole('searchbox').fill(demo.sample.unsubscribed.first);
  await expect(page.getByText('(unsubscribed)')).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('8 selected')).toBeVisible();

  await page.getByPlaceholder('Subject line').fill('For FIRST_NAME');
  await editor(page).click();
  await button(page, 'Bold').click();
  // Typed key by key, because Bold applies to what is entered at the caret after it was pressed.
  await page.keyboard.type('Hello FIRST_NAME');
  // The log may already hold mails, so the ones sent from here on are cut off by position.
  const before = demo.db.mail_log.all().length;
  await button(page, 'Send Email').click();
  await expect(rows(page).filter({ hasText: 'Hello Dana' }).first()).toBeVisible();
  const mails = demo.db.mail_log.all().slice(before);
  expect(mails).toHaveLength(8);
  expect(mails.map(({ to }) => to)).not.toContain(demo.sample.unsubscribed.email);
  // FIRST_NAME is replaced in the subject as well as inside the bold part of the body: "For
  // FIRST_NAME" arrives as "For Dana".
  expect(mails.find(({ subject }) => subject === 'For Dana')?.body).toMatch(/<b>Hello Dana/);
});

test('a long SMS costs a credit for each part, and without credits there is no text box', async ({ page, demo }) => {
  // Two credits are too few for the full text and exactly enough for the shortened one below.
  demo.sample.northside.sms_balance = 2;
  await button(page, 'New message').click();
  await tab(page, 'Send SMS text').click();
  await page.getByText('Select clients...').click();
  await dialog(page).getByRole('searchbox').fill('Dana Marsh');
  await page.getByRole('checkbox', { name: 'All clients' }).click();
  await button(page, 'Apply').click();
  await page.getByPlaceholder('Write message…').fill('x'.repeat(700));
  // The 700 characters are cut to the limit of 612, which costs 4 credits, so a part holds 153.
  // With a balance of 2 the message is refused.
  await expect(dialog(page)).toContainText('612/612 | SMS Credits: 4');
  await button(page, 'Send SMS').click();
  await expect(notice(page)).toContainText('Not enough SMS credits');
  await page.getByRole('switch', { name: 'Enable UNICODE support' }).click();
  // Unicode lowers the limit to 280, still at 4 credits, and cuts the text that is already there.
  await expect(dialog(page)).toContainText('280/280 | SMS Credits: 4');
  await page.getByRole('switch', { name: 'Enable UNICODE support' }).click();
  // Switching back raises the limit but does not bring the lost text back. 280 characters at 153 a
  // part need 2 parts, which the balance covers, and sending takes it to 0.
  await expect(dialog(page)).toContainText('280/612 | SMS Credits: 2');
  await button(page, 'Send SMS').click();
  await expect(notice(page)).toContainText('Message sent successfully!');
  expect(demo.sample.northside.sms_balance).toBe(0);

  await button(page, 'New message').click();
  await tab(page, 'Send SMS text').click();
  await expect(page.getByText('Your have no SMS Text credits available')).toBeVisible();
  await expect(button(page, 'Send SMS')).toBeHidden();
});

test('an SMS to everybody asks before it is repeated, and hides no older message', async ({ page, demo }) => {
  // Enough for one SMS to every client, so that the credit check does not stop the test before the
  // answer is lost.
  demo.sample.northside.sms_balance = 1000;
  await button(page, 'New message').click();
  await tab(page, 'Send SMS text').click();
  await page.getByText('Select clients...').click();
  await page.getByRole('checkbox', { name: 'All clients' }).click();
  await button(page, 'Apply').click();
  await page.getByPlaceholder('Write message…').fill('Closed today');
  // The request arrives, and its answer does not.
  await page.route(`**/${Message.SEND_SMS}/`, (route) => route.fetch().then(() => route.abort()));
  await button(page, 'Send SMS').click();
  await expect(notice(page)).toContainText('may have gone through');
  await button(page, 'Send SMS').click();
  await expect(page.getByText('Send again?')).toBeVisible();
  await button(page, 'Cancel').click();
  // More than 20 recipients fill more than one page of the list, which matters for the scrolling
  // below. As many different clients as texts means that nobody got it twice and that Cancel sent
  // nothing.
  const texts = demo.db.messages.where({ body: 'Closed today' });
  expect(texts.length).toBeGreaterThan(20);
  expect(new Set(texts.map(({ client_id }) => client_id)).size).toBe(texts.length);

  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await answer(page, 'Yes');
  await tab(page, 'Sent').click();
  // The new texts push the older message beyond the first page. Paging on must still reach it, and
  // it must appear exactly once.
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded();
    expect(await rows(page).filter({ hasText: 'Hello Dana, three things' }).count()).toBe(1);
  }).toPass();
});

test('the composer knows who has just unsubscribed, or does not open', async ({ page, demo }) => {
  await expect(rows(page).locator('img').first(), 'the clients are cached').toBeVisible();
  // Changed in the store after the page has cached its clients, so the cached copy still says that
  // she is subscribed.
  demo.sample.dana.communication_preferences.email_marketing_news_promos_notifications = 0;
  // The first attempt to open the composer is refused and ends in a notice. The second one gets
  // through and has to show the new state instead of the cached one.
  demo.on(Client.CODE, { refuse: 'Not now', times: 1 });
  await button(page, 'New message').click();
  await expect(notice(page)).toContainText('That did not work');
  await button(page, 'New message').click();
  await page.getByText('Select clients...').click();
  await expect(page.getByText('Dana Marsh (unsubscribed)')).toBeVisible();
});

test('the unread count drops with a message that was read', async ({ app, page }) => {
  await app.open('/tabs/dashboard/upcoming');
  const messages = page.getByRole('button', { name: /^Messages \d/ });
  // Taken from the badge before anything is opened, since the count depends on the sample data.
  // With a badge of 3, the button must read "Messages 2" at the end.
  const before = Number(await page.locator('ion-button', { hasText: 'Messages' }).locator('.badge').textContent());
  await messages.click();
  await openRow(page, 'my squat');
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  // Going back while the details are still closing could act on them instead of the page, so the
  // test waits until they are gone.
  await expect(page.locator('app-message-details')).toHaveCount(0);
  await page.goBack();
  await expect(button(page, `Messages ${before - 1}`)).toBeVisible();
});

test('a client writes, and reads the reply', async ({ app, page, demo }) => {
  await app.signIn(demo.sample.dana.email);
  await app.open('/messaging');
  await button(page, 'New message').click();
  // The angle brackets must come out as typed; read as markup, "<b>" would vanish from the row.
  await page.getByLabel('Enter your message below…').fill('Is 5 <b> 6?');
  await button(page, 'Send').click();
  await expect(rows(page).first()).toContainText('Is 5 <b> 6?');

  await app.signIn(demo.sample.mara.email);
  await app.open('/messaging');
  await openRow(page, 'Is 5');
  await button(page, 'Reply').click();
  await editor(page).fill('It is not');
  await button(page, 'Send Email').click();
  await expect(notice(page)).toContainText('Message sent successfully!');

  await app.signIn(demo.sample.dana.email);
  await app.open('/messaging');
  await openRow(page, 'It is not');
  await expect(dialog(page)).toContainText('Northside Studio sent you a message');
});

test.describe('a session request', () => {
  // Leaves each test in an open reply to the request with its text filled in, so that what remains
  // is the choice of answer and the sending. Without touching a switch, the answer is an approval.
  test.beforeEach(async ({ page }) => {
    await openRow(page, 'my squat');
    await expect(dialog(page)).toContainText('45 minutes');
    await button(page, 'Reply').click();
    await editor(page).fill('About your request');
  });

  test('is approved, which starts the session', async ({ page, demo }) => {
    await button(page, 'Send Email').click();
    await expect(page).toHaveURL(/\/event$/);
    expect(demo.sample.openRequest.status).toBe('1');
  });

  // In both cases the first approval reaches the server and its answer is lost. The second case
  // also sends again and is told that the request was answered before; `again` is that text, and
  // undefined skips the step.
  for (const [way, again] of [
    ['the answer was lost', undefined],
    ['the second try is refused', 'This request has been answered'],
  ] as const) {
    test(`starts the session also when ${way}`, async ({ page, demo }) => {
      demo.on(Message.SEND_EMAIL, { lose: true, times: 1 });
      await button(page, 'Send Email').click();
      await expect(notice(page)).toContainText('may have gone through');
      if (again) {
        // Has no `times`, so the refusal stays in force for further sends.
        demo.on(Message.SEND_EMAIL, { refuse: again });
        await button(page, 'Send Email').click();
        await button(page, 'Send again').click();
        await expect(notice(page)).toContainText(again);
      }
      // Leaving the composer has to lead to the session all the same, because the request was
      // approved with the first sending.
      await button(page, 'Back').last().click();
      await answer(page, 'Yes');
      await expect(page).toHaveURL(/\/event$/);
      await expect(page.getByText('45 mins').first()).toBeVisible();
    });
  }

  // The user learns nothing of the approval in either case: the page is reloaded, or the look-up
  // of the message fails once after the composer is left. The session must then start when the
  // message is opened from the list.
  for (const isClosed of [false, true]) {
    const way = isClosed ? 'the app was closed' : 'nothing told that it was approved';
    test(`starts the session when the message is opened again after ${way}`, async ({ page, demo }) => {
      demo.on(Message.SEND_EMAIL, { lose: true, times: 1 });
      await button(page, 'Send Email').click();
      await expect(notice(page)).toContainText('may have gone through');
      if (isClosed) await page.reload();
      else {
        // Registered before Back, so that the look-up made on leaving meets the failure. The
        // composer closes and one dialog, the message itself, stays open.
        demo.on(Message.GET_ONE_MESSAGE, { fail: 503, times: 1 });
        await tap(page, 'Back');
        await answer(page, 'Yes');
        await expectDialogs(page, 1);
        await tap(page, 'Back');
      }
      await expectDialogs(page, 0);
      // The first time, closing the approved message leads to the session. The second time it must
      // stay in the mailbox, or the session would start again at every reading.
      for (const isFirst of [true, false]) {
        await openRow(page, 'my squat');
        await expect(dialog(page)).toContainText('Request was approved.');
        await tap(page, 'Back');
        await expectDialogs(page, 0);
        await expect(page).toHaveURL(isFirst ? /\/event$/ : /messaging/);
        // Closes the session page, so that the list is in view for the second round.
        if (isFirst) await button(page, 'Close').click();
      }
    });
  }

  test('is declined, once the server accepts it', async ({ page, demo }) => {
    await page.getByRole('switch', { name: 'Decline' }).click();
    // With sending locked the server refuses. The form stays open with its text and its choice, so
    // the next click sends the same answer again.
    demo.sample.northside.is_sending_locked = true;
    await button(page, 'Send Email').click();
    await expect(notice(page)).toContainText('Sending is disabled');
    demo.sample.northside.is_sending_locked = false;
    await button(page, 'Send Email').click();
    await expect(rows(page).first()).toContainText('About your request');
    await expect(page).toHaveURL(/messaging/);
    expect(demo.sample.openRequest.status).toBe('4');
  });

  test('is moved, and the client agrees', async ({ app, page, demo }) => {
    const { openRequest } = demo.sample;
    await page.getByRole('switch', { name: 'Suggest another time' }).click();
    await button(page, 'Send Email').click();
    // A suggestion without a time is stopped in the form, with the field marked.
    await expect(page.locator('.has-error')).toContainText('Time');
    await dialog(page).locator('input[type=date]').fill('2031-02-03');
    await page.locator('#suggested-time select').selectOption('9:15 am');
    await button(page, 'Send Email').click();
    // Date and time come from two fields and are stored as one value: 2031-02-03 and 9:15 am
    // become "2031-02-03 09:15:00".
    await expect.poll(() => openRequest).toMatchObject({ status: '3', date: '2031-02-03 09:15:00' });

    // The request's own client has to answer. A plain reply, with no switch touched, counts as
    // agreement and moves the status from "3" to "2".
    await app.signIn(demo.db.clients.get(openRequest.client_id)!.email);
    await app.open('/messaging');
    await openRow(page, 'About your request');
    await button(page, 'Reply').click();
    await page.getByPlaceholder('Subject line').fill('Fine');
    await editor(page).fill('See you then');
    await button(page, 'Send').click();
    await expect.poll(() => openRequest.status).toBe('2');
  });
});

test("a client's message cannot lead the app away", async ({ page, demo }) => {
  const message = demo.db.messages.find({ subject: 'My new profile picture' })!;
  const address = 'https://elsewhere.example/sign-in';
  // Set on the context, because a route on `page` would not cover the new tab that the link opens.
  await page.context().route(address, (route) => route.fulfill({ body: 'Please sign in' }));
  message.is_html = 1;
  message.body = `<a download href="${address}">My form</a>`;
  // The list was loaded before the message was changed, so it has to be fetched again.
  await page.reload();
  await openRow(page, 'My form');
  // The wait starts before the click; started afterwards, it could miss the event. It is awaited
  // further down, as awaiting it here would block the click.
  const opened = page.context().waitForEvent('page');
  await dialog(page).getByText('My form').click();
  expect((await opened).url()).toBe(address);
  await expect(page).toHaveURL(/\/messaging$/);
});

test('a message that does not load opens nothing', async ({ page, demo }) => {
  // Without `times` the failure stays, so a repeated request could not hide it.
  demo.on(Message.GET_ONE_MESSAGE, { fail: 500 });
  await openRow(page, 'Dana Marsh');
  await expect(notice(page)).toContainText('An error occurred. Please try again!');
  await expect(page.locator('app-message-details')).toHaveCount(0);
});

test('a message that went with its client is told, and leaves the list', async ({ page, demo }) => {
  const row = rows(page).filter({ hasText: 'Dana Marsh' }).first();
  await expect(row).toBeVisible();
  // Removed behind the back of the loaded list: the row is still there, but its message is not.
  demo.db.messages.remove({ client_id: demo.sample.dana.id });
  await row.locator('.title').click();
  await expect(notice(page)).toContainText('This is not there any more');
  await expect(row).toHaveCount(0);
});

test('the client filter holds for both tabs, until "All clients"', async ({ page, demo }) => {
  await button(page, 'Filter').click();
  await dialog(page).getByRole('searchbox').fill('Dana Marsh');
  await dialog(page).getByText('Dana Marsh').click();
  await tab(page, 'Sent').click();
  await expect(rows(page)).toHaveCount(1);
  await openRow(page, 'Hello Dana, three things');
  await expect(dialog(page)).toContainText(demo.sample.dana.email);
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await button(page, 'Filter 1').click();
  await dialog(page).getByText('All clients').click();
  // Twenty rows again, in place of the single one under the filter, show that the filter was
  // lifted.
  await expect(rows(page).nth(19)).toBeAttached();
});

test('a placeholder is copied', async ({ page, context }) => {
  // Reading the clipboard from the page needs a permission, which the check at the end depends on.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await button(page, 'New message').click();
  await button(page, 'Placeholders').click();
  await page.getByText("LAST_NAME = client's last name").click();
  await expect(notice(page)).toContainText('Copied to clipboard');
  expect(await page.evaluate('navigator.clipboard.readText()')).toBe('LAST_NAME');
});
