// The app runs from iOS 17 on, and Safari has these only from 17.4.
// angular.json names this file without its extension: with one, the builder takes it for zone.js and rewrites every
// async function of the app as a generator.

function addMissing(owner: object, name: string, value: unknown): void {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true });
}

function groupBy<T, Key>(items: Iterable<T>, keyOf: (item: T, index: number) => Key): Map<Key, T[]> {
  const groups = new Map<Key, T[]>();
  let index = 0;
  for (const item of items) {
    const key = keyOf(item, index++);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}

addMissing(Map, 'groupBy', groupBy);

addMissing(Object, 'groupBy', <T>(items: Iterable<T>, keyOf: (item: T, index: number) => PropertyKey): unknown => {
  const groups = groupBy(items, (item, index) => {
    // As property keys, 1 and "1" are the same group.
    const key = keyOf(item, index);
    return typeof key === 'symbol' ? key : String(key);
  });
  return Object.setPrototypeOf(Object.fromEntries(groups), null);
});

addMissing(Promise, 'withResolvers', () => {
  let settlers = {};
  const promise = new Promise((resolve, reject) => (settlers = { resolve, reject }));
  return { promise, ...settlers };
});
