/*
 * Answers a client's store requests: the store's data, a promo code check, a check for an item
 * already held, and a purchase. Finding the item, its discount and its holders is left to the
 * rules, while the handlers shape the answers.
 */
import { StoreItem } from '#core/models/services/store-item';
import { ByClient, client, Refusal, Room } from '../engine/action';
import { withReceipts } from '../rules/payments/receipts';
import { discountFor } from '../rules/services/discounts';
import { holdingsOf } from '../rules/services/offers';
import { buyItem, itemOnSale, storeData } from '../rules/services/store';
import { flag } from '../rules/texts';

/** The store tells its refusals in members of its own, not in `error`. */
const refusingIn = (member: string, answer: (call: ByClient) => object) =>
  client((call) => {
    try {
      // The answer must be made synchronously: a promise returned from here would reject after the
      // try block is left, and its refusal would miss the catch.
      return answer(call);
    } catch (reason) {
      // Other errors are thrown on, so that a fault is not answered as if it were a refusal.
      if (reason instanceof Refusal) return { [member]: reason.message };
      throw reason;
    }
  });

export const store: Room = {
  get: {
    [StoreItem.GET_DATA_REQUEST]: client(storeData),

    [StoreItem.CHECK_PROMOCODE_REQUEST]: refusingIn('fail', (call) => {
      const { offer } = itemOnSale(call, call.body);
      const code = discountFor(call.db, call.clock, call.user.id, offer, { promocode: call.body.promocode });
      if (!code) throw new Refusal('Please enter a promo code');
      return { success: code.name, discount_id: code.id, type: code.type, discount: code.discount };
    }),

    [StoreItem.CHECK_DUPLICATE_ITEM_REQUEST]: client((call) => {
      const { type, offer } = itemOnSale(call, call.body);
      return {
        has_duplicate: flag(holdingsOf(call.db, type, offer.id).some((held) => held.client_id === call.user.id)),
      };
    }),
  },
  set: {
    [StoreItem.BUY_ITEM_REQUEST]: refusingIn('error_message', (call) => {
      withReceipts(call.db, call.clock, call.user, () => buyItem(call));
      return { success: true };
    }),
  },
};
