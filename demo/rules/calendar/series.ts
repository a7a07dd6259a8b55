import { addDays, addMonths, addYears, lastDayOfMonth, min, setDate, startOfISOWeek } from 'date-fns';
import type { Body } from '../../engine/action';
import { Refusal } from '../../engine/action';
import type { SeriesRecord } from '../../records/calendar';
import { fromText, toDay, weekdayOf } from '../dates';
import { int, text } from '../texts';

export type Repeat = Pick<SeriesRecord, 'repeat_type' | 'frequency' | 'repeat_on' | 'repeat_end'>;

/** An endless series is made so far ahead. */
const MONTHS_AHEAD = 12;
const MOST_EVENTS = 1000;

export function repeatFrom(body: Body, first: string): Repeat {
  const sent = text(body.repeat_type);
  const isFortnightly = sent === 'fortnightly';
  const repeat_type = (isFortnightly ? 'weekly' : sent) as SeriesRecord['repeat_type'];
  const repeat_end = body.repeat_unlimited ? '' : text(body.repeat_end).slice(0, 10);
  if (!['daily', 'weekly', 'monthly', 'yearly'].includes(repeat_type))
    throw new Refusal('Select how the event repeats');
  if (!body.repeat_unlimited && repeat_end < first) throw new Refusal('Select a recurring end date');
  const days = Array.isArray(body.repeat_days) ? body.repeat_days.map(String) : text(body.repeat_on).split(',');
  const weekdays = days.filter((day) => /^[1-7]$/.test(day)).sort();
  const repeat_on = {
    weekly: (weekdays.length ? weekdays : [weekdayOf(first)]).join(','),
    monthly: text(body.repeat_on) || String(Number(first.slice(8))),
    daily: '',
    yearly: '',
  }[repeat_type];
  const frequency = isFortnightly ? 2 : Math.max(1, int(body.frequency));
  return { repeat_type, frequency, repeat_on, repeat_end };
}

/** The days of a series from the first one on, up to its end or, for an endless one, a year ahead. */
export function daysOf({ repeat_type, frequency, repeat_on, repeat_end }: Repeat, first: string): string[] {
  const start = fromText(first);
  const last = repeat_end || toDay(addMonths(start, MONTHS_AHEAD));
  const days: string[] = [];
  for (let round = 0; days.length <= MOST_EVENTS; round++) {
    const found = roundOf(repeat_type, start, round * frequency, repeat_on);
    days.push(...found.filter((day) => day >= first && day <= last));
    if (found.at(-1)! >= last) return days;
  }
  throw new Refusal('Choose an earlier end date: these are too many events');
}

/** The days of one repetition; a month without such a day has its last one. */
function roundOf(type: Repeat['repeat_type'], start: Date, steps: number, on: string): string[] {
  switch (type) {
    case 'daily':
      return [toDay(addDays(start, steps))];
    case 'weekly': {
      const monday = addDays(startOfISOWeek(start), 7 * steps);
      return on.split(',').map((day) => toDay(addDays(monday, Number(day) - 1)));
    }
    case 'monthly': {
      const month = addMonths(setDate(start, 1), steps);
      return [toDay(min([setDate(month, Number(on)), lastDayOfMonth(month)]))];
    }
    case 'yearly':
      return [toDay(addYears(start, steps))];
  }
}
