import { BookingInfo } from '../../models/calendar/booking-info';
import { Event } from '../../models/calendar/event';
import { SessionBookingRequest } from '../../models/calendar/session-booking-request';
import { SessionTemplate } from '../../models/calendar/session-template';
import { listState, ListState } from '../list-state';
import { Topic } from '../topics';

/** The paged list of classes on offer, and beside it those of the week and month views. */
export class AvailableClassesState extends ListState<Event> {
  override follows: readonly Topic[] = ['bookings'];
  calendar = listState<Event>({ pageSize: 0, follows: ['bookings'] });
  /** The period that `calendar` holds. */
  period: { readonly start: Date; readonly end: Date } | null = null;
  /** The page shows no day before today. */
  currentDate = new Date(0);

  get lastestUpdateListTime(): number {
    return this.lastestUpdateTime;
  }

  set lastestUpdateListTime(time: number) {
    this.lastestUpdateTime = time;
  }

  get lastestUpdateCalendarTime(): number {
    return this.calendar.lastestUpdateTime;
  }

  set lastestUpdateCalendarTime(time: number) {
    this.calendar.lastestUpdateTime = time;
  }
}

/** One class of a series, with the client's choice of how to pay for it. */
export interface ClassBookingItem {
  readonly event: Event;
  readonly bookingInfo: BookingInfo;
  readonly trainerName: string;
}

/** What a booking page keeps while it sends the client to the store. */
export class BookingInfoState {
  event: Event | null = null;
  permission: BookingInfo | null = null;
  bookingItems: readonly ClassBookingItem[] = [];
  session: SessionBookingRequest | null = null;
  sessionTemplate: SessionTemplate | null = null;
}
