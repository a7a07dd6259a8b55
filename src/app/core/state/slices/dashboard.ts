import { Event } from '../../models/calendar/event';
import { StorageKeys } from '../../storage/storage-keys';
import { Fields } from '../item-state';
import { listState } from '../list-state';
import { live } from '../live';
import { AvailableClassesState, BookingInfoState } from './bookings';

export class DashboardSummaryState {
  report: Fields | null = null;
  chart: Fields | null = null;
  store: Fields | null = null;
  isNoChart = false;
  lastestReportUpdateTime = 0;
  lastestChartUpdateTime = 0;
  lastestStoreUpdateTime = 0;
  timeRefresh: number = StorageKeys.TIME_REFRESH_5MINS;
}

export class DashboardState {
  upcoming = listState<Event>();
  past = listState<Event>();
  reminders = listState();
  booking = listState<Event>();
  sessionRequests = listState<Event>({ pageSize: 0, timeRefresh: 0 });
  availableClasses = live(new AvailableClassesState());
  summary = live(new DashboardSummaryState());
  bookingInfo = live(new BookingInfoState());
  isShowMyBookingFab = true;
}
