import { isSameId } from '#core/base/records-by-id';

const TEXTS = {
  category: {
    all: 'All categoires',
    none: 'No category selected',
    many: (count: number) => `${count} categoires selected`,
  },
  location: {
    all: 'All locations',
    none: 'No location selected',
    many: (count: number) => `${count} locations selected`,
  },
  client: { all: 'All clients', none: 'No client selected', many: (count: number) => `${count} clients selected` },
};

/** What a filter lets pass, in a few words. The names stand in the order of the list. */
export function filterSummary<T extends { readonly id: string }>(
  kind: keyof typeof TEXTS,
  ids: readonly string[],
  all: readonly T[],
  nameOf: (item: T) => string,
): string {
  const { all: everything, none, many } = TEXTS[kind];
  if (!ids.length || ids.length === all.length) return everything;
  if (ids.length > 3) return many(ids.length);
  const chosen = all.filter((item) => ids.some((id) => isSameId(id, item.id)));
  return chosen.map(nameOf).join(', ') || none;
}
