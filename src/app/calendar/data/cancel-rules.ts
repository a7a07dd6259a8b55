import { parse, sub } from 'date-fns';
import { businessNow } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { DATE_TIME_PATTERN } from '#core/format/dates';
import { ClientSettings } from '#core/models/settings/client-settings';
import { Event } from '#core/models/calendar/event';
import { ClientActions } from './event-answers';

type Policy = Pick<Event, 'date' | 'class_cancellation_policy' | 'class_cancellation_policy_type'>;

/** Whether it is too late to cancel a class free of charge, and the unit in which its policy counts. */
export function getCancellationClassInfo(event: Policy, now = businessNow()) {
  const type = Event.CANCEL_POLICY_TYPES.find(({ key }) => key === event.class_cancellation_policy_type);
  // A notice in days keeps the time of day when clocks change; one in hours or minutes is elapsed time.
  const notice = type ? { [type.key]: event.class_cancellation_policy || 0 } : {};
  const deadline = sub(parse(event.date, DATE_TIME_PATTERN, now), notice);
  return { isDisabledCancel: deadline < now, unit: type?.label ?? '' };
}

/** Why a client can't cancel the booking of a class any more; empty while that is possible, at whatever price. */
export function whyNotCancelled(
  event: Policy,
  { enable_cancel_within_cancellation_period }: ClientSettings,
  now?: Date,
): string {
  const { isDisabledCancel, unit } = getCancellationClassInfo(event, now);
  return isDisabledCancel && !enable_cancel_within_cancellation_period
    ? `Sorry, you can't cancel this class due to the ${event.class_cancellation_policy} ${unit} cancellation policy`
    : '';
}

export interface RefundableClient {
  readonly id: string;
  readonly name: string;
  /** What the booking used. */
  readonly payment_method: string;
}

/** Who could get something back when an event is cancelled. */
export function refundableClients(actions: ClientActions = {}): readonly RefundableClient[] {
  return Object.entries(actions).flatMap(([name, { id, used_credit, is_payment, allow_refund }]) => {
    const payment_method = Array.isArray(used_credit) ? used_credit.filter(Boolean).join(', ') : '';
    // The service ends the text of a credit of 0 with ";0)".
    const isNothing = !payment_method || payment_method.includes(';0)');
    return isNothing || (isSet(is_payment) && !isSet(allow_refund)) ? [] : [{ id, name, payment_method }];
  });
}
