import type { Page } from '@playwright/test';
import { recordsOf } from '../../demo/records/db';
import { givePackage } from '../../demo/rules/services/selling';
import type { Demo } from '../../demo/start';
import { button, dialog } from '../support/parts';
import { expect, test } from '../support/test';
import { bookingsOf, NOW, radio, tapClass, turnFormsOff } from './booking';

test.use({ now: NOW });
test.beforeEach(({ demo }) => turnFormsOff(demo));

/** Goes to the store, and comes back as the store does after Eli has bought the package named so. */
async function buy(page: Page, demo: Demo, name: string, path: string): Promise<void> {
  await button(page, 'Buy from Store').click();
  await expect(page).toHaveURL(/stores-booking-menu/);
  const db = recordsOf(demo.db, demo.sample.northside.id);
  givePackage(
    db,
    demo.clock,
    demo.sample.eli.id,
    db.packages.find({ id: db.client_packages.find({ package_name: name })!.package_id })!,
  );
  await page.evaluate(`{
    const { navParams } = ng.getComponent(document.querySelector('app-root')).userService;
    navParams.backTo('${path}', { ...navParams.state, isBought: true });
  }`);
}

test('a class for members is booked with the package bought on the way', async ({ app, page, demo }) => {
  await tapClass(app, 'eli', demo.sample.membersLift);
  await button(page, 'Buy from Store').waitFor();
  await expect(button(page, 'Confirm booking')).toHaveCount(0);
  await buy(page, demo, '5 classes', '/event-class-booking');
  await expect(radio(page, 'Use Package')).toBeChecked();
  await button(page, 'Confirm booking').click();
  await expect(page).toHaveURL(/my-booking/);
  expect(bookingsOf(demo, demo.sample.eli)[0]?.client_package_id).toBeTruthy();
});

test('a session keeps its time and length over the trip', async ({ app, page, demo }) => {
  await app.signIn('eli@northside.example');
  await app.open('/booking-session');
  await page.getByLabel('Duration').fill('30');
  await radio(page, '10:30 AM').click();
  await button(page, 'Confirm').click();
  await buy(page, demo, '10 sessions', '/booking-session');
  await expect(dialog(page)).toContainText('10:30 am - 11:00 am');
  await radio(page, 'Use Package').click();
  await button(page, 'Book session').click();
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(bookingsOf(demo, demo.sample.eli)[0]?.client_package_id).toBeTruthy();
});
