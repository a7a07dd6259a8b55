/**
 * Draws the app's logo and its PNG and JPEG files: `npx tsx scripts/assets/pictures.ts`.
 * `img/client.png.svg` beside this script becomes `public/assets/img/client.png`, in the size that the SVG names;
 * what carries a name or the app's mark is composed here.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium, type Locator } from '@playwright/test';
import { browser as settings } from '../browser';
import { lettering, wordmark } from './lettering';

/**
 * Taken from the place of this script, so the command works from any folder.
 */
const target = join(import.meta.dirname, '../../public/assets');
const ink = '#282b31';

const svg = (width: number, height: number, viewBox: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${viewBox}">${content}</svg>`;

const strokes = (content: string, transform = '') =>
  `<g fill="none" stroke="${ink}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round" transform="${transform}">${content}</g>`;

const favicon = readFileSync(join(target, 'icon/favicon.svg'), 'utf8');
/**
 * Puts the favicon into another drawing as a nested SVG with its own place and size. Only the
 * first tag is changed. The favicon must not name these four attributes itself, since an attribute
 * given twice would make logo.svg invalid XML.
 */
const mark = (x: number, y: number, size: number) =>
  favicon.replace('<svg', `<svg x="${x}" y="${y}" width="${size}" height="${size}"`);

/**
 * The coloured square fills the whole picture, with no transparent corners.
 */
const appIcon = (size: number) =>
  svg(size, size, '0 0 64 64', `<path fill="#7956ec" d="M0 0h64v64H0z"/>${mark(0, 0, 64)}`);

function card(...lines: string[]): string {
  // map also hands over the index, so lettering has to keep to its one parameter.
  const words = lines.map(lettering);
  // The widest line sets one scale for all lines, so that none exceeds 36 of the card's 48 units.
  // "visa" is 77.5 wide and keeps the limit of 0.38; "discover" is 179.5 wide and shrinks to 0.2.
  const scale = Math.min(lines.length > 1 ? 0.25 : 0.38, ...words.map(({ width }) => 36 / width));
  const names = words.map(({ width, strokes: letters }, i) => {
    // The baseline lies half an x-height, 10 units before scaling, below the middle of the line.
    // Two lines sit 5 above and 5 below the card's middle at 16.
    const y = 16 + scale * 10 + (i - (lines.length - 1) / 2) * 10;
    return strokes(letters, `translate(${24 - (width * scale) / 2} ${y}) scale(${scale})`);
  });
  const frame = '<rect x="1" y="1" width="46" height="30" rx="5" fill="#fff" stroke="#7956ec" stroke-width="1.5"/>';
  return svg(144, 96, '0 0 48 32', frame + names.join(''));
}

const { strokes: korvane } = lettering('korvane');
// The logo stays an SVG and needs no browser. The name starts at 84 and is 171 wide, so it ends at
// 255 of 260 and leaves room for the round ends of its strokes.
writeFileSync(
  join(target, 'img/logo.svg'),
  svg(780, 192, '0 0 260 64', mark(0, 0, 64) + strokes(korvane, 'translate(84 44)')),
);

/**
 * Keys are paths below the target folder, and their beginning and ending also decide how exported
 * saves the picture.
 */
const pictures: Record<string, string> = {
  'icon/icon-192.png': appIcon(192),
  'icon/icon-512.png': appIcon(512),
  'icon/icon-1024.png': appIcon(1024),
  'icon/splash.png': svg(2732, 2732, '0 0 64 64', `<path fill="#f5f8ff" d="M0 0h64v64H0z"/>${mark(26, 26, 12)}`),
  'img/logo/stripe.png': wordmark('stripe'),
  'img/logo/paysmart.png': wordmark('paysmart'),
  'img/logo/paypal.png': wordmark('paypal'),
  'img/logo/gocardless.png': wordmark('gocardless'),
  'img/logo/ezidebit.png': wordmark('ezidebit'),
  'img/logo/debitsuccess.png': wordmark('debitsuccess'),
  'img/card/Visa.png': card('visa'),
  'img/card/MasterCard.png': card('master', 'card'),
  'img/card/AmericanExpress.png': card('american', 'express'),
  'img/card/DinersClub.png': card('diners', 'club'),
  'img/card/Discover.png': card('discover'),
  'img/card/JCB.png': card('jcb'),
};
// A drawing here replaces an entry of the same name above. The folder must be flat, as every entry
// is read as a file.
for (const file of readdirSync(join(import.meta.dirname, 'img'))) {
  pictures[`img/${file.replace('.svg', '')}`] = readFileSync(join(import.meta.dirname, 'img', file), 'utf8');
}

const browser = await chromium.launch(await settings());
const page = await browser.newPage();
for (const [file, source] of Object.entries(pictures)) {
  await page.setContent(`<style>body { margin: 0 }</style>${source}`);
  mkdirSync(dirname(join(target, file)), { recursive: true });
  // The mark is an SVG inside the SVG, so the selector can match twice; first takes the outer one,
  // the whole picture.
  writeFileSync(join(target, file), await exported(page.locator('svg').first(), file));
}
await browser.close();

/**
 * Outside the icon folder, PNG files lose the page's white background and keep their transparency.
 */
async function exported(picture: Locator, file: string): Promise<Buffer> {
  if (file.endsWith('.jpg')) return picture.screenshot({ type: 'jpeg', quality: 90 });
  // The stores refuse an app icon with an alpha channel.
  return picture.screenshot({ omitBackground: !file.startsWith('icon/') });
}
