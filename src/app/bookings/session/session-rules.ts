import { addMinutes, format, parse } from 'date-fns';
import { BookingSlot } from '#calendar/data/event-answers';
import { SessionBooking } from '#calendar/data/event-bodies';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN, DAY_PATTERN, parseDate, reformat, TIME_PATTERN } from '#core/format/dates';
import { roundMoney } from '#core/format/money';
import { counted } from '#core/format/words';
import { Event } from '#core/models/calendar/event';
import { withFlags } from '#core/models/record';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { ClientSettings } from '#core/models/settings/client-settings';

const SLOT_PATTERN = 'hh:mma';
const START_PATTERN = 'h:mm a';

export interface SessionTimeSlot extends BookingSlot {
  readonly label: string;
  readonly is_booked: boolean;
  readonly session_template_name?: string;
  readonly is_cancellation_pending_exist?: boolean;
}

/** Stands in for a session that was paid at PayPal, until the server lists it. */
export interface PaypalBookedInfo {
  readonly name: string;
  readonly trainer_id: string;
  readonly date: string;
  /** "h:mm a". */
  readonly time: string;
}

type Session = SessionBookingRequest;

const startOf = ({ date, time }: Session) => parseDate(`${date} ${time}`, `${DAY_PATTERN} ${SLOT_PATTERN}`);

/** Whole minutes; 0 for anything else. */
export const toMinutes = (text: string) => (/^\d+$/.test(text.trim()) ? Number(text) : 0);

export const minutesText = (minutes: number) => counted(minutes, 'minute');

/** The price of a session without a template. */
export function sessionCost(minutes: number, { hourly_session_rate, fixed_cost_by_session }: ClientSettings): number {
  const rate = hourly_session_rate || 0;
  return roundMoney(fixed_cost_by_session ? rate : (minutes * rate) / 60);
}

/** The slots of a day, with the client's own sessions that are still to come. */
export function slotsOf(
  slots: readonly BookingSlot[],
  events: readonly Event[],
  { date, trainer_id }: Pick<Session, 'date' | 'trainer_id'>,
  note?: PaypalBookedInfo,
  now = businessNow(),
): SessionTimeSlot[] {
  const sessions = new Map<string, Event>();
  for (const event of events) {
    const start = parse(event.date, DATE_TIME_PATTERN, now);
    if (!event.is_class && start >= now && event.date.startsWith(date))
      sessions.set(format(start, START_PATTERN), event);
  }
  return slots.map(withFlags).map((slot) => {
    const label = reformat(slot.to_between_label, SLOT_PATTERN, 'hh:mm a');
    const booked = sessions.get(slot.timeslot);
    if (booked) {
      const { session_template_name, is_cancellation_pending_exist: isPending } = booked;
      return { ...slot, label, is_booked: true, session_template_name, is_cancellation_pending_exist: !!isPending };
    }
    const isPaid = note?.date === date && note.trainer_id === trainer_id && note.time === slot.timeslot;
    return isPaid
      ? { ...slot, label, is_booked: true, is_show: false, session_template_name: note.name }
      : { ...slot, label, is_booked: false };
  });
}

export function isSlotDisabled(
  { max_duration }: BookingSlot,
  { date, duration }: Session,
  now = businessNow(),
): boolean {
  return parseInt(date, 10) < now.getFullYear() || (max_duration > 0 && max_duration < 60 * duration);
}

export function timeInfoOf(session: Session): string {
  const start = startOf(session);
  const clock = (time: Date) => format(time, START_PATTERN).toLowerCase();
  return `${clock(start)} - ${clock(addMinutes(start, session.duration))}, ${format(start, 'EEE, do MMMM')}`;
}

/** What is still to be chosen, by its field. A business without locations has none to choose. */
export function missingOf(session: Session, hasLocations: boolean): Partial<Record<keyof Session, string>> {
  return {
    ...(!session.trainer_id && { trainer_id: 'Please choose a trainer' }),
    ...(hasLocations && !session.location_id && { location_id: 'Please choose a location' }),
    ...(!(session.duration > 0) && { duration: 'Duration must be greate than 0' }),
    ...(!session.time && { time: 'Please choose a time slot' }),
  };
}

export function cancellationPolicyOf(settings: ClientSettings): string {
  const isInForce =
    settings.session_cancellation_policy > 0 &&
    settings.allow_clients_cancel_without_approval &&
    settings.signup_session_pay_options !== ClientSettings.BOOKING_FORCE_CREDITS;
  return isInForce ? `Cancellation policy: ${settings.session_cancellation_policy} hour(s) before session starts` : '';
}

export function sessionData(session: Session, cost: number | null): SessionBooking['session_data'] {
  const { session_type_id, trainer_id, location_id, duration, date } = session;
  return {
    session_type_id,
    trainer_id,
    location_id,
    duration_hours: 0,
    duration_mins: duration,
    date,
    time: format(startOf(session), TIME_PATTERN),
    cost,
  };
}

export function paypalNoteOf(session: Session): PaypalBookedInfo {
  const { name, trainer_id, date } = session;
  return { name, trainer_id, date, time: format(startOf(session), START_PATTERN) };
}
