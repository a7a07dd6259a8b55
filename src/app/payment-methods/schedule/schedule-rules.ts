import { addDays, addMonths, addYears } from 'date-fns';
import { businessMidnight } from '#core/format/business-time';
import { isSet, isTrue } from '#core/format/checks';
import { formatDate, parseDate } from '#core/format/dates';
import { Client } from '#core/models/clients/client';
import { StripeCard, StripeRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { MenuEntry } from '#core/ui/layout/menu';
import { Period, periodsFrom } from '../data/period-rules';
import { FirstPayment, pastStart } from '../fields/first-payment';

const ROLLOVER_PREVIEW = 12;
/** A mistyped count must not freeze the screen. */
const LONGEST_PREVIEW = 1000;

export class ScheduleForm extends FirstPayment {
  name = '';
}

/** The period word of a term: "week" for "12 weeks" and for "Weekly". */
export function periodWordOf(term: string): string {
  const word = term
    .replace(/^[\d.\s]+/, '')
    .split(' ')[0]!
    .toLowerCase()
    .replace(/(s|ly)$/, '');
  return word === 'dai' ? 'day' : word;
}

/** A paused schedule's periods can be changed like any others; only a membership's can't. */
export const storedPeriods = (row: Pick<RecurringPaymentRow, 'recurring_payments_list'>): readonly Period[] =>
  periodsFrom(row.recurring_payments_list).map((period) => ({ ...period, is_paused_period: false }));

/**
 * The periods that a new schedule would have, or nothing without a valid start. Months and years are the calendar's,
 * counted from the start.
 */
export function previewPeriods(form: FirstPayment): readonly Period[] | undefined {
  if (pastStart(form).length) return undefined;
  const start = parseDate(form.startDate);
  const startOf = (index: number) => {
    if (form.termPeriod === RecurringPeriod.MONTHLY_NUM_TYPE) return addMonths(start, index);
    if (form.termPeriod === RecurringPeriod.YEARLY_NUM_TYPE) return addYears(start, index);
    return addDays(start, index * Number(form.termPeriod));
  };
  const length = form.unlimited ? ROLLOVER_PREVIEW : Math.min(form.termCount ?? 0, LONGEST_PREVIEW);
  const payment_amount = form.amount ?? 0;
  return periodsFrom(
    Array.from({ length }, (_, index) => ({
      from: businessMidnight(formatDate(startOf(index))),
      to: businessMidnight(formatDate(startOf(index + 1))),
      payment_amount,
    })),
  );
}

/** Changes the periods for which no charge was made or tried yet. */
export const changeOpen = (periods: readonly Period[], changes: Partial<Period>): readonly Period[] =>
  periods.map((period) => {
    const { completed, paid, pending, submited, failed } = period;
    return [completed, paid, pending, submited, failed].some((flag) => isSet(flag))
      ? period
      : { ...period, ...changes };
  });

export const excludedKeys = (periods: readonly Period[]) =>
  periods.filter(({ deleted }) => deleted).map(({ from, to }) => `${from}-${to}`);

/** Not on a bank account that awaits its deposits, nor on an expired card. */
export function mayStartSchedule(
  settings: StripeRecord | null,
  client: Pick<Client, 'force_clientpay_type'>,
  mayPay: boolean,
): boolean {
  if (!mayPay) return false;
  const cards: readonly StripeCard[] = Array.isArray(settings?.cards) ? settings.cards : [];
  const card = cards.find(({ is_default }) => isTrue(is_default));
  if (card?.stripe_source_type === PaymentGateway.ACH_BANK) return !isTrue(card.need_stripe_js_verification);
  if (card?.stripe_source_type === PaymentGateway.STRIPE) return !isTrue(card.expired_card);
  return !!client.force_clientpay_type;
}

export const scheduleMenu = (row: RecurringPaymentRow) =>
  [
    { key: 'cancel', label: 'Cancel', icon: 'ban-outline', shown: row.isAllowCancel, isDanger: true },
    { key: 'removePause', label: 'Remove pause', icon: 'close-circle-outline', shown: row.isAllowPauseOption },
    { key: 'changePause', label: 'Change pause', icon: 'pause-outline', shown: row.isAllowPauseOption },
    { key: 'pause', label: 'Pause', icon: 'pause-outline', shown: row.isAllowPause },
    { key: 'resume', label: 'Resume', icon: 'arrow-redo-outline', shown: row.isAllowResume },
    { key: 'delete', label: 'Delete', icon: 'trash-outline', shown: row.isAllowDelete, isDanger: true },
    { key: 'edit', label: 'Edit', icon: 'create-outline', shown: row.isAllowEdit },
    { key: 'view', label: 'View schedule', icon: 'calendar-outline', shown: row.isAllowEdit },
  ] as const satisfies readonly MenuEntry[];
