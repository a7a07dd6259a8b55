import { describe, expect, it } from 'vitest';
import { StoreMembership, StorePackage } from '#core/models/services/store-item';
import { kindsOf, readStore, StoreData } from './store-offer';

const ALL = { store_items: ['membership', 'package', 'product'] };
const LISTS = { packages: [{ id: 5 }, { id: 6 }], memberships: [{ id: 7 }], products: [] };
const BOOKING = { bookingType: 'class_booking' } as const;
const menuOf = (...[data, trip]: [StoreData, Parameters<typeof kindsOf>[1]?]) =>
  kindsOf(readStore({ ...LISTS, ...data }, true), trip).map(({ key, count }) => `${key} ${count}`);

describe('the menu of the store', () => {
  it.each<[StoreData, string[]]>([
    [{}, []],
    [{ restricts: ALL }, ['package 2', 'product 0', 'membership 1']],
    [{ restricts: ALL, packages: null, memberships: [] }, []],
    [{ restricts: { store_items: ['package', 'membership'], store_no_memberships_allowed: 1 } }, ['package 2']],
    [{ restricts: ALL, store_items_types_order: { 10: 'packages', 2: 'memberships' } }, ['membership 1', 'package 2']],
  ])('of %j lists %j', (data, rows) => expect(menuOf(data)).toEqual(rows));

  it('offers a booking only what can pay for it', () => {
    const only = { ...BOOKING, isOnlyPackageMembershipBooking: true };
    expect(menuOf({ restricts: ALL }, { ...BOOKING, allowPackageIds: ['5'] })).toEqual(['package 2', 'membership 1']);
    expect(menuOf({ restricts: ALL }, { ...only, allowPackageIds: ['5'] })).toEqual(['package 1', 'membership 0']);
    expect(menuOf({ restricts: { store_items: ['product'] }, products: [{ id: 1 }] }, BOOKING)).toEqual([]);
  });
});

describe('a store item', () => {
  it('reads prices, names and counts as the server formats them', () => {
    const item = new StorePackage({
      name: '<b>Ten</b> pack',
      price: '&#163;1,250.00',
      count_classes: -1,
      count_sessions: '4',
    });
    expect(item).toMatchObject({
      name: 'Ten pack',
      price: 1250,
      total: 1250,
      count_classes: 0,
      classTitle: 'unlimited',
      sessionTitle: 4,
    });
  });

  it.each([
    ['<b>12</b> Weeks', 12],
    ['12 units', undefined],
    ['some weeks', undefined],
  ])('counts the periods of %s', (duration_f, count) =>
    expect(new StoreMembership({ duration_f }).term_count).toBe(count),
  );
});
