import type { BusinessRecord } from '../../records/business';
import { currencySign } from '../../records/countries';
import type { Db } from '../../records/db';

/** Amounts are added in whole cents, since 0.1 + 0.2 is not 0.3. */
export const cents = (amount: string): number => Math.round(Number(amount) * 100);
export const fromCents = (sum: number): string => (sum / 100).toFixed(2);
export const sum = (amounts: readonly string[]): number => amounts.reduce((total, amount) => total + cents(amount), 0);

export const settledPayments = (db: Db, client_id: string) => db.payments.where({ client_id, status: '' });

/** Such as "$1,250.00", for the members that are shown as they come. */
export function priceText({ currency }: BusinessRecord, amount: string): string {
  const figures = Number(amount).toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  return currencySign(currency) + figures;
}

/** In cents: above 0 the client owes, below it is in credit. */
export function balanceOf(db: Db, client_id: string): number {
  const charged = sum(db.charges.where({ client_id }).map(({ charge }) => charge));
  return charged - sum(settledPayments(db, client_id).map(({ amount }) => amount));
}
