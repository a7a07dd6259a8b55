import { take } from '../record';

/** The calendar's actions and the dimensions of its day view, in pixels. */
export class Calendar {
  static readonly GET_EVENTS_REQUEST = 'calendar_events';
  static readonly GET_BLOCKED_FRAMES_REQUEST = 'calendar_blocked_frames';
  static readonly SET_CALENDAR_TIMESLOT_REQUEST = 'calendar_timeslot';

  /** One hour, as high as an hour row of the day view. */
  static readonly TIME_SCALE_HEIGHT = 40;
  /** Below the height of an hour an event is drawn in the compact layout. */
  static readonly MIN_EVENT_HEIGHT = 40;
  /** Where an event that ends at midnight or later ends in its day. */
  static readonly LAST_HOUR = 24;
  /** Keeps availability windows clear of the hour labels. */
  static readonly MIN_LEFT_DAYVIEW_OVERLAY = 52;

  constructor(record?: object | null) {
    take(this, record);
  }
}
