import { parse, subHours } from 'date-fns';
import { whyNotCancelled } from '#calendar/data/cancel-rules';
import { DATE_TIME_PATTERN } from '#core/format/dates';
import { ClientSettings } from '#core/models/settings/client-settings';
import { Event } from '#core/models/calendar/event';

/** How a client can cancel a booking: the button, and why it can't be used. */
export interface CancelOffer {
  readonly button: string;
  readonly whyNot: string;
}

type Booking = Pick<
  Event,
  'date' | 'is_class' | 'is_booked' | 'class_cancellation_policy' | 'class_cancellation_policy_type'
>;

export const isOver = ({ date }: Pick<Event, 'date'>, now: Date): boolean => parse(date, DATE_TIME_PATTERN, now) < now;

/** Nothing for what is over, or was never booked. */
export function cancelOffer(event: Booking, settings: ClientSettings, now: Date): CancelOffer | undefined {
  if (!event.is_booked || isOver(event, now)) return undefined;
  if (event.is_class) return { button: 'Cancel this booking', whyNot: whyNotCancelled(event, settings, now) };
  // A trainer decides about each request, whenever it comes.
  if (!settings.allow_clients_cancel_without_approval) return { button: 'Request cancellation', whyNot: '' };
  const hours = settings.session_cancellation_policy || 0;
  const deadline = subHours(parse(event.date, DATE_TIME_PATTERN, now), Math.trunc(hours));
  const whyNot = `Sorry, you can't cancel this session due to the ${hours} hour(s) cancellation policy`;
  return { button: 'Cancel this booking', whyNot: now > deadline ? whyNot : '' };
}
