import { BookingRestrictions } from '#calendar/data/event.service';
import { Question } from '#core/feedback/alert.service';
import { html, joinMarkup } from '#core/format/markup';
import { isSet } from '#core/format/checks';
import { listOf } from '#core/format/lists';
import { plainText } from '#core/format/plain-text';
import { BookingInfo } from '#core/models/calendar/booking-info';
import type { ReconcileRow } from './reconcile-shape';

/** What clients may book this event with; nothing where they are free to choose. */
export function restrictionText(restrictions: BookingRestrictions): string | undefined {
  const { restrict_booking_opts: rule, packages, memberships } = restrictions;
  if (rule === BookingInfo.PAY_WITH_PAYMEMT_ONLY) return 'Payment only';
  if (rule !== BookingInfo.PAY_WITH_MEMBERSHIP_PACKAGE) return undefined;
  const named = (label: string, choices: BookingRestrictions['packages']) => {
    const names = listOf(choices)
      .filter(({ checked }) => isSet(checked))
      .map(({ text }) => plainText(text));
    return names.length ? [`${label}: ${names.join(', ')}`] : [];
  };
  return [...named('Packages', packages), ...named('Memberships', memberships)].join('\n');
}

export function unreconcileQuestion(client: ReconcileRow, kind: string, hideBookingPrices: boolean): Question {
  const credits = [client.use_package && 'Package', client.use_membership && 'Membership'].filter(Boolean);
  const reversed = [
    `(${client.attendance})`,
    !hideBookingPrices && `charged ${client.chargedDisplay}`,
    !client.booked_paid && credits.length && `(${credits.join(' + ')})`,
  ];
  return {
    header: `Unreconcile ${kind}`,
    isDanger: true,
    message: joinMarkup([
      `Are you sure you want to unreconcile this ${kind}?`,
      html`The following data will be reversed/removed: ${client.firstlast}`,
      reversed.filter(Boolean).join(' '),
    ]),
  };
}

/** What finishing records, for somebody who may not see amounts: those stand in parentheses. */
export const withoutPrices = (lines: readonly string[]) =>
  lines.map((line) => (line.includes('charge') ? line.replace(/\s*\([^)]*\)\s*/g, ' ').trim() : line));
