/*
 * Lets a client see what they owe and pay an amount that they choose. The first request reports
 * the open ways to pay together with the balance; the second checks the way again, then the amount
 * and the notes, and hands over to takePayment.
 */
import { Client } from '#core/models/clients/client';
import { ByClient, client, Refusal, Room } from '../engine/action';
import { currencySign } from '../records/countries';
import { isPaypalOpen } from '../rules/bookings/booking-terms';
import { balanceOf, fromCents } from '../rules/payments/money';
import { takePayment } from '../rules/payments/payments';
import { flag, money, text } from '../rules/texts';

/** Paysmart takes no single payments, only scheduled ones. */
function waysOf({ db, business, user }: ByClient) {
  const payer = db.clients.get(user.id)!;
  // Both ways to pay close when the business disallows payments of the client's own choice, or
  // when the client belongs to a parent family account.
  const mayPay = !business.client_area_settings.disallow_clients_custom_pay && !payer.parent_family_account_id;
  return {
    allow_clientpay_payments: flag(mayPay && !['', 'paysmart'].includes(business.payment_gateway)),
    allow_paypal_payments: flag(mayPay && isPaypalOpen(db, payer)),
  };
}

/** A client pays an amount of their own choice. */
export const payNow: Room = {
  get: {
    [Client.PAYMENT_ONLINE]: client((call) => {
      const { currency } = call.business;
      // A balance above zero is debt, one below zero is credit. At -1500 cents the amount due
      // comes from 0 and the credit from 1500, so the two are never both above zero.
      const balance = balanceOf(call.db, call.user.id);
      return {
        ...waysOf(call),
        allow_clientpay_payments_text: '',
        amountdue: fromCents(Math.max(0, balance)),
        amountcredit: fromCents(Math.max(0, -balance)),
        currsign: currencySign(currency),
        currency,
      };
    }),
  },
  set: {
    save_client_payment: client((call) => {
      const { db, clock, business, body, user } = call;
      const settings = business.client_area_settings;
      const [amount, notes] = [money(body.amount), text(body.notes)];
      // Asked again at the time of paying, since the settings may have changed after the client
      // loaded the page.
      if (!waysOf(call).allow_clientpay_payments) throw new Refusal('Payments are not possible here');
      // money() brings the input into its own form; if that alters the value, the client is told
      // instead of being charged a different amount.
      if (Number(amount) !== Number(body.amount)) throw new Refusal('Please enter an amount in whole cents');
      if (settings.make_payment_and_charge_notes_mandatory && !notes) throw new Refusal('Please enter the notes');
      takePayment(db, clock, {
        client_id: user.id,
        amount,
        notes,
        email_receipt: flag(settings.send_receipt_after_online_payments),
      });
      return { success: true };
    }),
  },
};
