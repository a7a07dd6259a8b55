import { expect, it } from 'vitest';
import { Invoice } from '#core/models/payments/invoice';
import { customLine } from '../data/invoice-lines';
import { cleanPreview, withExactTotal } from './editor-bodies';

it.each([
  ['&pound;1,234.56', '1,234.56'],
  ['&#163;120.00', '120.00'],
  ['-kr. 45.50', '-45.50'],
  ['', null],
])('the preview shows "%s" as %s', (total, shown) => {
  expect(cleanPreview({ total }).total).toBe(shown);
});

it.each([
  ['exclusive', '49.99', ['4.54', '49.99', '39.99']],
  ['exclusive', '45.45', ['4.55', '50.00', '40.00']],
  ['inclusive', '49.99', ['4.55', '50.00', '40.00']],
])('a preview of 50.00 with tax "%s" and a total of %s in the editor shows %j', (tax_deduct_type, total, shown) => {
  const invoice = new Invoice({ tax_deduct_type, total });
  const edited = { invoice, items: [customLine('Mat', total)], enableBusinessName: false };
  const preview = withExactTotal({ tax: '4.55', total: '50.00', total_amount_due: '40.00' }, edited);
  expect([preview.tax, preview.total, preview.total_amount_due]).toEqual(shown);
});
