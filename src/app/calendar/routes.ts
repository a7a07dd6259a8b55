import { page } from '#core/page/pages';

export const routes = {
  '/tabs/calendar': page('both', () => import('./page/calendar.page').then((m) => m.CalendarPageModule)),
};

declare module '#core/page/pages' {
  interface Rooms {
    calendar: typeof routes;
  }
}
