import { inject, Signal } from '@angular/core';
import { classDeed, isPayMethodMissing } from '#calendar/data/booking-rules';
import { EventService } from '#calendar/data/event.service';
import { purchaseQuestion } from '#calendar/data/event-texts';
import { AlertService } from '#core/feedback/alert.service';
import { html, joinMarkup, lines } from '#core/format/markup';
import { injectPrice } from '#core/ui/display/price.pipe';
import { serverHtml } from '#core/format/server-html';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { injectRun } from '#core/feedback/run';
import { injectBookingFlow } from '../flow/booking-flow';
import { SeriesPayment } from './series-rules';

const whatOf = (ids: readonly string[]) => (ids.length > 1 ? 'these classes' : 'this class');

interface Series {
  /** What is chosen, at the prices that were read last. */
  readonly payment: Signal<SeriesPayment>;
  /** Reads them anew. Resolves with false when that failed. */
  refresh(): Promise<boolean>;
  /** PayPal got no order: the classes may have changed. */
  markStale(): void;
}

/** Pays several classes of a series at once. Resolves with whether they are booked. */
export function injectSeriesPayment(series: Series) {
  const alert = inject(AlertService);
  const eventService = inject(EventService);
  const flow = injectBookingFlow();
  const price = injectPrice();
  const run = injectRun();

  async function payByCard(ids: readonly string[], isForced = false): Promise<boolean> {
    const outcome = await run.outcome({
      once: classDeed(ids),
      send: () => eventService.bookMultiClasses(ids, isForced),
      expect: 'success',
      done: 'Recurring classes booked',
      refused: (error, answer) => (answer?.doubleevent ? null : error || `Unable to book ${whatOf(ids)}`),
      changes: ['bookings', 'money'],
    });
    if (outcome.is !== 'refused' || !outcome.data?.doubleevent) return outcome.is === 'done';
    const message = joinMarkup([
      lines(outcome.error),
      html`<b>${serverHtml(String(outcome.data.doubleevent))}</b>`,
      'Are you sure you want to book in this classes instead?',
    ]);
    return !!(await alert.confirm({ header: 'Already booked', message })) && payByCard(ids, true);
  }

  return async (): Promise<boolean | undefined> => {
    let payment = series.payment();
    let agreed: number | undefined;
    return flow.book({
      refresh: async () => {
        if (!(await series.refresh())) return undefined;
        payment = series.payment();
        const { bookingInfo, ids, totalCost } = payment;
        if (!bookingInfo) return undefined;
        const what = ids.length > 1 ? `${ids.length} ${whatOf(ids)}` : whatOf(ids);
        // After the form for a card only another price is asked about.
        if (totalCost !== agreed && !(await alert.confirm(purchaseQuestion(what, price(totalCost))))) return undefined;
        agreed = totalCost;
        // Funds in credit that cover one class need not cover several.
        const in_credit_pay = ids.length === 1 && bookingInfo.in_credit_pay;
        return Object.assign(new BookingInfo(), bookingInfo, { in_credit_pay });
      },
      send: async (info) =>
        isPayMethodMissing(info) ? 'add_method' : (await payByCard(payment.ids)) ? 'booked' : 'not_booked',
      paypal: {
        subject: () => ({ type: 'mutilclass', booked_classes_ids: payment.ids.join(',') }),
        pay: async () => {
          const outcome = await flow.paypalService.mutilclassPayment({ bookClassIds: payment.ids });
          if (!outcome) series.markStale();
          return outcome;
        },
        done: 'Recurring classes booked',
        failed: `Unable to book ${whatOf(payment.ids)}`,
      },
    });
  };
}
