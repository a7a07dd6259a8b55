import { expect, it } from 'vitest';
import { cleanPreview } from './editor-bodies';

it.each([
  ['&pound;1,234.56', '1,234.56'],
  ['&#163;120.00', '120.00'],
  ['-kr. 45.50', '-45.50'],
  ['', null],
])('the preview shows "%s" as %s', (total, shown) => {
  expect(cleanPreview({ total }).total).toBe(shown);
});
