import { DestroyRef, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { BookingOutcome, EventService } from '#calendar/data/event.service';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isEventListRoute } from '#core/format/route-kinds';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { NavParamsService } from '#core/page/nav-params.service';
import { mapData } from '#core/models/api-reply';
import { BookingInfoState } from '#core/state/slices/bookings';
import { StateService } from '#core/state/state.service';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { BookingService } from '../data/booking.service';
import { classCost, deriveRecord, isClassBookable, isStoreOfUse, keepChoice } from '../data/pay-rules';
import { PaypalCheckoutOutcome, PaypalOrderData } from '../data/paypal-order';
import { StoreTrip } from '../data/store-trip';
import { PaypalService } from '../widgets/paypal.service';

export const MY_BOOKINGS = '/tabs/bookings/my-booking';

/** What differs between booking a class, a series and a session. */
interface Booking {
  /** Asks for the permissions again. Resolves with the record and the client's choice, or with `undefined` to stop. */
  readonly refresh: () => Promise<BookingInfo | undefined>;
  /** Books by every way but PayPal. */
  readonly send: (info: BookingInfo) => Promise<BookingOutcome>;
  readonly paypal: {
    /** What is paid for, to find an earlier order for the same. */
    readonly subject: () => PaypalOrderData;
    readonly pay: () => Promise<PaypalCheckoutOutcome | undefined>;
    readonly done: string;
    readonly failed: string;
  };
}

/** The steps that every booking screen shares. */
export function injectBookingFlow() {
  const bookingService = inject(BookingService);
  const eventService = inject(EventService);
  const navigation = inject(NavController);
  const navParams = inject(NavParamsService);
  const page = inject(DestroyRef);
  const paymentForms = inject(PaymentFormsService);
  const paypalService = inject(PaypalService);
  const run = injectRun();
  const state = inject(StateService);
  const toast = inject(ToastService);

  /** Resolves with whether it is booked. A tap while one is under way does nothing. */
  const book = oneAtATime(async (booking: Booking) => {
    let outcome = await attempt(booking);
    if (outcome === 'add_method' && (await paymentForms.openClientPay())) {
      outcome = await attempt(booking);
      if (outcome === 'add_method') toast.danger('Your payment method cannot be used yet. Nothing was booked.');
    }
    return outcome === 'booked';
  });

  async function attempt({ refresh, send, paypal }: Booking): Promise<BookingOutcome> {
    const info = await refresh();
    if (!info) return 'not_booked';
    if (info.paymode !== BookingInfo.PAY_WITH_PAYPAL) {
      return (await paypalService.mayPay(paypal.subject())) ? send(info) : 'not_booked';
    }
    const status = (await paypal.pay())?.status;
    // A payment without a confirmation counts as failed, but may still go through and book.
    if (status && status !== 'canceled') eventService.triggerBookingList();
    if (status === 'failed') toast.danger(paypal.failed);
    if (status === 'success') toast.info(paypal.done);
    return status === 'success' ? 'booked' : 'not_booked';
  }

  /** How the client may pay for a class. */
  async function readClass({ id }: Event) {
    const reply = await eventService.getBookingPermission({ event_id: id });
    return mapData(reply, (answer) => deriveRecord(answer));
  }

  const askForClass = (event: Event) => run.load(() => readClass(event));

  /** `show` gets the fresh record. Nothing is sent if an earlier attempt whose answer was lost has booked the class. */
  async function bookClass(event: Event, chosen: BookingInfo, show: (info: BookingInfo) => void): Promise<boolean> {
    let wasBooked = false;
    const isBooked = await book({
      refresh: async () => {
        const fresh = await askForClass(event);
        if (!fresh) return undefined;
        const info = keepChoice(fresh, chosen);
        show(info);
        wasBooked = !!info.already_booked;
        if (!wasBooked && isClassBookable(info)) return info;
        // The lists still offer it: it was booked without our knowing, or somebody else has taken the last place.
        eventService.triggerBookingList();
        return undefined;
      },
      send: (info) => eventService.onBookingClass(event, info, classCost(event, info), classCost(event, chosen)),
      paypal: {
        subject: () => ({ type: 'class', book_class_id: event.id }),
        pay: () => paypalService.classPayment({ bookClassId: event.id }),
        done: 'Class booked',
        failed: 'Unable to book class',
      },
    });
    if (wasBooked) toast.info('Class booked');
    return isBooked || wasBooked;
  }

  return {
    book,
    bookClass,
    askForClass,
    readClass,
    paypalService,
    addMethod: () => paymentForms.openClientPay(),
    isShowStore: (info: BookingInfo) => bookingService.isStoreOpen() && isStoreOfUse(info),

    /** On each entry: remembers the list that the client came from. */
    enter(): void {
      const { previousRoute = '' } = state;
      if (isEventListRoute(previousRoute)) state.mainPreviousRoute = previousRoute;
    },

    /** A client who has moved on during a slow payment stays where they are. */
    leave(target = state.mainPreviousRoute ?? MY_BOOKINGS): void {
      if (page.destroyed) return;
      void navigation.navigateBack(target);
    },

    goToStore(parked: Partial<BookingInfoState>, trip: StoreTrip): void {
      Object.assign(state.dashboardState.bookingInfo, new BookingInfoState(), parked);
      void navParams.open('/stores-booking-menu', trip);
    },
  };
}
