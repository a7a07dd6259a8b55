/*
 * Decides which tabs a viewer sees. An entry must pass two tests: the access rule of its page in
 * PAGES, and its own isShown where it has one. The first covers mode and permissions, the second
 * what a business hides from its clients.
 */
import { ClientSettings } from '#core/models/settings/client-settings';
import { isOpenTo, Visitor } from '#core/page/auth-guard';
import { accessOf } from '#core/page/pages';
import { PAGES } from './room-tables';

/** The user for whom the tabs are chosen. */
export interface Viewer extends Visitor {
  /** A family member without an account of its own. */
  readonly isSubClient: boolean;
  readonly settings: ClientSettings;
  readonly isStoreEmpty: boolean;
}

interface TabEntry {
  readonly tab: string;
  readonly label: string;
  readonly icon: string;
  /** Beyond the mode and permissions of its route. */
  readonly isShown?: (viewer: Viewer) => boolean;
}

/**
 * The order here is the order in the bar, because tabsFor only filters.
 */
const TABS: readonly TabEntry[] = [
  { tab: 'dashboard', label: 'Dashboard', icon: 'assets/img/dashboard-icon.svg' },
  // Clients have their bookings in its place.
  { tab: 'calendar', label: 'Calendar', icon: 'calendar-outline', isShown: ({ mode }) => mode === 'trainer' },
  {
    tab: 'bookings',
    label: 'Bookings',
    icon: 'calendar-outline',
    // Hidden only when all three settings are on: with hide_calendar and hide_classes set but not
    // hide_sessions, the tab stays.
    isShown: ({ settings }) => !(settings.hide_calendar && settings.hide_classes && settings.hide_sessions),
  },
  { tab: 'clients', label: 'Clients', icon: 'people-outline' },
  { tab: 'services', label: 'Services', icon: 'sparkles-outline' },
  { tab: 'finances', label: 'Finances', icon: 'card-outline' },
  {
    tab: 'more',
    label: 'Training',
    icon: 'barbell-outline',
    isShown: ({ settings }) => !(settings.hide_assessments && settings.hide_nutrition && settings.hide_workout),
  },
  {
    tab: 'payments',
    label: 'Finances',
    icon: 'card-outline',
    isShown: ({ isSubClient, settings }) => !isSubClient && !settings.hide_payments,
  },
  {
    tab: 'stores',
    label: 'Store',
    icon: 'storefront-outline',
    isShown: ({ isSubClient, settings, isStoreEmpty }) =>
      !isSubClient && settings.mywebsite_show_clients_store && !settings.hide_store && !isStoreEmpty,
  },
];

/**
 * Each tab needs an entry in PAGES under its full address, such as /tabs/clients; the exclamation
 * mark only quiets the type checker about a missing one.
 */
export function tabsFor(viewer: Viewer): readonly TabEntry[] {
  return TABS.filter(
    ({ tab, isShown }) => isOpenTo(accessOf(PAGES[`/tabs/${tab}`]!), viewer) && (!isShown || isShown(viewer)),
  );
}
