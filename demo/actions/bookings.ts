/*
 * Answers clients who look up, book, request, cancel and wait for classes and sessions. Lists
 * start from the events in the database, are narrowed by `inRange` or by the current time, and are
 * turned into answers by `eventAnswers`. Requests that write first find the record and run the
 * checks, which throw a `Refusal`, and only then change anything. Bookings that may cost money run
 * inside `withReceipts`. Dates are texts that begin with the year, so comparing them as texts puts
 * them in order of time.
 */
import { Event } from '#core/models/calendar/event';
import { ByClient, client, done, Refusal, Room } from '../engine/action';
import type { EventRecord } from '../records/calendar';
import { noBookingRule } from '../records/calendar';
import {
  bookClass,
  bookTogether,
  cancelClass,
  checkClass,
  doubleOf,
  FULL,
  joinWaitingList,
  priceFor,
  restoreClass,
} from '../rules/bookings/booking';
import { bookingPermissions, classPermissions } from '../rules/bookings/booking-permissions';
import { meansChosen, offerOf, termsFor } from '../rules/bookings/booking-terms';
import { cancellationDeadline, whyClosed } from '../rules/bookings/booking-times';
import { eventAnswers, mayWait } from '../rules/calendar/event-answers';
import {
  bookingOf,
  eventOf,
  isLateCancelled,
  placesLeft,
  seriesFrom,
  soonestFirst,
  waitingFor,
} from '../rules/calendar/events';
import { inWords } from '../rules/dates';
import { balanceOf, cents, fromCents, priceText, sum } from '../rules/payments/money';
import { sendMail } from '../rules/messaging/mails';
import { eventTitle, tellTrainer } from '../rules/messaging/notices';
import { withReceipts } from '../rules/payments/receipts';
import { fullName } from '../rules/accounts/people';
import { bookSession, checkSessionBooking, planFrom } from '../rules/bookings/session-booking';
import { chargedFor } from '../rules/payments/settlement';
import { slotAnswers, slotsOf } from '../rules/bookings/slots';
import { chargeStoredMethod, storedMethod } from '../rules/payments/stored-methods';
import { templatePrice } from '../rules/calendar/templates';
import { escape, flag, idOrNone, idsFrom, int, money, text } from '../rules/texts';

/**
 * Also the number of past events sent when no limit is given. Pages count from 1, so page 2 is
 * `slice(20, 40)`.
 */
const PAGE = 20;

/** What clients book, wait for, cancel and pay online. */
export const bookings: Room = {
  get: {
    [Event.CLIENT_BOOKING_REQUEST]: client((call) => {
      const { clock, body } = call;
      const now = clock.time();
      const isAsked = inRange(text(body.from), text(body.to), idsFrom(body.trainer_ids));
      // With a page, the list is everything from now on, cancelled events included, and the range
      // and trainers sent are ignored. Without one, the range and trainers decide and cancelled
      // events are left out.
      const isShown = (event: EventRecord) => (body.page ? event.date >= now : !event.cancelled && isAsked(event));
      return eventAnswers(call, pageOf(ownEvents(call).filter(isShown), body.page));
    }),
    [Event.CLIENT_PAST_REQUEST]: client((call) => {
      const now = call.clock.time();
      const offset = int(call.body.offset);
      const past = ownEvents(call).filter(({ date }) => date < now);
      // `ownEvents` is in ascending order, so reversing it puts the latest past event first.
      // `filter` has made a new array, which makes reversing in place harmless. A missing or zero
      // limit falls back to `PAGE`: offset 20 then gives rows 20 to 39.
      return eventAnswers(call, past.reverse().slice(offset, offset + (int(call.body.limit) || PAGE)));
    }),
    [Event.CLIENT_AVAILABLE_CLASSES_REQUEST]: client((call) => {
      const { db, clock, business, body } = call;
      const isOpen = business.client_area_settings.enable_class_booking;
      // Without a start the list begins now, which hides classes that have begun. '9999' is
      // compared with the year alone and so leaves the end open.
      const isAsked = inRange(text(body.from) || clock.time(), text(body.to) || '9999', idsFrom(body.trainer_ids));
      // `isOpen` is part of the condition, so a business that has switched class booking off gets
      // an empty list and not a refusal.
      const classes = db.events.where(
        (event) => isOpen && event.is_class && event.class_enable_booking && isAsked(event),
      );
      return eventAnswers(call, pageOf(soonestFirst(classes), body.page));
    }),

    [Event.GET_BOOKING_PERMISSION_REQUEST]: client((call) => {
      const { db, business, body, user } = call;
      // An event id means a class that exists. Anything else is a session that is still being
      // planned, which has no event yet.
      if (idOrNone(body.event_id)) return classPermissions(call, eventOf(db, body.event_id));
      const template = db.session_templates.get(body.service_id);
      // The planned session is put together in the shape of an event so that it can be judged by
      // the same kind of rules. The fields after the spread replace those of the template. The
      // cost that was sent counts only where no template is found, as `templatePrice` decides
      // otherwise.
      return bookingPermissions(call, {
        ...(template ?? noBookingRule()),
        is_class: 0,
        date: text(body.session_date),
        price: template ? templatePrice(business, template, user) : money(body.session_cost),
      });
    }),
    [Event.GET_RECURRING_BOOKING_PERMISSIONS_REQUEST]: client((call) => {
      const { db, body } = call;
      const events = seriesFrom(db, eventOf(db, body.class_id)).filter(({ is_class }) => is_class);
      // Answers are made once for the whole series and picked by event id below, which keeps the
      // order of `events`.
      const answers = eventAnswers(call, events);
      return events.map((event) => {
        const trainer = db.trainers.get(event.trainer_id);
        const trainer_name = trainer ? escape(fullName(trainer)) : '';
        return {
          event: answers[event.id],
          class_params: { booking_permissions: classPermissions(call, event), trainer_name },
        };
      });
    }),
    [Event.GET_TIME_SLOTS_BOOKING_REQUEST]: client(({ db, clock, business, body }) => {
      // Without a known session type the shortest length is 0.
      const shortest = db.session_templates.get(body.session_type_id)?.duration ?? 0;
      const { client_area_settings } = business;
      return slotAnswers(slotsOf(db, clock, client_area_settings, text(body.trainer_id), text(body.date)), shortest);
    }),
    [Event.GET_CANCELLATION_BOOKED_CLASS_REQUEST]: client((call) => {
      const { db, clock, business, body, user } = call;
      const event = eventOf(db, body.event_id);
      const booking = bookingOf(db, event.id, user.id);
      // An empty answer means that there is no refund to announce: the client has no booking, or
      // the deadline has passed. Exactly at the deadline it is still in time.
      if (!booking || clock.time() > cancellationDeadline(event)) return {};
      // A booking made with a package or membership gets its credit back, so this is settled
      // before any charge is looked up.
      if (booking.client_package_id || booking.client_membership_id) {
        return { refund_notification: 'The credit that you used will be given back.' };
      }
      const charged = chargedFor(db, booking);
      // Nothing was charged, so no refund of zero is announced.
      if (!cents(charged)) return {};
      return { refund_notification: `You will get back <b>${priceText(business, charged)}</b>.` };
    }),
    [Event.GET_SESSION_REQUESTS]: client(({ db, user }) =>
      db.session_requests
        .where(({ client_id, status }) => client_id === user.id && ['', '5'].includes(status))
        .map(({ business_id, status, message_id, ...request }) => ({
          ...request,
          is_class: 0,
          session_template_name: db.session_templates.get(request.session_type_id)?.name ?? '',
          event_clients: [{ client_id: user.id }],
        })),
    ),
  },

  set: {
    [Event.BOOK_CLASS_REQUEST]: client(({ db, clock, body, user }) =>
      withReceipts(db, clock, user, () => bookClass(db, clock, user, eventOf(db, body.event_id), body)),
    ),
    [Event.BOOK_MULTI_CLASSES_REQUEST]: client((call) =>
      withReceipts(call.db, call.clock, call.user, () => bookClasses(call)),
    ),
    [Event.BOOK_SESSION_REQUEST]: client(({ db, clock, body, user }) => {
      // The steps build on each other: the plan gives the terms, and the terms limit the means of
      // payment. All of them come before `withReceipts`, so a refusal in any of them happens
      // before booking begins.
      checkSessionBooking(db, user);
      const plan = planFrom(db, clock, user, partOf(body.session_data));
      const means = meansChosen(db, user, plan, termsFor(db, user, plan), partOf(body.booking_options));
      withReceipts(db, clock, user, () => bookSession(db, clock, user, plan, means));
    }),
    [Event.REQUEST_SESSION_BOOKING_REQUEST]: client(({ db, clock, business, body, user }) => {
      const settings = business.client_area_settings;
      // Requests need session booking to be on and must not be switched off themselves.
      if (!settings.enable_session_booking || settings.disable_session_request) {
        throw new Refusal('Sessions cannot be requested. Please contact your trainer');
      }
      const request = partOf(body.request);
      const { template, trainer_id, location_id, date, duration } = planFrom(db, clock, user, request);
      const description = text(request.description).slice(0, 500);
      // The message comes first because its subject is used for the mails and its id is stored
      // with the request.
      const message = tellTrainer(db, clock, user, trainer_id, `Session request for ${inWords(date)}`, description);
      const to = settings.client_submits_session_request;
      // 'owner' leaves only owners, 'trainer' only the trainer asked for, and any other setting
      // reaches both. Since this filters the list of trainers, an owner who is also the trainer
      // asked for gets one mail, not two.
      const told = db.trainers.where(
        ({ id, is_owner }) => (to !== 'owner' && id === trainer_id) || (to !== 'trainer' && is_owner),
      );
      for (const { email } of told) sendMail(db, clock, email, message.subject, description);
      // The duration of the plan is divided by 60 for the record, so 3600 is stored as 60.
      // `message_id` ties the request to the message above and is left out when clients list their
      // requests.
      db.session_requests.add({
        client_id: user.id,
        trainer_id,
        session_type_id: template?.id ?? '',
        location_id,
        date,
        duration: duration / 60,
        description,
        status: '',
        message_id: message.id,
      });
    }),

    [Event.CANCEL_BOOKED_CLASS_REQUEST]: done(
      client(({ db, clock, body, user }) => cancelClass(db, clock, user, eventOf(db, body.event_id))),
    ),
    [Event.RESTORE_AFTER_CANCELLATION]: client(({ db, clock, business, body, user }) => {
      const event = eventOf(db, body.class_id);
      const booking = bookingOf(db, event.id, user.id);
      const closed = whyClosed(db, clock, business.client_area_settings, event, user.id);
      // If the class is closed, that reason is given even when there is no booking either.
      if (!booking || closed) throw new Refusal(closed ?? 'You have not booked this class');
      restoreClass(db, event, booking);
    }),

    [Event.JOIN_WAITING_LIST_REQUEST]: client((call) => {
      const { db, clock, business, body, user } = call;
      const event = eventOf(db, body.event_id);
      const closed = whyClosed(db, clock, business.client_area_settings, event, user.id);
      if (closed) throw new Refusal(closed);
      // The list is only for full classes; with a place left the client is meant to book.
      if (placesLeft(db, event)) throw new Refusal('There are places left in this class');
      // By now the class is known to be full, so a client who may not wait is told just that.
      if (!event.class_enable_booking || !mayWait(call, event)) throw new Refusal(FULL);
      joinWaitingList(db, event, user.id);
    }),
    [Event.LEAVE_WAITING_LIST_REQUEST]: client(({ db, body, user }) => {
      const event = eventOf(db, body.event_id);
      // The entry is looked up by the signed-in client, so nobody can take another client off the
      // list.
      const entry = waitingFor(db, event).find(({ client_id }) => client_id === user.id);
      if (!entry) throw new Refusal('You are not on the waiting list');
      db.waiting_list.remove({ id: entry.id });
    }),
  },
};

/**
 * A missing or null part becomes an empty object, so reading its fields gives undefined instead of
 * failing. The cast does not check the shape; that is left to whoever reads the fields.
 */
const partOf = (value: unknown) => (value ?? {}) as Readonly<Record<string, unknown>>;

/** All rows where no page is asked for. */
const pageOf = <T>(rows: readonly T[], page: unknown) =>
  page ? rows.slice((int(page) - 1) * PAGE, int(page) * PAGE) : rows;

/** From a time or day to the end of a day; no trainers named means all. */
function inRange(from: string, to: string, trainers: readonly string[]) {
  // The date is cut to the length of `to` before comparing. '2026-03-02 18:00' with `to`
  // '2026-03-02' becomes equal and stays in; compared whole, the longer text would be greater and
  // the last day would be lost.
  return ({ date, trainer_id }: EventRecord) =>
    date >= from && date.slice(0, to.length) <= to && (!trainers.length || trainers.includes(trainer_id));
}

/** What the client has booked, in order. A class that was cancelled too late is paid for, but no longer booked. */
function ownEvents({ db, user }: ByClient): EventRecord[] {
  const booked = db.event_clients
    .where({ client_id: user.id, has_left: 0 })
    .filter((booking) => !isLateCancelled(booking));
  // A booking whose event no longer exists is dropped here, so callers get only real events.
  return soonestFirst(booked.flatMap(({ event_id }) => db.events.get(event_id) ?? []));
}

/** Several classes of a series with one payment. */
function bookClasses({ db, clock, body, user }: ByClient): void {
  const ids = idsFrom(text(body.classes_ids).split(','));
  // All events are found before the first check, so one unknown id refuses the whole order.
  const events = ids.map((id) => eventOf(db, id));
  // Every class is checked before anything is booked, because one payment covers them all and the
  // order must not stop halfway. For the same reason each class has to allow payment by card.
  for (const event of events) {
    checkClass(db, clock, user, event);
    if (!termsFor(db, user, offerOf(event)).isCardAllowed) throw new Refusal('These classes cannot be paid by card');
  }
  // With `force_book` the client has accepted overlaps, and the search for them is skipped.
  const doubles = flag(body.force_book) ? [] : events.flatMap((event) => doubleOf(db, user.id, event) ?? []);
  if (doubles.length) {
    const error = 'You have other bookings at the same time:';
    // The names of the overlapping events go along as data, next to the message.
    throw new Refusal(error, { error, doubleevent: doubles.map(eventTitle).join(', ') });
  }
  // The prices are added up in whole cents and turned back afterwards, which avoids the rounding
  // errors of adding fractions.
  const amount = fromCents(sum(events.map((event) => priceFor(db, user, event))));
  // A negative balance is credit in the client's favour: at -5000 cents, classes for 4500 cents
  // are covered. This counts only without a stored payment method; where there is one, it is used
  // even if the credit would be enough.
  const isCovered = !storedMethod(db, user.id) && -balanceOf(db, user.id) >= cents(amount);
  bookTogether(db, clock, user, ids, amount, isCovered ? undefined : chargeStoredMethod(db, user.id));
}
