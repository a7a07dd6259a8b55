import { businessNow } from '#core/format/business-time';
import { formatDay } from '#core/format/day';
import { parseDate } from '#core/format/dates';
import { Event } from '#core/models/calendar/event';
import { ClientPackage } from '#core/models/services/client-package';
import type { MenuEntry } from '#core/ui/layout/menu';

export const EXPIRY_MESSAGE = 'Expiry date must be greater than today';
const LEFT_FROM = 'left from';
export const NO_CREDITS = 'No credits';

export type PackageAction = 'edit' | 'editExpiry' | 'setExpiry' | 'renew' | 'cancel' | 'delete' | 'restore';

interface CreditView {
  readonly isClientApp?: boolean;
  /** An input after the text shows the total, so the text leaves it out. */
  readonly isEditable?: boolean;
}

/** The package's own total, that of its template, what is left, and the server's text. */
const creditsOf = (held: ClientPackage, isClass: boolean) =>
  isClass
    ? ([
        held.packageClassUnlimited,
        held.package_count_classes,
        held.count_classes,
        held.count_classes_leave,
        held.classes,
      ] as const)
    : ([
        held.packageSessionUnlimited,
        held.package_count_sessions,
        held.count_sessions,
        held.count_sessions_leave,
        held.sessions,
      ] as const);

/** The credits of one kind, in short. */
export function creditsLeft(held: ClientPackage, isClass: boolean): string {
  const [isUnlimited, total, count, left] = creditsOf(held, isClass);
  if (isUnlimited) return Event.UNLIMITED_TITLE;
  return total || count ? `${left} ${LEFT_FROM} ${total || count}` : NO_CREDITS;
}

/** The credits of one kind. `total` is given only where it can be edited. */
export function packageCredits(
  held: ClientPackage,
  isClass: boolean,
  view: CreditView = {},
): { text: string; total?: number } {
  const [isUnlimited, total, count, left, own] = creditsOf(held, isClass);
  if (isUnlimited) return { text: Event.UNLIMITED_TITLE };
  if (!(view.isClientApp ? count : total)) return { text: NO_CREDITS };
  const start = own ? own.replace(/left from.*/s, LEFT_FROM) : `${left} ${LEFT_FROM}`;
  return view.isEditable ? { text: start, total } : { text: `${start} ${total || count}` };
}

/** False for today, and for a missing date. */
export const isAfterToday = (day: string | undefined, now = businessNow()) => parseDate(day) > now;

/** The expiry as a client reads it; nothing for a package without one. */
export function packageExpiry({ expiry_date }: Pick<ClientPackage, 'expiry_date'>, now = businessNow()) {
  const day = formatDay(expiry_date, 'dd MMM, yyyy');
  if (!day) return undefined;
  const isExpired = !isAfterToday(formatDay(expiry_date, 'yyyy-MM-dd'), now);
  return { isExpired, expiredDate: `${isExpired ? 'Expired' : 'Expires'}: ${day}` };
}

export function packageMenu(
  held: ClientPackage,
  isActive: boolean,
  isViewActiveClient: boolean,
): MenuEntry<PackageAction>[] {
  if (!isActive) {
    return [
      { key: 'delete', label: 'Delete', icon: 'trash-outline', isDanger: true },
      { key: 'restore', label: 'Restore', icon: 'arrow-undo-outline' },
    ];
  }
  const { renew, expiry_date } = held;
  const entries: MenuEntry<PackageAction>[] = [
    { key: 'edit', label: 'Edit', icon: 'create-outline', shown: !isViewActiveClient },
    { key: 'editExpiry', label: 'Edit expiry date', icon: 'calendar-outline', shown: !renew && !!expiry_date },
    { key: 'setExpiry', label: 'Set expiry date', icon: 'calendar-outline', shown: !renew && !expiry_date },
    {
      key: 'renew',
      label: renew ? 'Unauto-renew' : 'Auto-renew',
      icon: 'repeat-outline',
      shown: !held.packageSessionUnlimited && !held.packageClassUnlimited,
    },
    { key: 'cancel', label: 'Cancel', icon: 'ban-outline', isDanger: true },
  ];
  return entries.filter(({ shown }) => shown !== false);
}
