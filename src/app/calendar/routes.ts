import { page } from '#core/page/pages';

/** A client's profile asks for a booking of this client. */
interface BookingHandOver {
  readonly clientId: string;
  readonly isOpenBooking: true;
}

export const routes = {
  '/tabs/calendar': page<BookingHandOver | undefined>('both', () =>
    import('./page/calendar.page').then((m) => m.CalendarPageModule),
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    calendar: typeof routes;
  }
}
