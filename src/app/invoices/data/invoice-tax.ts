import { Amount, roundMoney, subtractMoney, sumMoney, toAmount } from '#core/format/money';
import { Invoice, InvoiceCharge } from '#core/models/payments/invoice';

/** Not `cost - cost / (1 + rate / 100)`: that subtraction can fall just short of half a cent, as with 4.89 at 20%. */
const taxIn = (cost: Amount, rate: number) => roundMoney((toAmount(cost) * rate) / (100 + rate));

/** Costs always include their tax. "exclusive" only shows each line without it, so it is rounded line by line. */
export function caculateTax(items: readonly InvoiceCharge[], taxType: string, rate: number) {
  const isExclusive = taxType === Invoice.TAX_DEDUCT_TYPE_EXCLUSIVE;
  const costs = items.map(({ original_cost }) => original_cost);
  const total = sumMoney(costs);
  const shown = (cost: Amount) => (isExclusive ? subtractMoney(cost, taxIn(cost, rate)) : cost);
  return {
    items: items.map((item): InvoiceCharge => ({ ...item, charge: shown(item.original_cost) })),
    tax: isExclusive ? sumMoney(costs.map((cost) => taxIn(cost, rate))) : taxIn(total, rate),
    taxText: isExclusive ? 'Excludes Tax Of' : 'Includes Tax Of',
    total,
  };
}

/** The cost moves by as much as the shown amount was changed. */
export function costAfterChange({ original_cost, charge }: InvoiceCharge, amount: Amount): number {
  return sumMoney([original_cost, subtractMoney(amount, charge)]);
}
