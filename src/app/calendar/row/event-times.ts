/*
 * Turns the stored start and the length in seconds into texts for display. The length is rounded
 * to whole minutes first, and the end is computed from that, so the two texts agree.
 */
import { addMinutes, format, isSameDay, isValid } from 'date-fns';
import { DATE_TIME_PATTERN, parseDate } from '#core/format/dates';
import { Event } from '#core/models/calendar/event';

const WITH_DAY = 'hh:mm aa | dd MMMM, EEEE';

/** When an event takes place, in the ways in which a client reads it. */
export function eventTimes({ date, duration }: Pick<Event, 'date' | 'duration'>) {
  const minutes = Math.round(duration / 60);
  const start = parseDate(date, DATE_TIME_PATTERN);
  // Stops before format, which throws a RangeError on an invalid date.
  if (!isValid(start)) return undefined;
  const end = addMinutes(start, minutes);
  return {
    startTime: `${format(start, isSameDay(start, end) ? 'hh:mm a' : WITH_DAY)} - ${format(end, WITH_DAY)}`,
    dayMonth: format(start, 'dd MMM, EEE'),
    time: format(start, 'h:mm a'),
    length: minutes > 1 ? `${minutes} minutes` : `${minutes} minute`,
  };
}
