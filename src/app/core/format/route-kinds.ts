/**
 * Sorts a route into kinds of page by fixed lists; the kinds overlap, as '/tabs/dashboard/past' is
 * both a dashboard and an event list route.
 */
const EVENT_LISTS = [
  '/tabs/dashboard/upcoming',
  '/tabs/dashboard/past',
  '/tabs/bookings/my-booking',
  '/tabs/bookings/classes',
  '/tabs/calendar',
  '/event-session-templates',
  '/clients-events',
];
const BOOKING_PAGES = ['/event-class-booking', '/event-classes-booking', '/booking-session'];
const SIGN_IN_PAGES = ['authentication-login', 'client-signup', 'authentication-register', 'authentication-remembers'];
const DASHBOARD_TABS = ['my-booking', 'available-classes', 'upcoming', 'past', 'summary', 'reminders'];

export function isDashboardRoute(route: string): boolean {
  // The leading slash makes index 0 empty, so index 3 of '/tabs/bookings/my-booking' is
  // 'my-booking', which passes.
  return route.includes('/tabs/dashboard') || DASHBOARD_TABS.includes(route.split('/')[3] ?? '');
}

/**
 * Needs the exact path: a query string or a trailing slash makes it false.
 */
export function isEventListRoute(route: string): boolean {
  return EVENT_LISTS.includes(route);
}

export function isBookingsRoute(route: string): boolean {
  return BOOKING_PAGES.includes(route);
}

export function isAuthenticateRoute(route: string): boolean {
  return SIGN_IN_PAGES.includes(route.split('/')[1] ?? '');
}
