import { Unanswered, Refused } from '../models/api-reply';
import { listState, LoadPage, PageMark, rowsOf } from './list-state';

interface Row {
  readonly id: string;
}

const rows = (...ids: (string | number)[]): Row[] => ids.map((id) => ({ id: String(id) }));
const ids = ({ items }: { items: readonly Row[] }) => items.map(({ id }) => id).join(' ');

/** A service whose answers the test sends when it likes. */
function slowly() {
  const asked: (PromiseWithResolvers<readonly Row[]> & { readonly mark: PageMark })[] = [];
  const load: LoadPage<Row> = (mark) => {
    const request = { ...Promise.withResolvers<readonly Row[]>(), mark };
    asked.push(request);
    return request.promise;
  };
  const answer = async (index: number, ...found: (string | number)[]) => {
    asked[index]?.resolve(rows(...found));
    await new Promise((resolve) => setTimeout(resolve));
  };
  return { asked, load, answer };
}

async function loaded() {
  const list = listState<Row>({ pageSize: 2 });
  await list.load(() => Promise.resolve(rows(1, 2)));
  return list;
}

test('asks for page after page, until one is not full', async () => {
  const list = listState<Row>({ pageSize: 2 });
  const marks: PageMark[] = [];
  // A row that was added meanwhile moves "2" on to the second page.
  const pages = [rows(1, 2), rows(2, 3), rows(4)];
  const load: LoadPage<Row> = (mark) => Promise.resolve(pages[marks.push(mark) - 1] ?? []);
  await list.load(load);
  await list.loadMore(load);
  expect([ids(list), list.isMoreItem]).toEqual(['1 2 3', true]);
  await list.loadMore(load);
  await list.loadMore(load);
  expect([ids(list), list.isMoreItem]).toEqual(['1 2 3 4', false]);
  expect(marks).toEqual([
    { page: 1, offset: 0, before: [], size: 2 },
    { page: 2, offset: 2, before: rows(1, 2), size: 2 },
    { page: 3, offset: 4, before: rows(1, 2, 3), size: 2 },
  ]);
});

test('a reload brings as many rows as were there, and a pull the first page', async () => {
  const stored = rows(1, 2, 3, 4, 5, 6, 7);
  const load: LoadPage<Row> = ({ offset, size }) => Promise.resolve(stored.slice(offset, offset + size));
  const list = listState<Row>({ pageSize: 2 });
  await list.load(load);
  await list.loadMore(load);
  stored.splice(0, 1);
  await list.load(load);
  expect([ids(list), list.isMoreItem]).toEqual(['2 3 4 5', true]);
  await list.loadMore(load);
  expect([ids(list), list.isMoreItem]).toEqual(['2 3 4 5 6 7', true]);
  await list.load(load, true);
  expect(ids(list)).toBe('2 3');
});

describe('a row is read anew', () => {
  interface Price extends Row {
    readonly price: number;
  }
  let stored: Price[];
  const load = vi.fn<LoadPage<Price>>(({ offset, size }) => Promise.resolve(stored.slice(offset, offset + size)));
  const prices = async () => {
    const list = listState<Price>({ pageSize: 2 });
    await list.load(load);
    await list.loadMore(load);
    load.mockClear();
    return list;
  };

  beforeEach(() => (stored = rows(1, 2, 3, 4, 5).map((row) => ({ ...row, price: 10 }))));

  it.each([
    ['where it stands', () => undefined, 1],
    ['on the next page, after an addition', () => stored.unshift({ id: '9', price: 1 }), 2],
    ['on the page before, after a removal', () => stored.shift(), 3],
  ])('%s', async (_, others, requests) => {
    const list = await prices();
    const row = list.items.at(requests === 2 ? 3 : 2)!;
    others();
    stored = stored.map((one) => (one.id === row.id ? { ...one, price: 20 } : one));
    expect(await list.renew(row)).toEqual({ id: row.id, price: 20 });
    expect(list.items.find(({ id }) => id === row.id)?.price).toBe(20);
    expect(load).toHaveBeenCalledTimes(requests);
  });

  it('unless it is gone: then the list loads again', async () => {
    const list = await prices();
    stored = stored.filter(({ id }) => id !== '2');
    await expect(list.renew(list.items[1]!)).rejects.toThrow(Refused);
    expect(list.isStale).toBe(true);
  });
});

test('finds rows whose ids are numbers', async () => {
  const list = listState<{ readonly event: { readonly id: unknown; readonly name: string } }>({
    keyOf: ({ event }) => event.id as string,
  });
  const event = { id: 7, name: 'Yoga' };
  await list.load(() => Promise.resolve([{ event }, { event: { id: 8, name: 'Spin' } }]));
  list.change('7', () => ({ event: { ...event, name: 'Pilates' } }));
  list.remove('8');
  expect(list.items.map((row) => row.event.name)).toEqual(['Pilates']);
});

test('a removed row leaves no gap before the next page', async () => {
  const list = await loaded();
  list.remove('1');
  const { asked, load, answer } = slowly();
  const page = list.loadMore(load);
  expect(asked[0]?.mark).toMatchObject({ page: 1, offset: 1 });
  list.remove('2');
  await answer(0, 4, 5);
  expect(asked[1]?.mark).toMatchObject({ page: 1, offset: 0 });
  await answer(1, 3, 4);
  await page;
  expect(ids(list)).toBe('3 4');
});

test.each<[string, (mark: PageMark) => number]>([
  ['page number', ({ page, size }) => (page - 1) * size],
  ['offset', ({ offset }) => offset],
])('by %s, removals between pages neither end the list nor skip a record', async (_, startOf) => {
  let stored = rows(...Array.from({ length: 20 }, (_, index) => index + 1));
  const load: LoadPage<Row> = (mark) => Promise.resolve(stored.slice(startOf(mark), startOf(mark) + mark.size));
  const list = listState<Row>({ pageSize: 4 });
  await list.load(load);
  for (const removed of [['1'], ['2'], ['3', '4', '5', '6'], ['7', '8']]) {
    stored = stored.filter(({ id }) => !removed.includes(id));
    for (const id of removed) list.remove(id);
    await list.loadMore(load);
  }
  while (list.isMoreItem) await list.loadMore(load);
  expect(list.items).toEqual(stored);
});

test('a short page is not the last one for a server that ends on an empty page', async () => {
  const list = listState<Row>({ pageSize: 3, endsOnEmptyPage: true });
  const load: LoadPage<Row> = ({ page }) => Promise.resolve([rows(1, 2), rows(3)][page - 1] ?? []);
  await list.load(load);
  while (list.isMoreItem) await list.loadMore(load);
  expect(ids(list)).toBe('1 2 3');
});

test('a service that repeats its only page is not asked for ever', async () => {
  const list = await loaded();
  await list.loadMore(() => Promise.resolve(rows(1, 2)));
  expect([ids(list), list.isMoreItem]).toEqual(['1 2', false]);
});

test('the newest reload wins, in whatever order the answers come', async () => {
  const list = await loaded();
  const { load, answer } = slowly();
  const reloads = [list.load(load), list.load(load)];
  await answer(1, 8, 9);
  expect([ids(list), list.isLoading]).toEqual(['8 9', false]);
  await answer(0, 3, 4);
  await Promise.all(reloads);
  expect(ids(list)).toBe('8 9');
});

test('a next page never counts in the reload that overtook it, nor holds up the one after', async () => {
  const list = await loaded();
  const { asked, load, answer } = slowly();
  void list.loadMore(load);
  void list.load(load);
  await list.loadMore(load);
  expect(asked).toHaveLength(2);
  await answer(1, 8, 9);
  void list.loadMore(load);
  expect(asked).toHaveLength(3);
  await answer(0, 3, 4);
  expect([ids(list), list.isLoadingMore]).toEqual(['8 9', true]);
  await answer(2, 10);
  expect([ids(list), list.isLoadingMore]).toEqual(['8 9 10', false]);
});

test('a row removed during a reload does not come back with its answer', async () => {
  const list = await loaded();
  const { load, answer } = slowly();
  void list.load(load);
  list.remove('1');
  await answer(0, 1, 2);
  expect([ids(list), list.isLoading]).toEqual(['2', true]);
  await answer(1, 2, 3);
  expect([ids(list), list.isLoading]).toEqual(['2 3', false]);
});

test('a list marked stale during a reload stays so', async () => {
  const list = await loaded();
  expect(list.isExpired()).toBe(false);
  const { load, answer } = slowly();
  void list.load(load);
  list.markStale();
  await answer(0, 1);
  expect([list.isInit, list.lastestUpdateTime]).toEqual([true, 0]);
});

const fail = () => Promise.reject(new Unanswered(500));

test('a failed reload keeps the rows and ends its indicator; the next visit tries again', async () => {
  const list = await loaded();
  await list.load(fail);
  expect(list).toMatchObject({ isFailed: true, isLoading: false, isInit: true, items: rows(1, 2) });
  expect([list.isExpired(), list.lastestUpdateTime === 0]).toEqual([true, false]);
  await list.load(() => Promise.resolve(rows(3)));
  expect([ids(list), list.isFailed]).toEqual(['3', false]);
});

test('a failed next page can be asked for again', async () => {
  const list = await loaded();
  await list.loadMore(fail);
  expect(list).toMatchObject({ isFailed: true, isLoadingMore: false, isMoreItem: true, items: rows(1, 2) });
  await list.loadMore(({ page }) => Promise.resolve(rows(`page ${page}`)));
  expect([ids(list), list.isFailed, list.isExpired()]).toEqual(['1 2 page 2', false, false]);
});

test.each([
  ['rows', { result: { notes: rows(1) }, message: 'notes', data: rows(1) }, rows(1)],
  ['a missing member', { result: {}, message: 'notes' }, []],
  ['a refusal', { error: 'No permission' }, new Refused('No permission')],
  ['the end of the session', undefined, new Unanswered(401)],
])('the rows of %s', (_, reply, expected) => {
  const read = () => rowsOf<Row>(reply);
  if (expected instanceof Error) expect(read).toThrow(expected);
  else expect(read()).toEqual(expected);
});

test('an answer is as old as its question, though the phone may have slept in between', async () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 20) });
  const list = listState<object>();
  const late = Promise.withResolvers<object[]>();
  const loading = list.load(() => late.promise);
  vi.setSystemTime(new Date(2026, 2, 6, 8));
  late.resolve([{ id: '1' }]);
  await loading;
  expect([list.items.length, list.isExpired()]).toEqual([1, true]);
  vi.useRealTimers();
});
