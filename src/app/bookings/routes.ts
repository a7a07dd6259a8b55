import { host, page, unbuilt } from '#core/page/pages';
import type { InfoBoxEvent } from '#calendar/widgets/event-info-box.widget';
import type { BookingInfo } from '#core/models/calendar/booking-info';
import type { StoreReturn } from './data/store-trip';

interface ClassHandOver extends StoreReturn {
  readonly event: InfoBoxEvent;
  readonly bookingInfo: BookingInfo;
}

export const routes = {
  '/tabs/bookings': host('client', unbuilt('BookingsPageModule')),
  '/tabs/bookings/my-booking': page<{ eventId: string } | undefined>('client', unbuilt('BookingsMyBookingPageModule')),
  '/tabs/bookings/classes': page('client', unbuilt('BookingClassesPageModule')),
  '/booking-session': page<StoreReturn | undefined>('client', unbuilt('BookingSessionsPageModule')),
  '/event-class-booking': page<ClassHandOver>('client', unbuilt('EventClassBookingPageModule'), {
    needs: ['event', 'bookingInfo'],
  }),
  '/event-classes-booking': page<ClassHandOver>('client', unbuilt('EventClassesBookingPageModule'), {
    needs: ['event', 'bookingInfo'],
  }),
};

declare module '#core/page/pages' {
  interface Rooms {
    bookings: typeof routes;
  }
}
