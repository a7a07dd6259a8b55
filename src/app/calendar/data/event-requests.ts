/*
 * Turns each question or change about events into a call of the service and gives the answer a
 * form that screens can use. The arrow functions pick a request name from Event, build the body
 * and pass it to the hapi methods of ApiService. Lists of events go through `events`, which makes
 * models and sorts them, and a few other answers are reshaped on the way. The class keeps no state
 * of its own. As the arrow functions are fields, they keep their `this` when handed on, but a
 * subclass can't call them through `super`.
 */
import { reformat, TIME_PATTERN } from '#core/format/dates';
import { CalendarEventModel } from '#core/models/calendar/calendar-event';
import { Reminder, TrainerSummary } from '#core/models/calendar/dashboard';
import { Event } from '#core/models/calendar/event';
import { Raw } from '#core/models/record';
import { ApiActionResult, ApiReply, orNone, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { asModels, newestFirst, soonestFirst } from './as-models';
import { BookingParams } from './booking-rules';
import {
  Booked,
  BookedClient,
  BookingRestrictions,
  BookingSlot,
  CheckInRow,
  ClientAttendance,
  ClientSpecify,
  ClientSummary,
  DeductibleServices,
  FailedWaitingClient,
  FinishData,
  ReconcileData,
  RecurringPermission,
  Room,
  SavedEvent,
  SerieCheck,
  StoreSummary,
  UnreconcileInfo,
  WaitingClient,
  WindowWarnings,
} from './event-answers';
import { Attendees, Cancellation, EventBody, ReconcileBody, SessionBooking, TimeFrame } from './event-bodies';

/**
 * For answers that bring nothing beyond the common fields of an action.
 */
type Done = ApiActionResult;
type Ids = readonly string[];

/**
 * What a client fills in to ask for a session. Its `time` has the form of a slot's
 * `to_between_label`, and `sendRequestSession` rewrites it before it is sent.
 */
interface SessionRequest {
  readonly trainer_id: string;
  readonly description: string;
  /** Minutes. */
  readonly duration: number;
  readonly date: string;
  /** "hh:mma". */
  readonly time: string;
  readonly location_id: string;
  readonly session_type_id?: string;
}

/**
 * The `mode` decides which other fields are required, so the compiler refuses a new order without
 * its numbers. A client is added by `client_id`, but an entry already on the list is removed or
 * moved up by its `list_id`. With entries 12 and 15 in that order, `list_numbers` is `{ 12: 1, 15:
 * 2 }`.
 */
type WaitingListChange = { readonly class_id: string } & (
  | { readonly mode: 'add_client'; readonly client_id: string }
  | { readonly mode: 'remove'; readonly list_id: string }
  | { readonly mode: 'add_to_class'; readonly list_id: string; readonly is_list_failed: boolean }
  /** Positions from 1, by the id of the entry. */
  | { readonly mode: 'sort_order'; readonly list_numbers: Readonly<Record<string, number>> }
);

/** What can be asked of the service about events, one line each. Lists come in the order in which they are shown. */
export abstract class EventRequests extends ApiService {
  // Lists

  getUpcomingEvent = (page: number, trainer_ids?: Ids) =>
    this.events(Event.UPCOMING_REQUEST, { page, ...(trainer_ids && { trainer_ids }) });
  /**
   * The trainers travel differently from those of the upcoming events: inside `get_params` and as
   * one text, so ['4', '7'] becomes "4, 7". Without `trainerIds` there are no `get_params` at all,
   * but an empty list still counts as given and sends an empty text.
   */
  getPastEvent = (page: number, trainerIds?: Ids) =>
    this.events(
      Event.PAST_REQUEST,
      { page, ...(trainerIds && { get_params: { trainers_ids: trainerIds.join(', ').toLowerCase() } }) },
      newestFirst,
    );
  getClientBookingEvent = (
    params: { readonly page: number } | { readonly from: string; readonly to: string; readonly trainer_ids: Ids },
  ) => this.events(Event.CLIENT_BOOKING_REQUEST, params);
  /**
   * Goes forward by `offset`, with a limit of 20 events, where the other lists take a page number.
   */
  getClientPastEvent = (offset: number) =>
    this.events(Event.CLIENT_PAST_REQUEST, { mode: 'past', limit: 20, offset }, newestFirst);
  /**
   * Makes CalendarEventModel objects rather than Event ones, which is why it calls `asModels`
   * itself instead of going through `events`.
   */
  getClientAvailableClasses = async (
    params: { readonly trainer_ids: Ids } & (
      | { readonly page: number }
      /** From a time to the end of a day. */
      | { readonly from: string; readonly to: string }
    ),
  ) => asModels(await this.hapiGet(Event.CLIENT_AVAILABLE_CLASSES_REQUEST, params), CalendarEventModel, soonestFirst);

  // One event

  /** Nothing when it is gone. */
  async getById(event_id: string): Promise<ApiReply<Event | undefined> | undefined> {
    const reply = await this.hapiGet<Readonly<Record<string, Raw>>>(Event.CODE, { get_params: { event_id } });
    // The answer is a record by id even for a single event, so the event has to be picked out by
    // the id that was asked for.
    const record = reply?.data?.[event_id];
    // Callers can tell two cases apart: undefined as a whole means there was no reply, while a
    // reply with undefined `data` has no such event. Everything else in the reply, such as an
    // error, is kept.
    return reply && { ...reply, data: record && new Event(record) };
  }

  /**
   * Reading, saving and deleting an event share the request name `Event.CODE`; only the hapi
   * method differs. `withMember` takes the saved event from the member `event` of the answer.
   */
  save = async (event: EventBody) => withMember<SavedEvent>(await this.hapiSet(Event.CODE, event), 'event');
  delete = (eventId: string) => this.hapiDelete(Event.CODE, eventId);
  /** With the later ones of its series. */
  deleteRecurring = (eid: string) => this.hapiSet(Event.DELETE_RECURRING_REQUEST, { eid });
  /**
   * One request serves both directions. `cancel('8', false, { all: 1, notify: true })` sends
   * `uncancel: 0` with the two details beside it; details that are left out are not sent as false.
   */
  cancel = (event_id: string, isUncancel: boolean, details: Partial<Cancellation> = {}) =>
    this.hapiSet(Event.CANCEL_REQUEST, { event_id, uncancel: isUncancel ? 1 : 0, ...details });
  /** `nodouble` says that nothing else is booked at the time. */
  setDoubleEvent = (time: TimeFrame) => this.hapiQuery<{ readonly nodouble?: unknown }>(Event.GET_DOUBLE_EVENT, time);
  getInvoiceExists = (id: string) =>
    this.hapiGet<{ readonly there_invoices?: unknown }>(Event.GET_EXISTS_RELATED_REQUEST, { id, mode: 'event' });
  getRosterBlocksInteraction = (date: string, time: string, trainer_id: string) =>
    this.hapiGet<WindowWarnings>(Event.ROSTER_BLOCKS_INTERACTION_REQUEST, { date, time, trainer_id });

  // Its clients

  setClientsEvent = (clients: Attendees) => this.hapiSet(Event.CLIENTS_REQUEST, clients);
  /** By the clients' ids. */
  getBookedClients = (event_id: string) =>
    this.hapiGet<Readonly<Record<string, BookedClient>>>(Event.GET_EVENT_BOOKED_CLIENTS, { event_id });
  /** An unlimited class sends no `class_max_number`. */
  setBookedClients = ({
    class_max_number,
    ...clients
  }: {
    readonly event_id: string;
    readonly clients_ids: Ids;
    readonly notify: boolean;
    readonly refund_clients_ids: Ids;
    /**
     * Taken apart from the other fields above, so that `...clients` can't bring it back in when it
     * is the unlimited value.
     */
    readonly class_max_number?: number;
  }) =>
    this.hapiSet(Event.SET_EVENT_BOOKED_CLIENTS, {
      ...clients,
      ...(class_max_number !== Event.UNLIMITED_VALUE && { class_max_number }),
    });
  /** Without `success` the later events have no clients to ask about. */
  getSerieCheckClients = async (params: {
    readonly event_id: string;
    readonly clients: Ids;
    /**
     * Passed on as it is: the unlimited value is not filtered out here, unlike in
     * `setBookedClients`.
     */
    readonly class_max_number?: number;
  }) => orNone(await this.hapiGet<SerieCheck>(Event.GET_SERIE_CHECK_CLIENTS, params));
  /** By the clients' ids; who holds nothing that fits is left out. */
  getSpecifyServiceToDeduct = (event: {
    /**
     * May be missing or empty for an event that isn't saved yet; `|| undefined` makes both cases
     * the same, so no empty id goes out.
     */
    readonly id?: string;
    readonly clientSelected: Ids;
    readonly is_class: boolean;
    readonly date: string;
  }) =>
    this.hapiGet<Readonly<Record<string, DeductibleServices>>>(Event.GET_SPECIFY_SERVICE_REQUEST, {
      event_id: event.id || undefined,
      clients_ids: event.clientSelected,
      eventtype: event.is_class ? 'class' : 'session',
      event_date: event.date,
    });
  /**
   * Builds one entry per client, with 0 for whatever is not to be used. A client '7' with
   * `use_package` and package '31' becomes `{ 7: { client_package_id: '31', membership_owing_id: 0
   * } }`. An id whose switch is off counts as 0, and so does a switch without an id. If a client
   * is listed twice, the last choice wins, and without `clientsSpecify` the `subs` are empty.
   */
  saveSpecifyServiceToDeduct = (event: { readonly id: string; readonly clientsSpecify?: readonly ClientSpecify[] }) =>
    this.hapiSet<Done>(Event.SET_SPECIFY_SERVICE_REQUEST, {
      event_id: event.id,
      subs: Object.fromEntries(
        (event.clientsSpecify ?? []).map(({ key, value }) => [
          key,
          {
            client_package_id: (value.use_package && value.client_package_id) || 0,
            membership_owing_id: (value.use_membership && value.membership_owing_id) || 0,
          },
        ]),
      ),
    });
  /**
   * The list is wrapped in `clients` and may be null or missing, so callers need a fallback.
   */
  getClientsAttendance = (event_id: string) =>
    this.hapiGet<{ readonly clients?: readonly ClientAttendance[] | null }>(Event.CLIENTS_ATTENDANCE_REQUEST, {
      event_id,
    });
  getClientsEventCheckIn = (checkin_event_id: string) =>
    this.hapiGet<readonly CheckInRow[]>(Event.GET_CHECKIN_REQUEST, { checkin_event_id });
  /**
   * Takes whole rows of the kind that `getClientsEventCheckIn` gives. No event id goes with them,
   * so each row has to keep its `event_client_id`.
   */
  saveClientsEventCheckIn = (checkin_clients_data: readonly CheckInRow[]) =>
    this.hapiSet(Event.SET_CHECKIN_REQUEST, { checkin_clients_data });
  /**
   * Expects the client's own id, not the `event_client_id` of the place.
   */
  reverseEventClientCredit = (event_id: string, client_id: string) =>
    this.hapiSet<Done>(Event.REVERSE_EVENT_CLIENT_CREDIT, { event_id, client_id });

  // Rooms and booking restrictions

  getRoomShare = () => this.hapiGet<readonly Room[]>(Event.EVENT_ROOMS);
  /** Without an id it is a new one. */
  setRoom = (room: { readonly id?: string; readonly name: string }) => this.hapiSet<Done>(Event.SET_ROOM, room);
  /**
   * Rooms are listed, saved and deleted under three different request names, unlike events.
   */
  deleteRoom = (roomId: string) => this.hapiDelete(Event.ROOM, roomId);
  getBookingRestrictions = (
    params:
      | { readonly event_id?: string }
      | { readonly class_template_id: string }
      | { readonly template_id?: string; readonly is_session_tamplate: 0 | 1 },
  ) => this.hapiGet<BookingRestrictions>(Event.GET_BOOKING_RESTRICTIONS_REQUEST, params);

  // Waiting list and workouts

  getWaitingList = (event_id: string) =>
    this.hapiGet<readonly WaitingClient[]>(Event.GET_WAITING_LIST_REQUEST, { event_id });
  getWaitingListFailed = (event_id: string) =>
    this.hapiGet<readonly FailedWaitingClient[]>(Event.GET_WAITING_LIST_FAILED_REQUEST, { event_id });
  /**
   * The answer has no new list, so a screen that shows the order has to keep it or ask
   * `getWaitingList` again.
   */
  manageWaitingList = (change: WaitingListChange) => this.hapiSet<Done>(Event.MANAGE_WAITING_LIST_REQUEST, change);
  /**
   * Names the entry by event and client together, so `hapiDelete` gets an object here instead of
   * an id; both values are in a FailedWaitingClient except for the event, which the caller knows.
   */
  deleteWaitingListFailed = (event_id: string, client_id: string) =>
    this.hapiDelete(Event.DELETE_WAITING_LIST_FAILED_REQUEST, { event_id, client_id });
  getWorkout = (event_id: string) => this.hapiGet<readonly Raw[]>(Event.GET_WORKOUT_REQUEST, { event_id });

  // Reconciliation

  /** Of all clients, or of one. */
  getReconcileData = (event_id: string, client_id?: string) =>
    this.hapiGet<ReconcileData>(Event.GET_RECONCILE_DATA_REQUEST, { event_id, ...(client_id && { client_id }) });
  /**
   * The clients in this answer carry the `event_client_id` that `unreconcileClient` takes and that
   * `unreconcile` expects in its list.
   */
  getUnreconcileInfo = (event_id: string) =>
    this.hapiGet<UnreconcileInfo>(Event.GET_UNRECONCILE_INFO_REQUEST, { event_id });
  unreconcileClient = (event_client_id: string) =>
    this.hapiSet<Done>(Event.UNRECONCILE_CLIENT_REQUEST, { event_client_id });
  /**
   * The form names its ids `cid` for the client and `eid` for the event, not `client_id` and
   * `event_id` as the requests around it do.
   */
  reconcileClient = (form: ReconcileBody) => this.hapiSet<Done>(Event.RECONCILE_CLIENT_REQUEST, form);
  /**
   * Tells how many are not finished yet. `finishReconcile` doesn't look at this, so a caller who
   * wants to ask first has to make both calls.
   */
  getFinishReconcileData = (event_id: string) =>
    this.hapiGet<FinishData>(Event.GET_RECONCILE_FINISH_DATA_REQUEST, { event_id });
  finishReconcile = (event_id: string) => this.hapiSet<Done>(Event.FINISH_RECONCILE_REQUEST, { event_id });
  /**
   * Both texts go out on every call, so a caller who changes one must pass the other as it was.
   */
  saveReconciledNotes = (event_id: string, notes: string, reconcile_private_notes: string) =>
    this.hapiSet<Done>(Event.SET_RECONCILED_NOTES_REQUEST, { event_id, notes, reconcile_private_notes });
  /** The ids are those of the places, `event_client_id`. */
  unreconcile = (event_id: string, reverse_reconciled_credit: Ids = []) =>
    this.hapiSet<Done>(Event.UNRECONCILE_REQUEST, { event_id, reverse_reconciled_credit });

  // Dashboard and reminders

  getReminders = (page: number) => this.hapiGet<readonly Reminder[]>(Event.GET_REMINDERS_REQUEST, { page });
  saveReminder = (reminder: Partial<Reminder>) => this.hapiSet<Done>(Event.REMINDER_REQUEST, reminder);
  deleteReminder = (reminderId: string) => this.hapiDelete(Event.REMINDER_REQUEST, reminderId);
  getSummaryReport = () => this.hapiGet<TrainerSummary>(Event.GET_SUMMARY_REQUEST);
  /** Amounts as texts, by month "yyyy-MM". */
  getDashboardChart = () =>
    this.hapiGet<{ readonly payments_recorded?: Readonly<Record<string, string>> }>(Event.GET_DASHBOARD_CHART_REQUEST);
  getDashboardStore = () => this.hapiGet<StoreSummary>(Event.GET_STORE_SUMMARY_REQUEST);

  // What clients book

  getBookingPermission = (
    params:
      | { readonly event_id: string }
      | {
          /**
           * The number 0 stands in place of an id when the session doesn't exist yet; date, cost
           * and service then describe it instead.
           */
          readonly event_id: 0;
          readonly session_date: string;
          readonly session_cost: number;
          readonly service_id: string | null;
        },
  ) => this.hapiGet<Raw>(Event.GET_BOOKING_PERMISSION_REQUEST, params);
  getRecurringBookingPermissions = (class_id: string) =>
    this.hapiGet<readonly RecurringPermission[]>(Event.GET_RECURRING_BOOKING_PERMISSIONS_REQUEST, { class_id });
  getTimeSlotsBooking = (date: string, trainer_id: string, session_type_id?: string) =>
    this.hapiGet<Readonly<Record<string, BookingSlot>>>(Event.GET_TIME_SLOTS_BOOKING_REQUEST, {
      date,
      trainer_id,
      session_type_id,
    });
  /**
   * `time` is taken out of the session and put back in the pattern of TIME_PATTERN, while the
   * other fields go on unchanged. The whole is wrapped in `request`.
   */
  sendRequestSession = ({ time, ...session }: SessionRequest) =>
    this.hapiSet<Done>(Event.REQUEST_SESSION_BOOKING_REQUEST, {
      request: { ...session, time: reformat(time, 'hh:mma', TIME_PATTERN) },
    });
  bookSession = (params: SessionBooking) => this.hapiSet<Done>(Event.BOOK_SESSION_REQUEST, params);
  bookClass = (params: BookingParams) => this.hapiSet<Booked>(Event.BOOK_CLASS_REQUEST, params);
  /**
   * The ids go as one text, "3,8" for two classes. The first attempt is made without force; if the
   * answer has `doubleevent`, a second call with `isForced` books all the same. `force_book` is
   * left out rather than sent as false.
   */
  bookMultiClasses = (classIds: Ids, isForced = false) =>
    this.hapiSet<Booked>(Event.BOOK_MULTI_CLASSES_REQUEST, {
      classes_ids: classIds.join(','),
      ...(isForced && { force_book: true }),
    });
  /** What the client would get back, as HTML. */
  getCancellationBookedClass = (event_id: string) =>
    this.hapiGet<{ readonly refund_notification?: string }>(Event.GET_CANCELLATION_BOOKED_CLASS_REQUEST, { event_id });
  cancelBookedClass = (event_id: string) => this.hapiSet(Event.CANCEL_BOOKED_CLASS_REQUEST, { event_id });
  cancelBookedSession = (event_id: string, session_cancellation_reason: string) =>
    this.hapiSet(Event.CANCEL_BOOKED_SESSION_REQUEST, { event_id, session_cancellation_reason });
  /**
   * Sends its text as `reason`, whereas `cancelBookedSession` sends it as
   * `session_cancellation_reason`; the two names can't be swapped.
   */
  requestCancelBookedEvent = (event_id: string, reason: string) =>
    this.hapiSet(Event.CANCELLATION_REQUEST, { event_id, reason });
  restoreClassAfterCancellation = (class_id: string) =>
    this.hapiSet<Done>(Event.RESTORE_AFTER_CANCELLATION, { class_id });
  /**
   * Needs no client id, unlike the `add_client` change of `manageWaitingList`.
   */
  joinWaitingList = (event_id: string) => this.hapiSet<Done>(Event.JOIN_WAITING_LIST_REQUEST, { event_id });
  leaveWaitingList = (event_id: string) => this.hapiSet<Done>(Event.LEAVE_WAITING_LIST_REQUEST, { event_id });
  /** Like events, but their duration is in minutes. */
  getSessionPendingRequest = async () =>
    withMember<readonly Raw[]>(await this.hapiGet(Event.GET_SESSION_REQUESTS), 'sessions_requests');

  /**
   * The common path of the lists made of Event models. Without a third argument the soonest comes
   * first; the lists of past events pass `newestFirst`.
   */
  private async events(action: string, params: object, order = soonestFirst) {
    return asModels(await this.hapiGet(action, params), Event, order);
  }

  // No screen uses what follows.

  getClientSummaryReport = () => this.hapiGet<ClientSummary>(Event.GET_CLIENT_SUMMARY_REQUEST);
}
