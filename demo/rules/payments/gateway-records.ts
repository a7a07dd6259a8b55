/*
 * Builds the answers about one client's payment methods at Stripe, Ezidebit, Debitsuccess and
 * Paysmart, with an exported function for each gateway. Each one reads the client's
 * `payment_methods` and merges what it finds with the fixed parts of that gateway's form. All but
 * Stripe get the stored card and bank account through storedAt. The parts are spread into one
 * object, so where two share a name the later one wins.
 */
import type { Clock } from '../../engine/clock';
import type { PaymentGatewayId } from '../../records/business';
import type { Db } from '../../records/db';
import type { PaymentMethodRecord } from '../../records/payment-methods';
import { flag } from '../texts';
import { debitsuccessAccount, debitsuccessTerm, paysmartAccount } from './debit-accounts';
import { gatewayOptions } from './gateway-settings';
import {
  bankAnswer,
  cardAnswer,
  DEBITSUCCESS_FORM,
  ezidebitForm,
  STRIPE_PUBLISHABLE_KEY,
  stripeCard,
} from './payment-methods';

const PAYSMART_FORM = {
  authorisation: { 'authorisation-first': '<p>I authorise the debit of my account for the amounts due.</p>' },
  fees: ['Visa and MasterCard: 1.9% of each debit', 'American Express: 3.5% of each debit', 'Each debit: 0.88'],
};

export function stripeRecord(db: Db, clock: Clock, client_id: string) {
  const methods = db.payment_methods.where({ client_id, gateway: 'stripe' });
  // Without a default the first method counts; without any, `card_details` falls back to an empty
  // type and 0.
  const first = methods.find(({ is_default }) => is_default) ?? methods[0];
  return {
    cards: methods.map((method) => ({
      ...stripeCard(method),
      expired_card: flag(isExpired(method, clock)),
      ...(method.kind === 'ach' && { ach_account: achAccount(method) }),
    })),
    card_details: {
      stripe_source_type: first?.kind ?? '',
      need_stripe_js_verification: first?.need_stripe_js_verification ?? 0,
    },
    stripe_publishable_key: STRIPE_PUBLISHABLE_KEY,
  };
}

/** A card is good until the end of its month. */
const isExpired = ({ exp_year, exp_month }: PaymentMethodRecord, clock: Clock) =>
  !!exp_year && `${exp_year}-${String(exp_month).padStart(2, '0')}` < clock.day().slice(0, 7);

/**
 * Sent as JSON text within the answer, not as an object. The holder's name stands in when no bank
 * is stored.
 */
const achAccount = ({ bank, holder, last_digits }: PaymentMethodRecord) =>
  JSON.stringify({ account: { name: bank || holder, mask: last_digits, last4: last_digits } });

/**
 * Without a method storedAt gives undefined, which leaves the agreement date empty and spreads to
 * nothing.
 */
export const ezidebitRecord = (db: Db, client_id: string) => ({
  ...ezidebitForm(!!storedAt(db, client_id, 'ezidebit')),
  ...storedAt(db, client_id, 'ezidebit'),
});

export function debitsuccessRecord(db: Db, clock: Clock, client_id: string) {
  const clientpay_data = storedAt(db, client_id, 'debitsuccess');
  const method = db.payment_methods.find({ client_id, gateway: 'debitsuccess' });
  // Built in any case, but sent only along with `clientpay_data`, so a client without a method
  // gets neither.
  const ds_customer = {
    ...debitsuccessTerm(db, client_id),
    AccountReferenceNo: `DS${client_id}`,
    Paymethod: method && {
      AccountHolder: method.holder,
      AccountNo: `XXXXXX${method.last_digits}`,
      CreditCardType: method.brand,
    },
  };
  // The billing details must follow DEBITSUCCESS_FORM, whose own
  // `debitsuccess_clientpay_extra_fields` is empty and would otherwise wipe them out.
  return {
    ...DEBITSUCCESS_FORM,
    debitsuccess_clientpay_extra_fields: billingOf(db, client_id),
    ...(clientpay_data && { clientpay_data, ds_customer }),
    debitsuccess_allow_sub_accounts: flag(gatewayOptions(db, 'debitsuccess').debitsuccess_allow_sub_accounts),
    ...debitsuccessAccount(db, clock, client_id),
  };
}

export function paysmartRecord(db: Db, clock: Clock, client_id: string) {
  const clientpay_data = storedAt(db, client_id, 'paysmart');
  return {
    ...(clientpay_data && { clientpay_data }),
    clientpay_form_data: { ...PAYSMART_FORM, clientpay_extra_fields: billingOf(db, client_id) },
    ...paysmartAccount(db, clock, client_id),
  };
}

/**
 * Not limited to one gateway: details entered for a method elsewhere fill in this form too.
 */
const billingOf = (db: Db, client_id: string) => db.payment_methods.find({ client_id })?.billing ?? {};

/** Nothing for a client without a method at this gateway. */
function storedAt(db: Db, client_id: string, gateway: PaymentGatewayId) {
  // Card and bank account are looked up apart, since a client can have both. With neither the
  // result is undefined and not {}, which callers would take for a stored method.
  const card = db.payment_methods.find({ client_id, gateway, kind: 'card' });
  const bank = db.payment_methods.find({ client_id, gateway, kind: 'bank' });
  if (!card && !bank) return undefined;
  return { ...(card && { credit_card: cardAnswer(card) }), ...(bank && { direct_debit: bankAnswer(bank) }) };
}
