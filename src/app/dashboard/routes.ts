import type { Reminder } from '#core/models/calendar/dashboard';
import { host, page } from '#core/page/pages';
import { DashboardUpcomingPageModule } from './events/upcoming.page';
import { DashboardPageModule } from './page/dashboard.page';

export const routes = {
  // Not lazy: every start with a session shows one of these two first.
  '/tabs/dashboard': host('both', async () => DashboardPageModule),
  '/tabs/dashboard/upcoming': page<{ eventId: string } | undefined>('trainer', async () => DashboardUpcomingPageModule),
  '/tabs/dashboard/past': page('trainer', () => import('./events/past.page').then((m) => m.DashboardPastPageModule)),
  '/tabs/dashboard/summary': page('trainer', () =>
    import('./summary/summary.page').then((m) => m.DashboardSummaryModule),
  ),
  '/tabs/dashboard/reminders': page('trainer', () =>
    import('./reminders/reminders.page').then((m) => m.DashboardRemindersPageModule),
  ),
  '/dashboard-reminder': page<{ readonly reminder?: Reminder }>(
    'trainer',
    () => import('./reminders/reminder.page').then((m) => m.DashboardReminderPageModule),
    { needs: [] },
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    dashboard: typeof routes;
  }
}
