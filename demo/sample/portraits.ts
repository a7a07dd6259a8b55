/**
 * Draws a face as SVG text from a few words. The tables turn each word into a colour or a path,
 * and `portrait` stacks these as layers. The types are built from the keys of the tables, so a new
 * hairstyle or colour can be used in `Looks` at once and a misspelt one does not compile. The same
 * words and `turn` give the same drawing.
 */
const SKIN = { pale: '#f6d3bd', light: '#ecbc9a', tan: '#d39b6e', brown: '#a9714b', dark: '#7b4c33' };
const HAIR = {
  black: '#26222b',
  brown: '#573a2c',
  auburn: '#9a4a2a',
  blond: '#dcae62',
  grey: '#a9adb5',
  white: '#e6e6ea',
};
const GROUNDS = ['#cfe3ff', '#ffe0c7', '#d5efdc', '#e5dcff', '#ffd9e1', '#fbeab8', '#cdeef0'];
const TOPS = ['#5b45c9', '#1f7a8c', '#d1495b', '#2f4858', '#e07a3f', '#3b7d4f', '#f4f4f6'];

/** For each hairstyle, the path behind the head and the one in front of it. */
const STYLES = {
  crop: ['', 'M32 43C29 17 67 17 64 43c-.6-5-2-9-5-11-7 1.5-15 1.5-22 0-3 2-4.4 6-5 11Z'],
  swept: ['', 'M31.5 44C26 15 71 12 64.5 44c-.4-6-2.5-10-6.5-13-7 5-16 6.5-24 6-1.5 2-2.2 4-2.5 7Z'],
  quiff: ['', 'M32 43c-3-12 0-19 7-22 8-6 25-3 26 8 .5 5 0 9-1 14-.6-5-2-9-5-11-8 2-16 .5-21-2-4 3-5.4 8-6 13Z'],
  curls: [
    '',
    'M32 44c-6-1-6-9-2-11-2-6 3-10 7-9 2-5 9-6 12-3 4-3 10-1 11 3 5 0 8 5 6 9 4 3 3 10-2 11-.3-5-2-8-5-10-7 2-15 2-22 0-3 2-4.7 5-5 10Z',
  ],
  afro: [
    'M48 10c17 0 27 12 26 26-.5 12-8 20-15 20H37c-7 0-14.5-8-15-20-1-14 9-26 26-26Z',
    'M31 43C27 11 69 11 65 43c-1-6-4-11-9-12-5 1-11 1-16 0-5 1-8 6-9 12Z',
  ],
  bob: [
    'M48 18c17 0 21 12 21 24 0 8-.5 14-3 18H30c-2.5-4-3-10-3-18 0-12 4-24 21-24Z',
    'M31.5 46C27 15 69 15 64.5 46 63 38 59 33 52 29c-5 5-13 8-18 9-1.5 2-2.2 5-2.5 8Z',
  ],
  long: [
    'M48 17c17 0 21 12 21 25 0 13 1 27 5 36H22c4-9 5-23 5-36 0-13 4-25 21-25Z',
    'M31.5 47C26 15 70 15 64.5 47 63 38 56 32 48 27c-8 5-15 11-16.5 20Z',
  ],
  bun: ['M48 11a8 8 0 1 1 0 16 8 8 0 0 1 0-16Z', 'M32 43C28 16 68 16 64 43c-1-8-7-14-16-14s-15 6-16 14Z'],
  tail: [
    'M60 24c13-2 18 8 15 20-1 7 0 11 3 15-9 0-14-6-14-14 0-8-1-15-4-21Z',
    'M32 43C27 15 69 15 64 43c-1-6-4-10-8-12-7 4-15 5-21 5-2 2-2.6 4-3 7Z',
  ],
  scarf: ['M48 15c19 0 23 14 23 28 0 15 3 27 7 35H18c4-8 7-20 7-35 0-14 4-28 23-28Z', ''],
  bald: ['', ''],
} as const;

/**
 * Five skins, six hair colours and eleven styles make 330 combinations; with a beard, glasses or
 * neither, `Looks` allows 990.
 */
type Plain = `${keyof typeof SKIN} ${keyof typeof HAIR} ${keyof typeof STYLES}`;

/** Skin, hair and its cut, such as "tan black curls". */
export type Looks = Plain | `${Plain} ${'beard' | 'glasses'}`;

/** A drawn portrait; `turn` picks the colours of the ground and the clothes. */
export function portrait(looks: Looks, turn: number): string {
  // Position gives a word its meaning, as 'brown' is both a skin and a hair colour. In 'brown
  // brown scarf' the first is the skin, and `extra` stays undefined.
  const [skin, hair, style, extra] = looks.split(' ') as [
    keyof typeof SKIN,
    keyof typeof HAIR,
    keyof typeof STYLES,
    string?,
  ];
  // Stepping the clothes by three keeps them from following the ground: turns 0, 1, 2 take grounds
  // 0, 1, 2 but tops 1, 4, 0. Both lists have seven colours, so turn 7 repeats turn 0.
  const [tone, ground, top] = [SKIN[skin], GROUNDS[turn % GROUNDS.length]!, TOPS[(turn * 3 + 1) % TOPS.length]!];
  // A scarf takes a clothing colour in place of the hair's; `% 6` leaves out the last and palest
  // one.
  const tint = style === 'scarf' ? TOPS[turn % 6]! : HAIR[hair];
  const [behind, above] = STYLES[style];
  const ink = '#2b2430';
  const path = (fill: string, d: string) => (d ? `<path fill="${fill}" d="${d}"/>` : '');
  const line = (stroke: string, width: number, d: string) =>
    `<path fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" d="${d}"/>`;
  // SVG paints in the order written, so moving a layer changes what is covered: hair behind,
  // clothes, neck, ears, face, beard, then hair in front. A scarf replaces the ears, and its
  // even-odd fill leaves a hole for the face. Eyes, brows, mouth and glasses come last to stay
  // visible. The view box shows 78 of the 96 units, cropping the edges.
  return [
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="9 7 78 78" width="192" height="192">',
    path(ground, 'M0 0h96v96H0Z'),
    path(tint, behind),
    path(top, 'M8 96c0-22 14-30 40-30s40 8 40 30Z'),
    path(tone, 'M40 54h16v11c0 5-3.5 8-8 8s-8-3-8-8Z'),
    `<path fill="#000" opacity=".12" d="M40 60c5 4 11 4 16 0v4c-5 5-11 5-16 0Z"/>`,
    style === 'scarf'
      ? ''
      : `<g fill="${tone}"><circle cx="31.5" cy="45" r="3.5"/><circle cx="64.5" cy="45" r="3.5"/></g>`,
    path(tone, 'M48 23c11 0 16.5 8 16.5 19 0 12-8 21-16.5 21s-16.5-9-16.5-21c0-11 5.5-19 16.5-19Z'),
    extra === 'beard'
      ? path(tint, 'M31.5 43c1 5 3 8 7 8 4-2 15-2 19 0 4 0 6-3 7-8 1 14-7 23-16.5 23S30.5 57 31.5 43Z')
      : '',
    above ? `<path fill="${tint}" stroke="${tint}" stroke-width="1.4" stroke-linejoin="round" d="${above}"/>` : '',
    style === 'scarf'
      ? `<path fill="${tint}" fill-rule="evenodd" d="M48 17c15 0 20 11 20 24 0 14-2 27-20 35-18-8-20-21-20-35 0-13 5-24 20-24Zm0 11c-10 0-14 6-14 15 0 10 7 18 14 18s14-8 14-18c0-9-4-15-14-15Z"/>`
      : '',
    `<g fill="${ink}"><circle cx="41.5" cy="44" r="1.9"/><circle cx="54.5" cy="44" r="1.9"/></g>`,
    line(
      style === 'scarf' ? ink : hair === 'white' || hair === 'blond' ? '#8a6a48' : tint,
      1.5,
      'M38.5 39.5q3-2 6-.5M51.5 39q3-1.5 6 .5',
    ),
    line(extra === 'beard' ? '#fff' : ink, 1.8, 'M43 53.5q5 4 10 0'),
    extra === 'glasses'
      ? line(
          ink,
          1.3,
          'M36.5 44a5 5 0 1 0 10 0 5 5 0 0 0-10 0M49.5 44a5 5 0 1 0 10 0 5 5 0 0 0-10 0M46.5 43.5q1.5-1 3 0',
        )
      : '',
    '</svg>',
  ].join('');
}
