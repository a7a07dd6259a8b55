import { ClientSettings } from '#core/models/settings/client-settings';
import { Trainer } from '#core/models/account/trainer';

export type Mode = 'trainer' | 'client';

/** Who looks at the tab bar. */
export interface Viewer {
  readonly mode: Mode;
  readonly isAllowed: (permission: string) => boolean;
  /** A family member without an account of its own. */
  readonly isSubClient: boolean;
  readonly settings: ClientSettings;
  readonly isStoreEmpty: boolean;
}

interface TabEntry {
  readonly tab: string;
  readonly label: string;
  readonly icon: string;
  readonly mode?: Mode;
  /** Staff need one of these. */
  readonly permissions?: readonly string[];
  readonly isShown?: (viewer: Viewer) => boolean;
}

export const TABS: readonly TabEntry[] = [
  { tab: 'dashboard', label: 'Dashboard', icon: 'assets/img/dashboard-icon.svg' },
  { tab: 'calendar', label: 'Calendar', icon: 'calendar-outline', mode: 'trainer' },
  {
    tab: 'bookings',
    label: 'Bookings',
    icon: 'calendar-outline',
    mode: 'client',
    isShown: ({ settings }) => !(settings.hide_calendar && settings.hide_classes && settings.hide_sessions),
  },
  {
    tab: 'clients',
    label: 'Clients',
    icon: 'people-outline',
    mode: 'trainer',
    permissions: [Trainer.CLIENTS_PERMISSION],
  },
  {
    tab: 'services',
    label: 'Services',
    icon: 'sparkles-outline',
    mode: 'trainer',
    permissions: [
      Trainer.PACKAGES_PERMISSION,
      Trainer.MEMBERSHIPS_PERMISSION,
      Trainer.PRODUCTS_PERMISSION,
      Trainer.SESSION_TEMPLATES_PERMISSION,
      Trainer.CLASS_TEMPLATES_PERMISSION,
    ],
  },
  {
    tab: 'finances',
    label: 'Finances',
    icon: 'card-outline',
    mode: 'trainer',
    permissions: [Trainer.FINANCES_PERMISSION],
  },
  {
    tab: 'more',
    label: 'Training',
    icon: 'barbell-outline',
    mode: 'client',
    isShown: ({ settings }) => !(settings.hide_assessments && settings.hide_nutrition && settings.hide_workout),
  },
  {
    tab: 'payments',
    label: 'Finances',
    icon: 'card-outline',
    mode: 'client',
    isShown: ({ isSubClient, settings }) => !isSubClient && !settings.hide_payments,
  },
  {
    tab: 'stores',
    label: 'Store',
    icon: 'storefront-outline',
    mode: 'client',
    isShown: ({ isSubClient, settings, isStoreEmpty }) =>
      !isSubClient && settings.mywebsite_show_clients_store && !settings.hide_store && !isStoreEmpty,
  },
];

export function tabsFor(viewer: Viewer): readonly TabEntry[] {
  return TABS.filter((entry) => isOpenTo(entry, viewer) && (!entry.isShown || entry.isShown(viewer)));
}

/** The part of the test that also guards the page: client settings may not have loaded when it is opened. */
export function isOpenTo(
  { mode, permissions }: Pick<TabEntry, 'mode' | 'permissions'>,
  viewer: Pick<Viewer, 'mode' | 'isAllowed'>,
): boolean {
  return (!mode || mode === viewer.mode) && (!permissions || permissions.some(viewer.isAllowed));
}
