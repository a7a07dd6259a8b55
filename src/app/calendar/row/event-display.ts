import { format, isValid, parse } from 'date-fns';
import { findById, isSameId } from '#core/base/records-by-id';
import { nameHtml, Text } from '#core/format/markup';
import { businessNow } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { DATE_TIME_PATTERN } from '#core/format/dates';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { counted, fullName } from '#core/format/words';
import { ClientSettings } from '#core/models/settings/client-settings';
import { Event, EventClient } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';

/** Who looks at a row, and in which list it stands. */
export interface Viewer {
  readonly isClient: boolean;
  /** The signed-in user. */
  readonly id: string;
  /** Some staff see no prices. */
  readonly hideBookingPrices: boolean;
  readonly settings: ClientSettings;
  readonly price: (amount: number) => string;

  readonly trainers: readonly Trainer[];
  readonly locations: readonly EventLocation[];
  readonly categories: readonly EventCategory[];

  readonly isCalendarEvent: boolean;
  readonly isClasses: boolean;
  readonly isHideSessionCost: boolean;
  readonly numOfClassBookings: number;
}

export type EventDisplay = ReturnType<typeof eventDisplay>;

/** What a row says about its event to the one who looks at it. */
export function eventDisplay(event: Event, viewer: Viewer, now = businessNow()) {
  const { isClient, settings, isCalendarEvent } = viewer;
  const start = parse(event.date, DATE_TIME_PATTERN, now);
  const isOnList = !!event.is_booked || !!entryOf(event, viewer.id);
  // A booking that was cancelled too late is still paid for, but no longer counts as booked.
  const isBooked = isOnList && !event.cancelled && !event.cancelled_outside_allowed_time_date;
  const price = priceOf(event, viewer);
  const bookedInfo = isClient ? waysBooked(event, viewer.id) : '';
  const shownPrice = isPriceHidden(event, viewer, !!bookedInfo) ? '' : bookedInfo || price;
  const places = isClient ? placesLeft(event, settings) : placesTaken(event);
  const { restrict_class_bookings_per_day: limit } = settings;
  const isReachMaximumBooking = !!limit && !isBooked && viewer.numOfClassBookings >= limit;

  return {
    id: event.id,
    time: isValid(start) ? format(start, DateTime.HOUR_MIN_12H) : '',
    title: titleOf(event, isClient),
    /** The longer description, which opens on a tap. */
    description: (!event.is_class && event.event_clients.length && event.description) || event.big_description || '',
    duration: durationText(event.duration),
    ...trainerOf(event, viewer.trainers),
    locationName: findById(viewer.locations, event.location_id)?.name ?? '',
    categoryColor: isCalendarEvent
      ? findById(viewer.categories, event.category_id)?.color || EventCategory.DEFAULT_COLOR
      : '',
    price,
    bookedInfo,
    /** How it was booked, or what it costs; nothing for who may not see it. */
    shownPrice,
    subTitle: isReachMaximumBooking ? 'Maximum bookings reached' : places,
    waitingInfo:
      event.in_waiting_list_count > 0 && (isClient ? viewer.isClasses : isCalendarEvent)
        ? `WL ${event.in_waiting_list_count}`
        : '',
    isPast: start < now,
    isBooked,
    /** Also where the event, or the booking too late, was cancelled. */
    isOnList,
    isFull: isFullClass(event),
    isReachMaximumBooking,
  };
}

/** The record with what its row says: what the next page is given. On equal names the record's own field counts. */
export type ShownEvent = Event & Omit<EventDisplay, keyof Event>;

export const shownEvent = (event: Event, display: EventDisplay): ShownEvent =>
  Object.assign(new Event(), display, event, { is_booked: display.isBooked });

const entryOf = ({ event_clients }: Event, clientId: string): EventClient | undefined =>
  event_clients.find(({ client_id }) => isSameId(client_id, clientId));

/** The name of a class, or who comes to a session. */
function titleOf({ description, event_clients, is_class, session_template_name }: Event, isClient: boolean): Text {
  const [first, ...others] = event_clients;
  if (!first || (is_class && description)) return nameHtml(description || (is_class ? 'Class' : 'Session'));
  if (isClient && !is_class) return nameHtml(session_template_name || 'Session');
  const name = fullName(first.client_info ?? {});
  return others.length ? `${name} +${others.length} ...` : name;
}

function durationText(seconds: number): string {
  return counted(Math.round(seconds / 60), 'min');
}

function trainerOf({ trainer_id }: Event, trainers: readonly Trainer[]) {
  const trainer = findById(trainers, trainer_id);
  return {
    photo: trainer?.photo ?? '',
    first: trainer?.first_name ?? Trainer.NO_ASSIGNED_TRAINER.first_name,
    last: trainer?.last_name ?? '',
    avatar_color: trainer?.avatar_color ?? '',
    trainerName: trainer?.fullName ?? '',
  };
}

function priceOf(event: Event, { isClient, price }: Viewer): string {
  const { class_rate, class_type_id, cost, is_class } = event;
  const isRate = isSet(class_type_id) || (is_class && class_rate && (isClient || (cost && active(event).length)));
  const amount = isRate ? class_rate : cost;
  return amount ? price(amount) : '';
}

/** Clients see what a session costs, but of a class only how they booked it. */
function isPriceHidden(event: Event, viewer: Viewer, isBookedInfo: boolean): boolean {
  return (
    !!event.calendar_hide_prices ||
    viewer.hideBookingPrices ||
    (event.is_class && viewer.settings.hide_schedule_rate) ||
    (viewer.isClient && !isBookedInfo && (event.is_class || viewer.isHideSessionCost))
  );
}

function waysBooked(event: Event, clientId: string): string {
  const entry = entryOf(event, clientId);
  return [entry?.client_package_name && 'Package', entry?.client_membership_name && 'Membership']
    .filter(Boolean)
    .join(' & ');
}

/** Clients who cancelled too late stay in `event_clients`, and the stored maximum is that much higher. */
const active = ({ event_clients }: Event) =>
  event_clients.filter(({ checkin_attendance }) => checkin_attendance !== 'cancelled');

function placesTaken(event: Event): string {
  const { class_max_number: max, event_clients, is_class } = event;
  if (!is_class) return '';
  const taken = active(event).length;
  return `${taken}/${max > 0 ? max - (event_clients.length - taken) : Event.UNLIMITED_TITLE}`;
}

const isFullClass = ({ class_max_number: max, event_clients, is_class }: Event) =>
  is_class && max > 0 && max === event_clients.length;

function placesLeft(event: Event, settings: ClientSettings): string {
  const { class_max_number: max, event_clients, is_class } = event;
  if (!is_class) return '';
  if (isFullClass(event)) return `FULL ${queueText(event, settings)}`;
  if (!settings.display_class_left_spaces) return '';
  if (max <= 0) return `${Event.UNLIMITED_TITLE} spaces`;
  const left = max - event_clients.length;
  return left === 1 ? '1 space left' : `${left} spaces left`;
}

function queueText(event: Event, { hide_queue_info }: ClientSettings): string {
  if (hide_queue_info) return '';
  return isWaiting(event)
    ? `(#${event.client_position_in_waiting_list || 0} in queue)`
    : `(${event.in_waiting_list_count} in queue)`;
}

/** The client stands in the queue for a place. */
export const isWaiting = ({ client_waiting_list: { in: entry } }: Event) => !!entry && !!entry.id;
