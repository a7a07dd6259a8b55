const bowl = 'M20-10a10 10 0 1 1-20 0 10 10 0 0 1 20 0';

/** Our own letters as strokes: the width, and the path on a baseline at 0 with an x-height of 20. */
const letters: Record<string, [width: number, path: string]> = {
  a: [20, `${bowl}M20-20V0`],
  b: [20, `${bowl}M0-32V0`],
  c: [18, 'M17.5-16.6a10 10 0 1 0 0 13.2'],
  d: [20, `${bowl}M20-32V0`],
  e: [20, 'M0-10h20a10 10 0 1 0-3 7'],
  g: [20, `${bowl}M20-20V1c0 9-11 12-18 7`],
  i: [0, 'M0-20V0M0-29v.01'],
  j: [5, 'M5-20V4c0 4-2 6-5 6M5-29v.01'],
  k: [15, 'M0-32V0M14-20 1-9M6-13 15 0'],
  l: [0, 'M0-32V0'],
  m: [30, 'M0-20V0M0-12.5a7.5 7.5 0 0 1 15 0V0M15-12.5a7.5 7.5 0 0 1 15 0V0'],
  n: [17, 'M0-20V0M0-11.5a8.5 8.5 0 0 1 17 0V0'],
  o: [20, bowl],
  p: [20, `${bowl}M0-20V10`],
  r: [10, 'M0-20V0M0-10c0-6 4-10 10-10'],
  s: [14, 'M13.5-16.5C12-19 10-20 7-20c-3.5 0-6.5 1.8-6.5 5 0 6.5 13.5 3.5 13.5 10 0 3.2-3 5-7 5-3.2 0-5.5-1-7-3.5'],
  t: [11, 'M4-28V-6c0 4 2.5 6 7 6M0-20h11'],
  u: [17, 'M0-20v11.5a8.5 8.5 0 0 0 17 0M17-20V0'],
  v: [18, 'M0-20 9 0l9-20'],
  w: [28, 'M0-20 7 0l7-18 7 18 7-20'],
  x: [15, 'M0-20 15 0M15-20 0 0'],
  y: [18, 'M0-20 9 0M18-20 5 10'],
  z: [15, 'M0-20h15L0 0h15'],
};

const gap = 8.5;

/** A word as SVG strokes that start at 0/0 on the baseline, and how wide they are. */
export function lettering(word: string): { width: number; strokes: string } {
  let width = -gap;
  let strokes = '';
  for (const letter of word) {
    const [advance, path] = letters[letter]!;
    strokes += `<path d="${path}" transform="translate(${width + gap})"/>`;
    width += gap + advance;
  }
  return { width, strokes };
}

/** A name as a picture of its own. */
export function wordmark(name: string, color = '#282b31'): string {
  const { width, strokes } = lettering(name);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${(width + 6) * 2}" height="96" viewBox="-3 -35 ${width + 6} 48" fill="none" stroke="${color}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round">${strokes}</svg>`;
}
