/*
 * Carries out what trainers and clients do with a single event: checking people in, managing the
 * waiting list, reconciling, and cancelling. Trainer actions on a saved event pass through
 * eventFor with the right they need, view, edit or reconcile, and then work on the bookings or
 * waiting-list entries of the event it returns. Clients' cancellations go through ownSession
 * instead. Rows are changed in place, so rights and refusals have to come before the first write.
 * Imported rules do the booking, credit and payment work, while the code here picks the rows and
 * shapes the answers.
 */
import { addHours } from 'date-fns';
import { Event } from '#core/models/calendar/event';
import { anyClient, Body, ByTrainer, client, done, NO_PERMISSION, Refusal, Room, trainer } from '../engine/action';
import type { EventClientRecord, EventRecord } from '../records/calendar';
import type { Db } from '../records/db';
import type { ClientRecord } from '../records/people';
import { joinWaitingList, offerPlaces, removeBooking, setAttendance } from '../rules/bookings/booking';
import { fromText, startOf, toTime } from '../rules/dates';
import { eventAnswers } from '../rules/calendar/event-answers';
import { addClient, chooseCredits } from '../rules/calendar/event-clients';
import { saveEvent } from '../rules/calendar/event-saving';
import {
  bookingOf,
  bookingsOf,
  eventFor,
  eventOf,
  hasRight,
  isLateCancelled,
  overlaps,
  placesLeft,
  waitingFor,
} from '../rules/calendar/events';
import { holdingChoices, membershipLabel, packageLabel } from '../rules/services/holdings';
import { eventTitle, tellClient, tellTrainer } from '../rules/messaging/notices';
import { fullName } from '../rules/accounts/people';
import {
  ATTENDANCE,
  attendanceAnswer,
  finish,
  finishTitles,
  leftToReconcile,
  reconcile,
  reconcileClientAnswer,
  unreconcile,
} from '../rules/calendar/reconciling';
import { usedFor } from '../rules/calendar/series-check';
import { reverse } from '../rules/payments/settlement';
import { flag, idOrNone, idsFrom, int, rowsFrom, text } from '../rules/texts';
import { clockTime } from '../rules/calendar/window-saving';
import { windowWarnings } from '../rules/calendar/windows';

/** What the event page, check-in and reconciling do with one event. */
export const events: Room = {
  get: {
    [Event.GET_DOUBLE_EVENT]: trainer(checkDouble),
    [Event.ROSTER_BLOCKS_INTERACTION_REQUEST]: trainer(({ db, body }) =>
      windowWarnings(db, idOrNone(body.trainer_id), text(body.date)),
    ),
    [Event.GET_EXISTS_RELATED_REQUEST]: trainer((call) => {
      const event = eventFor(call, call.body.id, 'edit');
      // An invoice line points at a booking through for_id and not at the event, so the event
      // counts as invoiced when one of its bookings does.
      const places = bookingsOf(call.db, event).map(({ id }) => id);
      return { there_invoices: call.db.invoice_lines.find(({ for_id }) => places.includes(for_id)) ? 1 : 0 };
    }),
    [Event.GET_WORKOUT_REQUEST]: trainer((call) => {
      // A link to a workout that no longer exists yields an empty list in flatMap and drops out of
      // the answer.
      const event = eventFor(call, call.body.event_id, 'view');
      return call.db.event_workouts
        .where({ event_id: event.id })
        .flatMap(({ workout_id }) => call.db.workouts.get(workout_id) ?? [])
        .map(({ id, name, is_qz_workout }) => ({ id, name, is_qz_workout }));
    }),

    [Event.GET_SPECIFY_SERVICE_REQUEST]: anyClient(trainer(deductibleServices)),
    [Event.GET_EVENT_BOOKED_CLIENTS]: trainer((call) => {
      const event = eventFor(call, call.body.event_id, 'edit');
      // Just the bookings that clients made themselves are answered, keyed by client id.
      const own = bookingsOf(call.db, event).filter(({ booked_by_client }) => booked_by_client);
      return Object.fromEntries(own.map((booking) => [booking.client_id, bookedClientAnswer(call.db, booking)]));
    }),
    [Event.GET_WAITING_LIST_REQUEST]: trainer((call) => {
      // In this answer id is the client and list_id the entry, which manageWaitingList expects
      // back. In the failed list below, id is the entry.
      const event = eventFor(call, call.body.event_id, 'view');
      return waitingFor(call.db, event).map(({ id: list_id, client_id: id }) => ({
        id,
        list_id,
        name: nameOf(call.db, id),
      }));
    }),
    [Event.GET_WAITING_LIST_FAILED_REQUEST]: trainer((call) => {
      const event = eventFor(call, call.body.event_id, 'view');
      return call.db.waiting_list
        .where({ event_id: event.id, failed: 1 })
        .map(({ id, client_id }) => ({ id, client_id, client_name: nameOf(call.db, client_id) }));
    }),
    [Event.GET_CHECKIN_REQUEST]: trainer((call) =>
      bookingsOf(call.db, eventFor(call, call.body.checkin_event_id, 'view')).map((booking) => {
        // checked_in and checked_out both come from checkin_attendance, so they are never 1
        // together, and a booking with neither state gives 0 for both.
        const { first, last, photo, color } = call.db.clients.get(booking.client_id)!;
        return {
          event_client_id: booking.id,
          client_id: booking.client_id,
          client_first: first,
          client_last: last,
          photo_filename_webpath: photo,
          avatar_color: color,
          checked_in: booking.checkin_attendance === 'attended' ? 1 : 0,
          checked_out: booking.checkin_attendance === 'cancelled' ? 1 : 0,
        };
      }),
    ),

    [Event.CLIENTS_ATTENDANCE_REQUEST]: trainer((call) => ({
      clients: attendanceAnswer(call, eventFor(call, call.body.event_id, 'view')),
    })),
    [Event.GET_RECONCILE_DATA_REQUEST]: anyClient(
      trainer((call) => {
        const { db, business, body, user, may } = call;
        const event = eventFor(call, body.event_id, 'reconcile');
        // Without a client_id in the request all bookings are shown; with one, just that client's.
        const shown = bookingsOf(db, event).filter(
          ({ client_id }) => !body.client_id || client_id === text(body.client_id),
        );
        // Class and session templates live in separate tables, so the table must fit the kind of
        // event before the type id is looked up.
        const templates = event.is_class ? db.class_templates : db.session_templates;
        // An owner gets 0 for strict_balance_for_trainers whatever the business has set. The
        // payment flag is the reverse of the right: 1 means that the payment form is disabled.
        return {
          event_clients: shown.map((booking) => reconcileClientAnswer(call, event, booking)),
          attendance: ATTENDANCE,
          strict_balance_for_trainers: user.is_owner ? 0 : business.settings.strict_balance_for_trainers,
          location_name: db.locations.get(event.location_id)?.name ?? '',
          payment_categories: Object.fromEntries(db.payment_categories.all().map(({ id, name }) => [id, name])),
          payment_category_id_from_teplate:
            templates.get(event.class_type_id || event.session_type_id)?.payment_category_id ?? '',
          disable_make_payment_on_reconcile_form: may('MAKE_PAYMENT_ON_RECONCILE_FORM') ? 0 : 1,
        };
      }),
    ),
    [Event.GET_RECONCILE_FINISH_DATA_REQUEST]: trainer((call) => {
      const event = eventFor(call, call.body.event_id, 'reconcile');
      return {
        finish_data: {
          class_type: event.is_class ? 'class' : 'session',
          not_finished: leftToReconcile(call.db, event).length,
          clients_titles: finishTitles(call, event),
        },
      };
    }),
  },

  set: {
    [Event.CODE]: anyClient(
      trainer((call) => {
        // A refusal is thrown again with its message repeated under errors in the details. Other
        // failures pass through unchanged.
        try {
          const saved = saveEvent(call);
          // saveEvent has to return at least one event, and new_ids is the id of the first.
          return { new_events: eventAnswers(call, saved), new_ids: saved[0]!.id };
        } catch (reason) {
          throw reason instanceof Refusal ? new Refusal(reason.message, { errors: reason.message }) : reason;
        }
      }),
    ),
    [Event.GET_DOUBLE_EVENT]: trainer(checkDouble),
    [Event.SET_SPECIFY_SERVICE_REQUEST]: trainer((call) => {
      const event = eventFor(call, call.body.event_id, 'edit');
      // A request without subs is handled as an empty set of choices.
      chooseCredits(call.db, call.clock, event, (call.body.subs ?? {}) as Readonly<Record<string, Body>>);
    }),
    [Event.SET_EVENT_BOOKED_CLIENTS]: anyClient(done(trainer(removeBookedClients))),
    [Event.SET_CHECKIN_REQUEST]: anyClient(
      done(
        trainer((call) => {
          const rows = rowsFrom(call.body.checkin_clients_data);
          // Rows that name no existing booking are dropped here without an error.
          const bookings = rows.flatMap(({ event_client_id }) => call.db.event_clients.get(event_client_id) ?? []);
          // Rights are checked for every event involved before any attendance is written, so a
          // request that fails on its second event leaves the first unchanged. The Set makes this
          // one check per event, however many bookings share it.
          for (const event_id of new Set(bookings.map((booking) => booking.event_id))) eventFor(call, event_id, 'edit');
          for (const booking of bookings) {
            // Each booking was looked up from one of these rows, so a match exists. The row's id
            // is turned into text because it is compared strictly with the stored id.
            const row = rows.find(({ event_client_id }) => text(event_client_id) === booking.id)!;
            if (!isLateCancelled(booking)) {
              // checked_in wins if both flags are set, and with neither the attendance is cleared.
              // Late-cancelled bookings don't get this far and keep their state.
              const attendance = flag(row.checked_in) ? 'attended' : flag(row.checked_out) ? 'cancelled' : '';
              setAttendance(call.db.events.get(booking.event_id)!, booking, attendance);
            }
          }
        }),
      ),
    ),
    [Event.MANAGE_WAITING_LIST_REQUEST]: anyClient(trainer(manageWaitingList)),

    [Event.RECONCILE_CLIENT_REQUEST]: anyClient(
      trainer((call) => {
        const event = eventFor(call, call.body.eid, 'reconcile');
        reconcile(call, event, placeOf(call.db, event, call.body.cid));
      }),
    ),
    [Event.UNRECONCILE_CLIENT_REQUEST]: anyClient(
      trainer((call) => {
        const booking = call.db.event_clients.get(call.body.event_client_id);
        // A booking that doesn't exist and one that isn't reconciled get the same refusal. The
        // request names only the booking, so the event for the next check comes from its row.
        if (!booking?.is_reconciled) throw new Refusal('This client is not reconciled');
        eventFor(call, booking.event_id, 'reconcile');
        unreconcile(call.db, booking);
      }),
    ),
    [Event.FINISH_RECONCILE_REQUEST]: trainer((call) => finish(call, eventFor(call, call.body.event_id, 'reconcile'))),
    [Event.SET_RECONCILED_NOTES_REQUEST]: trainer((call) => {
      const event = eventFor(call, call.body.event_id, 'reconcile');
      event.notes = text(call.body.notes);
      event.reconcile_private_notes = text(call.body.reconcile_private_notes);
    }),

    [Event.CANCEL_BOOKED_SESSION_REQUEST]: done(
      client((call) => {
        const { db, clock, business, body, user } = call;
        const { event, booking } = ownSession(db, user, body.event_id);
        const { allow_clients_cancel_without_approval, session_cancellation_policy } = business.client_area_settings;
        // The deadline is the start of the event minus the policy's hours: with 24, a session on
        // Friday at 10:00 can be cancelled up to and including Thursday at 10:00.
        const deadline = toTime(addHours(fromText(event.date), -int(session_cancellation_policy)));
        if (!allow_clients_cancel_without_approval) throw new Refusal(NO_PERMISSION);
        if (clock.time() > deadline) throw new Refusal('It is too late to cancel this session');
        const reason = text(body.session_cancellation_reason);
        // Sent after both refusals, so the trainer isn't told of a cancellation that didn't go
        // through.
        tellTrainer(db, clock, user, event.trainer_id, `Cancelled: ${eventTitle(event)}`, reason);
        // While others are booked the session stands and just this booking goes. For the last
        // client the whole event is marked cancelled, after reverse has dealt with the booking.
        if (bookingsOf(db, event).length > 1) return removeBooking(db, booking);
        reverse(db, booking);
        Object.assign(event, { cancelled: 1, cancellation_reason: reason || 'Cancelled by the client' });
      }),
    ),
    [Event.CANCELLATION_REQUEST]: done(
      client(({ db, clock, body, user }) => {
        const { event, booking } = ownSession(db, user, body.event_id);
        // This is a request only: the event stays as it is, and neither the deadline nor the
        // setting for cancelling without approval is consulted.
        booking.is_cancellation_pending_exist = 1;
        tellTrainer(db, clock, user, event.trainer_id, `Please cancel: ${eventTitle(event)}`, text(body.reason));
      }),
    ),
  },

  delete: {
    [Event.DELETE_WAITING_LIST_FAILED_REQUEST]: anyClient(
      trainer((call) => {
        // delete_id is an object with an event and a client here, not a plain id.
        const { event_id, client_id } = (call.body.delete_id ?? {}) as Body;
        const event = eventFor(call, event_id, 'edit');
        // The failed: 1 condition keeps an entry of the same client that is still waiting.
        call.db.waiting_list.remove({ event_id: event.id, client_id: text(client_id), failed: 1 });
      }),
    ),
  },
};

/**
 * The client must exist; callers pass ids taken from waiting-list entries.
 */
const nameOf = (db: Db, client_id: string) => fullName(db.clients.get(client_id)!);

function placeOf(db: Db, event: EventRecord, client_id: unknown): EventClientRecord {
  const booking = bookingOf(db, event.id, text(client_id));
  if (!booking) throw new Refusal('This client is not booked');
  return booking;
}

/**
 * Both client cancellation actions start here. The event must be a session, not be cancelled and
 * hold a booking of this client; failing any of these gives the same message.
 */
function ownSession(db: Db, user: ClientRecord, id: unknown) {
  const event = eventOf(db, id);
  const booking = bookingOf(db, event.id, user.id);
  if (!booking || event.is_class || event.cancelled) throw new Refusal('You have no such session');
  return { event, booking };
}

/** Whether the trainer is free; events without a trainer are never in each other's way. */
function checkDouble(call: ByTrainer) {
  const { db, body } = call;
  const trainer_id = idOrNone(body.trainer_id);
  // The time may be for an event that isn't saved yet, so the right is checked against the chosen
  // trainer alone.
  if (!hasRight(call, 'edit', { trainer_id })) throw new Refusal(NO_PERMISSION);
  // The first ten characters of the date are the day. A time that follows them is ignored, because
  // the time comes from body.time.
  const date = startOf(text(body.date).slice(0, 10), clockTime(body.time));
  if (!date) throw new Refusal('Please choose a time');
  // The duration is in seconds: 1 hour and 30 minutes give (60 + 30) * 60 = 5400.
  const planned = { date, duration: (int(body.duration_hours) * 60 + int(body.duration_mins)) * 60 };
  const other =
    trainer_id &&
    db.events.find((event) => event.trainer_id === trainer_id && !event.cancelled && overlaps(event, planned));
  return { nodouble: other ? 0 : 1 };
}

/** The clients who could pay with a package or membership that they hold. */
function deductibleServices(call: ByTrainer) {
  const { db, body } = call;
  // A new event has no id yet; booking then stays undefined below and no package or membership is
  // marked as chosen.
  const event = body.event_id ? eventFor(call, body.event_id, 'view') : undefined;
  // The kind and date come from the request and not from the saved event, so the choices fit what
  // is being entered.
  const occasion = { is_class: body.eventtype === 'class' ? 1 : 0, date: text(body.event_date) } as const;
  // Any client can be put on an event; what a client holds is shown only to those who may see it.
  const clients = idsFrom(body.clients_ids).flatMap((id) => db.clients.get(id) ?? []);
  const entries = clients.filter(call.sees).flatMap(({ id: client_id }) => {
    const booking = event && bookingOf(db, event.id, client_id);
    const { packages, memberships } = holdingChoices(db, client_id, occasion, booking);
    // A client with nothing to pay with gets no key in the answer.
    if (!packages.length && !memberships.length) return [];
    const answer = {
      packages: Object.fromEntries(
        packages.map((held) => [held.id, { package_name_f: packageLabel(db, held, occasion) }]),
      ),
      memberships: Object.fromEntries(
        memberships.map((held) => [held.id, { membership_name_f: membershipLabel(db, held, occasion) }]),
      ),
      client_package_id: booking?.client_package_id ?? '',
      membership_owing_id: booking?.client_membership_id ?? '',
    };
    // flatMap removes the outer array, which leaves the pair of id and answer that
    // Object.fromEntries needs.
    return [[client_id, answer] as const];
  });
  return Object.fromEntries(entries);
}

/**
 * Credits A and B give the message "Give back: A, B". The checkbox type needs both a used credit
 * and an allowed refund; without the refund the message stands alone, and without a credit there
 * is no message key.
 */
function bookedClientAnswer(db: Db, booking: EventClientRecord) {
  const { used_credit, allow_refund } = usedFor(db, booking);
  const message = used_credit.length ? `Give back: ${used_credit.join(', ')}` : '';
  return { client_id: booking.client_id, type: message && allow_refund ? 'checkbox' : '', ...(message && { message }) };
}

/** Only those named for a refund get their payment or credit back. */
function removeBookedClients(call: ByTrainer): void {
  const { db, clock, body } = call;
  const event = eventFor(call, body.event_id, 'edit');
  const refunded = idsFrom(body.refund_clients_ids);
  for (const id of idsFrom(body.clients_ids)) {
    const booking = bookingOf(db, event.id, id);
    // Clients who aren't booked are skipped without an error and get no notice.
    if (!booking) continue;
    // The third argument is true for clients who get nothing back. With clients 5 and 7 and a
    // refund for 7, it is true for 5 and false for 7.
    removeBooking(db, booking, !refunded.includes(id));
    if (flag(body.notify)) tellClient(db, clock, db.clients.get(id)!, 'Cancelled by your trainer', event);
  }
  // An unlimited class sends 0 here.
  if (event.class_max_number >= 0) event.class_max_number = int(body.class_max_number) || event.class_max_number;
  // Comes after all removals and after the new limit is set, so that places are offered on the
  // final numbers. A limit sent as 0 has left the stored one in place.
  offerPlaces(db, clock, event);
}

/**
 * Adding and sorting return early, since they don't name an entry. What follows needs a list_id:
 * remove deletes that entry, and any other mode books its client on the event.
 */
function manageWaitingList(call: ByTrainer): void {
  const { db, clock, body } = call;
  const event = eventFor(call, body.class_id, 'edit');
  if (body.mode === 'add_client') {
    if (!db.clients.get(body.client_id)) throw new Refusal('This client no longer exists');
    // Joining comes before offerPlaces, so the new entry is already on the list when places are
    // offered.
    joinWaitingList(db, event, text(body.client_id));
    return offerPlaces(db, clock, event);
  }
  if (body.mode === 'sort_order') {
    const positions = (body.list_numbers ?? {}) as Body;
    // Positions are keyed by entry id. An entry with no number, or with 0, keeps its position, and
    // ids from other events are ignored because the loop runs over this event's entries.
    for (const entry of waitingFor(db, event)) entry.position = int(positions[entry.id]) || entry.position;
    return;
  }
  const entry = db.waiting_list.get(body.list_id);
  // Covers an entry that is gone as well as one of another event, so the right on this event can't
  // be used on another's list.
  if (entry?.event_id !== event.id) throw new Refusal('This client is no longer on the list');
  if (body.mode === 'remove') return db.waiting_list.remove({ id: entry.id });
  // A full event grows by one before the client is added: with 10 of 10 places taken, the limit
  // becomes 11.
  if (!placesLeft(db, event)) event.class_max_number++;
  addClient(db, clock, event, entry.client_id);
}
