import { addDays, addMonths, addYears, lastDayOfMonth, min, setDate, startOfISOWeek } from 'date-fns';
import type { Body } from '../../engine/action';
import { Refusal } from '../../engine/action';
import type { SeriesRecord } from '../../records/calendar';
import { fromText, toDay } from '../dates';
import { int, text } from '../texts';

export type Repeat = Pick<SeriesRecord, 'repeat_type' | 'frequency' | 'repeat_on' | 'repeat_end'>;

/** How far ahead the events of an endless series are created. */
const MONTHS_AHEAD = 12;
const MOST_EVENTS = 1000;

/** Weekdays, or a day of the month. A day or a year repeats on no day in particular. */
const DAYS_OF = { daily: /^$/, weekly: /^[1-7](,[1-7])*$/, monthly: /^([1-9]|[12]\d|3[01])$/, yearly: /^$/ };

export function repeatFrom(body: Body, first: string): Repeat {
  const sent = text(body.repeat_type);
  const isFortnightly = sent === 'fortnightly';
  const repeat_type = (isFortnightly ? 'weekly' : sent) as SeriesRecord['repeat_type'];
  const repeat_end = body.repeat_unlimited ? '' : text(body.repeat_end).slice(0, 10);
  if (!['daily', 'weekly', 'monthly', 'yearly'].includes(repeat_type))
    throw new Refusal('Select how the event repeats');
  if (!body.repeat_unlimited && repeat_end < first) throw new Refusal('Select a recurring end date');
  const days = Array.isArray(body.repeat_days) ? body.repeat_days.map(String) : text(body.repeat_on).split(',');
  const repeat_on = repeat_type === 'weekly' ? days.toSorted().join(',') : text(body.repeat_on);
  if (!DAYS_OF[repeat_type].test(repeat_on)) throw new Refusal('Select the days on which the event repeats');
  const frequency = isFortnightly ? 2 : int(body.frequency);
  if (frequency < 1 || frequency > 99) throw new Refusal('Select how often the event repeats');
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
