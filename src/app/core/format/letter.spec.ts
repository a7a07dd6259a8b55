/*
 * Checks both modes of `adjustWord`, and that an unknown mode or a null word changes nothing.
 */
import { adjustWord, Letter } from './letter';

// Cutting two letters off "daily" would leave "dai", hence its own row.
test.each([
  ['monthly', Letter.CAPITAL_FIRT_LETTER, 'Monthly'],
  ['weekly', Letter.REMOVE_SUFFIX_LY, 'week'],
  ['daily', Letter.REMOVE_SUFFIX_LY, 'day'],
  ['weekly', 'other', 'weekly'],
  [null, Letter.REMOVE_SUFFIX_LY, null],
])('%s in the mode %s is %s', (word, mode, expected) => expect(adjustWord(word, mode)).toBe(expected));
