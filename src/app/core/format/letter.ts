import { capitalized } from './words';

export const Letter = { CAPITAL_FIRT_LETTER: 'capital_firt_letter', REMOVE_SUFFIX_LY: 'remove_suffix_ly' } as const;

/** Capitalises a word, or turns a repeat type into its unit. Without a known mode the word stays as it is. */
export function adjustWord<T extends string | null | undefined>(word: T, mode?: string): T | string {
  if (!word) return word;
  if (mode === Letter.CAPITAL_FIRT_LETTER) return capitalized(word);
  if (mode === Letter.REMOVE_SUFFIX_LY) return word === 'daily' ? 'day' : word.slice(0, -2);
  return word;
}
