import { format, isValid, subDays } from 'date-fns';
import { businessNow } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { parseDate } from '#core/format/dates';
import { MembershipPaymentPeriod } from '#core/models/services/membership-payment-period';

export const PAUSE_DATE_FORMAT = 'dd MMMM, yyyy';
export const DEFAULT_TODAY_VALUE = 'today';

/** A period of a membership or a recurring payment. Its `payment_amount` stays as it was loaded. */
export interface Period extends MembershipPaymentPeriod {
  /** What the row's own field has saved since. */
  readonly savedAmount?: number;
  /** The price typed for the whole schedule, which is shown in its place. */
  readonly previewAmount?: number;
}

export type PeriodButton = 'edit' | 'skip' | 'restore' | 'retry' | 'stop' | 'skipFailed';

export interface PauseChoice {
  readonly id: string;
  /** "Today", or a date in `PAUSE_DATE_FORMAT`. */
  readonly title: string;
}

const LABELS = [
  ['failed', MembershipPaymentPeriod.FAILED_LABEL],
  ['paid', MembershipPaymentPeriod.PAID_LABEL],
  ['pending', MembershipPaymentPeriod.PENDING_LABEL],
  ['completed', MembershipPaymentPeriod.COMPLETED_LABEL],
  ['submited', MembershipPaymentPeriod.SUBMITED_LABEL],
] as const;

/** The periods of an answer, which keys them or lists them. */
export const periodsFrom = (items: unknown): readonly Period[] =>
  items && typeof items === 'object'
    ? Object.values(items).map((item: object) => new MembershipPaymentPeriod(item))
    : [];

export const savedAmountOf = (period: Period) => period.savedAmount ?? period.payment_amount;

export function getSubAmountPeriod(period: Period): string {
  const label = LABELS.find(([flag]) => isSet(period[flag]))?.[1];
  return label ? ` (${label})` : '';
}

export const periodDay = (date: Date) => (isValid(date) ? format(date, PAUSE_DATE_FORMAT) : '');

/** A period ends where the next begins, so its last day is the one before. */
export const periodDuration = ({ period_start, period_end }: Pick<Period, 'period_start' | 'period_end'>) =>
  `${periodDay(period_start)} - ${periodDay(subDays(period_end, 1))}`;

export function periodButtons(period: Period, mayChangeAmount: boolean, now = businessNow()): PeriodButton[] {
  if (isSet(period.pending) || isSet(period.submited) || period.is_paused_period) return [];
  if (isSet(period.failed)) {
    if (period.deleted) return [];
    return [
      ...(isSet(period.disable_retry) ? [] : (['retry'] as const)),
      ...(isSet(period.stop_failed_charges) ? [] : (['stop'] as const)),
      'skipFailed',
    ];
  }
  if (period.completed || isSet(period.paid)) return [];
  if (period.deleted) return period.period_start > now ? ['restore'] : [];
  return mayChangeAmount ? ['edit', 'skip'] : ['skip'];
}

/** "Today" is no date, so a pause from today passes with any end. */
export function isPauseReversed(from: PauseChoice | undefined, to: PauseChoice | undefined): boolean {
  return parseDate(to?.title, PAUSE_DATE_FORMAT) < parseDate(from?.title, PAUSE_DATE_FORMAT);
}
