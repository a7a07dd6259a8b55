import { Service } from '@angular/core';

/** How every searchable list compares texts: without case, accents and doubled blanks. */
@Service()
export class StringService {
  /** A plain text, with nothing in it that a pattern would read in its own way. */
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
