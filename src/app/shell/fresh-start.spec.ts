import { isLostCode } from './fresh-start';

it.each([
  ['Chrome', 'TypeError: Failed to fetch dynamically imported module: https://app.example/chunk.js', true],
  ['Firefox', 'TypeError: error loading dynamically imported module: https://app.example/chunk.js', true],
  ['Safari', 'TypeError: Importing a module script failed.', true],
  ['Safari, for a page in place of the code', "TypeError: 'text/html' is not a valid JavaScript MIME type.", true],
  ['Safari, for code of another release', "SyntaxError: Importing binding name 'b' is not found.", true],
  ['a fault of the app', "TypeError: Cannot read properties of undefined (reading 'module')", false],
])('knows missing code by the words of %s', (_, message, isLost) => {
  expect(isLostCode(message)).toBe(isLost);
});
