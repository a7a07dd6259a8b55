/*
 * Uploads, renames, shares, downloads and removes files on the pages for a client's forms, a
 * client's uploads, documents shared with all clients, and vaccine proofs. The helpers follow the
 * user's path: pick hands a file to the browser's chooser, saveAs names it in the popup, and
 * choose opens a row's menu and takes an entry. The checks compare the rows on the screen with the
 * documents in demo.db, above all whether is_shared is right after each step. Refused, lost and
 * held requests show when the page keeps its state, reloads it or asks before sending again.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { holdRequest } from '../support/hold-request';
import { openFor } from '../support/open-for';
import { answer, button, dialog, notice, tapBack } from '../support/parts';
import { expect, test } from '../support/test';

/**
 * The same bytes are compared with the downloaded file later. Tests spread this object to vary the
 * name or the type.
 */
const SCAN = { name: 'scan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4 scan') };

const rows = (page: Page) => page.locator('app-frame app-document-row');
/**
 * The text only has to occur in the row, so "Knee" still finds a file after its name has grown
 * around that word.
 */
const row = (page: Page, name: string) => rows(page).filter({ hasText: name });
const entries = (page: Page) => page.locator('app-menu ion-item');

async function choose(page: Page, name: string, entry: string) {
  await row(page, name).getByRole('button', { name: 'More' }).click();
  await button(page, entry).click();
}

async function pick(page: Page, file = SCAN) {
  // The wait starts before the tap and is awaited after it; the other way round, the chooser could
  // open unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Upload file').click();
  await (await chooser).setFiles(file);
}

async function saveAs(page: Page, name: string) {
  // Filling replaces the suggested name. The extension is not typed, as the app adds it:
  // "Knee.scan" becomes "Knee.scan.pdf".
  await page.getByPlaceholder('Enter file name').fill(name);
  await button(page, 'Save').click();
}

test("a client's waiver is renamed without being shared with all clients, and deleted", async ({ app, page, demo }) => {
  const waiver = demo.db.documents.find({ kind: 'form' })!;
  // Starts as shared, so that the 0 after the rename proves that saving clears the flag and does
  // not just keep it.
  waiver.is_shared = 1;
  await app.signIn('owner@northside.example');
  await openFor(page, demo.sample.dana, '/clients-form');
  await page.locator('ion-segment-button', { hasText: 'Attachments' }).click();
  await choose(page, 'Signed waiver', 'Edit');
  await saveAs(page, 'Medical waiver');
  await expect(row(page, 'Medical waiver.pdf')).not.toContainText('Shared');
  expect(waiver).toMatchObject({ public_filename: 'Medical waiver.pdf', is_shared: 0 });
  await choose(page, 'Medical waiver', 'Delete');
  await button(page, 'Yes').click();
  // The waiver was the only attachment, so its removal leaves the empty list.
  await expect(page.getByText('No files uploaded')).toBeVisible();
  expect(demo.db.documents.get(waiver.id)).toBeUndefined();
});

test.describe("a client's uploads", () => {
  test.beforeEach(async ({ app, page, demo }) => {
    await app.signIn('owner@northside.example');
    await openFor(page, demo.sample.dana, '/clients-document-photos');
    // The array fixes number and order of the rows. Waiting for it also ensures that the list has
    // loaded before a test acts on it.
    await expect(rows(page)).toHaveText([/Posture.png/, /Training history.pdf.*Shared/]);
  });

  test('are uploaded, renamed, shared, downloaded and removed', async ({ page, demo }) => {
    await pick(page);
    // The dot in the name checks that only the real extension is added on saving and cut off again
    // in the editor.
    await saveAs(page, 'Knee.scan');
    await expect(rows(page).first()).toContainText('Knee.scan.pdf');
    const stored = demo.db.documents.find({ public_filename: 'Knee.scan.pdf' })!;
    expect(stored).toMatchObject({ kind: 'client', client_id: demo.sample.dana.id, is_shared: 0 });

    await choose(page, 'Knee', 'Edit');
    await expect(page.getByPlaceholder('Enter file name')).toHaveValue('Knee.scan');
    // A name with a path and markup has to be shown as plain text, character by character.
    await saveAs(page, '../Knee <b>2</b>');
    await expect(rows(page).first()).toContainText('../Knee <b>2</b>.pdf');

    await choose(page, 'Knee', 'Share');
    await expect(notice(page)).toContainText('You have shared this file for Dana Marsh. They can access it');
    await expect(row(page, 'Knee')).toContainText('Shared');
    // Sharing goes to the same record and must leave the name as it is.
    expect(stored).toMatchObject({ public_filename: '../Knee <b>2</b>.pdf', is_shared: 1 });

    const downloaded = page.waitForEvent('download');
    await choose(page, 'Knee', 'Download');
    const download = await downloaded;
    // The stored name is made fit for a file system: the leading dots are gone and each of the
    // signs / < > turns into an underscore, so "</b>" ends up as "__b_".
    expect(download.suggestedFilename()).toBe('_Knee _b_2__b_.pdf');
    expect(await readFile(await download.path())).toEqual(SCAN.buffer);
    await expect(notice(page)).toHaveText('Download file completed');

    await choose(page, 'Knee', 'Remove');
    await button(page, 'Yes').click();
    await expect(rows(page)).toHaveCount(2);
    expect(demo.db.documents.get(stored.id)).toBeUndefined();
  });

  test('stay as they were after a refusal', async ({ page, demo }) => {
    // Without a number of times the refusal holds for the whole test, and each of the three
    // actions below meets it.
    demo.on('client_files', { refuse: 'Not now' });
    await choose(page, 'Posture', 'Share');
    await expect(notice(page)).toHaveText('Please fill in all required fields');
    await choose(page, 'Posture', 'Remove');
    await button(page, 'Yes').click();
    await expect(notice(page)).toContainText('has a problem');
    await choose(page, 'Posture', 'Edit');
    await saveAs(page, 'Side view');
    await expect(notice(page)).toHaveText('Please fill in all required fields');
    // The popup stays open with the typed name, so the user can try again without typing it anew.
    await expect(page.getByPlaceholder('Enter file name')).toHaveValue('Side view');
    // The pattern ends right after the size, so a "Shared" behind it would fail the check.
    await expect(rows(page).first()).toHaveText(/Posture.png.* kb\s*$/);
  });

  test('show that a file is shared or uploaded when only the answer was lost', async ({ page, demo }) => {
    // The verb in front limits the loss to changing and uploading. Reading the list under the same
    // name still works, and so the page can find out what has really happened.
    for (const verb of ['set', 'upload']) demo.on(`${verb} client_files`, { lose: true });
    await choose(page, 'Posture', 'Share');
    await expect(row(page, 'Posture')).toContainText('Shared');
    await pick(page);
    await saveAs(page, 'Knee');
    await expect(notice(page)).toContainText('may have gone through');
    // The upload is listed although the popup could not confirm it, and new files come first.
    await expect(rows(page)).toHaveText([/Knee.pdf/, /Posture/, /Training/]);
    await button(page, 'Save').click();
    // Saving once more leads to a question, and declining it keeps the file from being stored
    // twice.
    await answer(page, 'Cancel');
    expect(demo.db.documents.where({ public_filename: 'Knee.pdf' })).toHaveLength(1);
  });

  test('ask before they are sent again after the user gave up', async ({ page }) => {
    // The request gets no answer, which leaves time to give up in the waiting overlay.
    await holdRequest(page, 'client_files');
    await pick(page);
    await button(page, 'Save').click();
    await page.getByRole('status', { name: 'Please wait' }).getByText('Cancel').click();
    // Giving up does not prove that the service did nothing, so the outcome is reported as open
    // and the next save has to ask.
    await expect(notice(page)).toContainText('may have gone through');
    await button(page, 'Save').click();
    await expect(page.locator('ion-alert')).toContainText('Send again?');
  });

  test('keep the popup open until an upload has worked', async ({ page, demo }) => {
    // The type is turned down as soon as the file is picked, so the next step picks another one
    // instead of closing a popup.
    await pick(page, { ...SCAN, name: 'page.html', mimeType: 'text/html' });
    await expect(notice(page)).toHaveText('The file format is not accepted. Please try again');
    await pick(page);
    // A name of spaces counts as no name.
    await saveAs(page, '  ');
    await expect(notice(page)).toHaveText('Enter a file name');
    // A refusal shows the service's own words, while the status 413 below gets a fixed message of
    // the app.
    demo.on('client_files', { refuse: 'Your storage is full', times: 1 });
    await saveAs(page, 'pdf notes');
    await expect(notice(page)).toHaveText('Your storage is full');
    demo.on('client_files', { fail: 413, times: 1 });
    // Only the button is tapped from here on: file and name must still be in the popup after each
    // failure.
    await button(page, 'Save').click();
    await expect(notice(page)).toHaveText('Upload field failed');
    await button(page, 'Save').click();
    await expect(rows(page)).toHaveText([/pdf notes/, /Posture/, /Training/]);
  });

  test('show a photo in a popup', async ({ page }) => {
    await choose(page, 'Posture', 'View');
    // An image that could not be loaded has a natural width of 0, so this also proves that the
    // photo has arrived.
    await expect(dialog(page).getByAltText('Posture.png')).toHaveJSProperty('naturalWidth', 480);
  });
});

test('what is shared with all clients reaches a client, who can only view and download it', async ({ app, page }) => {
  await app.signIn('owner@northside.example');
  await app.open('/setting-shared-documents');
  // Plain text is used because the browser can show it in the new window, where its words are read
  // at the end.
  await pick(page, { name: 'Warm-up.txt', mimeType: 'text/plain', buffer: Buffer.from('Ten squats') });
  await button(page, 'Save').click();
  await choose(page, 'Warm-up', 'Share');
  await expect(notice(page)).toContainText('You have shared this file with all of your clients.');
  await choose(page, 'Summer', 'Unshare');
  await expect(notice(page)).toHaveText('File has been unshared');
  await choose(page, 'Price list', 'Remove');
  await button(page, 'No').click();
  // After "No" the menu is still open behind the alert. The alert has to be gone before "Remove"
  // is tapped a second time.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(entries(page)).toHaveCount(0);
  await expect(rows(page)).toHaveText([/Warm-up/, /Summer/, /House rules/]);

  await app.signIn('gina@northside.example');
  await app.open('/shared-documents');
  // The client has no files of her own, and of the shared ones "Summer" is missing because it was
  // unshared above.
  await expect(page.locator('app-card')).toHaveText([/only for me.*hasn't shared/, /everyone.*Warm-up.*House rules/]);
  await expect(rows(page)).toHaveCount(2);
  await row(page, 'Warm-up').click();
  await expect(entries(page)).toHaveText(['View', 'Download', 'Cancel']);
  // Viewing opens a window of its own, and the wait for it has to begin before the tap.
  const opened = page.waitForEvent('popup');
  await button(page, 'View').click();
  await expect((await opened).locator('body')).toHaveText('Ten squats');
  await tapBack(page);
  await expect(page).toHaveURL(/tabs\/dashboard/);
});

test.describe('vaccine verification', () => {
  test('a trainer sets the flag and renames a proof; a refused switch goes back', async ({ app, page, demo }) => {
    const { dana } = demo.sample;
    dana.vaccine_verified = 0;
    const proof = demo.db.documents.find({ kind: 'vaccine', client_id: dana.id })!;
    // Set to shared on purpose, so that the rename at the end has a flag to clear.
    proof.is_shared = 1;
    await app.signIn('owner@northside.example');
    await openFor(page, dana, '/clients-vaccine-verification');
    const verified = page.getByRole('switch', { name: 'Dana Marsh is vaccine verified' });
    await expect(rows(page)).toHaveCount(1);
    // Opening the page must ask for the files once, not twice.
    expect(demo.requests.filter(({ action }) => action === 'get_vaccine_verification_client_files')).toHaveLength(1);
    demo.on('client_vaccine_verified', { refuse: 'Not now', times: 1 });
    await verified.click();
    await expect(notice(page)).toHaveText('Not now');
    await expect(verified).not.toBeChecked();
    demo.on('client_vaccine_verified', { lose: true, times: 1 });
    await verified.click();
    await expect(notice(page)).toContainText('has a problem');
    // Only the answer was lost, so the switch has to stay on, as the service now has it, in spite
    // of the error shown.
    await expect(verified).toBeChecked();
    await verified.click();
    await expect(notice(page)).toHaveText('Dana Marsh is not vaccine verified');
    await verified.click();
    await expect(notice(page)).toHaveText('Dana Marsh is vaccine verified');
    await expect(verified).toBeChecked();
    expect(dana.vaccine_verified).toBe(1);
    // An answer may be the new value.
    const json = { result: { client_vaccine_verified: false }, message: 'client_vaccine_verified' };
    // From here on the demo service no longer sees this request. The switch is on, so the tap
    // turns it off and the answer false is the new value, not a failure.
    await page.route('**/client_vaccine_verified/', (route) => route.fulfill({ json }));
    await verified.click();
    await expect(notice(page)).toHaveText('Dana Marsh is not vaccine verified');

    await choose(page, 'Vaccination', 'Edit');
    await saveAs(page, 'Booster');
    // The menu has to close before the rows are compared, which shows that the rename has been
    // completed.
    await expect(entries(page)).toHaveCount(0);
    await expect(rows(page)).toHaveText([/Booster.pdf/]);
    // Saved as shared, it would be shared with all clients.
    expect(proof).toMatchObject({ public_filename: 'Booster.pdf', is_shared: 0 });
  });

  test('a client uploads a proof, and can neither rename nor remove it', async ({ app, page, demo }) => {
    const { gina } = demo.sample;
    await app.signIn('gina@northside.example');
    await openFor(page, gina, '/clients-vaccine-verification');
    await expect(page.getByText('No uploaded documents')).toBeVisible();
    await expect(page.getByText('Allowed files')).toBeHidden();
    await pick(page);
    await button(page, 'Save').click();
    await row(page, 'scan.pdf').click();
    // Tapping the own proof offers no entry for renaming or removing it.
    await expect(entries(page)).toHaveText(['View', 'Download', 'Cancel']);
    expect(demo.db.documents.find({ kind: 'vaccine', client_id: gina.id })?.public_filename).toBe('scan.pdf');
  });
});
