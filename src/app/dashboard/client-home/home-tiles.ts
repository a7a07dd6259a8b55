/*
 * Turns a client's summary report into the tiles and payment rows of the home page, as plain data
 * without injection or state. The settings in the view remove entries, and missing figures fall
 * back to 0 or a dash. The caller supplies the price format and does the navigation, for which
 * each entry carries its path.
 */
import type { Amount } from '#core/format/money';
import type { Count, SummaryReport } from '#core/models/clients/summary-report';
import type { ClientSettings } from '#core/models/settings/client-settings';
import type { Figure } from '#core/ui/display/tiles';
import { totalOf } from '#finances/data/balance-rules';

/**
 * Stands for a missing value in both directions: the report may send it as a date, and the payment
 * rows show it.
 */
const EMPTY_DATA = '-';

export interface HomeView {
  readonly settings: Partial<ClientSettings>;
  /** The main account of a family pays for its members. */
  readonly isSubAccount: boolean;
  readonly price: (amount: Amount) => string;
}

export interface HomeTile extends Figure {
  readonly path:
    | '/tabs/bookings/my-booking'
    | '/my-assessments'
    | '/client-workout-planner'
    | '/client-nutrition-planner'
    | '/tabs/payments'
    | '/client-finances-recurring-payments';
}

/** The tiles that the business lets its clients see: their bookings, then their training. */
export function homeTiles(report: SummaryReport, { settings }: HomeView): HomeTile[] {
  // A missing count shows as 0, and a count that came as text stays text: "3" gives the value "3".
  // Assessments do without this helper, as their count has no "Upcoming" note.
  const upcoming = (count?: Count) => ({ value: count || 0, note: 'Upcoming' });
  const bookings = '/tabs/bookings/my-booking';
  // A hidden tile leaves `false` in its place, so the order below is the order on screen whatever
  // is hidden. A setting that is absent hides nothing.
  const tiles: readonly (HomeTile | false)[] = [
    !settings.hide_sessions && {
      label: 'Sessions',
      picture: 'session',
      path: bookings,
      ...upcoming(report.upcoming_sessions),
    },
    !settings.hide_classes && {
      label: 'Classes',
      picture: 'class',
      path: bookings,
      ...upcoming(report.upcoming_clases),
    },
    !settings.hide_assessments && {
      label: 'Assessments',
      picture: 'assessment',
      path: '/my-assessments',
      value: report.assessments_count || 0,
    },
    !settings.hide_workout && {
      label: 'Workout Plans',
      picture: 'workout',
      path: '/client-workout-planner',
      ...upcoming(report.upcoming_workout),
    },
    !settings.hide_nutrition && {
      label: 'Nutrition Plans',
      picture: 'nutrition',
      path: '/client-nutrition-planner',
      ...upcoming(report.upcoming_nutrition),
    },
  ];
  // Drops the places that hidden tiles left behind.
  return tiles.filter((tile) => !!tile);
}

/** What the client owes first, then the last and the next payment. */
export function homePayments(report: SummaryReport, { settings, isSubAccount, price }: HomeView): HomeTile[] {
  if (settings.hide_payments || isSubAccount) return [];
  const { last_payment_amount: last, next_payment_amount: next } = report;
  // Weighs what is due against the credit and gives one amount with its wording and tone: 12 due
  // and 7 in credit show as "Amount due" with 5.
  const total = totalOf(report);
  // A dash from the report is treated like a missing date. Otherwise a last payment without an
  // amount would show a dash as its value and another as its note.
  const [lastDate, nextDate] = [report.last_payment_date, report.next_payment_date].map((date) =>
    date && date !== EMPTY_DATA ? date : undefined,
  );
  // The last two rows treat a date without an amount differently. The last payment shows a dash
  // with the date as its note, while the next payment moves the date into the value: an amount of
  // 40 gives the price with the date below, and no amount gives just "09 Mar, 2026".
  return [
    {
      label: total.text,
      icon: 'wallet-outline',
      path: '/tabs/payments',
      tone: total.tone,
      value: price(total.value),
    },
    {
      label: 'Last payment',
      icon: 'card-outline',
      path: '/tabs/payments',
      value: last ? price(last) : EMPTY_DATA,
      note: lastDate,
    },
    {
      label: 'Next payment',
      icon: 'calendar-outline',
      path: '/client-finances-recurring-payments',
      ...(next ? { value: price(next), note: nextDate } : { value: nextDate ?? EMPTY_DATA }),
    },
  ];
}
