import { Question } from '#core/feedback/alert.service';
import { html, joinMarkup, Markup } from '#core/format/markup';
import { serverHtml } from '#core/format/server-html';
import { Event } from '#core/models/calendar/event';
import { getCancellationClassInfo, RefundableClient } from './cancel-rules';

const NOTICES = {
  class: { canceled: 'Class canceled', uncanceled: 'Class uncanceled', removed: 'Class removed' },
  session: { canceled: 'Session canceled', uncanceled: 'Session uncanceled', removed: 'Session removed' },
};

export const noticesFor = ({ is_class }: Event) => NOTICES[is_class ? 'class' : 'session'];

/** `condition` is what the service says about the price, as HTML. */
export function joinQuestion(condition: string | undefined, place: number | null): Markup {
  const text =
    'If you join the waiting list and a spot becomes available, you will be immediately booked in and sent a notification.';
  return joinMarkup([
    html`${text} <b>${serverHtml(condition)}</b>`,
    ...(place ? [html`<b>You will be #${place} in the queue.</b>`] : []),
    'Do you wish to proceed?',
  ]);
}

/** `what` is "this class", say. */
export const purchaseQuestion = (what: string, price: string): Question => ({
  header: 'Payment Confirmation',
  message: joinMarkup([
    `Are you sure you want to purchase ${what} for ${price}?`,
    'The payment will be processed immediately.',
  ]),
});

/** `refund` says, as HTML, what the client gets back in time. */
export function cancelQuestion(event: Event, refund: string | undefined): Markup {
  const question = 'Are you sure you want to cancel this class booking?';
  const { isDisabledCancel, unit } = getCancellationClassInfo(event);
  if (!isDisabledCancel) return joinMarkup([question, ...(refund ? [serverHtml(refund)] : [])]);
  const notice = `It is outside the allowed cancellation policy timeframe (${event.class_cancellation_policy} ${unit} before the class starts). You can cancel, but will still be charged for the class.`;
  return joinMarkup([html`<div class="notify notify-danger no-margin">${notice}</div>`, question]);
}

export function refundNotice(clients: readonly RefundableClient[]): Markup {
  return joinMarkup([
    'These clients could not be refunded. Please check their payments and credits:',
    ...clients.map(({ name }) => html`<b>${name}</b>`),
  ]);
}
