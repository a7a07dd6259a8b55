/*
 * Gives the client the PayPal settings and an order to pay, then answers how that order stands.
 * The order is set up through orderFor; later requests find it by id through orderOf, which limits
 * it to its owner. Cancelling and returning only change its state.
 */
import { User } from '#core/models/account/user';
import { ByClient, client, Refusal, Room } from '../engine/action';
import type { PaypalOrderRecord } from '../records/finances';
import { orderFor } from '../rules/payments/paypal-orders';

/** The orders that clients pay at PayPal. */
export const paypal: Room = {
  get: {
    client_paypal_config: client(() => ({
      payPalEnv: User.PAYPAL_SANBOX_ENV,
      payPalSandboxId: 'demo-sandbox',
      payPalProductionId: '',
    })),
  },

  set: {
    client_pay_pall_setup_order: client(({ db, clock, business, body, user, address }) => {
      const { id, amount } = orderFor(db, clock, user, body);
      return {
        order_id: id,
        amount: Number(amount),
        currency: business.currency,
        return_url: address('demo/paypal/done'),
        cancel_url: address('demo/paypal/cancelled?cancel=true'),
        paypal_email: db.trainers.find({ is_owner: 1 })?.email,
      };
    }),
    client_pay_pall_check_pay: client((call) => orderOf(call, call.body.order_id).state === 'paid'),
    client_pay_pall_cancel_order: client((call) => endOrder(call, call.body.order, 'cancelled')),
    client_pay_pall_return_order: client((call) => endOrder(call, call.body.order_id, 'returned')),
  },
};

function orderOf({ db, user }: ByClient, id: unknown): PaypalOrderRecord {
  const order = db.paypal_orders.get(id);
  // A missing order yields undefined here, so it gets the same refusal as one that belongs to
  // another client.
  if (order?.client_id !== user.id) throw new Refusal('This order does not exist');
  return order;
}

function endOrder(call: ByClient, id: unknown, state: 'cancelled' | 'returned'): void {
  const order = orderOf(call, id);
  // Paid is final. An order that is not paid can still move between cancelled and returned.
  if (order.state === 'paid') throw new Refusal('This order is paid already');
  order.state = state;
}
