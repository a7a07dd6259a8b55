import { keepSame } from './keep-same';

class Meal {
  constructor(
    readonly id: number,
    readonly foods: readonly object[],
    readonly served = new Date(2026, 2, 1),
  ) {}
}

const meals = () => [new Meal(1, [{ name: 'Oats' }]), new Meal(2, [{ name: 'Rice' }, { name: 'Peas' }])];

test('what has not changed stays the same object, also in another place', () => {
  const before = { title: 'Monday', meals: meals() };
  expect(keepSame(before, { title: 'Monday', meals: meals() })).toBe(before);

  const [oats, rice] = before.meals;
  const now = keepSame(before, { title: 'Tuesday', meals: [new Meal(3, []), ...meals()] });
  expect(now).toEqual({ title: 'Tuesday', meals: [new Meal(3, []), ...meals()] });
  expect([now.meals[1] === oats, now.meals[2] === rice]).toEqual([true, true]);
});

test('a changed row is new, keeps its class, and what it holds stays where that is the same', () => {
  const before = meals();
  const changed = [new Meal(1, [{ name: 'Oats' }], new Date(2026, 2, 2)), meals()[1]!];
  const now = keepSame(before, changed);
  expect(now).toEqual(changed);
  expect(now[0]).toBeInstanceOf(Meal);
  expect([now[0] === before[0], now[0]!.foods === before[0]!.foods, now[1] === before[1]]).toEqual([false, true, true]);
});

test.each([
  [{ a: 1 }, { a: 1, b: undefined }],
  [[1, 2], [1]],
  [{ a: 1 }, [1]],
  [new Map([[1, 2]]), new Map([[1, 3]])],
  [null, {}],
  [{ list: [] }, { list: {} }],
])('%o is no %o', (before, now) => {
  const kept = keepSame<unknown>(before, now);
  expect(kept).toStrictEqual(now);
  expect(kept).not.toBe(before);
});
