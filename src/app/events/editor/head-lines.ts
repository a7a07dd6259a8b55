/*
 * Turns the times of an event or a window into the two short texts at the head of the page, the
 * span and its length. Both functions parse clock times onto one fixed day, check them and only
 * then write them in the 12-hour form. An event reckons its end from the length, a window its
 * length from the end.
 */
import { addMinutes, differenceInMinutes, format, isValid, parse } from 'date-fns';
import { TIME_PATTERN } from '#core/format/dates';
import { Timeslot } from '#core/models/calendar/timeslot';
import { EventForm } from './event-form';

/** What the head of the page says of an event or a window. */
export interface HeadLines {
  /** "yyyy-MM-dd". */
  readonly date: string;
  readonly time: string;
  readonly length: string;
}

/** On a fixed day: when the clocks change, today lacks an hour. */
const timeOf = (text = '') => parse(text, TIME_PATTERN, new Date(2000, 0, 1));
/**
 * The pattern gives "9:30AM", hence the lower case. An invalid date makes format throw, so callers
 * check with isValid first.
 */
const write = (time: Date) => format(time, 'h:mma').toLowerCase();

export function eventHead({ date, time, durationM }: Pick<EventForm, 'date' | 'time' | 'durationM'>): HeadLines {
  const start = timeOf(time);
  const length = `${durationM || 0} mins`;
  if (!isValid(start)) return { date, time: '', length };
  const end = durationM ? ` - ${write(addMinutes(start, durationM))}` : '';
  return { date, time: write(start) + end, length };
}

export function windowHead({ date, wholeday, start_time, end_time }: Timeslot): HeadLines {
  if (wholeday) return { date, time: 'whole day', length: '24 hours' };
  const [start, end] = [timeOf(start_time), timeOf(end_time)];
  if (!isValid(start) || !isValid(end)) return { date, time: '', length: '' };
  const minutes = differenceInMinutes(end, start);
  const hours = Math.floor(minutes / 60);
  // Whole hours only: 09:00 to 10:30 is 90 minutes, so 1 hour.
  const length = hours < 1 ? `${minutes} mins` : hours === 1 ? '1 hour' : `${hours} hours`;
  return { date, time: `${write(start)} - ${write(end)}`, length };
}
