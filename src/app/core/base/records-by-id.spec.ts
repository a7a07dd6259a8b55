/*
 * Runs withExchanged on lists that loaded again while a dialog was open. Each case gives the list
 * as it is now, the row as it was when opened, its former place and the list expected after the
 * exchange.
 */
import { expect, test } from 'vitest';
import { withExchanged } from './records-by-id';

const row = (id: string | undefined, text: string) => ({ id, text });
const [oats, milk] = [row('1', 'oats'), row('2', 'milk')];
const nameless = [row(undefined, 'a'), row(undefined, 'b')] as const;
const edited = row('9', 'edited');

// In the third case both rows have id 1 and neither matches the old text, so place 1 is tried
// first; a search from the top would replace oats.
test.each([
  ['moved by a row above it', [edited, oats, milk], milk, 1, [edited, oats, edited]],
  ['changed by somebody else, and moved', [edited, oats, row('2', 'skimmed')], milk, 1, [edited, oats, edited]],
  ['the second with its id, and changed', [oats, row('1', 'rolled')], row('1', 'whole'), 1, [oats, edited]],
  ['without an id, moved', [edited, ...nameless], nameless[0], 0, [edited, edited, nameless[1]]],
  ['without an id, changed', [row(undefined, 'c'), nameless[1]], nameless[0], 0, [edited, nameless[1]]],
  ['removed by somebody else', [milk], oats, 0, [edited, milk]],
])('a row is exchanged when it was %s', (_, rows, meant, place, expected) => {
  expect(withExchanged(rows, meant, place, () => [edited])).toEqual(expected);
});
