import { subtractMoney, toAmount } from '#core/format/money';
import { SummaryReport } from '#core/models/clients/summary-report';
import { Balance } from '#core/models/payments/balance';

/** The caption and amount of a summary's third figure. Where it holds a debt and a credit, their difference counts. */
export function totalOf({ amountdue, amountcredit }: Pick<SummaryReport, 'amountdue' | 'amountcredit'>) {
  const due = subtractMoney(amountdue, amountcredit);
  if (!due) return { text: 'Balanced', value: 0 };
  return due > 0 ? { text: 'Amount due', value: due, tone: 'danger' as const } : { text: 'In credit', value: -due };
}

/** What a row of the balances shows: both amounts, if the server sends both. */
export function sidesOf({ owing, incredit }: Pick<Balance, 'owing' | 'incredit'>) {
  const set = [
    { label: 'Amount due', tone: 'danger', sign: '-', amount: toAmount(owing) } as const,
    { label: 'In credit', tone: 'success', sign: '+', amount: toAmount(incredit) } as const,
  ].filter(({ amount }) => amount);
  return set.length ? set : [{ label: 'Balanced', tone: 'info', sign: '', amount: 0 } as const];
}

/** Whether the name holds the characters of the text in their order and case: "Jn" finds John. */
export function matchesName(name: string, text: string): boolean {
  let position = -1;
  return text.split('').every((character) => (position = name.indexOf(character, position + 1)) >= 0);
}
