import type { Page } from '@playwright/test';
import { FormQuestion } from '#core/models/forms/form-question';
import { openFor } from '../support/open-for';
import { dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { choose, dialogsOpen, press, sign } from './screen';

const KINDS = [
  'Header',
  'Paragraph',
  'Text Field',
  'Text Area',
  'Number',
  'Checkbox',
  'Checkbox Group',
  'Radio Group',
  'Select Dropdown',
  'Date Field',
];
const labelsOf = (page: Page) => page.locator('app-form-questions question .title');

test('a new form is shown to existing clients and at sign-up, and the owner sees the answers', async ({
  app,
  page,
  demo,
}) => {
  test.slow();
  demo.db.forms.remove(() => true);
  await app.signIn('owner@northside.example');
  await app.open('/setting-client-area?tab=CLIENT_FORM_SETUP_TAB');
  await press(page, 'Add form');
  await dialog(page).getByLabel('Enter member form name').fill('Intake');
  await page.getByRole('switch', { name: 'Existing Members' }).click();
  for (const kind of KINDS) {
    await press(page, 'Add Question');
    await choose(page, kind);
  }
  await press(page, 'Radio Group');
  await choose(page, 'Edit');
  await page.getByRole('switch', { name: 'Required' }).click();
  await press(page, 'Remove Option 2');
  await press(page, 'Add option');
  await page.getByRole('textbox', { name: 'Option 3' }).fill('Maybe');
  await press(page, 'Save');
  await dialogsOpen(page, 1);
  await page.getByRole('switch', { name: 'Require Digital Signature' }).click();
  await press(page, 'Save');
  await expect(page.getByText('Completed: 0')).toBeVisible();
  const shown = KINDS.map((kind) => new RegExp(`^\\s*${kind}`));

  await app.signIn('dana@northside.example');
  await app.open('/tabs/dashboard');
  await expect(labelsOf(page)).toHaveText(shown);
  await page.getByRole('textbox', { name: 'Text Field' }).fill('Knee');
  await sign(page);
  await press(page, 'Save');
  await expect(notice(page)).toContainText('Please enter all fields');
  await page.getByRole('radio', { name: 'Maybe' }).check();
  await press(page, 'Save');
  await dialogsOpen(page, 0);
  const [answer] = demo.db.form_answers.where({ name: 'Intake' });
  const given = (JSON.parse(answer!.quests_builder_answer) as FormQuestion[]).flatMap(({ userData }) => userData);
  expect(given.filter(Boolean)).toEqual(['Knee', 'option-4']);

  await app.signIn('owner@northside.example');
  await app.open('/setting-client-area?tab=CLIENT_FORM_SETUP_TAB');
  await press(page, 'Completed: 1');
  await page.getByRole('button', { name: 'Dana Marsh' }).click();
  await page.getByRole('button', { name: 'Client form name: Intake' }).click();
  await expect(page.getByRole('radio', { name: 'Maybe' })).toBeChecked();
  await expect(page.getByRole('img', { name: 'Signature' })).toBeVisible();

  await page.goto('about:blank');
  await page.context().setStorageState({ cookies: [], origins: [] });
  demo.sample.northside.sign_up_fields = [];
  await app.open(`/client-signup?ptid=${demo.sample.northside.id}&businessName=Northside Studio`);
  const person = { 'First name': 'Nora', 'Last name': 'Bell', Email: 'nora@bell.test', Password: 'evening-run' };
  for (const [name, value] of Object.entries(person)) await page.getByRole('textbox', { name }).fill(value);
  await page.getByRole('checkbox', { name: 'I accept the Terms & Conditions' }).check();
  await press(page, 'Next step');
  await expect(labelsOf(page)).toHaveText(shown);
});

test('a signature never passes to another form, and a refused submission loses nothing', async ({
  app,
  page,
  demo,
}) => {
  const { dana } = demo.sample;
  const waiver = demo.db.forms.find({ name: 'Waiver' })!;
  waiver.definition = { ...waiver.definition, signature_label: 'Sign' };
  await app.signIn('owner@northside.example');
  await openFor(page, dana, '/clients-form');
  await press(page, 'Add');
  const form = dialog(page).getByRole('combobox', { name: 'Form' });
  await form.selectOption('Health questions');
  await expect(page.getByText('Payment Reminders')).toBeVisible();
  await sign(page);
  await form.selectOption('Waiver');
  await press(page, 'Save');
  await expect(page.getByText('Digital signature is empty')).toBeVisible();
  await page.getByRole('checkbox', { name: 'I have read' }).check();
  await sign(page);
  demo.on('add_client_answer', { refuse: 'No', times: 1 });
  await press(page, 'Save');
  await expect(notice(page)).toContainText('An error occurred');
  await press(page, 'Save');
  await expect(page.getByText('Client form name: Waiver')).toHaveCount(2);
  expect(
    demo.db.form_answers.where({ client_id: dana.id, form_id: waiver.id }).filter((row) => row.digital_signature),
  ).toHaveLength(1);
  await dialogsOpen(page, 0);
  await page.locator('ion-segment-button', { hasText: 'Attachments' }).click();
  await expect(page.getByRole('button', { name: 'Add', exact: true })).toBeEnabled();
});

test('a copy of a form leaves the original alone, and is not sent twice unasked', async ({ app, page, demo }) => {
  const health = demo.db.forms.find({ name: 'Health questions' })!;
  const before = structuredClone(health);
  await app.signIn('owner@northside.example');
  await app.open('/setting-client-area?tab=CLIENT_FORM_SETUP_TAB');
  await page.locator('app-client-forms').getByRole('button', { name: 'More', exact: true }).first().click();
  await choose(page, 'Duplicate');
  await press(page, 'Do you smoke?');
  await choose(page, 'Duplicate');
  await press(page, 'Save');
  await expect(notice(page)).toContainText('Please enter form name!');
  await dialog(page).getByLabel('Enter member form name').fill('Health 2');
  demo.on('questions_save_form', { fail: 500, times: 1 });
  await press(page, 'Save');
  await expect(notice(page).last()).toContainText('may have gone through');
  await press(page, 'Save');
  await press(page, 'Send again');
  await expect(page.getByText('Health 2')).toBeVisible();

  const { questions, signature_label } = demo.db.forms.find({ name: 'Health 2' })!.definition;
  expect(questions.match(/Do you smoke/g)).toHaveLength(2);
  expect(signature_label).toBe(before.definition.signature_label);
  expect(health).toEqual(before);
});

test('a client previews a submission and cannot remove it', async ({ app, page }) => {
  await app.signIn('dana@northside.example');
  await app.open('/my-client-form');
  await press(page, 'More');
  await expect(page.locator('app-menu ion-item')).toHaveText(['Preview', 'Cancel']);
});
