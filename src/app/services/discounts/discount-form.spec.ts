import { expect, test } from 'vitest';
import { discountBody, DiscountForm, discountForm, discountProblem } from './discount-form';

const OFFERS = { packages: [{ id: '1' }], memberships: [], products: [] };
const valid = { ...discountForm(OFFERS), name: 'Summer', promocode: 'SUN', discount: 10 };
const range = (discount_start_date: string, discount_end_date: string) => ({
  allow_limit_date: true,
  discount_start_date,
  discount_end_date,
});

test.each<[Partial<DiscountForm>, unknown]>([
  [{ name: ' ' }, ''],
  [{ discount: 0 }, expect.stringContaining('Unable to add discount code')],
  [{ discount: 100 }, undefined],
  [{ discount: 100.5 }, 'A discount cannot be more than 100%'],
  [{ discount: 150, type: 'amount' }, undefined],
  [range('2026-05-02', ''), 'Please select start date & end date'],
  [range('2026-05-02', '2026-05-01'), 'End date must be greater than start date'],
  [range('2026-05-02', '2026-05-02'), undefined],
])('%o gives %s', (change, problem) => expect(discountProblem({ ...valid, ...change })).toEqual(problem));

test('what is off or empty is left out of the request', () => {
  expect(discountBody({ ...valid, enable_discount: false, limit_discount_per_user: true })).toEqual({
    name: 'Summer',
    promocode: 'SUN',
    discount: 10,
    type: 'percent',
    isGlobalDiscount: '1',
    subscription_type: 'global',
    packages: ['1'],
    limit_discount_per_user: 'on',
    allow_limit_discount: 1,
  });
});

test('flags that come as text are read as numbers', () => {
  const discount = { id: '7', enable_discount: '0', allow_limit_discount: '0', start_date: '2026-05-02' };
  expect(discountForm(OFFERS, { discount, packages: [{ id: '1', is_selected: '0' }] })).toMatchObject({
    enable_discount: false,
    limit_discount_per_user: false,
    allow_limit_date: false,
    packages: [],
  });
});
