/*
 * Derives what the package and membership screens need from a list of periods: a preview at a new
 * price, the choices for a pause, the credit schedule with its warning, and the first payment day
 * of a new account. The functions do not call one another and leave the lists they are given
 * unchanged. Where the present moment matters, it defaults to the business's clock and can be
 * passed in to fix the result.
 */
import { isSameDay, subDays } from 'date-fns';
import { businessNow, businessTime } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { formatDate, parseDate } from '#core/format/dates';
import { formatDay, toDay } from '#core/format/day';
import { serverHtml } from '#core/format/server-html';
import { Event } from '#core/models/calendar/event';
import { ClientMembership } from '#core/models/services/client-membership';
import { MembershipRenewPeriod } from '#core/models/services/membership-renew-period';
import { DEFAULT_TODAY_VALUE, PauseChoice, Period, periodDay } from '#payment-methods/data/period-rules';
import type { PauseOptions } from '#payment-methods/widgets/pause-range.widget';
import { PeriodSpan } from '#services/data/membership-requests';

/** The periods as they would be with a new price. */
export const withPrice = (periods: readonly Period[], price: number | undefined): readonly Period[] =>
  periods.map((period) =>
    !price || isSet(period.recurring_item_paid) || period.completed
      ? period
      : { ...period, amount: price, previewAmount: price },
  );

/** A pause starts with an unpaid period, or today inside one, and ends on the last day of one. */
export function pauseOptions(
  periods: readonly Period[],
  { pause_date_from, pause_date_to }: Pick<ClientMembership, 'pause_date_from' | 'pause_date_to'>,
  now = businessNow(),
): PauseOptions {
  const starts: PauseChoice[] = [{ id: DEFAULT_TODAY_VALUE, title: 'Today' }];
  const ends: PauseChoice[] = [];
  // This list is wider than the one in the loop: it keeps periods marked as paid, so an existing
  // pause can still be matched to one of them below.
  const open = periods.filter((period) => !isSet(period.recurring_item_paid));
  const idOf = (period: Period | undefined) => period && String(period.membership_owing_id);
  for (const period of open.filter(({ paid }) => !isSet(paid))) {
    const id = idOf(period)!;
    const start = period.period_start;
    // period_end is the day after the period, so an end of 1 April is offered as 31 March.
    const lastDay = subDays(period.period_end, 1);
    // A period that starts later today takes over the 'Today' choice, so that the word is not
    // listed twice and the choice carries the period's id. shift() drops the first entry, which is
    // the general one provided the periods come in date order.
    if (start > now) {
      const isToday = isSameDay(start, now);
      starts.push({ id, title: isToday ? 'Today' : periodDay(start) });
      if (isToday) starts.shift();
    }
    if (lastDay > now) ends.push({ id, title: periodDay(lastDay) });
  }
  // An upcoming period adds a start and an end; one under way adds only an end. With one under way
  // and two upcoming there are three of each, and 'Today' stays. With just the two upcoming there
  // are three starts against two ends, so 'Today' goes, as it lies inside no period.
  if (starts.length > ends.length) starts.shift();

  const options = { pauseFromOptions: starts, pauseToOptions: ends };
  if (pause_date_from && pause_date_to) {
    // Finds the last open period whose given edge falls on that day, or undefined when none does.
    // The pause's end is compared with period_end itself, not with the earlier day shown in the
    // list.
    const on = (day: string, edge: 'period_start' | 'period_end') =>
      idOf(open.findLast((period) => isSameDay(period[edge], parseDate(toDay(day)))));
    return { ...options, pauseFrom: on(pause_date_from, 'period_start'), pauseTo: on(pause_date_to, 'period_end') };
  }
  // Without a stored pause the first choice of each list is preselected, but only if both lists
  // have one.
  return starts.length && ends.length ? { ...options, pauseFrom: starts[0]?.id, pauseTo: ends[0]?.id } : options;
}

/** The credits of each renew period, and the warning about payment periods whose credits are skipped. */
export function creditSchedule(periods: readonly Period[], renewals: readonly MembershipRenewPeriod[]) {
  // Either mark makes a period skipped. The same list feeds the warning text and the flag on each
  // renewal.
  const skipped = periods.filter((period) => period.skip_credits || isSet(period.is_skipped_period));
  const ranges = skipped.map((period) =>
    [period.period_start, period.period_end].map((date) => formatDate(date, 'dd MMM, yyyy')).join(' - '),
  );
  return {
    warningCredits: ranges.length
      ? `Membership credits are unavailable for further skipped payment periods: ${ranges.join(', ')}`
      : '',
    reNewPeriods: renewals.map((renewal) => {
      const days = [renewal.renew_period_from, renewal.renew_period_to];
      // The parsed days serve the skipped check: a renewal is flagged when one skipped period
      // contains both of them, bounds included. Two skipped periods covering one day each do not
      // flag it.
      const dates = days.map((day) => parseDate(day));
      return {
        durationStr: days.map((day) => formatDay(day, 'dd MMM')).join(' - '),
        used: serverHtml(renewal.used_events_f),
        credits: isSet(renewal.is_unlimited)
          ? Event.UNLIMITED_TITLE
          : `${renewal.left_credits ?? 0} left from ${renewal.available_credits ?? 0}`,
        isSkippedPaymentPeriod: skipped.some((period) =>
          dates.every((date) => period.period_start <= date && date <= period.period_end),
        ),
      };
    }),
  };
}

/** A new DebitSuccess account starts paying with the next period, or on the end day of the last one. */
export function firstPaymentDay(periods: readonly PeriodSpan[], now = businessNow()): string {
  // With no period under way the index is -1, so the next line reads period 0 and uses its start.
  // If the second of three is current, the third's start is used; if the last is current, there is
  // no next one and its own end day is taken.
  const current = periods.findIndex(({ from, to }) => businessTime(from) < now && now < businessTime(to));
  return formatDate(businessTime(periods[current + 1]?.from ?? periods[current]?.to));
}
