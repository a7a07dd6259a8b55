/*
 * Turns the working form into the plain object that saves it, and tells what still keeps it from
 * being saved. The parts for a class or session, the trainer's rates and the repetition are built
 * apart and spread into one object. Payload and validation ask the same function whether the
 * series takes part, so they agree as long as both get the same `isFuture`. The payload is also
 * the measure of an edit: the form and its saved copy are each turned into one and compared as
 * text, so a field added to it can count as a change too.
 */
import { parse } from 'date-fns';
import { notifyMembers } from '#clients/data/notify-rules';
import { businessNow } from '#core/format/business-time';
import { DAY_PATTERN, reformat, TIME_PATTERN } from '#core/format/dates';
import { Event } from '#core/models/calendar/event';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { tickedDays } from '#core/models/payments/repeat';
import { EventForm } from './event-form';
import { isNobody } from './event-start';
import { ratesOf } from './trainer-rates';

export type Restrictions = Pick<
  Event,
  'restrict_booking_opts' | 'restrict_booking_package_ids' | 'restrict_booking_membership_ids'
>;

/**
 * Fortnightly belongs here because it also repeats on ticked weekdays; the two differ in the
 * frequency that is sent.
 */
export const isWeekly = (type: string): boolean =>
  type === RecurringPeriod.WEEKLY_TYPE || type === RecurringPeriod.FORTNIGHTLY_TYPE;

/** The series is sent with a new event, and with a saved one when its later events are saved too. */
export const hasSeries = (event: EventForm, isFuture: boolean): boolean => event.isRecurring && (!event.id || isFuture);

/** `use_subscription` holds where a chosen client has something to deduct from, or as long as that is unknown. */
export const isSubscriptionDisabled = ({ clientSelected, servicesToDeduct }: EventForm): boolean =>
  !!clientSelected.length && !!servicesToDeduct && !Object.keys(servicesToDeduct).length;

/** What is sent to save the event: alone, or with the later ones of its series. */
export function eventPayload(event: EventForm, isFuture = false, restrictions: Restrictions = event) {
  const { id, is_class, repeat_end, repeat_unlimited, trainer_id } = event;
  const isSeries = hasSeries(event, isFuture);
  // Spreading false or an empty string adds no keys, so a new event, whose `id` is empty, gets no
  // `eid`, `editmode` or schedule changes. The length goes in minutes alone: an hour and a half is
  // 0 hours and 90 minutes.
  return {
    date: event.date,
    time: event.time,
    category_id: event.category_id,
    location_id: event.location_id,
    duration_hours: 0,
    duration_mins: event.durationM || 0,
    // The service keeps the text of a session where a class has its name.
    description: is_class ? event.description : event.big_description || '',
    big_description: is_class ? event.big_description || '' : null,
    use_subscription: event.use_subscription && !isSubscriptionDisabled(event),
    ...notifyMembers(event),
    workout_plan: event.workout_plan,
    notes: event.notes,
    reconcile_private_notes: event.reconcile_private_notes,
    show_hide_event_rooms: !!event.show_hide_event_rooms,
    shared_room_event_id: event.show_hide_event_rooms ? event.shared_room_event_id : '',
    ...(is_class ? ofClass(event, restrictions) : ofSession(event)),
    ...ratesPart(event),
    ...(isSeries && seriesPart(event)),
    trainer_id: isNobody(trainer_id) ? null : trainer_id,
    clients: event.clientSelected,
    ...(id && { eid: id }),
    ...(id &&
      event.isRecurring &&
      isWeekly(event.repeat_type) && {
        ...(isSeries && !repeat_unlimited && { end_date: repeat_end }),
        allow_add_recurring_events_to_end: 1,
      }),
    ...(id && event.isEditRecurringSchedule && scheduleChanges(event)),
    ...(id && isFuture && { editmode: 'all' }),
  };
}

/** What the service needs to say whether the trainer is free. */
export function doublePayload(event: EventForm) {
  // Taken from the full payload to keep its conversions: a trainer who is nobody is null here too,
  // and a session's `description` is its long text.
  const { date, time, trainer_id, duration_hours, duration_mins, description } = eventPayload(event);
  return {
    ...{ trainer_id, description, date, duration_hours, duration_mins },
    time: reformat(time, TIME_PATTERN, 'hh:mm a'),
    ...(event.is_class
      ? {
          class_max_number: spacesOf(event),
          class_rate: event.class_rate,
          class_cancellation_policy: event.class_cancellation_policy,
          class_enable_booking: event.class_enable_booking ? 1 : 0,
        }
      : { cost: event.cost }),
  };
}

const ofSession = ({ cost, session_type_id }: EventForm) => ({
  cost: cost || 0,
  ...(session_type_id && { session_type_id }),
});

function ofClass(event: EventForm, restrictions: Restrictions) {
  const { class_rate, class_type_id } = event;
  const { restrict_booking_opts: rule, restrict_booking_package_ids, restrict_booking_membership_ids } = restrictions;
  // With nothing to pay, `payment_only` is sent as `Default`; at a rate of 20 it stays. An empty
  // rule and empty id lists are left out altogether.
  return {
    is_class: true,
    class_rate: class_rate || 0,
    class_max_number: spacesOf(event),
    class_cancellation_policy: event.class_cancellation_policy || 0,
    class_cancellation_policy_type: event.class_cancellation_policy_type,
    class_enable_booking: event.class_enable_booking ? 1 : 0,
    ...(class_type_id && { class_type_id }),
    ...(rule && { restrict_booking_opts: rule === 'payment_only' && !class_rate ? 'Default' : rule }),
    ...(restrict_booking_package_ids.length && { restrict_booking_package_ids }),
    ...(restrict_booking_membership_ids.length && { restrict_booking_membership_ids }),
  };
}

/**
 * An unlimited class gives -1, which is truthy, so problemsOf can test the result for 0 and
 * reports just a limited class without spaces.
 */
export const spacesOf = ({ classUnlimited, class_max_number }: EventForm): number =>
  classUnlimited ? Event.UNLIMITED_VALUE : class_max_number || 0;

/**
 * Without `trainer_rate_overrides` the amounts go as 0, whatever the form still holds: a rate of
 * 45 is sent as 0 while its mode stays `number`.
 */
const ratesPart = (event: EventForm) =>
  Object.fromEntries(
    ratesOf(event.is_class).flatMap(({ rate, mode, calculation }) => [
      [rate, (event.trainer_rate_overrides && event[rate]) || 0],
      [mode, event[mode]],
      [calculation, event[calculation]],
    ]),
  );

/** The service knows a fortnightly series as one of every second week. */
function seriesPart({ repeat_type, repeat_on, repeat_end, repeat_unlimited, repeatDays, frequency }: EventForm) {
  const isFortnightly = repeat_type === RecurringPeriod.FORTNIGHTLY_TYPE;
  const days = isWeekly(repeat_type) ? tickedDays(repeatDays) : [];
  // Fortnightly on days 2 and 4 gives type weekly, `repeat_on` "2,4", `repeat_days` [2, 4] and
  // frequency 2. A monthly "31" becomes the number 31; an empty day would become 0 and is sent as
  // empty text. A yearly series has no days in either field.
  return {
    repeat_type: isFortnightly ? RecurringPeriod.WEEKLY_TYPE : repeat_type,
    ...(repeat_unlimited ? { repeat_unlimited: 1 } : { repeat_end }),
    repeat_on: repeat_type === RecurringPeriod.MONTHLY_TYPE ? Number(repeat_on) || '' : days.join(','),
    repeat_days: days.map(Number),
    frequency: isFortnightly ? 2 : frequency || 1,
  };
}

/** How the later events of a series follow its new schedule. If only weekdays change, events on the others stay. */
function scheduleChanges({ repeat_type, repeatDays, saved }: EventForm) {
  if (!isWeekly(repeat_type)) return { allow_recurring_editing: 1 };
  const days = tickedDays(repeatDays);
  // After a monthly or yearly series there are no former weekdays to keep or delete, so each
  // ticked day is new. A switch between weekly and fortnightly goes on to the comparison of days,
  // as both count as weekly.
  if (!isWeekly(saved.repeat_type)) {
    return { allow_recurring_editing: 1, weekly_recurring_new_events: days.map(Number) };
  }
  // Saved 1, 3, 5 and ticked 2, 3 give editable {3: 3}, deleted 1 and 5, and new 2. This needs
  // `saved` to hold the days from before the edit.
  const before = tickedDays(saved.repeatDays);
  return {
    allow_recurring_editing: 1,
    weekly_recurring_editable_mode: 1,
    weekly_recurring_editable_days: Object.fromEntries(
      days.filter((day) => before.includes(day)).map((day) => [day, Number(day)]),
    ),
    weekly_recurring_deleted: before.filter((day) => !days.includes(day)),
    weekly_recurring_new_events: days.filter((day) => !before.includes(day)),
  };
}

export interface Problem {
  readonly message: string;
  readonly field?: keyof EventForm;
}

/** The validation errors of an event, in the order in which they are shown. */
export function problemsOf(event: EventForm, isFuture = false, now = businessNow()): readonly Problem[] {
  const isSeries = hasSeries(event, isFuture);
  const { repeat_end, repeat_unlimited } = event;
  // A missing end date breaks just the rule that asks for one: the rule about past dates needs a
  // date, so the two messages never come together.
  const isEndChosen = !!repeat_unlimited || !!repeat_end;
  // The order of this array is the order of the result. The end date is read as midnight at its
  // start, so today already counts as past.
  const rules: readonly (Problem & { readonly isBroken: boolean })[] = [
    { isBroken: !event.time, message: 'Please choose a time', field: 'time' },
    {
      isBroken: !!event.show_hide_event_rooms && !event.shared_room_event_id,
      message: 'Please select room',
      field: 'shared_room_event_id',
    },
    {
      isBroken: event.is_class && !event.description.trim(),
      message: 'Please enter class name field',
      field: 'description',
    },
    {
      isBroken: event.is_class && !spacesOf(event),
      message: 'Please select how many spaces are available',
      field: 'class_max_number',
    },
    { isBroken: isSeries && !isEndChosen, message: 'Select a recurring end date', field: 'repeat_end' },
    {
      isBroken: isSeries && !repeat_unlimited && !!repeat_end && parse(repeat_end, DAY_PATTERN, now) < now,
      message: "Please enter 'Repeat Until' date in the future",
    },
    {
      isBroken: isSeries && isWeekly(event.repeat_type) && !tickedDays(event.repeatDays).length,
      message: "Please select 'Repeat On' recurring options",
    },
  ];
  return rules.filter(({ isBroken }) => isBroken);
}

/** Whether the trainer has changed something, so that a save would differ from what was loaded. */
export function isEventChanges(event: EventForm): boolean {
  // `isFuture` is true so that edits to the series of a saved event count as well.
  // `clientsSpecify` is added because eventPayload does not read it itself. What does not reach
  // this text is no change, such as a rate typed while overrides are off.
  const sent = (form: EventForm) => JSON.stringify([eventPayload(form, true), form.clientsSpecify]);
  // Until `keep` has run, `saved` is the form itself, and nothing counts as changed.
  return sent(event) !== sent(event.saved);
}
