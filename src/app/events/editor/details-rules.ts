import { EventForm } from './event-form';
import { isSubscriptionDisabled } from './event-payload';

interface Rule {
  readonly isShown: boolean;
  readonly isLocked: boolean;
}

/** What the details form shows of an event, and what can't be changed there. */
export function detailsRules(event: EventForm, mayEditAll: boolean) {
  const { is_class, disabled_edition, hide_booking_prices, isReconciled, use_subscription } = event;
  const isLocked = disabled_edition || !!event.prevent_editing_past_reconciled_bookings;
  const isOpen = !disabled_edition;
  const rule = (isShown: boolean, isOff = isLocked): Rule => ({ isShown, isLocked: isOff });
  const isChosen = event.clientSelected.length > 0;
  return {
    template: rule(isOpen),
    when: rule(true, isLocked || isReconciled),
    duration: rule(true),
    clients: rule(isOpen && !isReconciled),
    attendees: rule(disabled_edition, false),
    reconciled: rule(isReconciled, false),
    trainer: rule(true, isLocked || !mayEditAll),
    name: rule(is_class),
    description: rule(true),
    spaces: rule(is_class),
    price: rule(!hide_booking_prices, isLocked || (use_subscription && !isSubscriptionDisabled(event))),
    subscription: rule(!!event.servicesToDeduct || !hide_booking_prices, isLocked || isSubscriptionDisabled(event)),
    specify: rule((use_subscription && isOpen) || !hide_booking_prices),
    category: rule(true),
    policy: rule(is_class),
    notify: rule(isOpen && !isReconciled && isChosen),
    booking: rule(is_class, disabled_edition),
    restrictions: rule(is_class && isOpen && !!event.class_enable_booking && !!event.bookingRestrictions),
    recurring: rule(isOpen && !(event.id && !event.saved.isRecurring), !!event.id),
    schedule: rule(isOpen && event.isRecurring),
  };
}
