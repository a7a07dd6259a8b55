/*
 * Runs the accessibility check on three states in turn: the calendar, the class form with an
 * error, and the dialog for a recurring schedule. `violations` turns the findings into strings of
 * rule and element, so a failed comparison names the culprits.
 */
import type { Page } from '@playwright/test';
import { violationsOf } from '../support/axe';
import { button } from '../support/parts';
import { expect, test } from '../support/test';

// With the clock fixed on Thursday 5 March 2026, the week shown contains the "Mon 02" that is
// tapped below.
test.use({ now: '2026-03-05 12:00' });

async function violations(page: Page): Promise<string[]> {
  return (await violationsOf(page)).flatMap(({ id, nodes }) => nodes.map(({ target }) => `${id}: ${target.join(' ')}`));
}

test('a page, a form with a validation error and a dialog break no accessibility rule', async ({ app, page }) => {
  test.slow();
  await app.signIn('owner@northside.example');
  await app.open('/tabs/calendar');
  await page.locator('ion-segment-button', { hasText: 'Week' }).click();
  await button(page, 'Mon 02').click();
  await expect(page.getByText('Power Hour').first()).toBeVisible();
  // Polling repeats the check until the list is empty, so a finding that vanishes as the page
  // settles does no harm.
  await expect.poll(() => violations(page)).toEqual([]);

  await button(page, 'Add').click();
  await page.locator('ion-segment-button', { hasText: 'Book Class' }).click();
  await button(page, 'Book class').click();
  const name = page.getByLabel('Class name');
  await expect(name).toHaveAttribute('aria-invalid', 'true');
  await expect(name).toHaveAttribute('aria-required', 'true');
  await expect.poll(() => violations(page)).toEqual([]);
  await name.fill('Stretch');
  await expect(name).not.toHaveAttribute('aria-invalid');

  await page.getByText('Recurring class').click();
  await expect(page.getByRole('dialog', { name: 'Recurring schedule' })).toBeVisible();
  await expect.poll(() => violations(page)).toEqual([]);
});
