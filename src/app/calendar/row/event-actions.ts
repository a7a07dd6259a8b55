/*
 * Builds the menu of an event from the flags on its record and the answers of BusinessService. The
 * conditions are worked out first, then a fixed list of entries refers to them, and the hidden
 * ones are dropped at the end. A locked event keeps most of its entries visible but switched off,
 * with the reason as text.
 */
import { Event } from '#core/models/calendar/event';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { MenuEntry } from '#core/ui/layout/menu';

export type EventAction =
  'edit' | 'checkin' | 'message' | 'reconcile' | 'unreconcile' | 'wait' | 'client' | 'cancel' | 'uncancel' | 'delete';

/** What a trainer may do with an event. Other lists have shorter records, and can't unreconcile. */
export function eventActions(
  event: Event,
  isCalendarEvent: boolean,
  business: BusinessService,
): readonly MenuEntry<EventAction>[] {
  // The text is both the reason given with an entry and the flag for the lock; undefined means
  // unlocked.
  const off = isCalendarEvent && event.prevent_editing_past_reconciled_bookings ? 'No permission to change' : undefined;
  const isOpen = !off;
  const mayEdit = isOpen && !event.disabled_edition;
  const isLimitedClass = event.is_class && event.class_max_number !== Event.UNLIMITED_VALUE;
  const mayUnreconcile = isCalendarEvent && business.isEventReconciled(event, true);
  // Outside the calendar reconcile_only_allowed is enough by itself, even with disabled_edition
  // set; otherwise both the right to edit and the service's consent are needed.
  const mayReconcile = isCalendarEvent
    ? business.isAllowReconcile(event)
    : event.reconcile_only_allowed || (mayEdit && business.isAllowReconcile(event));
  const mayChooseClients = business.trainerAllowed(Trainer.CALENDAR_ALL_EDIT_PERMISSION) && !mayUnreconcile;

  // View and Edit share a key but exclude each other through disabled_edition. Edit carries no
  // off, so it stays usable on a locked event.
  const entries: readonly MenuEntry<EventAction>[] = [
    { key: 'edit', label: 'View', icon: 'eye-outline', shown: isOpen && !mayEdit },
    { key: 'checkin', label: 'Check-in', icon: 'thumbs-up-outline', off },
    { key: 'message', label: 'Message', icon: 'mail-outline', shown: !isOpen || !!event.clients_list, off },
    { key: 'reconcile', label: 'Reconcile', icon: 'checkmark-circle-outline', shown: isOpen && !!mayReconcile },
    {
      key: 'unreconcile',
      label: 'Unreconcile',
      icon: 'checkmark-circle-outline',
      shown: !isOpen || mayUnreconcile,
      off,
    },
    { key: 'wait', label: 'Waiting list', icon: 'watch-outline', shown: mayEdit && isLimitedClass },
    { key: 'client', label: 'Clients', icon: 'people-outline', shown: isOpen && mayChooseClients },
    {
      key: 'edit',
      label: 'Edit',
      icon: 'create-outline',
      shown: !event.disabled_edition && (isCalendarEvent || !event.reconcile_only_allowed),
    },
    { key: 'cancel', label: 'Cancel', icon: 'ban-outline', shown: !isOpen || (mayEdit && !event.cancelled), off },
    { key: 'uncancel', label: 'Uncancel', icon: 'backspace-outline', shown: mayEdit && event.cancelled },
    { key: 'delete', label: 'Remove', icon: 'trash-outline', shown: !isOpen || mayEdit, off, isDanger: true },
  ];
  // Only an exact false hides an entry: Check-in has no shown and stays. Conditions must therefore
  // be real booleans, since 0 or undefined would leave the entry visible.
  return entries.filter(({ shown }) => shown !== false);
}
