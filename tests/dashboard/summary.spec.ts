import { Event } from '#core/models/calendar/event';
import { button } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-20 09:00' });

test('the figures are those of the records, and lead to their screens', async ({ app, page, demo }) => {
  const business_id = demo.sample.northside.id;
  const paid = demo.db.payments
    .of(business_id)
    .where(({ date, status }) => date.startsWith('2026-03') && !status)
    .reduce((total, { amount }) => total + Number(amount), 0);
  await app.signIn('owner@northside.example');
  await app.open('/tabs/dashboard/summary');
  const revenue = await page
    .getByRole('button', { name: /^Revenue/ })
    .locator('strong')
    .innerText();
  expect(Number(revenue.replace(/[$,]/g, ''))).toBeCloseTo(paid);
  await expect(page.getByRole('img', { name: /Mar 2026: / })).toBeVisible();

  const leads = demo.db.clients.where({ business_id, status: 'lead' }).length;
  await button(page, `Lead clients ${leads}`).click();
  await expect(page.getByRole('tab', { name: /leads/ })).toHaveAttribute('aria-selected', 'true');
});

test('staff with few rights see only their bookings, and a refused report is not shown as zero', async ({
  app,
  page,
  demo,
}) => {
  demo.on(Event.GET_SUMMARY_REQUEST, { refuse: 'Not now', times: 1 });
  await app.signIn('ines@northside.example');
  await app.open('/tabs/dashboard/summary');
  await button(page, 'Try again').click();
  await expect(page.locator('app-tiles .tile')).toHaveText([/Bookings/]);
  await expect(page.getByText('Payments recorded')).toBeHidden();
});
