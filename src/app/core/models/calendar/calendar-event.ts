import { Event } from './event';

/** An event with its place on the calendar. */
export class CalendarEventModel extends Event {
  declare scheduler_event_f: { readonly start_date: string; readonly end_date: string };

  // Getters, since most events of a month are never rendered.
  get start(): Date {
    return toDate(this.scheduler_event_f.start_date);
  }

  get end(): Date {
    return toDate(this.scheduler_event_f.end_date);
  }
}

/** "yyyy-MM-dd HH:mm:ss" in the business's local time. */
const toDate = (text: string) => new Date(text.replace(' ', 'T'));
