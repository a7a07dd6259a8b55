/*
 * Pins down the texts, amounts and order that the two formatters give to memberships and packages.
 * The records are written as the server sends them, with numbers and flags as text, so the parsing
 * done by the models is tested along with the formatting.
 */
import { addDays } from 'date-fns';
import { describe, expect, test } from 'vitest';
import { businessNow } from '#core/format/business-time';
import { formatDate } from '#core/format/dates';
import { formatPrice } from '#core/format/money';
import { formatMemberships, formatPackages, getPackageClientFormat } from './holding-format';

const price = (amount: number) => formatPrice(amount, 'kr.');

describe('memberships', () => {
  // The defaults describe a plain client view; a test passes only what differs.
  const format = (records: unknown, view = {}) => formatMemberships(records, { price, hasDebitSuccess: true, ...view });
  // The default start date comes first, so a record can replace it, even with null.
  const one = (record: object, view = {}) => format([{ start_date: '2024-03-05', ...record }], view)[0]!;

  test.each([
    [{ unlimited_membership: '1', end_date: '2024-04-01' }, 'Duration: unlimited<br/>Start: 05 Mar 2024'],
    [{ term_count: '1', term_period: '7' }, 'Duration: 1 week<br/>Start: 05 Mar 2024'],
    [{ term_count: '6', term_period: '30', start_date: null }, 'Duration: 6 months<br/>Start: '],
    [{ period_title: '<img src=x>' }, 'Duration: &lt;img src=x&gt;<br/>Start: 05 Mar 2024'],
  ])('%o reads %s', (record, text) => expect(one(record).durationStr).toBe(text));

  test('one that ends today has expired', () => {
    // Counted from the business's own clock, so that the test holds on whatever day it runs.
    const ending = (days: number) => one({ end_date: formatDate(addDays(businessNow(), days)) }).durationStr;
    // An end date is read as midnight at the start of that day. Today's has therefore passed
    // already, and tomorrow's hasn't.
    expect(ending(0)).toContain('<span class="danger mg-t3">Expired: ');
    expect(ending(1)).toContain('<br/>Expires: ');
  });

  test.each([
    [{ is_paused: 1, pause_date_to: '2025-02-01' }, 'Services will resume on 01 February 2025'],
    [
      { pause_date_from: '2025-01-01', pause_date_to: '2025-02-01' },
      'will be paused from 01 January 2025 - 01 February 2025',
    ],
    [{ is_paused: 1 }, ''],
  ])('%o warns "%s"', (record, text) => expect(one(record).warning).toBe(text));

  test('a holder row', () => {
    // The nested brackets show that only the outer pair is removed, and the amount that thousands
    // are grouped and decimals split off.
    const row = { owing: '1250.5', recurring_connected: 'Setup now', recurring_paused: '(a (b))' };
    expect(one(row, { isHolders: true })).toMatchObject({
      costInteger: 'kr.1,250',
      costDecimal: '50',
      isSetupLinked: true,
      recurring_paused: 'a (b)',
    });
  });

  test('history goes by the last change, then by creation; records without a date come last', () => {
    const records = [
      { id: 'a' },
      { id: 'b', created_date: '2', updated_date: '5' },
      { id: 'c', created_date: '1', updated_date: '5' },
      { id: 'd', created_date: '3', updated_date: '4' },
    ];
    // Sorting by creation gives c, b, d, a. Sorting that by change puts d (4) first, and c and b,
    // both 5, keep their order.
    expect(format(records).map(({ id }) => id)).toEqual(['d', 'c', 'b', 'a']);
    // Active memberships stop after the first sort, so the change dates have no effect.
    expect(format(records, { isActive: true }).map(({ id }) => id)).toEqual(['c', 'b', 'd', 'a']);
    // An answer that isn't a list gives no rows instead of an error.
    expect(format({})).toEqual([]);
  });
});

describe('packages', () => {
  test('a holder row becomes a package', () => {
    const row = { id: '1', client_id: '2', client_name: 'Dana', cost: '&#163;1,250.50', expiry_date: '31/12/2025' };
    // The first word of "2 left from 5" is what is left and the last one the total; "unlimited"
    // has its own path. The cost loses its encoded currency sign and the comma.
    const record = getPackageClientFormat({ ...row, sessions: 'unlimited', classes: '2 left from 5' });
    expect(formatPackages([record], price, true)[0]).toMatchObject({
      owing: 1250.5,
      durationStr: 'Exp. on 31 December, 2025',
      packageSessionUnlimited: true,
      count_classes_leave: 2,
      package_count_classes: 5,
    });
    // The same package with renewal on gets no expiry line, since it doesn't simply run out.
    expect(formatPackages([{ ...record, renew: '1' }], price)[0]!.durationStr).toBeUndefined();
  });

  test('deleted ones come last in the history', () => {
    const records = [
      { id: 'a', created: '1', deleted: '1' },
      { id: 'b', created: '3', deleted: '0' },
      { id: 'c', created: '2' },
    ];
    // Here a was created first and would lead, but being deleted moves it behind c and b, which
    // stay in order of creation.
    expect(formatPackages(records, price).map(({ id }) => id)).toEqual(['c', 'b', 'a']);
  });
});
