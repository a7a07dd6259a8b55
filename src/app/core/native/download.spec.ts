/*
 * Checks that file names become single path segments, and that an address that is not http or
 * https fails before any request.
 */
import { downloadFile, safeFilename } from './download';

// The long name has 304 signs: the first 100 and the last 20 stay, which makes 116 letters and
// ".pdf".
it.each([
  ['../../Library/cookies.pdf', '_.._Library_cookies.pdf'],
  ['workout Push/Pull: week 1?.pdf', 'workout Push_Pull_ week 1_.pdf'],
  ['photo\u202efdp.exe', 'photo_fdp.exe'],
  ['..', 'download'],
  [`${'a'.repeat(300)}.pdf`, `${'a'.repeat(116)}.pdf`],
])('%j is saved as %j', (name, expected) => expect(safeFilename(name)).toBe(expected));

it.each(['javascript:alert(1)', 'file:///etc/hosts', ''])('%j is not fetched', async (address) => {
  const fetch = vi.fn();
  vi.stubGlobal('fetch', fetch);
  expect(await downloadFile(address, 'a.pdf', true)).toBe('failed');
  expect(fetch).not.toHaveBeenCalled();
});
