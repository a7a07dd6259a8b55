import { readFile } from 'node:fs/promises';
import { type Download, expect, type Page } from '@playwright/test';
import { PASSWORD } from '../../demo/sample/sign-ins';

const VISIBLE_PAGE = 'ion-router-outlet > .ion-page:not(.ion-page-hidden)';

// What nearly every screen has.
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const dialog = (page: Page) => page.locator('ion-modal').last();
export const notice = (page: Page) => page.locator('#korvane-notice');
export const tab = (page: Page, name: string) => page.locator('ion-segment-button', { hasText: name });

/** Taps a button of the uppermost dialog. */
export const tap = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).click();
/** Taps a button of the open question. */
export const answer = (page: Page, name: string) =>
  page.locator('ion-alert').getByRole('button', { name, exact: true }).last().click();
export const expectDialogs = (page: Page, count: number) => expect(page.locator('ion-modal')).toHaveCount(count);

/** Waits for the end of a change to a new page: until then both pages have their buttons, such as "Back". */
export const expectOnePage = (page: Page) =>
  expect(page.locator(`${VISIBLE_PAGE} ~ .ion-page:not(.ion-page-hidden)`)).toHaveCount(0);

export const shownPage = (page: Page) => page.locator(VISIBLE_PAGE).filter({ visible: true }).last().elementHandle();

/** Waits until the page has gone that `act` leaves. The address changes before that, and an earlier page shows late. */
export async function leavePage(page: Page, act: () => Promise<unknown>): Promise<void> {
  const left = await shownPage(page);
  await act();
  await left.waitForElementState('hidden');
}

export async function tapBack(page: Page): Promise<void> {
  await expectOnePage(page);
  await leavePage(page, () => button(page, 'Back').click());
}

/** Signs in by the keyboard. */
export async function typePassword(page: Page, email: string, password = PASSWORD): Promise<void> {
  await page.getByRole('textbox', { name: 'Email', exact: true }).fill(email);
  await page.getByRole('textbox', { name: 'Password', exact: true }).fill(password);
  // Until the brand has loaded, the busy layer covers the form and Enter does nothing.
  await expect(page.getByRole('status', { name: 'Please wait' })).toHaveCount(0);
  await page.keyboard.press('Enter');
}

/** The PDF that a tap opens in a new tab, where the test's browser downloads it. */
export async function openedPdf(page: Page, act: () => Promise<void>): Promise<string> {
  const download = new Promise<Download>((resolve) => page.once('popup', (opened) => opened.once('download', resolve)));
  await act();
  return readFile(await (await download).path(), 'latin1');
}

/** What the settings menu does. */
export const signOut = (page: Page) =>
  page.evaluate(async () => {
    const { userService } = window.testDoor;
    await userService.logout();
    await userService.handleAfterLogout();
  });
