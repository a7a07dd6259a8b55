/** Leaves out the half that is missing. */
export const fullName = ({ first, last }: { readonly first?: string; readonly last?: string }): string =>
  [first, last].filter(Boolean).join(' ');

export const capitalized = (word: string): string => word.charAt(0).toUpperCase() + word.slice(1);

/** "2 weeks". The plural starts above 1, so 0 reads "0 week". */
export const counted = (count: number, unit: string): string => `${count} ${unit}${count > 1 ? 's' : ''}`;
