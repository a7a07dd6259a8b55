import type { Page } from '@playwright/test';
import { Package } from '#core/models/services/package';
import type { ClientRecord } from '../../demo/records/people';
import { periodsOf } from '../../demo/rules/payments/periods';
import { fill } from '../payment-methods/capture';
import { openFor } from '../support/open-for';
import { openProfile } from '../support/profile';
import { button, dialog } from '../support/parts';
import { expect, test } from '../support/test';
import { enter, row, save, toggle } from './editors';

async function splitPackage(page: Page, client: ClientRecord) {
  await openFor(page, client, '/clients-services/packages');
  await button(page, 'Assign package').click();
  await row(page, '5 classes').getByRole('button').first().click();
  await toggle(page, 'Create split recurring payments').click();
  await enter(page, { 'Number of payments': '2' });
  await save(page);
}

test('with Ezidebit the contract is offered after a split', async ({ app, page, demo }) => {
  await app.signIn('owner@dunes.example');
  await splitPackage(page, demo.db.clients.find({ email: 'paid@dunes.example' })!);
  await expect(page).toHaveURL('/clients-services/packages');
  await expect(dialog(page)).toContainText('Email contract');
});

test('with DebitSuccess a split waits for a stored method', async ({ app, page, demo }) => {
  const { db } = demo;
  const client = db.clients.find({ email: 'new@ferny.example' })!;
  db.gateway_settings.find({ business_id: client.business_id })!.options = { debitsuccess_allow_sub_accounts: 1 };
  db.ds_sub_accounts.add({
    client_id: client.id,
    business_id: client.business_id,
    status: 'Active',
    customer_data: {},
  });
  await app.signIn('owner@ferny.example');
  await splitPackage(page, client);
  await dialog(page)
    .getByRole('button', { name: /Back|Close/ })
    .click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(demo.requests.filter(({ action }) => action === Package.ASSIGN_CLIENT_REQUEST)).toEqual([]);

  await save(page);
  await dialog(page).locator('ion-segment-button', { hasText: 'Bank Account' }).click();
  await fill(page, { 'Start date': '2099-06-13', 'Payment term': '10', 'Payment amount': '25.5' });
  await fill(page, { Bank: '12', Branch: '3113', Account: '0003099', Suffix: '11', 'Account name': 'New Client' });
  await fill(page, { Mobile: '21555123', Street: '1 High St', Suburb: 'Ponsonby', State: 'AKL', Postcode: '1011' });
  await dialog(page).getByLabel('I have read and accept').check();
  await save(page);
  await expect(page).toHaveURL('/clients-services/packages');
  expect(db.recurring_payments.find({ client_id: client.id, name: '5 classes' })).toMatchObject({ amount: '42.50' });
  await expect(dialog(page)).toContainText('Email contract');
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

test('a client with a DebitSuccess sub-account pays the split that was shown', async ({ app, page, demo }) => {
  const { db } = demo;
  const client_id = db.clients.find({ email: 'regular@ferny.example' })!.id;
  await app.signIn('owner@ferny.example');
  await openProfile(page, 'Reggie Palmer');
  await page.getByRole('button', { name: 'Services' }).click();
  await button(page, 'Assign package').click();
  await page.locator('app-catalogue-list app-list-row', { hasText: '5 classes' }).getByRole('button').first().click();
  await toggle(page, 'Create split recurring payments').click();
  await enter(page, { 'Number of payments': '6' });
  await expect(page.getByText('$14.17 per week')).toBeVisible();
  await save(page);

  await expect(dialog(page)).toContainText('Email contract');
  const periods = periodsOf(db, db.recurring_payments.find({ client_id, name: '5 classes' })!);
  expect(periods.map(({ amount }) => amount)).toEqual([...Array<string>(5).fill('14.17'), '14.15']);
});
