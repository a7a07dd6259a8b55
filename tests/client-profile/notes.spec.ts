import type { Page } from '@playwright/test';
import { Client } from '#core/models/clients/client';
import { openFor } from '../support/open-for';
import { openWith } from '../support/open-with';
import { button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-02 09:00' });

const notes = (page: Page) => page.locator('app-clients-notes app-list-row');

async function choose(page: Page, action: string): Promise<void> {
  await notes(page).first().getByRole('button', { name: 'More', exact: true }).click();
  await button(page, action).click();
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('a note is written with its date, changed, removed and restored', async ({ page, demo }) => {
  const stored = () => demo.db.client_notes.where({ client_id: demo.sample.kim.id });
  await openFor(page, demo.sample.kim, '/clients-notes');
  await expect(page.getByText('No notes yet')).toBeVisible();
  await button(page, 'New note').click();
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Please enter a note');

  await page.getByPlaceholder('Write your note here…').fill('First session');
  await expect(dialog(page).locator('#note-date')).toHaveValue('2026-03-02');
  await dialog(page).locator('#note-date').fill('2026-02-27');
  demo.on(Client.NOTE_REQUEST, { refuse: 'Not now', times: 1 });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Unable to save note');
  await button(page, 'Save').click();
  await expect(notes(page)).toHaveText([/27 February, Friday\s*First session/]);

  await choose(page, 'Edit');
  await page.getByPlaceholder('Write your note here…').fill('<b>Strong</b><img onerror="alert(1)">');
  await button(page, 'Save').click();
  await expect(notes(page).locator('b')).toHaveText('Strong');
  await expect(notes(page).locator('[onerror]')).toHaveCount(0);

  await choose(page, 'Remove');
  await expect(button(page, 'Undo')).toBeVisible();
  expect(stored()).toMatchObject([{ created_date: '2026-02-27', deleted: 1 }]);

  // It can be restored though the list has loaded again.
  await button(page, 'New note').click();
  await page.getByPlaceholder('Write your note here…').fill('Second session');
  await button(page, 'Save').click();
  await expect(notes(page)).toHaveText([/Second session/, /Strong/]);
  await button(page, 'Undo').click();
  await expect(button(page, 'Undo')).toBeHidden();
  expect(stored()).toMatchObject([{ deleted: 0 }, { deleted: 0 }]);
});

test('what a colleague changes while a note is edited stays', async ({ page, demo }) => {
  const note = demo.db.client_notes.where({ client_id: demo.sample.gina.id }).at(-1)!;
  await openFor(page, demo.sample.gina, '/clients-notes');
  await choose(page, 'Edit');
  await expect(dialog(page).locator('#note-date')).toHaveValue(note.created_date);
  Object.assign(note, { note_body: 'Shoulder is better' });
  await dialog(page).locator('#note-date').fill('2026-02-01');
  await button(page, 'Save').click();
  await expect(notes(page).filter({ hasText: 'Shoulder is better' })).toContainText('1 February');
});

test('a long note unfolds, and a removed one is gone on the next visit', async ({ page, demo }) => {
  await openFor(page, demo.sample.gina, '/clients-notes');
  await button(page, 'See More').click();
  await expect(button(page, 'Less')).toBeVisible();
  await choose(page, 'Remove');
  await expect(button(page, 'Undo')).toBeVisible();
  await page.locator('app-clients-notes').getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('app-clients-notes')).toHaveCount(0);
  await openWith(page, '/clients-notes', {});
  await expect(notes(page)).toHaveText([/Week 1:/]);
});
