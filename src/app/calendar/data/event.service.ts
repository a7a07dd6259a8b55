import { inject, Service } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { DoubtsService } from '#core/feedback/doubts.service';
import { injectRun, MAY_BE_DONE, Step } from '#core/feedback/run';
import { PricePipe } from '#core/ui/display/price.pipe';
import { serverHtml } from '#core/format/server-html';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { judge } from '#core/models/api-reply';
import {
  bookingChoice,
  BookingParams,
  classDeed,
  isDisabledBooking,
  isFreeBooking,
  isPayMethodMissing,
  preBookingPermission,
} from './booking-rules';
import { getCancellationClassInfo, RefundableClient } from './cancel-rules';
import { EventRequests } from './event-requests';
import { cancelQuestion, joinQuestion, noticesFor, purchaseQuestion, refundNotice } from './event-texts';

export type * from './event-answers';
export type * from './event-bodies';

const CANCEL_DIALOG = lazyDialog(() => import('./event-cancel.dialog').then((m) => m.EventCancelComponent));
const DELETE_DIALOG = lazyDialog(() => import('./event-delete.dialog').then((m) => m.EventDeleteComponent));

/** `add_method`: a payment method must be stored first; nothing was sent. */
export type BookingOutcome = 'booked' | 'add_method' | 'not_booked';

/**
 * Everything about sessions and classes: what can be asked of the service (see `EventRequests`), and the flows in which
 * clients book and cancel, and trainers cancel and remove. A flow resolves with whether it was done; by then the lists
 * that show the event are marked stale. A page that holds the event leaves for them when it `mayHaveChanged`.
 */
@Service()
export class EventService extends EventRequests {
  private readonly alert = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly doubts = inject(DoubtsService);
  private readonly price = new PricePipe();
  private readonly run = injectRun();

  readonly preBookingPermission = preBookingPermission;
  readonly isFreeBooking = isFreeBooking;
  readonly isDisabledBooking = isDisabledBooking;
  readonly getCancellationClassInfo = getCancellationClassInfo;

  /** After a change of the client's bookings, which charges or refunds the client. */
  triggerBookingList(): void {
    this.state.changed('bookings', 'money');
  }

  // Clients

  /** What to send for a booking. Says why when it can't be sent, and then gives nothing. */
  getEventBookingParams(info: BookingInfo, event?: Pick<Event, 'id'>): BookingParams | null {
    const { params, danger, info: hint } = bookingChoice(info, event?.id ?? null);
    if (danger) this.toast.danger(danger);
    if (hint) this.toast.info(hint);
    return params ?? null;
  }

  /** `shown` is what the client saw when tapping; `cost` has been read since. */
  async onBookingClass(event: Event, info: BookingInfo, cost: number, shown: number): Promise<BookingOutcome> {
    if (isPayMethodMissing(info)) return 'add_method';
    const params = this.getEventBookingParams(info, event);
    if (!params || !(await this.confirmCost('this class', params, cost, shown))) return 'not_booked';
    return (await this.book(params)) ? 'booked' : 'not_booked';
  }

  /** A card is asked about. In-credit funds are taken for the price that showed beside them, and for no other unasked. */
  async confirmCost(what: string, { mode }: BookingParams, cost: number, shown: number): Promise<boolean> {
    const isAsked = mode === BookingInfo.PAY_WITH_CARD || (mode === BookingInfo.PAY_WITH_INCREDIT && cost !== shown);
    return !isAsked || !!(await this.alert.confirm(purchaseQuestion(what, this.price.transform(cost))));
  }

  onJoinWaitingList(info: BookingInfo, event: Event): Promise<boolean> {
    const { hide_queue_info } = this.state.globalState.clientSettings;
    const place = hide_queue_info ? null : event.in_waiting_list_count + 1;
    return this.change({
      ask: {
        header: 'Join the class waiting list',
        message: joinQuestion(info.waiting_list_join_confirmation_condition, place),
      },
      send: () => this.joinWaitingList(event.id),
      expect: 'success',
      done: 'You have joined the waiting list',
      refused: 'Unable to add you to the waiting list',
      changes: ['bookings', 'money'],
    });
  }

  onLeaveWaitingList(eventId: string): Promise<boolean> {
    return this.change({
      ask: {
        header: 'Leave the class waiting list',
        message: 'Are you sure you want to remove yourself from the waiting list for this class?',
      },
      send: () => this.leaveWaitingList(eventId),
      expect: 'success',
      done: 'You have leave from the waiting list',
      refused: 'Unable to remove you from the waiting list',
      changes: ['bookings', 'money'],
    });
  }

  async onCancelClass(event: Event): Promise<boolean> {
    const terms = await this.run.lookUp(() => this.getCancellationBookedClass(event.id));
    if (!terms) return false;
    return this.change({
      ask: { header: 'Cancel booking confirmation', message: cancelQuestion(event, terms.refund_notification) },
      send: () => this.cancelBookedClass(event.id),
      expect: 'present',
      done: 'Class booking has been cancelled',
      refused: 'Unable to cancel this booking',
      changes: ['bookings', 'money'],
      // The class is not booked now, whatever became of an earlier attempt whose answer was lost.
      then: () => this.doubts.settle(classDeed(event.id)),
    });
  }

  private async book(params: BookingParams): Promise<boolean> {
    const outcome = await this.run.outcome({
      once: classDeed(params.event_id),
      send: () => this.bookClass(params),
      expect: 'success',
      done: 'Class booked',
      // No toast for another booking at that time: the client is asked below.
      refused: (error, answer) => (answer?.doubleevent ? null : error || 'Unable to book class'),
      changes: ['bookings', 'money'],
    });
    const double = outcome.is === 'refused' ? outcome.data : undefined;
    if (!double?.doubleevent) return outcome.is === 'done';
    const message = serverHtml(double.doubleevent_message);
    const isWanted = await this.alert.confirm({ header: 'Already booked', message });
    return !!isWanted && this.book({ ...params, force_book: true });
  }

  // Trainers

  /** Cancels an event, or takes that back. Chosen clients get back what they paid. */
  async openCancelConfirm(event: Event, isCancel: boolean): Promise<boolean> {
    const params = { event_id: event.id, clients: [] };
    const check = isCancel ? await this.run.lookUp(() => this.getSerieCheckClients(params)) : {};
    if (!check) return false;
    const inputs = { event, isCancel, clientActions: check.action_for_clients ?? undefined };
    const choice = await this.dialogs.open(CANCEL_DIALOG, inputs, { isLocked: true });
    if (!choice) return false;

    let notRefunded: readonly RefundableClient[] = [];
    const { is } = await this.run.outcome({
      once: !!choice.cancellation.notify && ['cancellation notice', event.id],
      send: async () => {
        const reply = await this.cancel(event.id, !isCancel, choice.cancellation);
        // Nobody gets money back for an event that still takes place.
        if (judge(reply).is === 'done') notRefunded = await this.refund(event.id, choice.reverseClients);
        return reply;
      },
      done: noticesFor(event)[isCancel ? 'canceled' : 'uncanceled'],
      lost: MAY_BE_DONE,
      changes: ['events', 'money'],
      then: () => this.state.patchEvent(event.id, { cancelled: isCancel }),
    });
    // After a lost answer the event may be cancelled, but nobody was refunded.
    if (is === 'lost') notRefunded = choice.reverseClients;
    // Awaited: the caller may leave the page next, which would close the notice unread.
    if (notRefunded.length) await this.alert.info(refundNotice(notRefunded), 'Refund failed');
    return is === 'done';
  }

  /** Removes an event, and the later ones of its series if wanted. */
  async openDeleteConfirm(event: Event): Promise<boolean> {
    const choice = await this.dialogs.open(DELETE_DIALOG, { event }, { shape: 'popup', isLocked: true });
    if (!choice) return false;
    return this.change({
      removes: true,
      send: () => (choice.isDeleteRecurring ? this.deleteRecurring(event.id) : this.delete(event.id)),
      done: noticesFor(event).removed,
      changes: ['events', 'money'],
      then: () => this.state.patchEvent(event.id, null),
    });
  }

  /** Gives the clients whose refund failed. */
  private async refund(eventId: string, clients: readonly RefundableClient[]): Promise<readonly RefundableClient[]> {
    const replies = await Promise.allSettled(clients.map(({ id }) => this.reverseEventClientCredit(eventId, id)));
    return clients.filter((_, index) => {
      const reply = replies[index];
      return reply?.status !== 'fulfilled' || judge(reply.value).is !== 'done';
    });
  }

  /**
   * Runs a step that changes an event, and whose repeat would be refused. A refusal mostly means that somebody else has
   * changed the event, so it loads again too.
   */
  async change<T>(step: Step<T>): Promise<boolean> {
    const { is } = await this.run.outcome({ lost: MAY_BE_DONE, ...step });
    if (is === 'refused') this.state.changed(...(step.changes ?? []));
    return is === 'done';
  }

  // No screen uses what follows.

  /** After a change of an event. Reconciling, cancelling and removing attendees also charge or refund them. */
  triggerEventList(): void {
    this.state.changed('events', 'money');
  }
}
