/*
 * Checks the copy of the client list on the device by counting the requests for the list. First
 * the list must open without a new request. Then a second page blocks the database, and the list
 * has to come from the server and stay new once the block is gone.
 */
import type { Page } from '@playwright/test';
import { recordsOf } from '../../demo/records/db';
import { fillClients } from '../../scripts/bench/full-client-list';
import { Client } from '#core/models/clients/client';
import { expect, test } from '../support/test';

test('a list is read from the device; where that is blocked it loads, and the old copy never shows again', async ({
  app,
  page,
  context,
  demo,
}) => {
  const asked = () => demo.requests.filter(({ action }) => action === Client.CODE).length;
  const start = async (name: string) => {
    await app.open('/clients-list');
    await expect(page.locator('app-client-row').first()).toContainText(name);
  };
  // Chrome keeps a value of this size in a file of its own, and reads it later.
  fillClients(demo, 1000);
  await app.signIn('owner@northside.example');
  await start('Amir Abara');
  // The copy may be ready only some time after the list first shows, so opening and counting are
  // repeated until one opening adds no request.
  await expect(async () => {
    const before = asked();
    await start('Amir Abara');
    expect(asked()).toBe(before);
  }).toPass();

  const other = await context.newPage();
  await other.goto('/demo/mails');
  await holdDatabase(other);
  const { business_id } = demo.db.trainers.find({ email: 'owner@northside.example' })!;
  const clients = recordsOf(demo.db, business_id).clients.where({ first: 'Amir' });
  for (const client of clients) client.first = 'Aaron';
  await start('Aaron Abara');
  await other.close();
  // Closing the other page ends its transaction, so the old copy with "Amir" could be read again,
  // but must not appear.
  await start('Aaron Abara');
});

/** As a page does that Safari has put to sleep in the middle of a transaction. */
const holdDatabase = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        const opening = indexedDB.open('__korvanedb');
        opening.onsuccess = () => {
          const table = opening.result.transaction('keyvaluepairs', 'readwrite').objectStore('keyvaluepairs');
          const goOn = () => {
            // Each finished count starts the next, so the transaction never runs out of requests
            // and does not commit. Being `readwrite`, it keeps other transactions on this store
            // waiting.
            table.count().onsuccess = goOn;
            resolve();
          };
          table.count().onsuccess = goOn;
        };
      }),
  );
