import { Service } from '@angular/core';

/** Normalises text for search: ignores case, accents and repeated whitespace. */
@Service()
/** @public */
export class StringService {
  /** The result has no characters that are special in a regular expression. */
  readonly searchFormat = searchFormat;
}

const NOT_ASCII = /[\u0080-\uffff]/;
const ACCENTS = /\p{M}/gu;
const GAPS = /[^\p{L}\p{N}@]+/gu;
const ASCII_GAPS = /[^a-z\d@]+/g;

export function searchFormat(text: string | null | undefined): string {
  if (!text) return '';
  // The first letter of a search formats thousands of texts, and most of them need no Unicode tables.
  if (!NOT_ASCII.test(text)) return text.toLowerCase().replace(ASCII_GAPS, ' ').trim();
  return text.normalize('NFD').replace(ACCENTS, '').toLowerCase().replace(GAPS, ' ').trim();
}
