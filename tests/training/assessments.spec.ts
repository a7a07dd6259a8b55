/*
 * Drives the assessment screens as a trainer and as a client, and compares what they show with
 * what the sample service has stored. A test signs in, opens a history, and changes records of
 * demo.sample directly where it needs another starting state or a colleague's edit. The service
 * answers from those same objects, so whether a change comes before or after the app has loaded
 * decides what is proved. Faults are set with demo.on ahead of the click that meets them. Page
 * checks retry, while reads of demo.db happen once, so a page check has to come first.
 */
import type { Page } from '@playwright/test';
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import { picture } from '../../demo/sample/files';
import { answer, button, dialog, expectDialogs, expectOnePage, leavePage, notice } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';

// The same moment holds for the service and for dates in the page, so 02 March 2026, a Monday, is
// today in the tests below; ages and the refusal of a future date depend on it.
test.use({ now: '2026-03-02 09:00' });

const rows = (page: Page) => page.locator('app-assessment-history app-list app-list-row');
/**
 * The pattern is anchored at the start alone, so a label may go on after the name. The name goes
 * in unescaped, and one that begins two fields makes a fill fail as ambiguous.
 */
const number = (page: Page, name: string) => page.getByRole('textbox', { name: new RegExp(`^${name}`) });

/**
 * Returns once the slide has arrived. The selected tab alone does not show that, and what follows
 * could meet a field that is still moving; 0.99 leaves a hundredth for rounding.
 */
async function tab(page: Page, hasText: string): Promise<void> {
  await page.locator('ion-segment-button', { hasText }).click();
  await expect(page.getByRole('tab', { name: hasText })).toHaveAttribute('aria-selected', 'true');
  await expect(page.locator('app-assessment app-slide:not([inert])')).toBeInViewport({ ratio: 0.99 });
}

/**
 * The wait for the chooser starts before the click and is awaited after it. Begun later it could
 * miss the event, and awaited at once it would hold up the click that causes it. A file input
 * clicked by script opens one only within the tap (openOnlyWithinTaps), so the app cannot put a
 * request in between.
 */
async function pickFile(page: Page, name: string): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Upload file').click();
  await (await chooser).setFiles({ name, mimeType: 'image/png', buffer: Buffer.from(picture('posture')) });
}

async function openHistory(page: Page, name: string): Promise<void> {
  await page.goto('/tabs/clients');
  await page.getByText('Assessments').click();
  await dialog(page).getByRole('searchbox').fill(name);
  await dialog(page).getByText(name).click();
}

test.describe('a trainer', () => {
  test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

  test('is asked before a new assessment is left, or sent again after a lost answer', async ({ page, demo }) => {
    await openHistory(page, 'Kim Lowe');
    await button(page, 'New assessment').click();
    await number(page, 'Weight').fill('70');
    // The number is still being typed.
    await page.evaluate(() => history.back());
    await answer(page, 'No');
    // The service stores the assessment and its answer gets lost, once. The app cannot tell
    // whether it was saved, so the next Save asks before it sends; after Cancel the one stored
    // record is that of the first attempt.
    demo.on(Assessment.ASSESSMENT_REQUEST, { lose: true, times: 1 });
    await button(page, 'Save').click();
    await expect(notice(page)).toBeVisible();
    await button(page, 'Save').click();
    await expect(button(page, 'Send again')).toBeVisible();
    await button(page, 'Cancel').click();
    expect(demo.db.assessments.where({ client_id: demo.sample.kim.id })).toHaveLength(1);
  });

  test('records a first assessment; a failed upload makes no second one', async ({ page, demo }) => {
    const { kim } = demo.sample;
    Object.assign(kim, { gender: 'Not known', birthday_year: null, birthday_month: null, birthday_day: null });
    await openHistory(page, 'Kim Lowe');
    await expect(page.getByText('No assessments found')).toBeVisible();
    await button(page, 'New assessment').click();
    await button(page, 'Calculate BMI').click();
    await expect(page.getByText("You must enter their 'Weight' first")).toBeVisible();
    await expect(button(page, 'Use previous measurements')).toBeHidden();
    await number(page, 'Weight').fill('70');
    await number(page, 'Height').fill('175');
    await button(page, 'Calculate BMI').click();
    // 70 kg at 1.75 m gives 70 / 3.0625 = 22.857, shown with one decimal.
    await expect(number(page, 'BMI')).toHaveValue('22.9');

    await page.getByRole('button', { name: /^Age/ }).click();
    await page.locator('#client-birthday').fill('2001-01-15');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(page.getByRole('button', { name: /^Age/ })).toContainText('25');

    await page.getByRole('combobox', { name: 'Method' }).selectOption('durnin_womersley');
    await button(page, 'Calculate body fat %').click();
    await expect(page.getByText('skin folds: Bicep, Tricep, Subscapular, Suprailiac, Gender')).toBeVisible();
    await page.getByRole('combobox', { name: 'Gender' }).selectOption('Male');
    await tab(page, 'Skin folds');
    for (const site of ['Bicep', 'Tricep', 'Subscapular', 'Suprailiac']) await number(page, site).fill('10');
    await tab(page, 'Info');
    await button(page, 'Calculate body fat %').click();
    // The four folds add up to 40. With the Durnin and Womersley values for men in their twenties
    // the density is 1.1631 - 0.0632 * log10(40) = 1.06185, and 495 / 1.06185 - 450 = 16.17.
    // Gender and age therefore have to be in place first.
    await expect(number(page, 'Body fat')).toHaveValue('16.17');

    await tab(page, 'Uploads');
    await pickFile(page, 'front.png');
    await expect(page.getByText('front.png')).toBeVisible();
    // Refuses the upload alone, so the first Save stores the assessment and leaves the file
    // behind. The second Save must send the file for that same record; saving the assessment anew
    // would put a second row in the list below.
    demo.on(Assessment.UPLOAD_FILE_ASSESSMENT, { refuse: 'Not now', times: 1 });
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('could not be uploaded');
    await button(page, 'Save').click();
    await expect(rows(page)).toHaveText([/02 March, Monday\s*70 kg/]);

    const stored = demo.db.assessments.where({ client_id: kim.id });
    // An array here must match in length too, so this proves a single record. The fold average of
    // 5 is the total of 40 over eight, not over the four sites that were filled.
    expect(stored).toMatchObject([{ figures: { bmi: 22.9, fat: 16.17, folds_skin_total: 40, folds_skin_average: 5 } }]);
    expect(demo.db.documents.where({ assessment_id: stored[0]!.id })).toMatchObject([
      { public_filename: 'front.png', is_shared: 1 },
    ]);
    expect(kim).toMatchObject({ gender: 'Male', birthday_year: 2001 });
  });

  test('starts from the previous values, with a new custom field, and returns to the profile', async ({
    page,
    demo,
  }) => {
    const { dana, lastAssessment } = demo.sample;
    // The gender stays, so the client's record must not be written.
    demo.on(Client.API_REQUEST, { refuse: 'Unexpected' });
    await openProfile(page, 'Dana Marsh');
    await page.getByRole('button', { name: 'Assessments' }).last().click();
    await expect(rows(page)).toHaveCount(20);
    await rows(page).last().scrollIntoViewIfNeeded();
    await expect(page.locator('app-chart-component')).toHaveCount(5);

    await button(page, 'New assessment').click();
    await tab(page, 'Custom fields');
    await button(page, 'Add custom field').click();
    await page.getByLabel('Field name').fill('Push-ups');
    await page.getByLabel('Field type').selectOption('reps');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(number(page, 'Push-ups')).toBeVisible();
    await tab(page, 'Info');
    // The new field has no previous value, and it must still be there to take the 18 typed
    // afterwards.
    await button(page, 'Use previous measurements').click();
    await button(page, 'Yes').click();
    await tab(page, 'Custom fields');
    await number(page, 'Push-ups').fill('18');
    // The toast lies over the first row.
    await expect(notice(page)).toBeHidden();
    await button(page, 'More').first().click();
    await button(page, 'Remove').click();
    await button(page, 'Yes').click();
    await expect(number(page, 'Plank hold')).toBeHidden();
    await button(page, 'Save').click();
    await expect(rows(page).first()).toContainText('02 March');

    const added = demo.db.assessments.find({ client_id: dana.id, date: '2026-03-02' })!;
    expect(added.girth).toEqual(lastAssessment.girth);
    // Removing a field from the editor does not empty the record: two values are stored, a number
    // that was not typed here and the 18 for the new field.
    expect(Object.values(added.customs)).toEqual([expect.any(Number), 18]);

    await rows(page).first().click();
    await button(page, 'Remove assessment').click();
    await button(page, 'Yes').click();
    await expect(rows(page).first()).toContainText('25 February');
    expect(demo.db.assessments.get(added.id)).toBeUndefined();
    await page.locator('app-client-assessments').getByRole('button', { name: 'Back' }).click();
    await expect(page).toHaveURL(/clients-setting$/);
  });

  test('still sees the same client after the browser\'s "Back" and "Forward"', async ({ page }) => {
    await openHistory(page, 'Dana Marsh');
    await rows(page).first().click();
    await button(page, 'Save').waitFor();
    await expectOnePage(page);
    await leavePage(page, () => page.goBack());
    await page.goForward();
    // The record that it was opened with has gone, so that leads back.
    await expect(page).toHaveURL(/client-assessments$/);
    await expectOnePage(page);
    await expect(rows(page).first()).toBeVisible();
    await expectDialogs(page, 0);
  });

  test('sees after a lost answer which custom fields there are now, and keeps what was typed', async ({
    page,
    demo,
  }) => {
    await openHistory(page, 'Dana Marsh');
    await rows(page).first().click();
    await tab(page, 'Custom fields');
    // Typed but not saved, so that the reload of the custom fields after the lost answer has
    // something to overwrite.
    await number(page, 'Plank hold').fill('99');
    demo.on(Assessment.CUSTOM_FIELD_REQUEST, { lose: true, times: 2 });
    await button(page, 'Add custom field').click();
    await page.getByLabel('Field name').fill('Squats');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(notice(page)).toContainText('may have gone through');
    await dialog(page).getByRole('button', { name: 'Back' }).click();
    await answer(page, 'Yes');
    await expect(number(page, 'Squats')).toBeVisible();
    await expect(number(page, 'Plank hold')).toHaveValue('99');

    // The toast lies over the rows.
    await expect(notice(page)).toBeHidden();
    await button(page, 'More').last().click();
    await button(page, 'Remove').click();
    await button(page, 'Yes').click();
    await expect(number(page, 'Squats')).toBeHidden();
  });

  test('changes one value on top of what a colleague has saved, and is asked before leaving without a save', async ({
    page,
    demo,
  }) => {
    const { dana, lastAssessment } = demo.sample;
    await openProfile(page, 'Dana Marsh');
    await page.getByRole('button', { name: 'Assessments' }).last().click();
    await rows(page).first().click();
    await page.getByRole('button', { name: /^Age/ }).click();
    // The dialog must hold the old record before the colleague's change is made. If it loaded
    // later, it would already have the new email and phone, and the test would pass even for a
    // save that writes back a stale record.
    await expect(page.locator('#client-birthday')).toHaveValue(/1988/);
    Object.assign(dana, { email: 'dana@new.example', phone1: '0400 222' });
    await page.locator('#client-birthday').fill('1990-03-03');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    // The 36th birthday is on 03 March, a day after the fixed date, so the age is still 35.
    await expect(page.getByRole('button', { name: /^Age/ })).toContainText('35');

    const [plank] = Object.keys(lastAssessment.customs);
    // The editor is open with the earlier notes and custom value. Saving must store the changed
    // weight without putting those back; the same goes for the email, changed a second time after
    // the birthday was saved.
    Object.assign(lastAssessment, { notes: 'Their words', customs: { [plank!]: 61 } });
    dana.email = 'dana@newest.example';
    await number(page, 'Weight').fill('64');
    await page.getByRole('combobox', { name: 'Gender' }).selectOption('Not applicable');
    const editor = page.locator('app-assessment');
    await editor.getByRole('button', { name: 'Back' }).click();
    await answer(page, 'No');
    await button(page, 'Save').click();
    await expect(editor).toHaveCount(0);
    expect(dana).toMatchObject({ email: 'dana@newest.example', phone1: '0400 222', gender: 'Not applicable' });
    expect(lastAssessment).toMatchObject({ notes: 'Their words', figures: { weight: 64 }, customs: { [plank!]: 61 } });

    await rows(page).first().click();
    await expect(number(page, 'Weight')).toHaveValue('64');
    // Nothing was changed this time, so Back closes the editor with no question in between; an
    // open question would leave the editor in place.
    await editor.getByRole('button', { name: 'Back' }).click();
    await expect(editor).toHaveCount(0);
  });

  test("changes the birthday and gender, and the profile's editor keeps them", async ({ page, demo }) => {
    await openProfile(page, 'Dana Marsh');
    await page.getByRole('button', { name: 'Assessments' }).last().click();
    await rows(page).first().click();
    await page.getByRole('button', { name: /^Age/ }).click();
    await page.locator('#client-birthday').fill('1990-03-03');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(page.getByRole('button', { name: /^Age/ })).toContainText('35');
    await page.getByRole('combobox', { name: 'Gender' }).selectOption('Not applicable');
    // Set after the birthday has been saved, so the single refusal is left for the gender. The
    // assessment is stored apart from it, and the second Save has to bring the gender through.
    demo.on(`set ${Client.API_REQUEST}`, { refuse: 'Email is invalid', times: 1 });
    await button(page, 'Save').click();
    await expect(notice(page)).toHaveText('The assessment is saved, but not the gender. Email is invalid');
    await button(page, 'Save').click();
    await page.locator('app-client-assessments').getByRole('button', { name: 'Back' }).click();
    // The profile was opened before the changes. Were its editor to start from that older copy,
    // saving it would put back the old birthday and gender, which the last check would show.
    await page.locator('app-clients-setting').getByRole('button', { name: /^Edit/ }).first().click();
    await expect(page.getByLabel('Birthday')).toHaveValue(/1990/);
    await page
      .locator('app-clients-details')
      .getByRole('button', { name: /^(Save|Update)/ })
      .click();
    await expect(page).toHaveURL(/clients-setting$/);
    expect(demo.sample.dana).toMatchObject({ birthday_year: 1990, gender: 'Not applicable' });
  });

  test('cannot save what has not loaded, nor a future date; a birthday without a year gets none', async ({
    page,
    demo,
  }) => {
    demo.sample.dana.birthday_year = null;
    await openHistory(page, 'Dana Marsh');
    demo.on(Assessment.GET_ONE_REQUEST, { refuse: 'Not now', times: 1 });
    await rows(page).first().click();
    await expect(button(page, 'Try again')).toBeVisible();
    await expect(button(page, 'Save')).toBeDisabled();
    await button(page, 'Try again').click();

    await page.getByRole('button', { name: /^Age/ }).click();
    // A date input cannot leave out the year, so this one carries 2026. As the record had none,
    // the day is taken over and the year stays null, though the date itself lies in the future.
    await page.locator('#client-birthday').fill('2026-03-15');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(page.locator('#client-birthday')).toHaveCount(0);
    expect(demo.sample.dana).toMatchObject({ birthday_day: 15, birthday_year: null });

    await page.locator('#assessment-date').fill('2026-03-03');
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('Unable to select date in the future');
  });
});

test.describe('a client', () => {
  test.beforeEach(({ app }) => app.signIn('dana@northside.example'));

  test('edits her own values where the business allows it', async ({ page, demo }) => {
    await page.goto('/my-assessments');
    await rows(page).first().click();
    await tab(page, 'Girth');
    await number(page, 'Waist').fill('80');
    await number(page, 'Hip').fill('100');
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('Assessment has been edited');
    await expect(page).toHaveURL(/my-assessments$/);
    // Waist over hip: 80 / 100 = 0.8. The test types no ratio, so it has to be worked out from the
    // two values.
    expect(demo.sample.lastAssessment.figures.whr).toBe(0.8);
  });

  test('otherwise only reads them, and may attach a file', async ({ page, demo }) => {
    demo.sample.northside.client_area_settings.allow_editing_clients_assessments = false;
    await page.goto('/my-assessments');
    await expect(rows(page)).toHaveCount(20);
    await expect(button(page, 'New assessment')).toBeHidden();
    await rows(page).first().click();
    await expect(number(page, 'Weight')).toBeDisabled();
    await expect(button(page, 'Save')).toBeHidden();
    await expect(button(page, 'Remove assessment')).toBeHidden();

    await tab(page, 'Uploads');
    await pickFile(page, 'side.png');
    await dialog(page)
      .getByRole('button', { name: /Upload|Save/ })
      .click();
    await page.locator('app-document-row', { hasText: 'side.png' }).getByRole('button', { name: 'More' }).click();
    // Share is awaited first to show that the menu is open; without that, the missing Remove would
    // prove nothing.
    await expect(button(page, 'Share')).toBeVisible();
    await expect(button(page, 'Remove')).toBeHidden();
  });
});
