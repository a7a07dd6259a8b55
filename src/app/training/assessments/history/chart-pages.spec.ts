/*
 * Checks how the chart points are sorted, paged and labelled, and what becomes of values that are
 * not plain numbers.
 */
import { getChartData } from './chart-pages';

it('pages the points by six, the oldest first', () => {
  // Runs from 23 March with 70.5 back to 11 March with 82.5, so the newest row has to end up alone
  // on the last page.
  const rows = Array.from({ length: 13 }, (_, index) => ({
    date: `2026-03-${23 - index}`,
    weight: `${70 + index}.5 kg`,
    fat: '',
  }));
  const pages = getChartData(rows, 'weight');
  expect(pages.map(({ labels }) => labels.length)).toEqual([6, 6, 1]);
  expect(pages[2]).toEqual({ labels: ['23 Mar'], values: [{ label: 'Weight', data: [70.5] }] });
});

it('plots an empty value as 0, and one without digits as missing', () => {
  const rows = ['', '-', 21.3].map((fat) => ({ date: '2026-03-02', weight: '', fat }));
  expect(getChartData(rows, 'fat')[0]?.values).toEqual([{ label: 'Body fat', data: [0, NaN, 21.3] }]);
});
