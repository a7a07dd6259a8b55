/**
 * Builds the product pictures as SVG text, once, when the module loads. `draw` supplies what they
 * share: a square of 96 units shown at 384 pixels, so that one unit is four pixels, filled with
 * the ground colour. A faint shadow follows, centred at height 82, and then the shapes, which
 * paint over it. Shapes therefore use coordinates from 0 to 96 and should end near the shadow to
 * seem to rest on it: the lowest towel starts at 62, is 19 high and ends at 81. The shapes go in
 * as they are, so they must be valid SVG.
 */
const draw = (ground: string, shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="384" height="384"><path fill="${ground}" d="M0 0h96v96H0Z"/><ellipse cx="48" cy="82" rx="29" ry="3.5" opacity=".1"/>${shapes}</svg>`;

/** What the studio sells over the counter. */
export const PRODUCT_PICTURES = {
  towel: draw(
    '#dcecfb',
    `<rect x="20" y="62" width="56" height="19" rx="9.5" fill="#5aa0d8"/><rect x="22" y="45" width="52" height="19" rx="9.5" fill="#f7f9fc"/><rect x="25" y="28" width="46" height="19" rx="9.5" fill="#2f7fd8"/><path d="M61 62v19M58 45v19M55 28v19" stroke="#fff" stroke-width="3" opacity=".55"/><path d="M29 71.5h9M31 54.500h9M34 37.500h8" stroke="#1d4f86" stroke-width="2" stroke-linecap="round" opacity=".35"/>`,
  ),
  bottle: draw(
    '#ddf3e4',
    `<rect x="41" y="11" width="14" height="9" rx="3" fill="#2f4858"/><path d="M38 20h20v6c5 3 7 7 7 13v36c0 5-3 8-8 8H39c-5 0-8-3-8-8V39c0-6 2-10 7-13Z" fill="#2f9e6e"/><path d="M31 50h34v16H31Z" fill="#f7f9fc"/><path d="M40 58h16m-14-4v8m12-8v8" stroke="#2f4858" stroke-width="2.5" stroke-linecap="round"/><path d="M37 40c0-4 1-7 4-9" stroke="#fff" stroke-width="3" stroke-linecap="round" fill="none" opacity=".5"/>`,
  ),
  shirt: draw(
    '#e8e0fd',
    `<path d="M36 17 19 25 12 42l12 5 4-6v40h40V41l4 6 12-5-7-17-17-8c-2 6-6 9-12 9s-10-3-12-9Z" fill="#6c4ee0"/><path d="M36 17c2 6 6 9 12 9s10-3 12-9" fill="none" stroke="#4a31ad" stroke-width="3"/><path d="M39 46h18m-15-5v10m12-10v10" stroke="#fff" stroke-width="3" stroke-linecap="round"/>`,
  ),
  band: draw(
    '#ffe9d2',
    `<g fill="none" stroke-width="7"><ellipse cx="40" cy="42" rx="24" ry="15" stroke="#e07a3f" transform="rotate(-18 40 42)"/><ellipse cx="56" cy="55" rx="24" ry="15" stroke="#2f9e6e" transform="rotate(14 56 55)"/></g>`,
  ),
  mat: draw(
    '#ffe0e6',
    `<path d="M30 55h50c4 0 4 26 0 26H30Z" fill="#e88aa0"/><circle cx="30" cy="63" r="18" fill="#d1496b"/><path d="M30 51a12 12 0 1 1-12 12c0-5 4-8 8-8s7 3 7 7-3 5-5 4" fill="none" stroke="#fff" stroke-width="2.5" stroke-linecap="round" opacity=".75"/>`,
  ),
  voucher: draw(
    '#fdf0c4',
    `<rect x="13" y="28" width="70" height="44" rx="6" fill="#6c4ee0"/><path d="M31 28v44M13 47h70" stroke="#ffd166" stroke-width="5"/><path d="M31 47c-9-1-14-5-12-9s9-1 12 9c3-10 10-13 12-9s-3 8-12 9Z" fill="#ffd166" stroke="#e0a92e" stroke-width="1.5"/><path d="M52 60h22" stroke="#fff" stroke-width="3.5" stroke-linecap="round"/>`,
  ),
  balance: draw(
    '#d6f0f2',
    `<rect x="17" y="29" width="62" height="46" rx="8" fill="#0f7684"/><path d="M23 29 62 17c4-1 6 1 7 4l2 8Z" fill="#53b0bb"/><path d="M58 45h24v16H58c-11 0-11-16 0-16Z" fill="#ffd166"/><circle cx="61" cy="53" r="3" fill="#0f7684"/>`,
  ),
};
