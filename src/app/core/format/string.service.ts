import { Service } from '@angular/core';
import { plainText } from './plain-text';

/** Normalises text for search: ignores case, accents and repeated whitespace. */
@Service()
/** @public */
export class StringService {
  readonly searchFormat = searchFormat;
}

const NOT_ASCII = /[\u0080-\uffff]/;
const ACCENTS = /\p{M}/gu;
const GAPS = /[^\p{L}\p{N}@]+/gu;
const ASCII_GAPS = /[^a-z\d@]+/g;

/** The words of a text, without its punctuation. Of a text that has nothing else, the punctuation. */
export function searchFormat(text: string | number | null | undefined): string {
  const { folded, words } = wordsOf(text);
  return words || folded.trim();
}

/** Prepares a name, as it is shown, for a search: `searchable(name).includes(searchFormat(search))`. */
export function searchable(text: string | number | null | undefined): string {
  const { folded, words } = wordsOf(plainText(String(text ?? '')));
  return words === folded ? words : `${words}\n${folded}`;
}

function wordsOf(text: string | number | null | undefined) {
  // The server may send a name such as "531" as a number.
  const plain = String(text ?? '');
  // The first letter of a search formats thousands of texts, and most of them need no Unicode tables.
  const isAscii = !NOT_ASCII.test(plain);
  const folded = (isAscii ? plain : plain.normalize('NFD').replace(ACCENTS, '')).toLowerCase();
  return { folded, words: folded.replace(isAscii ? ASCII_GAPS : GAPS, ' ').trim() };
}
