/*
 * Builds an event and, once the parent constructor has filled it, parses the two texts of
 * `scheduler_event_f` into `start` and `end`; a missing or empty text leaves its date unset.
 */
import { parse } from 'date-fns';
import { DATE_TIME_PATTERN } from '../format/date.service';
import { Event } from './event';

/** An event with its place on the calendar. */
export class CalendarEventModel extends Event {
  declare scheduler_event_f: { readonly start_date: string; readonly end_date: string };
  declare start: Date;
  declare end: Date;

  constructor(record?: object | null) {
    super(record);
    const { start_date, end_date } = this.scheduler_event_f ?? {};
    if (start_date) this.start = toDate(start_date);
    if (end_date) this.end = toDate(end_date);
  }
}

/**
 * Text that does not fit the pattern gives an Invalid Date, not an exception.
 */
const toDate = (text: string) => parse(text, DATE_TIME_PATTERN, new Date());
