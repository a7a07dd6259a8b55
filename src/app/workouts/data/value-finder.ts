/** Finds a recorded value by its key, which the server sends with or without the blanks of the column's name. */
export function valueFinder<T>(
  recorded: Readonly<Record<string, T>> | null | undefined,
): (key: string) => T | undefined {
  const unspaced = (key: string) => key.replaceAll(' ', '');
  const values = new Map(Object.entries(recorded ?? {}).map(([key, value]) => [unspaced(key), value]));
  return (key) => values.get(unspaced(key));
}
