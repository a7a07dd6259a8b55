import { parseISO, subDays } from 'date-fns';
import { formatDate } from '#core/format/dates';
import { formatDay, toDay } from '#core/format/day';
import { capitalized } from '#core/format/words';
import { Event } from '#core/models/calendar/event';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { ClientMembership } from '#core/models/services/client-membership';
import { NO_CREDITS } from './package-rules';

export const FIRST_PERIODS_NOTE = 'Only showing a few first periods.';
export const ROLLOVER_NOTE = `${FIRST_PERIODS_NOTE} This membership will automatically rollover unless you manually cancel it.`;

const DAY = 'dd MMM yyyy';

/** "Stripe" for "stripe_and_gocardless". */
export function gatewayWord(gateway = ''): string {
  const [word = ''] = gateway.split('_');
  return capitalized(word);
}

/** For the list of a template's holders the server sends ready texts. */
export function membershipCredits(held: ClientMembership, isClass: boolean, isViewActiveClient = false): string {
  const [isUnlimited, own, count, period] = isClass
    ? [held.classUnlimited, held.classes, held.count_classes, held.classPeriodStr]
    : [held.sessionUnlimited, held.sessions, held.count_sessions, held.sessionPeriodStr];
  if (isUnlimited) return Event.UNLIMITED_TITLE;
  if (isViewActiveClient) return own ?? '';
  return count ? `${count} per ${period}` : NO_CREDITS;
}

/** DebitSuccess counts a minimal term in months, whatever the payment period. */
export function minimalTermText(held: ClientMembership, gateway: string | undefined): string {
  if (!(held.minimal_term > 0)) return '';
  const word = held.payment_payment_period_title || held.minimal_term_period || 'month';
  const plural = held.minimal_term > 1 && !word.includes('s') ? 's' : '';
  return `Minimal term ${held.minimal_term} ${gateway === PaymentGateway.DEBITSUCCESS ? 'month' : word}${plural}`;
}

export const isScheduledPause = (held: ClientMembership) =>
  !held.is_paused && !!held.pause_date_from && !!held.pause_date_to;

/** `pause_date_to` is the first day after the pause. */
export function lastPausedDay({ pause_date_to }: ClientMembership, pattern: string): string {
  const day = toDay(pause_date_to);
  return day && formatDate(subDays(parseISO(day), 1), pattern);
}

export function pauseTooltip(held: ClientMembership): string {
  if (isScheduledPause(held))
    return `Scheduled pause from ${formatDay(held.pause_date_from, DAY)} to ${lastPausedDay(held, DAY)}`;
  return held.is_paused && held.pause_date_to ? `Pause will be removed ${formatDay(held.pause_date_to, DAY)}` : '';
}

export const cancelDateTooltip = ({ schedule_cancellation_date: date }: ClientMembership) =>
  date ? `Sheduled cancel on ${formatDay(date, 'd LLL yyyy')}` : '';
