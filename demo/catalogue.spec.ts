/*
 * Runs the catalogue from saving to selling: a membership is saved, listed and shown in the store,
 * a discount code is sold with and then removed, and staff rights are tried out kind by kind. Most
 * steps go through requests, but the sale calls sellPackage directly, with the records of one
 * business and the demo's clock.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Membership } from '#core/models/services/membership';
import { Package } from '#core/models/services/package';
import { Product } from '#core/models/services/product';
import { DiscountAction } from '#core/models/services/promo-code';
import { ServiceMembership } from '#core/models/services/service-membership';
import { Services } from '#core/models/services/services';
import { recordsOf } from './records/db';
import { sellPackage } from './rules/services/sales';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
let owner: Caller;
beforeEach(async () => {
  demo = await startDemo({ now: '2026-03-02 09:00', dist: 'public' });
  owner = await new Caller(demo).signIn('owner@northside.example');
});
afterEach(() => demo.stop());

it('lists a saved membership as the app reads it, and serves its store link', async () => {
  const sent = {
    name: 'Trio',
    payment_amount: 33,
    term_count: 3,
    term_period: '30',
    count_classes: -1,
    allow_purchase: 1,
  };
  await owner.set(Membership.SERVICE_REQUEST, { ...sent, discounts_ids: [{ id: demo.sample.discounts.once.id }] });
  const listed = (
    (await owner.get(Membership.GET_ALL_SERVICES_REQUEST)).member as { website_route_store: string }[]
  ).at(-1)!;
  // Feeds the listed row to the app's own model. The 1 sent for allow_purchase reads as true,
  // three terms of '30' read as '3 months', and the discount sent as a bare id comes back with its
  // code.
  expect(new ServiceMembership(listed)).toMatchObject({
    ...sent,
    allow_purchase: true,
    durationStr: '3 months',
    discounts_ids: [{ promocode: 'FIRST15', is_enabled: 1 }],
  });
  expect(await (await fetch(listed.website_route_store)).text()).toContain('Trio');
});

it('archives a removed code that was used, and sells with it no more', async () => {
  const { clock, sample } = demo;
  const db = recordsOf(demo.db, sample.northside.id);
  const { welcome } = sample.discounts;
  // A function and not a value, since it runs twice: once while the code is valid, and once inside
  // toThrow, which has to make the call itself.
  const buy = () =>
    sellPackage(
      db,
      clock,
      { client_id: sample.dana.id, discount_id: welcome.id },
      db.packages.find({ name: '10 sessions' })!,
    );
  expect(buy().owing).toBe('495.00');
  await owner.delete(DiscountAction.SERVICE_DISCOUNT, welcome.id);
  // The row stays in the table with a mark, so what was sold with the code can still refer to it,
  // while a new sale is refused.
  expect(db.discounts.get(welcome.id)?.is_archived).toBe(1);
  expect(buy).toThrow('not valid');
});

it('lets staff change only the kind that they have the right for', async () => {
  // Ines may log in and change products. Saving a product therefore works, while saving a package,
  // sorting packages and tying a code to one are refused with the same answer.
  demo.db.trainers.get(demo.sample.ines.id)!.permissions = ['LOGIN', 'PRODUCTS'];
  const ines = await new Caller(demo).signIn('ines@northside.example');
  const refusal = { error: 'No permission' };
  const link = { discount_id: demo.sample.discounts.once.id, service_type: 'package' };
  expect((await ines.set(Product.SERVICE_REQUEST, { name: 'Mat' })).member).toMatchObject({ success: true });
  expect((await ines.set(Package.SERVICE_REQUEST, { name: 'Ten' })).member).toEqual(refusal);
  expect((await ines.set(Services.SET_SORT_ORDER, { name: 'packages', data: [] })).member).toEqual(refusal);
  expect((await ines.set(DiscountAction.ASSIGN_DISCOUNT, link)).member).toEqual(refusal);
});
