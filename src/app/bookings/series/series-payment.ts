import { inject } from '@angular/core';
import { classDeed, isPayMethodMissing } from '#calendar/data/booking-rules';
import { EventService } from '#calendar/data/event.service';
import { AlertService } from '#core/feedback/alert.service';
import { html, joinMarkup, lines } from '#core/format/markup';
import { injectPrice } from '#core/ui/display/price.pipe';
import { serverHtml } from '#core/format/server-html';
import { Event } from '#core/models/calendar/event';
import { injectRun } from '#core/feedback/run';
import { injectBookingFlow } from '../flow/booking-flow';
import { SeriesPayment } from './series-rules';

const whatOf = (ids: readonly string[]) => (ids.length > 1 ? 'these classes' : 'this class');

/** Pays several classes of the series of `event` at once. `series` is marked stale when PayPal got no order. */
export function injectSeriesPayment(event: Event, series: { markStale(): void }) {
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

  return async ({ ids, purchasePaymode: paymode, totalCost }: SeriesPayment): Promise<boolean | undefined> => {
    const what = ids.length > 1 ? `${ids.length} ${whatOf(ids)}` : whatOf(ids);
    const message = joinMarkup([
      `Are you sure you want to purchase ${what} for ${price(totalCost)}?`,
      'The payment will be processed immediately.',
    ]);
    if (!(await alert.confirm({ header: 'Payment Confirmation', message }))) return false;
    return flow.book({
      refresh: async () => {
        const info = await flow.askForClass(event);
        // Funds in credit that cover one class need not cover several.
        const in_credit_pay = ids.length === 1 && info?.in_credit_pay;
        return info && Object.assign(info, { paymode, in_credit_pay });
      },
      send: async (info) =>
        isPayMethodMissing(info) ? 'add_method' : (await payByCard(ids)) ? 'booked' : 'not_booked',
      paypal: {
        subject: { type: 'mutilclass', booked_classes_ids: ids.join(',') },
        pay: async () => {
          const outcome = await flow.paypalService.mutilclassPayment({ bookClassIds: ids });
          // The classes may have changed.
          if (!outcome) series.markStale();
          return outcome;
        },
        done: 'Recurring classes booked',
        failed: `Unable to book ${whatOf(ids)}`,
      },
    });
  };
}
