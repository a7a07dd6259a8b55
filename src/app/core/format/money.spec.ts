/*
 * Checks how price texts are read and split, and that sums, products and discounts come out exact
 * to the cent. Most rows pin down a sign, a point or a rounding that plain floating-point code
 * would get wrong.
 */
import {
  applyDiscount,
  getIntDecimalPrice,
  multiplyMoney,
  priceToNumber,
  subtractMoney,
  sumMoney,
  toCents,
} from './money';

// In "45.50 kr." the last point survives the removal of letters, but `parseFloat` stops before it.
// `toBe` compares with `Object.is`, so NaN matches NaN.
test.each([
  ['$1,250.75', 1250.75],
  ['-$5.00', -5],
  ['$-5.00', -5],
  ['&minus;&pound;45.50', -45.5],
  ['&#163;45.50', 45.5],
  ['&#x20AC;3', 3],
  ['kr.50', 50],
  ['kr. 1,250.50', 1250.5],
  ['45.50 kr.', 45.5],
  ['$.50', 0.5],
  ['', 0],
  ['free', NaN],
])('the number in "%s"', (text, number) => expect(priceToNumber(text)).toBe(number));

test('arithmetic is exact to the cent', () => {
  // In cents this is 10 + 20 + 101 + 100 + 0 = 231.
  expect(sumMoney([0.1, '0.2', 1.005, '&pound;1.00', null])).toBe(2.31);
  expect(subtractMoney(100.1, 33.37)).toBe(66.73);
  expect(multiplyMoney(19.99, 3)).toBe(59.97);
  // -0.001 rounds to -0, which `toEqual` tells apart from 0, so `toCents` has to turn it into a
  // plain 0.
  expect([1.005, -1.005, -0.001].map(toCents)).toEqual([101, -101, 0]);
});

// 15 percent off 19.99 is 19.99 * 0.85 = 16.9915, rounded to 16.99. Reductions beyond the price
// stop at 0.
test.each([
  [100, { type: 'percent', discount: 25 }, 75],
  [19.99, { type: 'percent', discount: '15' }, 16.99],
  [100, { type: 'percent', discount: 120 }, 0],
  [10.1, { type: 'amount', discount: 0.2 }, 9.9],
  [10, { type: 'amount', discount: 15 }, 0],
  [10, undefined, 10],
])('%d less %o is %d', (price, code, left) => expect(applyDiscount(price, code)).toBe(left));

test('the point of a currency sign splits nothing', () => {
  expect(getIntDecimalPrice('kr.12.50')).toEqual({ integer: 'kr.12', decimal: '50' });
  expect(getIntDecimalPrice('kr.12')).toEqual({ integer: 'kr.12' });
});
