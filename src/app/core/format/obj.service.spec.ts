/*
 * Tests grouping by day, the comparison of a record with its loaded state, and the check for
 * records, all through one `ObjService`. The grouping test builds on its own first result, so the
 * order of its steps matters.
 */
import { ObjService } from './obj.service';

const obj = new ObjService();
/**
 * Deliberately out of order, so that the sorting of both days and rows shows.
 */
const items = ['2024-01-07 10:00:00', '2024-01-06 09:00:00', '2024-01-07 08:00:00'].map((date) => ({ date }));
const [late, former, early] = items;

test('groups by day, adds to the groups of an earlier page, and leaves those as they were', () => {
  const groups = obj.groupByDate(null, items);
  // Compares entries rather than the object, because `toEqual` ignores the order of an object's
  // keys.
  expect(Object.entries(groups)).toEqual([
    ['2024-01-06', [former]],
    ['2024-01-07', [early, late]],
  ]);
  // Items are still taken in ascending order, but each goes to the front of its day, so the latest
  // ends up first.
  expect(obj.groupByDate(null, items, 'date', undefined, true)['2024-01-07']).toEqual([late, early]);
  const next = { date: '2024-01-06 23:00:00' };
  expect(obj.groupByDate(groups, [next])['2024-01-06']).toEqual([former, next]);
  // The rows of the earlier groups are copied before anything is added, so the first result must
  // still hold one item.
  expect(groups['2024-01-06']).toEqual([former]);
  expect(['2024-01-06', '2024-01-07'].map((key) => ({ key })).toSorted((a, b) => obj.descOrder(a, b))[0]).toEqual({
    key: '2024-01-07',
  });
});

const loaded = { name: 'Yoga', days: ['1', '2'], room: { id: '1', name: 'Hall' } };
/**
 * Lists are compared by index. With the second day gone, index 0 is equal and only the lengths
 * differ, 1 against 2, which gives `days: {}`.
 */
const changes: [string, object, object | undefined, object][] = [
  ['nothing', { ...loaded }, loaded, {}],
  ['a field', { ...loaded, name: 'Box' }, loaded, { name: 'Box' }],
  ['a field inside', { ...loaded, room: { id: '1', name: 'Gym' } }, loaded, { room: { name: 'Gym' } }],
  ['a row taken out', { ...loaded, days: ['1'] }, loaded, { days: {} }],
  ['a new field', { ...loaded, note: '' }, loaded, { note: '' }],
  ['all, with nothing to compare', loaded, undefined, {}],
];
test.each(changes)('what changed: %s', (_, current, before, expected) => {
  expect(obj.getChanges(current, before)).toEqual(expected);
});

// Arrays count as records, which lets `getChanges` descend into lists. Null needs its own check,
// as its `typeof` is also "object".
test.each([
  [{}, true],
  [[], true],
  [null, false],
  ['text', false],
])('%o is a record: %s', (value, expected) => expect(obj.isObject(value)).toBe(expected));
