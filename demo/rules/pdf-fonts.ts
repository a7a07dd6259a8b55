import { createRequire } from 'node:module';

export type Weight = 'Regular' | 'Bold';

/** A stretch of text that one font file can print. */
export interface Run {
  readonly subset: string;
  readonly text: string;
}

const PACKAGE = '@fontsource-variable/inter';
const require = createRequire(import.meta.url);

/** The app's typeface comes as one file per script, each with its CSS `unicode-range`. Plain Latin is tried first. */
const SUBSETS = Object.entries(require(`${PACKAGE}/unicode.json`) as Record<string, string>)
  .sort(([a], [b]) => Number(b === 'latin') - Number(a === 'latin'))
  .map(([subset, ranges]) => ({
    subset,
    pattern: new RegExp(`[${ranges.replace(/(?:U\+)?([\dA-F]+),?/g, '\\u{$1}')}]`, 'u'),
  }));

export const fontFile = (subset: string) => require.resolve(`${PACKAGE}/files/inter-${subset}-wght-normal.woff2`);

/** Latin, Greek and Cyrillic are covered. Any other character becomes "?". */
export function runsOf(line: string): Run[] {
  const runs: { subset: string; text: string }[] = [];
  for (const character of line.normalize('NFC')) {
    const found = SUBSETS.find(({ pattern }) => pattern.test(character));
    const [subset, text] = found ? [found.subset, character] : ['latin', '?'];
    const last = runs.at(-1);
    if (last?.subset === subset) last.text += text;
    else runs.push({ subset, text });
  }
  return runs;
}
