/*
 * Turns the records of a DebitSuccess client and its sub-accounts into rows and facts that are
 * ready to show. Nothing is loaded or kept here: a record comes in, with a price function where
 * amounts are shown, and plain objects go out. Lists pass through one helper and flags through
 * `toBoolean`, because the records carry both in more than one shape. A sub-account includes the
 * customer facts and adds its status, totals and recurring schedules.
 */
import { format, isValid } from 'date-fns';
import { html } from '#core/format/markup';
import { formatDay } from '#core/format/day';
import { Amount } from '#core/format/money';
import { withoutTags } from '#core/format/plain-text';
import { serverHtml } from '#core/format/server-html';
import {
  DebitsuccessCustomer,
  DebitsuccessClientSettings,
  DebitsuccessSubAccount,
  Keyed,
} from '#core/models/payments/debitsuccess-record';
import { toBoolean } from '#core/models/value-parsers';
import { Fact } from '#core/ui/display/facts';

type Price = (value: Amount) => string;

const DATE = 'dd MMMM, yyyy';

/**
 * `Object.values` reads a list and an object keyed by position alike, with whole-number keys in
 * ascending order. A missing value gives an empty list, so callers can map without a check.
 */
const entriesOf = <T>(keyed: Keyed<T> | undefined): T[] => Object.values<T>(keyed ?? {});
/**
 * The defaults cover only undefined; `||` turns an empty text into the dash as well. With '01
 * March, 2030' and '' the lines are 'Start date: 01 March, 2030' and 'End date: -'.
 */
const datesOf = (start = '', end = '') => [`Start date: ${start || '-'}`, `End date: ${end || '-'}`];

/** The provider's dates come in any form that the platform reads. Empty when it can't. */
function dateText(value: string | undefined): string {
  // NaN gives an invalid date for a missing value.
  const date = new Date(value ?? NaN);
  // `formatDay` goes first because a Date is formatted in the device's zone:
  // 2030-03-01T00:00:00+13:00 would become 28 February under UTC. The fallback takes texts such as
  // 'March 1, 2030'. `isValid` has to come before `format`, which throws on an invalid date.
  return formatDay(value, DATE) || (value && isValid(date) ? format(date, DATE) : '');
}

export const customerFacts = ({
  Term,
  TermType,
  AccountReferenceNo,
  DateAccountStarted,
}: DebitsuccessCustomer = {}): Fact[] => [
  { label: 'Minimum term:', value: Term ? `${Term} ${TermType ?? ''}` : '' },
  { label: 'Account reference:', value: AccountReferenceNo },
  { label: 'Establishment fee date:', value: dateText(DateAccountStarted) },
];

/**
 * The flags go through `toBoolean` since a text '0' is truthy in JavaScript, and would otherwise
 * mark the schedule as active. The membership line comes before the dates, and only for a
 * connected schedule.
 */
export const scheduleRows = ({ ds_schedules }: DebitsuccessClientSettings, price: Price) =>
  entriesOf(ds_schedules).map((schedule) => {
    const term = schedule.membership_minimal_term;
    const membership = term ? `(connected membership with minimal term ${term})` : '(connected membership)';
    return {
      id: schedule.ds_id,
      title: `Frequency: ${schedule.payment_frequency ?? ''}${toBoolean(schedule.is_active_today) ? ' (Active)' : ''}`,
      lines: [
        ...(toBoolean(schedule.has_connected_membership) ? [membership] : []),
        ...datesOf(schedule.start_date, schedule.end_date),
      ],
      amount: price(schedule.installment),
    };
  });

export const suspensionRows = ({ ds_suspensions, ds_susp_notes }: DebitsuccessClientSettings, price: Price) =>
  entriesOf(ds_suspensions).map(({ ds_id, start_date, end_date, installment }) => {
    // The first date line becomes the title and the second the end. The default only satisfies the
    // type, as `datesOf` returns both lines every time.
    const [title = '', end] = datesOf(start_date, end_date);
    // Notes are kept apart from the suspensions, in an object keyed by the suspension's `ds_id`. A
    // suspension without one gets an empty note.
    return { id: ds_id, title, end, amount: price(installment), note: ds_susp_notes?.[ds_id] ?? '' };
  });

export function subAccountRow(
  { id, status = '', clientpay_debitsuccess_data: data }: DebitsuccessSubAccount,
  price: Price,
) {
  const customer = data?.customer_data ?? {};
  // The one sign of a cancelled account. When it is set, it replaces the status in both the status
  // fact and `subNote`, and makes `isCancalled` true; when it is empty or missing, all three fall
  // back to the status.
  const reason = customer.CancelReason;
  const isFixedTerm = toBoolean(customer.FixedTerm);
  const statusText = reason ? html`<b>Cancelled</b> (${reason})` : html`<b>${serverHtml(status)}</b>`;
  const facts: Fact[] = [
    {
      label: 'Debitsuccess Account Status:',
      value: isFixedTerm ? html`${statusText} (Fixed Term Account)` : statusText,
      hint: isFixedTerm ? 'Account will be closed automatically when account total value will be collected' : undefined,
    },
    ...customerFacts(customer),
    {
      label: 'Minimal term total value',
      value: price(customer.MinTermTotalValue),
      hint: 'Amount to be collected for the account (in terms of recurring payments) before the account is past its minimum term',
    },
    {
      label: 'Outstanding balance',
      value: price(customer.OutstandingBalance),
      hint: 'Amount remaining for the account to pay (without Debitsuccess establishment or penalty fee)',
    },
  ];
  return {
    id,
    isCancalled: !!reason,
    note: withoutTags(customer.AccountNotes),
    subNote: reason ? `(Cancelled, ${reason})` : `(${status})`,
    facts,
    recurringSchedules: entriesOf(customer.RecurringSchedules).map((schedule) => ({
      title: `Frequency: ${schedule.PaymentFrequency ?? ''} (${toBoolean(schedule.Active) ? 'Active' : 'Not Active'})`,
      lines: datesOf(dateText(schedule.StartDate), dateText(schedule.EndDate)),
      amount: price(schedule.Installment),
    })),
  };
}
