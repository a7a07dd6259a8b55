/*
 * Describes the ways to pay that a business offers and the methods a client has stored.
 * paymentTypes lists the choices by name, and payMethodData gathers a client's stored methods in
 * the shape that the business's gateway expects. The small mappers at the end, such as cardAnswer
 * and bankAnswer, translate one stored record into the names used in answers. They are shared with
 * the code that builds each gateway's own record, so a renamed member changes both.
 */
import type { BusinessRecord, PaymentGatewayId } from '../../records/business';
import type { Db } from '../../records/db';
import type { PaymentMethodRecord } from '../../records/payment-methods';

/** Paid by hand, so that no gateway can pay them back. */
export const MANUAL_TYPES = { cash: 'Cash', bank_transfer: 'Bank transfer', cheque: 'Cheque', eftpos: 'EFTPOS' };

/**
 * Gateways that debit both cards and bank accounts have a type for each of the two.
 */
const GATEWAY_TYPES: Partial<Record<PaymentGatewayId, Readonly<Record<string, string>>>> = {
  stripe: { stripe: 'Stripe' },
  gocardless: { gocardless: 'GoCardless' },
  stripe_and_gocardless: { stripe: 'Stripe', gocardless: 'GoCardless' },
  ezidebit: { ezidebit_credit_card: 'Ezidebit credit card', ezidebit_direct_debit: 'Ezidebit direct debit' },
  debitsuccess: {
    debitsuccess_credit_card: 'Debitsuccess credit card',
    debitsuccess_direct_debit: 'Debitsuccess direct debit',
  },
  paysmart: { paysmart_credit_card: 'Paysmart credit card', paysmart_direct_debit: 'Paysmart direct debit' },
};

/**
 * A gateway without an entry in GATEWAY_TYPES spreads to nothing, which leaves the manual types
 * alone. Those come first in the list.
 */
export function paymentTypes({ payment_gateway }: BusinessRecord) {
  const types = { ...MANUAL_TYPES, ...GATEWAY_TYPES[payment_gateway] };
  return Object.entries(types).map(([value, title]) => ({ value, title }));
}

/** Opens the card form's stand-in; it is no key of any provider. */
export const STRIPE_PUBLISHABLE_KEY = 'pk_demo';

/** A client who has a method has agreed to the terms. */
export const ezidebitForm = (hasAgreed: boolean) => ({
  clientpay_ezidebit_service_agreement_date: hasAgreed ? '1 July 2024' : '',
  customerFees: {
    'Direct Debit Bank Account': [{ FeeName: 'Transaction fee', FeeAmount: '&#36;0.88' }],
    'Direct Debit Card Account': [{ FeeName: 'Transaction fee', FeeAmount: '1.9%' }],
  },
  ezidebit_endpoint: 'demo/ezidebit',
  ezidebit_public_key: 'demo',
});

/**
 * The empty `debitsuccess_clientpay_extra_fields` is a default: debitsuccessRecord puts the
 * client's billing details over it, while payMethodData sends it as it is.
 */
export const DEBITSUCCESS_FORM = {
  debitsuccess_default_extra_client_fields: {
    mobile: 'Mobile',
    street: 'Street',
    suburb: 'Suburb',
    state: 'State',
    postcode: 'Postcode',
  },
  debitsuccess_clientpay_extra_fields: {},
  debitsuccess_terms_direct_debit: '<p>I authorise the debit of my bank account for the amounts due.</p>',
  debitsuccess_terms_credit_card: '<p>I authorise the debit of my credit card for the amounts due.</p>',
  debitsuccess_agreed_notice:
    '<label><input type="checkbox"> I have read and accept the terms of the direct debit.</label>',
};

/** The client's stored methods and what the business's add form needs. What is not stored is left out. */
export function payMethodData(db: Db, business: BusinessRecord, client_id: string) {
  const methods = db.payment_methods.where({ client_id });
  // The default card is preferred, then the first one. Neither this nor the bank account is
  // limited to the business's present gateway, so a method stored at another one can appear.
  const card =
    methods.find(({ kind, is_default }) => kind === 'card' && is_default) ??
    methods.find(({ kind }) => kind === 'card');
  const bank = methods.find(({ kind }) => kind === 'bank');
  const gateway = business.payment_gateway;
  const data = { gateway_name: gateway, cards: [] as object[] };

  if (gateway === 'ezidebit') {
    // Any stored method counts as agreement here, at whichever gateway it is.
    return {
      ...data,
      ...ezidebitForm(methods.length > 0),
      ...(card && { credit_card: cardAnswer(card) }),
      ...(bank && { direct_debit: bankAnswer(bank) }),
    };
  }
  if (gateway === 'debitsuccess' || gateway === 'paysmart') {
    // Sent even when it is empty, unlike in debitsuccessRecord and paysmartRecord, which leave the
    // member out.
    const clientpay_data = {
      ...(card && { credit_card: cardAnswer(card) }),
      ...(bank && { direct_debit: bankAnswer(bank) }),
    };
    const isLocked = !!business.settings.disallow_register_payment_info_without_purchases;
    // For Paysmart this is false, and spreading false adds nothing, so its answer has no form
    // texts and no lock.
    const form = gateway === 'debitsuccess' && {
      ...DEBITSUCCESS_FORM,
      is_disabled_debitsuccess_gateway_for_non_store: isLocked,
    };
    return { ...data, ...form, clientpay_data };
  }
  // What is left is Stripe, GoCardless, both together, or any other choice. Cards are listed only
  // when they are stored at Stripe, and the test with `includes` gives the key to
  // `stripe_and_gocardless` as well as to `stripe`.
  const atStripe = methods.filter((method) => method.gateway === 'stripe');
  const first = atStripe.find(({ is_default }) => is_default) ?? atStripe[0];
  return {
    ...data,
    cards: atStripe.map(stripeCard),
    ...(first && { card_data: stripeDetails(first) }),
    ...(bank && { bank_account_data: bankAnswer(bank) }),
    ...(gateway.includes('stripe') && { stripe_publishable_key: STRIPE_PUBLISHABLE_KEY }),
  };
}

export const cardAnswer = ({ holder, last_digits, exp_month, exp_year }: PaymentMethodRecord) => ({
  name: holder,
  ccnumber: last_digits,
  exp_month,
  exp_year,
});

/**
 * For a method made by mandateFrom, `account_no` holds just the last four digits.
 */
export const bankAnswer = ({ holder, last_digits, branch, bank, mandate_status }: PaymentMethodRecord) => ({
  account_name: holder,
  account_no: last_digits,
  bsb: branch,
  bank_name: bank,
  mandate_status,
});

/**
 * `card_brand` and the other card members are filled from the record whatever its kind;
 * `stripe_source_type` tells a card from a bank account.
 */
export const stripeCard = (method: PaymentMethodRecord) => ({
  id: method.id,
  is_default: method.is_default,
  card_brand: method.brand,
  card_last4: method.last_digits,
  card_exp_month: method.exp_month,
  card_exp_year: method.exp_year,
  name: method.holder,
  stripe_source_type: method.kind,
  need_stripe_js_verification: method.need_stripe_js_verification,
  failed_verification_attempts: method.failed_verification_attempts,
});

const stripeDetails = ({ kind, need_stripe_js_verification }: PaymentMethodRecord) => ({
  source_type: kind,
  need_stripe_js_verification,
});
