import { Event } from '../../models/calendar/event';
import type { Reminder, SummaryChart, TrainerSummary } from '../../models/calendar/dashboard';
import { itemState } from '../item-state';
import { listState } from '../list-state';
import { live } from '../live';
import { AvailableClassesState, BookingInfoState } from './bookings';

export class DashboardSummaryState {
  report = itemState<TrainerSummary>({ follows: ['money'] });
  chart = itemState<SummaryChart>({ follows: ['money'] });
}

export class DashboardState {
  upcoming = listState<Event>({ follows: ['events'] });
  past = listState<Event>({ follows: ['events', 'bookings'] });
  reminders = listState<Reminder>();
  booking = listState<Event>({ follows: ['bookings'] });
  sessionRequests = listState<Event>({ pageSize: 0, timeRefresh: 0, follows: ['bookings'] });
  availableClasses = live(new AvailableClassesState());
  summary = live(new DashboardSummaryState());
  bookingInfo = live(new BookingInfoState());
}
