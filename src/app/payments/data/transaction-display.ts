import { html, nameHtml, Text } from '#core/format/markup';
import { Amount, sumMoney } from '#core/format/money';
import { withoutTags } from '#core/format/plain-text';
import { serverHtml } from '#core/format/server-html';
import { Transaction } from '#core/models/payments/transaction';
import type { Tone } from '#core/ui/display/badge';

export type Price = (amount: Amount) => string;

/** A refunded payment shows what was paid at first. */
export function amountText(row: Transaction, price: Price): Text {
  const { amount, refunded_amount, payment_status } = row;
  if (row.isAmountText)
    return row.status === 'Completed' ? html`+${serverHtml(amount)}<br />(completed)` : serverHtml(amount);
  const sign = row.is_payment ? '+' : '-';
  if (refunded_amount) return `${sign} ${price(sumMoney([amount, refunded_amount]))}`;
  const paid = `${sign} ${price(amount)}`;
  return payment_status ? html`${paid}<span>(${payment_status})</span>` : paid;
}

/** The client's name comes first; in the statement of one client, the description. */
export function linesOf(row: Transaction, isOfOneClient = false): readonly Text[] {
  const { category, client, description, isRefunded } = row;
  const [who, kind] = [nameHtml(client?.full_name), serverHtml(category)];
  const what = html`${serverHtml(description)}${isRefunded ? ' (Refunded)' : ''}`;
  return (isOfOneClient ? [what, kind, who] : [who, what, kind]).filter((words) => !!String(words));
}

/** A failed payment brought no money, so its row must not use the green of a received one. */
const hasFailed = (row: Transaction) => row.payment_status?.toLowerCase() === 'failed';

export function amountTone(row: Transaction): Tone | undefined {
  const { is_payment, isAmountText, status } = row;
  if (!is_payment) return undefined;
  if (hasFailed(row)) return 'danger';
  return isAmountText && status !== 'Completed' ? 'neutral' : 'success';
}

const STATUS_TONES: Readonly<Record<string, Tone>> = {
  'Pending to sent': 'warning',
  'Pending submission': 'warning',
  Refunded: 'warning',
  refunded: 'warning',
  Cancelled: 'neutral',
  'Late failure settled': 'neutral',
};

/** The statuses with a colour of their own are GoCardless's, apart from "refunded". */
export function badgeOf(row: Transaction, showStatus: boolean, hasGocardless: boolean): { text: string; tone: Tone } {
  if (!row.is_payment) return { text: 'Charge', tone: 'danger' };
  const status = row.status ?? '';
  const shown = showStatus ? withoutTags(status) : '';
  const tone = hasGocardless || status.toLowerCase() === 'refunded' ? STATUS_TONES[status] : undefined;
  return { text: shown || 'Payment', tone: tone ?? (shown ? 'info' : hasFailed(row) ? 'neutral' : 'success') };
}

/** The icons that explain a row on tap. */
export function hintsOf(row: Transaction) {
  const { amount_tooltip, refunded_tooltip = '', refund_reason, status, status_tooltip, statusMessage } = row;
  const refundToolTip = `${refunded_tooltip} ${refund_reason ? `Reason: ${refund_reason}` : ''}`.trim();
  const hasBadge = !row.isAmountText;
  const isUsual = status === 'Successful' || status === 'Waiting';
  const ofStatus = { label: 'About the status', icon: 'information-circle-outline' };
  return [
    { label: 'About the amount', icon: 'information-circle-outline', text: amount_tooltip },
    {
      label: 'About the refund',
      icon: 'arrow-undo-outline',
      text: (row.refunded_amount || row.refund_data) && (refundToolTip || 'Refunded'),
    },
    { ...ofStatus, text: hasBadge && statusMessage },
    { ...ofStatus, text: hasBadge && !isUsual && status_tooltip },
  ].flatMap(({ text, ...look }) => (text ? [{ ...look, text: withoutTags(String(text)) }] : []));
}

/** A payment, a charge and a row of Ezidebit's own records may all have the same id. */
export function transactionKey({ is_payment, is_ezidebit, payment_id, charge_id, id }: Transaction): string {
  if (is_ezidebit && !payment_id) return id ? `ezidebit ${id}` : '';
  const own = (is_payment ? payment_id : charge_id) || id;
  return own ? `${is_payment ? 'payment' : 'charge'} ${own}` : '';
}
