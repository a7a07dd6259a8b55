/*
 * Maps the booking paths to their pages, loads each page by a dynamic import when it is asked for,
 * and adds the paths to the shared page types.
 */
import { host, page } from '#core/page/pages';
import type { InfoBoxEvent } from '#calendar/widgets/event-info-box.widget';
import type { BookingInfo } from '#core/models/calendar/booking-info';
import type { StoreReturn } from './data/store-trip';

interface ClassHandOver extends StoreReturn {
  readonly event: InfoBoxEvent;
  readonly bookingInfo: BookingInfo;
}

/**
 * The type argument of `page` tells what a path is handed; where it includes `undefined`, the page
 * can be opened with nothing. The keys in `needs` match the two that `ClassHandOver` adds.
 */
export const routes = {
  '/tabs/bookings': host('client', () => import('./tab/bookings.page').then((m) => m.BookingsPageModule)),
  '/tabs/bookings/my-booking': page<{ eventId: string } | undefined>('client', () =>
    import('./my-bookings/my-bookings.page').then((m) => m.BookingsMyBookingPageModule),
  ),
  '/tabs/bookings/classes': page('client', () =>
    import('./classes/classes.page').then((m) => m.BookingClassesPageModule),
  ),
  '/booking-session': page<StoreReturn | undefined>('client', () =>
    import('./session/session-booking.page').then((m) => m.BookingSessionsPageModule),
  ),
  '/event-class-booking': page<ClassHandOver>(
    'client',
    () => import('./class/class-booking.page').then((m) => m.EventClassBookingPageModule),
    {
      needs: ['event', 'bookingInfo'],
    },
  ),
  '/event-classes-booking': page<ClassHandOver>(
    'client',
    () => import('./series/series-booking.page').then((m) => m.EventClassesBookingPageModule),
    {
      needs: ['event', 'bookingInfo'],
    },
  ),
};

/**
 * Merged by `typeof`, so a path added to `routes` is known to the types without a second edit.
 */
declare module '#core/page/pages' {
  interface Rooms {
    bookings: typeof routes;
  }
}
