import { host, page, unbuilt } from '#core/page/pages';

export const routes = {
  '/tabs/dashboard': host('both', unbuilt('DashboardPageModule')),
  '/tabs/dashboard/upcoming': page<{ eventId: string } | undefined>('trainer', unbuilt('DashboardUpcomingPageModule')),
  '/tabs/dashboard/past': page('trainer', unbuilt('DashboardPastPageModule')),
  '/tabs/dashboard/summary': page('trainer', unbuilt('DashboardSummaryModule')),
  '/tabs/dashboard/reminders': page('trainer', unbuilt('DashboardRemindersPageModule')),
  '/dashboard-reminder': page('trainer', unbuilt('DashboardReminderPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    dashboard: typeof routes;
  }
}
