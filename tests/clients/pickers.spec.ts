import type { Page } from '@playwright/test';
import { recordsOf } from '../../demo/records/db';
import { setClients } from '../../demo/rules/calendar/event-clients';
import type { Demo } from '../../demo/start';
import { Client } from '#core/models/clients/client';
import { button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-05 12:00' });
test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test.describe('the attendees of a class', () => {
  const booked = ({ db, sample }: Demo) =>
    db.event_clients.where({ event_id: sample.openClass.id, has_left: 0 }).map(({ client_id }) => client_id);

  async function save(page: Page): Promise<void> {
    await button(page, 'Apply').click();
    await button(page, 'Save').click();
  }

  test.beforeEach(async ({ app, page }) => {
    await app.open('/tabs/calendar');
    await page.locator('ion-segment-button', { hasText: 'Week' }).click();
    await button(page, 'Mon 02').click();
    await page.locator('app-event-item-component', { hasText: 'Power Hour' }).click();
    await dialog(page).getByText('Check-in', { exact: true }).click();
    await button(page, 'Add/remove client').click();
    await expect(page.getByRole('checkbox', { name: 'Dana Marsh' })).toBeChecked();
  });

  test('only the chosen ones are mailed', async ({ page, demo }) => {
    const { dana, eli } = demo.sample;
    await page.getByRole('checkbox', { name: 'Eli Marsh' }).click();
    await button(page, 'Apply').click();
    await expect(page.getByRole('switch', { name: 'Eli Marsh' })).toBeChecked();
    await page.getByRole('switch', { name: 'Dana Marsh' }).click();
    await button(page, 'Save').click();
    await button(page, 'Yes').click();
    await expect(button(page, 'Came: Eli Marsh')).toBeVisible();
    const mailed = demo.db.event_clients.where(
      (booking) => booking.event_id === demo.sample.openClass.id && !!booking.client_sent_book_email,
    );
    expect([eli, dana].map(({ id }) => mailed.some(({ client_id }) => client_id === id))).toEqual([true, false]);
  });

  test('whoever booked meanwhile is named before the save would remove them', async ({ page, demo }) => {
    const { openClass, eli } = demo.sample;
    setClients(recordsOf(demo.db, eli.business_id), demo.clock, openClass, [...booked(demo), eli.id]);
    await save(page);
    await expect(page.getByText('If you save Eli Marsh will be removed automatically from this event.')).toBeVisible();
    await button(page, 'No').click();
    await expect(page.getByText('Select clients', { exact: true })).toBeHidden();
    expect(booked(demo)).toContain(eli.id);
  });

  test('a group that is too large is not saved, and its ticks stay', async ({ page, demo }) => {
    demo.sample.openClass.class_max_number = 5;
    const before = booked(demo);
    await button(page, 'By group').click();
    await page.getByRole('switch', { name: 'Mornings' }).click();
    await dialog(page).getByRole('button', { name: 'Apply' }).click();
    await expect(page.locator('app-clients-by-group')).toHaveCount(0);
    await save(page);
    await button(page, 'Yes').click();
    await expect(notice(page)).toContainText('"Max number" field value(5)');
    await expect(page.getByRole('checkbox', { name: 'Eli Marsh' })).toBeChecked();
    expect(booked(demo)).toEqual(before);
  });
});

test('groups are added, renamed and removed, after a refusal and a lost answer too', async ({ app, page, demo }) => {
  const choose = async (group: string, action: string) => {
    await page.locator('app-manage-clients-group').getByText(group).click();
    await button(page, action).click();
  };
  await app.open('/clients-list');
  await button(page, 'Groups').click();
  await button(page, 'Manage groups').click();
  await button(page, 'New clients group').click();
  await page.getByLabel('Name').fill('Evenings');
  demo.on(Client.EDIT_CLIENTS_GROUP, { refuse: 'Not now', times: 1 });
  await button(page, 'Add').click();
  await expect(notice(page)).toContainText('Not now');
  demo.on(Client.EDIT_CLIENTS_GROUP, { lose: true, times: 1 });
  await button(page, 'Add').click();
  await expect(notice(page)).toContainText('may have gone through');
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await choose('Masters', 'Edit');
  await page.getByLabel('Name').fill('Veterans');
  await button(page, 'Save').click();
  await choose('Runners', 'Remove');
  await button(page, 'Yes').click();
  await expect(dialog(page).locator('app-list-row')).toHaveText(['Mornings', 'Veterans', 'Evenings']);
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('app-clients-by-group b')).toHaveText(['Evenings', 'Mornings', 'Veterans']);
});
