import { staleLists } from './stale-rules';

const now = new Date(2026, 2, 10, 9, 0);

test.each([
  // From a list of the dashboard that list, and the one that the event has moved to.
  ['/tabs/dashboard/upcoming', '2026-03-09 08:00:00', 'upcoming past', ''],
  ['/tabs/dashboard/past', '2026-03-10 10:00:00', 'past upcoming', ''],
  ['/tabs/dashboard/past', '2026-03-09 08:00:00', 'past', ''],
  ['/tabs/calendar', '2026-03-10 10:00:00', 'upcoming', 'upcoming'],
  ['/tabs/calendar', '2026-03-10 09:00:00', 'upcoming', 'upcoming'],
  ['/clients-events', '2026-03-10 08:59:59', 'past', 'past'],
  // The editor knows the day alone.
  ['/tabs/calendar', '2026-03-09', 'past', 'past'],
  ['/tabs/calendar', '2026-03-10', 'upcoming past', 'upcoming past'],
  ['/clients-events', '2026-03-11', 'upcoming', 'upcoming'],
  ['/tabs/clients', '2026-03-10 10:00:00', '', ''],
  [undefined, '2026-03-10 10:00:00', '', ''],
])('coming from %s, a change of %s makes old: dashboard "%s", client "%s"', (route, date, dashboard, client) => {
  const lists = staleLists(date, route, now);
  expect([lists.dashboard.join(' '), lists.client.join(' ')]).toEqual([dashboard, client]);
});
