import { format } from 'date-fns';
import { DATE_TIME_PATTERN, DAY_PATTERN } from '#core/format/dates';

type EventList = 'upcoming' | 'past';

export interface StaleLists {
  readonly dashboard: readonly EventList[];
  /** Those of the managed client. */
  readonly client: readonly EventList[];
}

/** Which lists a changed event makes old, besides the calendar: it depends on the page that the user came from. */
export function staleLists(date: string, route: string | undefined, now = new Date()): StaleLists {
  switch (route) {
    // An event that was moved across the present leaves one list and enters the other.
    case '/tabs/dashboard/upcoming':
      return { dashboard: [...new Set(['upcoming', ...listsOf(date, now)] as const)], client: [] };
    case '/tabs/dashboard/past':
      return { dashboard: [...new Set(['past', ...listsOf(date, now)] as const)], client: [] };
    case '/tabs/calendar':
    case '/clients-events': {
      const lists = listsOf(date, now);
      return { dashboard: lists, client: lists };
    }
    default:
      return { dashboard: [], client: [] };
  }
}

export const ALL_LISTS: StaleLists = { dashboard: ['upcoming', 'past'], client: ['upcoming', 'past'] };

/** An event that is being edited holds its day alone: today it may be in either list. */
function listsOf(date: string, now: Date): readonly EventList[] {
  const reference = format(now, DATE_TIME_PATTERN).slice(0, date.length);
  if (date === reference && date.length === DAY_PATTERN.length) return ['upcoming', 'past'];
  return [date < reference ? 'past' : 'upcoming'];
}
