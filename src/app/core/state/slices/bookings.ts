import { Subject } from 'rxjs';
import { BookingInfo } from '../../models/calendar/booking-info';
import { Event } from '../../models/calendar/event';
import { Fields } from '../item-state';
import { ListState } from '../list-state';

export class AvailableClassesState extends ListState<Event> {
  currentEvents: readonly Event[] = [];
  events: readonly Event[] = [];
  trainerIds: readonly string[] = [];
  weeKEventsGroupDate: Readonly<Record<string, readonly Event[]>> = {};
  currentDate = new Date();
  mode: string | null = null;
  startTime: Date | null = null;
  endTime: Date | null = null;
  startView: Date | null = null;
  endView: Date | null = null;
  isWeekInit = false;
  isNoWeekEvent = false;
  lastestUpdateListTime = 0;
  lastestUpdateCalendarTime = 0;
  /** The day that was tapped in the week's header, or nothing: the week's list scrolls there. */
  readonly weekSub = new Subject<{ readonly date: Date } | undefined>();
}

/** What a booking page keeps while it sends the client to the store. */
export class BookingInfoState {
  event: Event | null = null;
  permission: BookingInfo | null = null;
  bookingItems: readonly Event[] = [];
  session: Fields | null = null;
  sessionTemplate: Fields | null = null;
  date: string | null = null;
  timeSlots: readonly Fields[] = [];
}
