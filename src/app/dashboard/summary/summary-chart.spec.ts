import { toSummaryChart } from './summary-chart';

it('draws the first twelve months from right to left, without those that have no payments', () => {
  const payments = Object.fromEntries([
    ['2025-02', '12,345.67'],
    ['2025-01', '0.00'],
    ['2024-12', '-5.00'],
    ['2024-11', ''],
    ...[10, 9, 8, 7, 6, 5, 4, 3, 2, 1].map((month) => [`2024-${String(month).padStart(2, '0')}`, `${month}.00`]),
  ]) as Record<string, string>;
  const { values, labels } = toSummaryChart(payments);
  expect(values).toEqual([3, 4, 5, 6, 7, 8, 9, 10, 12345.67]);
  expect([labels[0], labels.at(-1), labels.length]).toEqual(['Mar 2024', 'Feb 2025', 9]);
});

it('has no bars without an answer', () => {
  expect(toSummaryChart(undefined)).toEqual({ values: [], labels: [] });
});
