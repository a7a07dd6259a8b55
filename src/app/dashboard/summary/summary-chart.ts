import { formatDay } from '#core/format/day';
import { SummaryChart } from '#core/models/calendar/dashboard';

const MONTHS = 12;

/** The server lists the latest month first. A month without a positive amount gets no bar, but counts among the twelve. */
export function toSummaryChart(payments?: Readonly<Record<string, string | number | null>> | null): SummaryChart {
  const bars = Object.entries(payments ?? {})
    .slice(0, MONTHS)
    .map(([month, amount]) => ({
      label: formatDay(`${month}-01`, 'MMM yyyy'),
      value: parseFloat(String(amount).replaceAll(',', '')),
    }))
    .filter(({ value }) => value > 0)
    .reverse();
  return { values: bars.map(({ value }) => value), labels: bars.map(({ label }) => label) };
}
