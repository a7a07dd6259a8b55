/*
 * Turns a client's summary report into labelled figures for tiles and into short texts for package
 * and membership cards. The three facts functions fix the order of the tiles, and the small
 * helpers absorb the mixed input: counts as numbers, text or markup, and dates as plain text or
 * records.
 */
import { formatDay } from '#core/format/day';
import { Amount, toAmount } from '#core/format/money';
import { withoutTags } from '#core/format/plain-text';
import { serverHtml } from '#core/format/server-html';
import { Count, Dated, SummaryPackage, SummaryReport } from '#core/models/clients/summary-report';
import { Figure } from '#core/ui/display/tiles';

const NONE = '-';
const NO_CREDITS = 'No credits';

/**
 * Removes 'Expires:' and the three words after it, so '10 Pack Expires: 31 Dec 2024' becomes '10
 * Pack ' with its trailing space.
 */
export const packageName = ({ package_name }: SummaryPackage) =>
  (package_name ?? '').replace(/Expires:\s\w+\s\w+\s\w+/g, '');
/**
 * Keeps what follows the last semicolon: '40.00;55.00' gives '55.00', '40.00' stays, and '40.00;'
 * or a missing cost gives an empty text.
 */
export const packageCost = ({ cost }: SummaryPackage) =>
  String(cost ?? '')
    .split(';')
    .at(-1);
/**
 * A 0 is kept and reads '0'; only missing or blank input becomes 'No credits'.
 */
export const packageCredits = (credits?: Count) => String(credits ?? '').trim() || NO_CREDITS;
/**
 * Unlike the package wording, the number 0 counts as no credits here.
 */
export const membershipCredits = (credits?: Count) => String(credits || NO_CREDITS);

/**
 * Text passes through as it came, so 'Soon' stays 'Soon', while a record's date is formatted, as
 * in '05, Mar 2024'.
 */
const dayOf = (value?: Dated) => (typeof value === 'string' ? value : formatDay(value?.date, 'dd, MMM yyyy')) || NONE;
/** The first number of a text. */
const numberOf = (count?: Count) => parseInt(withoutTags(count), 10) || 0;
/**
 * The tags are removed only to test for content; the value returned still carries its markup.
 */
const countOf = (count?: Count) => (withoutTags(count) ? serverHtml(count) : NONE);

export function paymentFacts(report: SummaryReport, price: (amount: Amount) => string): readonly Figure[] {
  const { total_paid, owing_reconciled, amountdue, amountcredit } = report;
  // A balanced account still shows its price when the amount is the text '0.00'. An empty text or
  // the number 0 makes the value below false instead.
  const isBalanced = toAmount(amountdue) === 0;
  return [
    { label: 'Total paid', value: total_paid ? price(total_paid) : NONE },
    { label: 'Total charged', value: owing_reconciled ? price(owing_reconciled) : NONE },
    {
      label: isBalanced ? 'Balanced' : 'Amount due',
      value: !!amountdue && price(amountdue),
      tone: isBalanced ? undefined : 'danger',
    },
    { label: 'In credit', value: !!amountcredit && price(amountcredit), tone: 'success' },
    { label: 'Last payment', value: report.last_payment_date },
    { label: 'Next payment', value: report.next_payment_date },
    { label: 'Transactions', value: report.total_transactions || 0 },
  ];
}

export function bookingFacts(report: SummaryReport): readonly Figure[] {
  const { total_booking_sessions: sessions, total_booking_clases: classes, last_booking, next_booking } = report;
  // The line under a date is given only when there is a booking for it to describe.
  const noteOf = (booking?: Dated, text?: string) => (booking ? withoutTags(text) : '');
  return [
    { label: 'Sessions', value: countOf(sessions) },
    { label: 'Classes', value: countOf(classes) },
    { label: 'Total bookings', value: numberOf(sessions) + numberOf(classes) },
    { label: 'Last booking', value: dayOf(last_booking), note: noteOf(last_booking, report.last_booking_under_text) },
    { label: 'Next booking', value: dayOf(next_booking), note: noteOf(next_booking, report.next_booking_under_text) },
    { label: 'Upcoming', value: countOf(report.upcoming_events_count) },
  ];
}

export const trainingFacts = (report: SummaryReport): readonly Figure[] => [
  { label: 'Assigned workouts', value: countOf(report.workout_assigns) },
  { label: 'Assigned nutrition plans', value: countOf(report.nutrition_assigns) },
  { label: 'Assessments completed', value: countOf(report.assessments_count) },
  { label: 'Last assessment', value: dayOf(report.last_assessment) },
];
