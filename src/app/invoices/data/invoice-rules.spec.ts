/*
 * Checks the invoice rules that need no server: splitting tax, converting and merging lines,
 * payment state, document numbers, the menu and the list query. Most cases are table rows with the
 * inputs first and the expected results after them. `lines` builds custom lines from costs alone,
 * so the tax cases are about amounts only.
 */
import { describe, expect, it, vi } from 'vitest';
import { Invoice } from '#core/models/payments/invoice';
import { appendLines, customLine, fromSavedLine, toSavedLine } from './invoice-lines';
import { documentId, invoiceMenu, invoiceQuery, newInvoice } from './invoice-rules';
import { caculateTax, costAfterChange } from './invoice-tax';

const lines = (...costs: (number | string)[]) => costs.map((cost) => customLine('Item', cost));

describe('tax', () => {
  // After the costs come the expected charges, tax and total. Three costs of 10.05 at 10% show the
  // difference in rounding: exclusive takes 0.91 from each line, which sums to 2.73, while
  // inclusive takes 30.15 * 10 / 110 from the total, which rounds to 2.74.
  it.each([
    ['inclusive', 10, [110], [110], 10, 110],
    ['exclusive', 10, [110], [100], 10, 110],
    ['exclusive', 10, [10, 10, 10], [9.09, 9.09, 9.09], 2.73, 30],
    ['exclusive', 10, [10.05, 10.05, 10.05], [9.14, 9.14, 9.14], 2.73, 30.15],
    ['inclusive', 10, [10.05, 10.05, 10.05], [10.05, 10.05, 10.05], 2.74, 30.15],
    ['exclusive', 10, ['1,100.00', -11], [1000, -10], 99, 1089],
    ['exclusive', 20, [4.89], [4.07], 0.82, 4.89],
    ['exclusive', 0, [110], [110], 0, 110],
  ])('%s at %d of %j', (type, rate, costs, shown, tax, total) => {
    const totals = caculateTax(lines(...costs), type, rate);
    expect([totals.items.map(({ charge }) => charge), totals.tax, totals.total]).toEqual([shown, tax, total]);
  });

  it('moves the cost by the change of the shown amount', () => {
    // The line costs 110 and shows 100. Typing 200 is a change of 100, so the cost becomes 210, of
    // which 19.09 is tax and 190.91 is shown.
    const cost = costAfterChange(caculateTax(lines(110), 'exclusive', 10).items[0]!, '200');
    expect(caculateTax(lines(cost), 'exclusive', 10)).toMatchObject({
      total: 210,
      tax: 19.09,
      items: [{ charge: 190.91 }],
    });
  });
});

describe('lines', () => {
  const saved = { type: 'product', description: 'Mat', charge: '20.00', store_products_clients_id: '7' };

  it('keeps the link of a saved line', () => expect(toSavedLine(fromSavedLine(saved))).toEqual(saved));

  it('are saved as they were entered, not as exclusive tax shows them', () => {
    expect(caculateTax([fromSavedLine(saved)], 'exclusive', 10).items.map(toSavedLine)).toEqual([saved]);
  });

  it('adds what is new, also a custom line that looks like a held one', () => {
    // `held` and `twin` have the same text and cost but different keys, so only `twin` counts as
    // new.
    const [product, held, twin] = [fromSavedLine(saved), ...lines(5, 5)];
    // The same id under another type is a different line.
    const session = { ...product, type: 'event' };
    expect(appendLines([product, held!], [{ ...product, charge: 1 }, session, held!, twin!])).toEqual([
      product,
      held,
      session,
      twin,
    ]);
  });
});

describe('an invoice', () => {
  // The results are `isPaid`, `isPartiallyPaid` and `remainTotal`. The amounts decide, not the
  // status: 'Paid' with nothing paid still leaves 10 due.
  it.each([
    [{ total: '0', paid: '' }, true, false, 0],
    [{ total: '1250', paid: '1,250.00' }, true, false, 0],
    [{ total: '100.10', paid: '33.37' }, false, true, 66.73],
    [{ total: '10', status: 'Paid' }, false, false, 10],
    [{ total: '10', paid: '12' }, false, false, -2],
  ])('with %j', (record, ...expected) => {
    const { isPaid, isPartiallyPaid, remainTotal } = new Invoice(record);
    expect([isPaid, isPartiallyPaid, remainTotal]).toEqual(expected);
  });

  // The invoice's id is 7 in each row. It is the answer when the number ends with it, has no
  // digits, or is absent.
  it.each([
    ['INV2024-7', '7'],
    ['INV-31', '31'],
    ['INV', '7'],
    [undefined, '7'],
  ])('numbered %s is asked for by a client as %s', (number, iid) => {
    expect(documentId(new Invoice({ id: 7, number }), true).toString()).toBe(iid);
  });

  it.each([
    [{ total: 5, paid: 5, is_sent_mail: 1 }, false, ['Edit Invoice', 'Download PDF', 'Remove Invoice']],
    [{ total: 5 }, true, ['Download PDF']],
  ])('with %j offers only what applies', (record, isClientApp, labels) => {
    expect(invoiceMenu(new Invoice(record), isClientApp).flatMap(({ shown, label }) => (shown ? label : []))).toEqual(
      labels,
    );
  });
});

it('is due tomorrow, however early it is made', () => {
  // Months count from 0 here, so the clock stands at 8 in the morning of 5 March.
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 8) });
  expect(newInvoice().due_date).toBe('2026-03-06');
  vi.useRealTimers();
});

// 'NS-1' is no number and is dropped, ' 12' keeps its blank, and a given client wins over the
// filter.
it.each([
  [undefined, [], 'NS-1', {}],
  [undefined, ['2'], ' 12', { clients: ['2'], iid: ' 12' }],
  ['1', ['2'], '', { clients: ['1'] }],
])('the query for client %s, filter %j and search "%s"', (client, filter, search, query) => {
  expect(invoiceQuery(client, filter, search)).toEqual(query);
});
