import { Service } from '@angular/core';

/** Normalises text for search: ignores case, accents and repeated whitespace. */
@Service()
/** @public */
export class StringService {
  /** The result has no characters that are special in a regular expression. */
  readonly searchFormat = searchFormat;
}

export function searchFormat(text: string | null | undefined): string {
  return (text ?? '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}@]+/gu, ' ')
    .trim();
}
