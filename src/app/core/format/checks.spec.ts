/*
 * Runs each value through the four flag readers and compares the names of those that accept it.
 */
import { isNonZero, isSet, isTrue, toBoolean } from './checks';

test.each([
  [true, 'toBoolean isTrue isSet isNonZero'],
  [1, 'toBoolean isTrue isSet isNonZero'],
  ['1', 'toBoolean isTrue isSet isNonZero'],
  ['on', 'toBoolean isTrue isSet'],
  ['true', 'toBoolean isSet'],
  ['1.5', 'isTrue isSet isNonZero'],
  [2, 'isSet isNonZero'],
  ['4711', 'isSet isNonZero'],
  ['2024-03-05', 'isSet'],
  ['0.00', 'isSet'],
  ...[false, 0, '0', 'false', '', null, undefined].map((value): [unknown, string] => [value, '']),
])('%j is on for "%s"', (value, readers) => {
  // The object's order decides the order of the names, so a row must list its readers in that
  // order too.
  const on = Object.entries({ toBoolean, isTrue, isSet, isNonZero }).filter(([, read]) => read(value));
  expect(on.map(([name]) => name).join(' ')).toBe(readers);
});
