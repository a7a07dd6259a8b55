import { formatDay } from '../../format/day';
import { Amount } from '../../format/money';
import type { Client } from '../clients/client';
import { take } from '../record';

const REFUNDED = 'refunded';

/** One row of a statement: a payment or a charge. */
export class Transaction {
  declare id: string;
  declare payment_id?: string;
  declare charge_id?: string;
  declare client_id?: string;
  declare client?: Client;
  declare is_payment: boolean;
  /** Held in Ezidebit's own records, and removed with an action of its own. */
  declare is_ezidebit: boolean;
  declare is_deleteable: boolean;
  declare date: string;
  /** A number, or markup where the server formats the amount itself. */
  declare amount: Amount;
  declare amount_tooltip?: string;
  declare description?: string;
  declare category?: string;
  declare category_id?: string;
  /** A word, sometimes followed by the markup of a tooltip icon. */
  declare status?: string;
  declare status_tooltip?: string;
  declare payment_status?: string;
  declare refund_status?: string;
  declare refunded_amount?: Amount;
  declare refund_reason?: string;
  declare refunded_tooltip?: string;
  declare refund_data?: unknown;

  constructor(record?: object | null) {
    take<Transaction>(this, record, {
      is_payment: 'flag',
      is_ezidebit: 'flag',
      is_deleteable: 'flag',
      refunded_tooltip: (text) => String(text || '').replaceAll('"', ''),
    });
    if (this.status === 'Fatal_dishonour') this.status = 'Fatal dishonour';
    if (this.refund_status === 'succeeded') this.status = REFUNDED;
  }

  get isRefunded(): boolean {
    return this.status === REFUNDED;
  }

  get isAmountText(): boolean {
    return Number.isNaN(Number(this.amount ?? 0));
  }

  get dateFormatedView(): string {
    return formatDay(this.date, 'dd MMMM yyyy');
  }

  get statusMessage(): string | undefined {
    return /data-original-title="(.*?)"><\/i>/s.exec(this.status ?? '')?.[1];
  }
}
