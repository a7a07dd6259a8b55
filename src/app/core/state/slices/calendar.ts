import { businessNow } from '../../format/business-time';
import { Calendar } from '../../models/calendar/calendar';
import { Event } from '../../models/calendar/event';
import { StorageKeys } from '../../base/storage-keys';
import { listState } from '../list-state';

export class CalendarState extends Calendar {
  /** Of the days from `startTime` to `endTime`. Paging adds further days. */
  events = listState<Event>({
    pageSize: 0,
    timeRefresh: StorageKeys.TIME_REFRESH_10MINS,
    follows: ['events', 'bookings'],
  });
  startTime: Date | null = null;
  endTime: Date | null = null;
  trainerIds: readonly string[] = [];
  categoryIds: readonly string[] = [];
  locationIds: readonly string[] = [];
  clientIds: readonly string[] = [];
  trainerName = '';
  categoryName = '';
  locationName = '';
  clientName = '';
  rememberOtherFilter = false;
  isFullCategory = false;
  isFullLocation = false;
  isFullClient = false;
  mode: 'day' | 'week' | 'month' = 'day';
  currentDate = businessNow();
  isInit = false;
}
