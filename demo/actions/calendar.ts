/*
 * Answers the calendar of trainers and clients: events, time windows, templates, categories,
 * locations and rooms. For trainers, `eventFor` finds an event and checks the right named in the
 * call, so the handlers using it can work on the result at once; clients are held to what they
 * have booked or what is on offer. Handlers change the records in place. A reconciled event is
 * left alone when it is only reached through its series, but not when it is the one that was
 * chosen.
 */
import { Calendar } from '#core/models/calendar/calendar';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { SessionTemplate } from '#core/models/calendar/session-template';
import {
  anyClient,
  ByClient,
  ByTrainer,
  done,
  judged,
  NO_PERMISSION,
  Refusal,
  Room,
  trainer,
  trainerOrClient,
} from '../engine/action';
import type { EventRecord } from '../records/calendar';
import { noBookingRule } from '../records/calendar';
import type { Db } from '../records/db';
import { byOrder, type Table } from '../records/table';
import { addPeriods, dayFrom, dayOf } from '../rules/dates';
import { checkSpaces, setClients } from '../rules/calendar/event-clients';
import { eventAnswers } from '../rules/calendar/event-answers';
import { endSeries, removeEvent } from '../rules/calendar/event-saving';
import { bookingOf, bookingsOf, eventFor, eventOf, hasRight, isReconciled, seriesFrom } from '../rules/calendar/events';
import { notifyBooked, tellClient } from '../rules/messaging/notices';
import { unreconcile, unreconcileInfo } from '../rules/calendar/reconciling';
import { restrictionsAnswer } from '../rules/bookings/restrictions';
import { clientActions, tooSmall } from '../rules/calendar/series-check';
import { reverse } from '../rules/payments/settlement';
import { classTemplateAnswer, sessionTemplateAnswer } from '../rules/calendar/templates';
import { entryOf, Named, saveNamed } from '../rules/named';
import { flag, idOrNone, idsFrom, int, text } from '../rules/texts';
import { saveWindow } from '../rules/calendar/window-saving';
import { covers, daysFrom, dropDays, windowDayAnswer, windowDetails, windowOfDay } from '../rules/calendar/windows';

export const calendar: Room = {
  get: {
    [Calendar.GET_EVENTS_REQUEST]: trainerOrClient((call) => {
      const [from, to] = [text(call.body.calendar_from), text(call.body.calendar_to)];
      // The start is included and the end is not: with `to` at '2026-04-01', an event on the
      // evening of 31 March is in and one on 1 April is out.
      const events = call.db.events.where(({ date }) => date >= from && date < to);
      return eventAnswers(call, events.filter(call.isClient ? isBookedBy(call) : isChosen(call)));
    }),
    [Calendar.GET_BLOCKED_FRAMES_REQUEST]: trainer((call) => {
      const { db, body } = call;
      const trainers = idsFrom(body.filter_trainers_ids);
      // Naming no trainers asks for all of them, but windows of trainers whose calendar the caller
      // may not view are still left out.
      const windows = db.windows.where(
        ({ slot_trainer_id: trainer_id }) =>
          (!trainers.length || trainers.includes(trainer_id)) && hasRight(call, 'view', { trainer_id }),
      );
      // The view starts six days before the given day and is 43 days long, enough for 6 + 31 + 6.
      // For 2026-03-01 it runs from 2026-02-23 to 2026-04-06.
      const days = daysOfMonthView(body.load_month);
      // A window is answered once for each day it covers, so one that covers three days of the
      // view gives three entries.
      const answers = (type: string) =>
        windows
          .filter((window) => window.type === type)
          .flatMap((window) => days.filter((day) => covers(window, day)).map((day) => windowDayAnswer(window, day)));
      return { avail: answers('avail'), blocked: answers('blocked') };
    }),

    [Event.CODE]: trainerOrClient((call) => {
      const { event_id } = call.body;
      // Trainers are judged by their right to view the event. The conditions below apply to
      // clients only.
      if (!call.isClient) return eventAnswers(call, [eventFor(call, event_id, 'view')]);
      const event = eventOf(call.db, event_id);
      const isOnOffer = event.is_class && event.class_enable_booking;
      // A client may open a class that is offered for booking, or any event they have booked
      // themselves.
      if (!isOnOffer && !isBookedBy(call)(event)) throw new Refusal(NO_PERMISSION);
      return eventAnswers(call, [event]);
    }),
    [Event.GET_BOOKING_RESTRICTIONS_REQUEST]: trainer((call) => {
      const { db, body } = call;
      const templates = flag(body.is_session_tamplate) ? db.session_templates : db.class_templates;
      // The first record found decides: the event itself, then the class template, then
      // `template_id`, which is looked up among session or class templates depending on the flag.
      // If none is found, `noBookingRule` stands in.
      const owner =
        db.events.get(body.event_id) ??
        db.class_templates.get(body.class_template_id) ??
        templates.get(body.template_id);
      return restrictionsAnswer(call, owner ?? noBookingRule());
    }),
    [Event.GET_SERIE_CHECK_CLIENTS]: anyClient(
      judged(
        trainer((call) => {
          const { db, body } = call;
          const event = eventFor(call, body.event_id, 'edit');
          const clients = idsFrom(body.clients);
          // -1 marks that no number was sent, which keeps it apart from a 0 that was.
          const spaces = 'class_max_number' in body ? int(body.class_max_number) : -1;
          const full_events = tooSmall(db, event, clients, spaces);
          return { success: 1, action_for_clients: clientActions(db, event, clients), full_events };
        }),
      ),
    ),
    [Event.GET_UNRECONCILE_INFO_REQUEST]: trainer((call) =>
      unreconcileInfo(call.db, eventFor(call, call.body.event_id, 'reconcile')),
    ),
    [Event.GET_EVENT_SMS_BALANCE_REQUEST]: trainer(({ business: { sms_balance } }) => ({
      smsBalance: sms_balance,
      smsBalanceError: sms_balance ? '' : 'You have no SMS credits left.',
    })),
    [Event.EVENT_ROOMS]: trainer(({ db }) => db.rooms.all().map(({ id, name }) => ({ id, name }))),

    [ClassTemplate.CODE]: trainer(({ db }) => byOrder(db.class_templates).map(classTemplateAnswer)),
    [SessionTemplate.CODE]: trainerOrClient(({ db, business, isClient, user }) =>
      byOrder(db.session_templates)
        .filter(({ enable_booking }) => enable_booking || !isClient)
        .map((template) => sessionTemplateAnswer(db, business, template, isClient ? user : undefined)),
    ),
  },

  set: {
    [Calendar.SET_CALENDAR_TIMESLOT_REQUEST]: trainer((call) => {
      const { db, body } = call;
      // Three modes share this request. Editing has its own path, 'delete' removes days, and any
      // other mode only reads the details of the window.
      if (body.mode === 'edit') return saveWindow(call);
      // The id arrives under a different name for each mode. It leads to a window and one day of
      // it, as the answers for blocked frames are made per day.
      const found = windowOfDay(db, body.mode === 'delete' ? body.id : body.block_id);
      if (!found) throw new Refusal('This time window no longer exists');
      const { window, day } = found;
      const isDeleting = body.mode === 'delete';
      // Reading needs the right to view and deleting the right to edit, both for the trainer who
      // owns the window.
      if (!hasRight(call, isDeleting ? 'edit' : 'view', { trainer_id: window.slot_trainer_id })) {
        throw new Refusal(NO_PERMISSION);
      }
      if (!isDeleting) return { success: 1, result: windowDetails(window) };
      dropDays(db, window, day, !!flag(body.recurr));
      return undefined;
    }),

    [Event.CLIENTS_REQUEST]: anyClient(
      done(
        trainer((call) => {
          const { db, clock, body } = call;
          const event = eventFor(call, body.event_id, 'edit');
          // The check comes first, so a list that is too long leaves the bookings as they were.
          // Notices go out last, when the new bookings are in place.
          checkSpaces(event, idsFrom(body.client_ids));
          setClients(db, clock, event, idsFrom(body.client_ids));
          notifyBooked(db, clock, event, body);
        }),
      ),
    ),
    [Event.CANCEL_REQUEST]: anyClient(done(trainer(cancelEvents))),
    [Event.DELETE_RECURRING_REQUEST]: done(
      trainer((call) => {
        const event = eventFor(call, call.body.eid, 'edit');
        // The chosen event goes even when it is reconciled; later ones that are reconciled stay.
        // The series is read before it is ended below.
        for (const later of seriesFrom(call.db, event))
          if (later === event || !isReconciled(later)) removeEvent(call.db, later);
        endSeries(call.db, event.series_id, dayOf(event.date));
      }),
    ),
    [Event.REVERSE_EVENT_CLIENT_CREDIT]: anyClient(
      trainer((call) => {
        const { db, body } = call;
        const event = eventFor(call, body.event_id, 'edit');
        const booking = bookingOf(db, event.id, text(body.client_id));
        if (!booking) throw new Refusal('This client is not booked');
        reverse(db, booking);
      }),
    ),
    [Event.UNRECONCILE_REQUEST]: anyClient(
      trainer((call) => {
        const event = eventFor(call, call.body.event_id, 'reconcile');
        const chosen = idsFrom(call.body.reverse_reconciled_credit);
        // The status changes whichever bookings are chosen. The ids sent are those of bookings,
        // not of clients, and the bookings not named are left as they are.
        event.reconcile_status = '1';
        for (const booking of bookingsOf(call.db, event))
          if (chosen.includes(booking.id)) unreconcile(call.db, booking);
      }),
    ),

    [EventCategory.EVENT_CATEGORY_REQUEST]: trainer('SETTINGS', ({ db, body }) => {
      const [color, color_text] = [text(body.color), text(body.color_text)];
      // A colour that is missing or blank falls back to the default, separately for background and
      // text.
      const details = {
        is_class: flag(body.is_class),
        color: color || EventCategory.DEFAULT_COLOR,
        color_text: color_text || EventCategory.DEFAULT_COLOR_TEXT,
      };
      return saveNamed(db.event_categories, body, details);
    }),
    [EventLocation.EVENT_LOCATION_REQUEST]: trainer('SETTINGS', ({ db, body }) => saveNamed(db.locations, body, {})),
    [Event.SET_ROOM]: trainer(({ db, body }) => saveNamed(db.rooms, body, {})),
  },

  delete: {
    [Event.CODE]: trainer((call) => removeEvent(call.db, eventFor(call, call.body.delete_id, 'edit'))),
    [EventCategory.EVENT_CATEGORY_REQUEST]: trainer('SETTINGS', ({ db, body }) =>
      removeNamed(db, db.event_categories, 'category_id', body.delete_id),
    ),
    [EventLocation.EVENT_LOCATION_REQUEST]: trainer('SETTINGS', ({ db, body }) =>
      removeNamed(db, db.locations, 'location_id', body.delete_id),
    ),
    [Event.ROOM]: trainer(({ db, body }) => {
      // The braces drop the `true` of `removeNamed`, so this request answers with nothing, unlike
      // the two above.
      removeNamed(db, db.rooms, 'shared_room_event_id', body.delete_id);
    }),
  },
};

/**
 * Takes the call first and the event second, so that the result can be handed straight to
 * `filter`.
 */
const isBookedBy =
  ({ db, user }: ByClient) =>
  ({ id }: EventRecord) =>
    !!bookingOf(db, id, user.id);

/** The filters of the calendar: one that is missing or empty lets everything pass. */
function isChosen(call: ByTrainer): (event: EventRecord) => boolean {
  const { db, body } = call;
  // Within one filter a single match is enough: with two categories chosen, an event in either
  // passes. `isChosen` then joins the filters with "and", so an event has to pass all of them.
  const passes = (sent: unknown, ids: readonly string[]) => {
    const chosen = idsFrom(sent).map(idOrNone);
    return !chosen.length || ids.some((id) => chosen.includes(id));
  };
  // The right to view comes first and holds whatever filters are sent. Bookings are looked up only
  // when clients were chosen, which spares a search for each event otherwise; the empty list does
  // no harm, because a filter without choices passes.
  return (event) =>
    hasRight(call, 'view', event) &&
    passes(body.trainer_ids, [event.trainer_id]) &&
    passes(body.cats, [event.category_id]) &&
    passes(body.locs, [event.location_id]) &&
    passes(body.clients, body.clients ? bookingsOf(db, event).map(({ client_id }) => client_id) : []);
}

/** The days of a month view, with those of the neighbouring months. */
const daysOfMonthView = (first: unknown) => daysFrom(addPeriods(dayFrom(first), '1', -6), 43);

function cancelEvents(call: ByTrainer): void {
  const { db, clock, body } = call;
  const event = eventFor(call, body.event_id, 'edit');
  // Cancelling is the default, and `uncancel` turns the same request round.
  const cancelled = flag(body.uncancel) ? 0 : 1;
  // With `all` this covers the event and the later ones of its series, not the earlier ones.
  for (const each of flag(body.all) ? seriesFrom(db, event) : [event]) {
    if (each !== event && isReconciled(each)) continue;
    // Restoring also clears the reason and the dashboard flag, so nothing of the cancellation is
    // left on the event.
    Object.assign(each, {
      cancelled,
      cancellation_reason: cancelled ? text(body.reason).slice(0, 500) : '',
      show_canceled_in_dashboard: cancelled ? flag(body.show_canceled_in_dashboard) : 0,
    });
  }
  if (!cancelled || !flag(body.notify)) return;
  // Only the bookings of the chosen event are gone through, so cancelling a series does not send a
  // message for every date. The `!` relies on each booking having an existing client.
  for (const { client_id } of bookingsOf(db, event)) {
    tellClient(db, clock, db.clients.get(client_id)!, 'Cancelled by your trainer', event);
  }
}

/** Events and templates that used the entry stay, without one. */
function removeNamed(
  db: Db,
  table: Table<Named>,
  field: 'category_id' | 'location_id' | 'shared_room_event_id',
  id: unknown,
): true {
  // `field` has to be the one that refers to `table`; the types do not tie the two together.
  const removed = entryOf(table, id);
  // Templates are cleared along with events, since they refer to the entry by the same fields.
  // This happens before the entry is removed, so no reference outlives it.
  const users = [...db.events.all(), ...db.class_templates.all(), ...db.session_templates.all()];
  for (const user of users) if (user[field] === removed.id) user[field] = '';
  table.remove((row) => row === removed);
  return true;
}
