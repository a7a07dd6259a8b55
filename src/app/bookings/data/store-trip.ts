import { inject } from '@angular/core';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';

const { CLASS_BOOKING, SESSION_BOOKING } = BookingInfo;

export type BookingType = (typeof BookingInfo)[`${'CLASS' | 'MULTI_CLASS' | 'SESSION'}_BOOKING`];

/** What a booking page hands to the store. The booking itself waits in `dashboardState.bookingInfo`. */
export interface StoreTrip {
  readonly bookingType: BookingType;
  /** The store offers only the listed packages and memberships. */
  readonly isOnlyPackageMembershipBooking?: boolean;
  readonly allowPackageIds?: readonly string[];
  readonly allowMembershipIds?: readonly string[];
}

/** What a booking page is handed when the client comes back. */
export interface StoreReturn {
  readonly bookingType?: BookingType;
}

/** For the store: returns to the booking that sent the client there. */
export function injectBackToBooking() {
  const navParams = inject(NavParamsService);
  const state = inject(StateService);

  return (bookingType: BookingType): Promise<boolean> => {
    if (bookingType === SESSION_BOOKING) return navParams.backTo('/booking-session', { bookingType });
    const { event, permission: bookingInfo } = state.dashboardState.bookingInfo;
    if (!event || !bookingInfo) return navParams.backTo('/tabs/bookings/my-booking');
    const path = bookingType === CLASS_BOOKING ? '/event-class-booking' : '/event-classes-booking';
    return navParams.backTo(path, { event, bookingInfo, bookingType });
  };
}
