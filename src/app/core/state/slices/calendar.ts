import { businessNow } from '../../format/business-time';
import { Calendar } from '../../models/calendar/calendar';
import { Event } from '../../models/calendar/event';
import { Timeslot } from '../../models/calendar/timeslot';
import { StorageKeys } from '../../storage/storage-keys';

export class CalendarState extends Calendar {
  currentEvents: readonly Event[] = [];
  events: readonly Event[] = [];
  weeKEventsGroupDate: Readonly<Record<string, readonly Event[]>> = {};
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
  startTime: Date | null = null;
  endTime: Date | null = null;
  blockFrames: readonly Timeslot[] = [];
  currentBlockFrames: readonly Timeslot[] = [];
  currentBlockFramesDate: string | null = null;
  /** The first visit loads. */
  forceEventUpdate = true;
  forceBlockFrameUpdate = false;
  isInit = false;
  isWeekInit = false;
  lastestUpdateTime = 0;
  timeRefresh: number = StorageKeys.TIME_REFRESH_10MINS;
}
