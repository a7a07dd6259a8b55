/*
 * Checks what assigning a package leaves in client_packages when a code, a payment split, a
 * trainer's permissions or a sharing list comes into play. Each test sends its requests through
 * assign, then counts or reads the rows named 'Mine' through held, because the answers themselves
 * are not looked at.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Package } from '#core/models/services/package';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
beforeEach(async () => {
  demo = await startDemo({ now: '2026-03-02 09:00', dist: 'public' });
});
afterEach(() => demo.stop());

const held = () => demo.db.client_packages.where({ package_name: 'Mine' });

async function assign(email: string, terms: object = {}, fields: object = {}) {
  const caller = await new Caller(demo).signIn(email);
  return caller.set(Package.ASSIGN_CLIENT_REQUEST, {
    client_id: demo.sample.cardPayer.id,
    package_id: demo.db.packages.find({ name: '5 classes' })!.id,
    custom_fields: { package_name: 'Mine', count_classes: 5, owing: 90, ...fields },
    ...terms,
  });
}

it('grants a code only as often as its limit allows', async () => {
  const code = { discount_id: demo.sample.discounts.once.id };
  await assign('owner@northside.example', {}, code);
  await assign('owner@northside.example', {}, code);
  // Two requests went out with the same code, yet one row remains, and its price lies below the 90
  // that was sent.
  expect(held()).toHaveLength(1);
  expect(Number(held()[0]!.owing)).toBeLessThan(90);
});

it('sells nothing when the split is invalid, or the trainer may only keep the catalogue', async () => {
  const split = { collect_pay_now_for_package_count: 0, collect_pay_now_for_package_period: 'Weekly' };
  await assign('owner@northside.example', split);
  const ines = demo.db.trainers.find({ email: 'ines@northside.example' })!;
  ines.permissions = ['LOGIN', 'CLIENTS', 'PACKAGES'];
  await assign(ines.email);
  // One check covers both attempts: a row from the owner's split or from ines would make the list
  // non-empty.
  expect(held()).toEqual([]);
});

it('shares a package with nobody outside the family', async () => {
  await assign('owner@northside.example', { share_with: [demo.sample.dana.id] });
  expect(held()).toMatchObject([{ share_with: [] }]);
});
