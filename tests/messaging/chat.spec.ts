/*
 * Drives chat pages against the demo server and checks both the screen and the demo store. The
 * first test keeps two signed-in pages side by side, so its steps must follow the order of the
 * conversation. The other two disturb the opening of a chat, with a failing action and with a
 * script that never gets ready.
 */
import type { Page } from '@playwright/test';
import { ChatAction } from '#core/models/messaging/chat';
import { App } from '../support/app';
import { button, dialog } from '../support/parts';
import { expect, test } from '../support/test';

async function say(page: Page, words: string): Promise<void> {
  await page.getByLabel('Chat message').fill(words);
  await button(page, 'Send').click();
}

test('a trainer and a client talk from two browsers', async ({ app, page, demo, browser }) => {
  // A second context has its own cookies and storage, so the client's sign-in leaves the trainer's
  // session in `page` alone. The test opened it, so the test closes it.
  const context = await browser.newContext({ baseURL: demo.url });
  const clientPage = await context.newPage();
  const clientApp = new App(clientPage, demo);
  await clientApp.signIn(demo.sample.omar.email);
  await clientApp.open('/tabs/more');

  await app.signIn(demo.sample.mara.email);
  await app.open('/chat');
  await expect(page.getByText('Welcome to the studio, Eli!')).toBeVisible();
  await expect(page.getByText('Gina Holt'), 'an archived conversation').toBeHidden();
  await button(page, 'Chat with a client').click();
  await dialog(page).getByRole('searchbox').fill('omar said');
  await dialog(page).getByText('Omar Said').click();
  await say(page, 'Coming <b>tonight</b>?');

  await button(clientPage, 'Chat 1').click();
  await button(clientPage, 'Chat with a trainer').click();
  await dialog(clientPage).getByText('Account Owner').click();
  await expect(clientPage.getByText('Coming <b>tonight</b>?')).toBeVisible();
  await say(clientPage, 'On my way');
  await expect(page.getByText('On my way')).toBeVisible();
  // The read marks may reach the store after the text reaches the screen, hence the poll. [1, 1]
  // stands for exactly two messages in the last chat, both read.
  await expect
    .poll(() =>
      demo.db.chats
        .all()
        .at(-1)
        ?.messages.map(({ is_read }) => is_read),
    )
    .toEqual([1, 1]);
  await context.close();
});

test('a chat that cannot open says so', async ({ app, page, demo }) => {
  demo.on(ChatAction.GET_CLIENT_CHAT_DATA, { fail: 500 });
  await app.signIn(demo.sample.dana.email);
  await app.open('/client-chat');
  await expect(page.getByText('The chat is not available')).toBeVisible();
});

test('leaving a chat that never gets ready frees the screen', async ({ app, page, demo }) => {
  // Must be in place before the chat page requests the script. The promise never settles, so
  // anything that awaits it is still waiting on the way back.
  await page.route('**/demo/talkjs/**', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'window.Talk = { ready: new Promise(() => {}) }' }),
  );
  await app.signIn(demo.sample.mara.email);
  await app.open('/tabs/dashboard/upcoming');
  await button(page, 'Chat').click();
  await expect(page).toHaveURL(/\/chat$/);
  await page.goBack();
  await button(page, 'Settings').click();
  await expect(page).toHaveURL(/setting-menu/);
});
