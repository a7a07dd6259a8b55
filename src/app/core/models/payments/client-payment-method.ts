/*
 * Reduces the signed-in client's payment record to the methods that are really stored. Both
 * callbacks read the record and pass its details through stored, which turns null, [] and {} into
 * undefined, so a truth test is enough to tell whether a method exists.
 */
import { take } from '../record';
import { toBoolean } from '../value-parsers';
import type { StoredDetails } from './debitsuccess-record';
import type { PayMethodRecord, StripeCard } from './gateway-records';

/** An empty list or record is no stored method. */
const stored = <T extends object>(details?: T | null) =>
  details && Object.keys(details).length > 0 ? details : undefined;

/** The methods that the signed-in client pays with. */
export class ClientPaymentMethod {
  declare gateway_name?: string;
  declare cards?: readonly StripeCard[];
  declare card_data?: PayMethodRecord['card_data'];
  declare bank_account_data?: StoredDetails;

  constructor(record?: PayMethodRecord | null) {
    take<ClientPaymentMethod>(this, record, {
      card_data: (_, { card_data }: PayMethodRecord) => {
        const card = stored(card_data);
        // The spread leaves the read-only record untouched. Without toBoolean the text '0' would
        // count as true.
        return card && { ...card, need_stripe_js_verification: toBoolean(card.need_stripe_js_verification) };
      },
      bank_account_data: (_, { bank_account_data }: PayMethodRecord) => stored(bank_account_data),
    });
  }
}
