import { Amount, toCents } from '#core/format/money';
import type { ClientSettings } from '#core/models/settings/client-settings';
import type { Figure } from '#core/ui/display/tiles';

const EMPTY_DATA = '-';

type Count = string | number | null;

/** What the home screen reads of a client's summary. */
export interface HomeReport {
  readonly upcoming_sessions?: Count;
  readonly upcoming_clases?: Count;
  readonly assessments_count?: Count;
  readonly upcoming_workout?: Count;
  readonly upcoming_nutrition?: Count;
  readonly last_payment_amount?: Amount;
  readonly last_payment_date?: string | null;
  readonly next_payment_amount?: Amount;
  readonly next_payment_date?: string | null;
  readonly amountdue?: Amount;
  readonly amountcredit?: Amount;
}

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

/** The tiles that the business lets its clients see. */
export function homeTiles(report: HomeReport, view: HomeView): HomeTile[] {
  const { hide_sessions, hide_classes, hide_assessments, hide_workout, hide_nutrition, hide_payments } = view.settings;
  const upcoming = (count?: Count) => ({ value: count || 0, note: 'Upcoming' });
  const bookings = '/tabs/bookings/my-booking';
  const tiles: (HomeTile | false)[] = [
    !hide_sessions && {
      label: 'Sessions',
      icon: 'person-outline',
      path: bookings,
      ...upcoming(report.upcoming_sessions),
    },
    !hide_classes && { label: 'Classes', icon: 'people-outline', path: bookings, ...upcoming(report.upcoming_clases) },
    !hide_assessments && {
      label: 'Assessments',
      image: 'assets/img/Client-assessments.png',
      path: '/my-assessments',
      value: report.assessments_count || 0,
    },
    !hide_workout && {
      label: 'Workout Plans',
      image: 'assets/img/Workout-planner.png',
      path: '/client-workout-planner',
      ...upcoming(report.upcoming_workout),
    },
    !hide_nutrition && {
      label: 'Nutrition Plans',
      image: 'assets/img/Nutrition-planner.png',
      path: '/client-nutrition-planner',
      ...upcoming(report.upcoming_nutrition),
    },
    ...(hide_payments || view.isSubAccount ? [] : paymentTiles(report, view)),
  ];
  return tiles.filter((tile) => !!tile);
}

function paymentTiles(report: HomeReport, { price }: HomeView): HomeTile[] {
  const { last_payment_amount: last, next_payment_amount: next } = report;
  // A settled account may come as "0.00".
  const [amountdue, amountcredit] = [report.amountdue, report.amountcredit].map((amount) => toCents(amount) && amount);
  const [lastDate, nextDate] = [report.last_payment_date, report.next_payment_date].map((date) =>
    date && date !== EMPTY_DATA ? date : undefined,
  );
  return [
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
    {
      label: amountcredit ? 'In credit' : amountdue ? 'Amount due' : 'Balanced',
      icon: 'wallet-outline',
      path: '/tabs/payments',
      value: price(amountdue || amountcredit || 0),
    },
  ];
}
