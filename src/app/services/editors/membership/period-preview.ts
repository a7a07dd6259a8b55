import { format, isValid, subDays } from 'date-fns';
import { businessTime } from '#core/format/business-time';
import { isObject } from '#core/format/objects';
import { PeriodSpan } from '../../data/membership-requests';

/** A payment period of a membership that is about to be assigned. */
export interface PreviewPeriod {
  /** The server's key, by which the period is excluded. */
  readonly id: string;
  readonly startDate: Date;
  readonly durationStr: string;
  readonly isSkipped: boolean;
}

const day = (date: Date) => (isValid(date) ? format(date, 'dd MMMM, yyyy') : '');

export function previewPeriods(answer: unknown): PreviewPeriod[] {
  if (!isObject(answer)) return [];
  return Object.entries(answer as Record<string, PeriodSpan>).map(([id, { from, to }]) => {
    const startDate = businessTime(from);
    const lastDay = subDays(businessTime(to), 1);
    return { id, startDate, durationStr: `${day(startDate)} - ${day(lastDay)}`, isSkipped: false };
  });
}
