/*
 * Turns assessments into chart pages, where a value and its label share the same index.
 */
import { formatDay, toDay } from '#core/format/day';
import { priceToNumber } from '#core/format/money';
import { ClientAssessment } from '#core/models/training/client-assessment';

export type ChartType = 'weight' | 'fat';

export interface AssessmentChartPage {
  readonly values: { readonly data: number[]; readonly label: string }[];
  readonly labels: string[];
}

const POINTS = 6;
const SERIES = { weight: 'Weight', fat: 'Body fat' };

/** The oldest first, six to a page. An assessment without a readable date has no place on the axis. */
export function getChartData(
  assessments: readonly Pick<ClientAssessment, 'date' | ChartType>[],
  type: ChartType,
): AssessmentChartPage[] {
  // The filter makes a new array, so sorting leaves the caller's list alone. Comparing as text
  // follows time because the year comes first, as in '2026-03-02'.
  const dated = assessments.filter(({ date }) => toDay(date)).sort((a, b) => a.date.localeCompare(b.date));
  // With 13 points this makes 3 pages of 6, 6 and 1; with none, no page.
  return Array.from({ length: Math.ceil(dated.length / POINTS) }, (_, index) => {
    const rows = dated.slice(index * POINTS, (index + 1) * POINTS);
    return {
      values: [{ data: rows.map((row) => priceToNumber(String(row[type] ?? ''))), label: SERIES[type] }],
      labels: rows.map(({ date }) => formatDay(date, 'dd MMM')),
    };
  });
}
