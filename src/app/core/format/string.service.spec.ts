/*
 * Checks the normal form of a search text, then whether a prepared name contains it.
 */
import { searchable, searchFormat } from './string.service';

test.each([
  ['  José  Núñez-Ruiz ', 'jose nunez ruiz'],
  ['(.*)+[a', 'a'],
  [' + ', '+'],
  [531, '531'],
  ['MIA@Example.com', 'mia@example com'],
  ['Ванда 7', 'ванда 7'],
  [null, ''],
])('%s is searched as "%s"', (text, searched) => expect(searchFormat(text)).toBe(searched));

// A lone '(' has no words, so `searchFormat` returns it as it is and it matches the folded line of
// `searchable`; 'mia mum' matches the line of words.
test.each([
  ['+', 'Mia & Zoë', false],
  ['(', 'Mia (mum)', true],
  ['mia mum', 'Mia (mum)', true],
  ["o'brien", "Ana O'Brien", true],
  ['o brien', "Ana O'Brien", true],
  ['zoe', 'Mia & Zoë', true],
  ['kids & teens', 'Kids &amp; Teens', true],
  ['531', 531, true],
])('%j is looked up in %j', (search, text, isFound) =>
  expect(searchable(text).includes(searchFormat(search))).toBe(isFound),
);
