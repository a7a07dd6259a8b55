import { Period } from '../data/periods';

export const covers = (loaded: Period | undefined, period: Period) =>
  !!loaded && loaded.start <= period.start && period.end <= loaded.end;

const before = (date: Date) => new Date(date.getTime() - 1);
const after = (date: Date) => new Date(date.getTime() + 1);

/** What to load next: first the shown period, then the part of `around` that is missing. */
export function missingPeriod(loaded: Period | undefined, shown: Period, around: Period): Period | undefined {
  if (!loaded || !covers(loaded, shown)) return shown;
  if (covers(loaded, around)) return undefined;
  return {
    start: loaded.start <= around.start ? after(loaded.end) : around.start,
    end: around.end <= loaded.end ? before(loaded.start) : around.end,
  };
}

/** What is loaded once `period` has arrived: both together, unless days are missing between them. */
export function joinedPeriod(loaded: Period | undefined, period: Period): Period {
  if (!loaded || period.start > after(loaded.end) || period.end < before(loaded.start)) return period;
  return {
    start: period.start < loaded.start ? period.start : loaded.start,
    end: period.end > loaded.end ? period.end : loaded.end,
  };
}
