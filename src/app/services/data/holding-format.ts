/*
 * Turns raw records of held memberships and packages into models with the texts that the lists
 * show: price, duration, expiry and pause warning. Each formatter builds the models, fills in
 * their display fields one by one, and then sorts them, by creation for active ones and with a
 * second sort for the history. Rows of the package holder list have another shape and first pass
 * through `getPackageClientFormat`, whose result `formatPackages` accepts. Unreadable dates become
 * empty text instead of throwing.
 */
import { format, isValid, parseISO } from 'date-fns';
import { businessNow } from '#core/format/business-time';
import { DAY_PATTERN, parseDate } from '#core/format/dates';
import { html } from '#core/format/markup';
import { modelsOf } from '#core/format/lists';
import { getIntDecimalPrice, toAmount } from '#core/format/money';
import { serverHtml } from '#core/format/server-html';
import { counted } from '#core/format/words';
import { Event } from '#core/models/calendar/event';
import { Flag } from '#core/models/record';
import { ClientMembershipDetail } from '#core/models/services/client-membership';
import { ClientPackage } from '#core/models/services/client-package';
import { Package } from '#core/models/services/package';
import { toDecimal, toPeriodName } from '#core/models/value-parsers';

type Price = (amount: number) => string;

/** A row of the list of clients who hold a package. */
export interface PackageHolderRow {
  readonly id: string;
  readonly client_id: string;
  readonly client_name: string;
  /** With the currency sign. */
  readonly cost?: string;
  readonly date_added?: string;
  readonly description?: string;
  /** "dd/MM/yyyy". */
  readonly expiry_date?: string;
  readonly is_renew?: Flag;
  readonly renew_make_payment?: string;
  /** "3 left from 10", or "unlimited". */
  readonly sessions?: string;
  readonly classes?: string;
}

interface MembershipView {
  readonly price: Price;
  readonly hasDebitSuccess: boolean;
  readonly isActive?: boolean;
  readonly isHolders?: boolean;
}

export function formatMemberships(records: unknown, view: MembershipView): ClientMembershipDetail[] {
  const held = modelsOf(ClientMembershipDetail, records);
  // Worked out once for the whole list: a single membership with a schedule marks all of them as
  // linked, provided that `hasDebitSuccess` is set.
  const isLinked = view.hasDebitSuccess && held.some((one) => one.clientpay_debitsuccess_schedule_id);
  for (const one of held) {
    const { integer, decimal } = getIntDecimalPrice(view.price(one.owing));
    one.costInteger = integer;
    one.costDecimal = decimal;
    one.isLinkedPaymentGateway = isLinked;
    // The end date stands for midnight at its start, so a membership counts as expired on its last
    // date already. This has to be set before `endLine` reads it below.
    one.isExpired = !one.unlimited_membership && !!one.end_date && parseISO(one.end_date) <= businessNow();
    // Lines without content are dropped before joining, so a membership without an end leaves no
    // trailing break.
    one.durationStr = [durationLine(one, view), `Start: ${day(one.start_date, 'dd MMM yyyy')}`, endLine(one)]
      .filter(Boolean)
      .join('<br/>');
    one.warning = pauseWarning(one);
    // What follows applies only to rows of the holder list.
    if (!view.isHolders) continue;
    one.isSetupLinked = !!one.recurring_connected && one.recurring_connected.includes('Setup');
    // Takes off one outer pair of brackets: "(a (b))" becomes "a (b)". The `s` flag lets the text
    // between them span several lines, and `&&=` leaves a missing value alone.
    one.recurring_paused &&= one.recurring_paused.replace(/^\((.*)\)$/s, '$1');
  }
  held.sort(ascending((one) => one.created_date));
  // Sorting is stable, so records with the same change date keep the order of creation from the
  // sort before.
  return view.isActive ? held : held.sort(ascending((one) => one.updated_date));
}

function durationLine(one: ClientMembershipDetail, { isHolders }: MembershipView): string {
  const count = one.term_count ?? 0;
  const term = counted(count, toPeriodName(one.term_period).toLowerCase());
  // The first that applies wins: unlimited, the period's title, the duration, and last the term,
  // where a count of 6 with period 30 reads "6 months".
  const own = one.unlimited_membership ? Event.UNLIMITED_TITLE : one.period_title || one.duration || term;
  // `html` escapes what is put in, so a title with markup shows as text. The duration of a holder
  // row is HTML from the server and goes through `serverHtml` instead.
  return html`Duration: ${isHolders ? serverHtml(one.duration?.replace('</br>', '')) : own}`.toString();
}

function endLine({ unlimited_membership, end_date, isExpired }: ClientMembershipDetail): string {
  if (unlimited_membership || !end_date) return '';
  const end = day(end_date, 'dd MMM yyyy');
  return isExpired ? `<span class="danger mg-t3">Expired: ${end}</span>` : `Expires: ${end}`;
}

/**
 * Nothing is said without an end of the pause, even if it has begun. With one, a running pause
 * names only the day of resuming, and a coming pause needs its start as well.
 */
function pauseWarning({ is_paused, pause_date_from, pause_date_to }: ClientMembershipDetail): string {
  if (!pause_date_to) return '';
  const to = day(pause_date_to, 'dd MMMM yyyy');
  if (is_paused) return `Services will resume on ${to}`;
  return pause_date_from ? `will be paused from ${day(pause_date_from, 'dd MMMM yyyy')} - ${to}` : '';
}

export function formatPackages(records: unknown, price: Price, isActive = false): ClientPackage[] {
  const held = modelsOf(ClientPackage, records);
  for (const one of held) {
    one.costStr = price(one.owing);
    // Only an active package that has an end and doesn't renew gets this line; for others the
    // field isn't touched.
    if (one.type === Package.ACTIVE_TYPE && one.expiry_date && !one.renew)
      one.durationStr = `Exp. on ${day(one.expiry_date, 'dd MMMM, yyyy')}`;
  }
  held.sort(ascending((one) => one.created));
  // As a number the flag sorts 0 before 1, which moves deleted packages to the end while each
  // group keeps its order of creation.
  return isActive ? held : held.sort(ascending((one) => Number(one.deleted)));
}

/** A holder row in the form of a client's package. */
export function getPackageClientFormat(row: PackageHolderRow) {
  // Read day first and written again in the day pattern, because `formatPackages` later parses the
  // date as ISO. "31/12/2025" ends up as "31 December, 2025"; an unreadable date is left
  // undefined.
  const expiry = parseDate(row.expiry_date, 'dd/MM/yyyy');
  const sessions = creditsOf(row.sessions);
  const classes = creditsOf(row.classes);
  return {
    id: row.id,
    client_id: row.client_id,
    client_name: row.client_name,
    date_added: row.date_added,
    type: Package.ACTIVE_TYPE,
    owing: toAmount(row.cost),
    package_description: row.description,
    expiry_date: isValid(expiry) ? format(expiry, DAY_PATTERN) : undefined,
    renew: row.is_renew,
    renew_make_payment: row.renew_make_payment,
    sessions: row.sessions,
    classes: row.classes,
    count_sessions_leave: sessions.left,
    package_count_sessions: sessions.total,
    count_classes_leave: classes.left,
    package_count_classes: classes.total,
  };
}

/**
 * Splits a text on spaces: "3 left from 10" gives "3" left of a total of 10. Without a text the
 * total is 0, and the unlimited text gives the special total with nothing left stated. `left`
 * stays text, for the model to parse.
 */
function creditsOf(text: string | undefined): { left?: string; total: number } {
  if (!text) return { total: 0 };
  if (text === Event.UNLIMITED_TITLE) return { total: Event.UNLIMITED_VALUE };
  const words = text.trim().split(' ');
  return { left: words[0], total: toDecimal(words.at(-1)) };
}

/** A date that can't be read shows as nothing: one odd record must not take the whole list down. */
function day(text: string | undefined, pattern: string): string {
  const date = parseISO(text ?? '');
  return isValid(date) ? format(date, pattern) : '';
}

/** Records without the value come last. */
function ascending<T>(valueOf: (record: T) => string | number | null | undefined) {
  return (one: T, other: T): number => {
    // The defaults turn undefined into null, so both kinds of missing value are treated alike.
    const [a = null, b = null] = [valueOf(one), valueOf(other)];
    // Equal values, two missing ones included, give 0, which is what keeps the order of an earlier
    // sort.
    if (a === b) return 0;
    if (a === null || b === null) return a === null ? 1 : -1;
    return a < b ? -1 : 1;
  };
}
