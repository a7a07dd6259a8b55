/*
 * Fills one client's balance from a record through take, naming cancelled as a flag because the
 * server may write yes and no as numbers or texts.
 */
import type { Amount } from '../../format/money';
import type { Client } from '../clients/client';
import { take } from '../record';

/** What one client owes, or has in credit. */
export class Balance {
  declare client_id: string;
  declare client: Client;
  declare owing: Amount;
  declare incredit: Amount;
  declare cancelled: boolean;
  // HTML.
  declare status?: string;
  declare description?: string;
  declare subTitle?: string;
  declare locationName?: string;

  constructor(record?: object | null) {
    take<Balance>(this, record, { cancelled: 'flag' });
  }
}
