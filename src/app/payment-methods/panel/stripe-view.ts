/*
 * Turns a Stripe record into the panel's view: the default method in front, the others below it,
 * and the buttons this viewer gets. `stripeView` picks the default and decides on the buttons, and
 * `methodOf` shapes each entry as a bank account or a card. Fields come under several names, so
 * values are taken from the first name that is filled.
 */
import { isTrue } from '#core/format/checks';
import { listOf } from '#core/format/lists';
import { StripeCard, StripeRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { toInt } from '#core/models/value-parsers';
import { getCardImage } from '#payments/data/card-brand';
import {
  cardFacts,
  expiryOf,
  masked,
  OtherMethod,
  PanelView,
  paymentButtons,
  textOf,
  Viewer,
  when,
} from './panel-view';

const { ACH_BANK, CREDIT_CARD, DEFAULT_ATTEMPS_ACH } = PaymentGateway;

/** Methods without a default among them count as none. */
export function stripeView({ cards: listed, card_details }: StripeRecord, viewer: Viewer): PanelView {
  // The record may hold null in place of a list, and the filters below need an array.
  const cards = listOf<StripeCard>(listed);
  const emptyText = 'No card details stored yet';
  const addAch = when(viewer.isAchAllowed, 'addAch', 'Add bank account (ACH)', true);
  // If several are marked as default, the last one wins.
  const primary = cards.filter(({ is_default }) => isTrue(is_default)).at(-1);
  // A client who has nothing to pay with may add something, whatever the business forbids.
  if (!primary || !card_details) return { emptyText, buttons: [...when(true, 'add', 'Add card', true), ...addAch] };

  const method = methodOf(primary, viewer, true);
  // An unverified account cannot carry a schedule, so only the button for a single payment
  // remains.
  const buttons = [
    ...when(true, 'add', 'New card', true),
    ...addAch,
    ...paymentButtons(viewer.mayPay, !method.isUnverified),
  ];
  return {
    emptyText,
    method,
    others: cards.filter(({ is_default }) => !isTrue(is_default)).map((card) => methodOf(card, viewer, false)),
    hasRemoveIcon: !viewer.isClientApp,
    buttons: viewer.mayEdit || method.isUnverified ? buttons : [],
  };
}

function methodOf(card: StripeCard, { clientName }: Viewer, isPrimary: boolean): OtherMethod {
  const { id, stripe_source_type: type, source_type: formerType } = card;
  // Also serves as the last resort for a bank account's number.
  const digits = card.card_last4 || textOf(card.ccnumber);
  // For the default method either field may name a bank account. For the others the former type
  // counts only when the newer one is empty.
  if (isPrimary ? [type, formerType].includes(ACH_BANK) : (type || formerType) === ACH_BANK) {
    const account = accountOf(card.ach_account);
    const holder = textOf(account['name'] || card.name);
    // With a mask of 22 in the account and a `last4` of 11 on the card, the number reads "****
    // 22". Zero failed attempts gives the default count, just as a missing value does.
    return {
      id,
      kind: ACH_BANK,
      hasTitle: true,
      number: `**** ${textOf(account['last4'] || account['mask'] || card.last4 || digits)}`,
      facts: [{ label: 'Bank Account Holder', value: holder }],
      note: holder,
      isUnverified: isTrue(card.need_stripe_js_verification),
      failedAttempts: toInt(card.failed_verification_attempts) || DEFAULT_ATTEMPS_ACH,
    };
  }
  const expiry = expiryOf(card.card_exp_month || card.exp_month, card.card_exp_year || card.exp_year);
  return {
    id,
    kind: CREDIT_CARD,
    image: getCardImage(card.card_brand),
    number: isPrimary ? masked(digits) : `**** ${digits}`,
    facts: cardFacts(clientName, expiry),
    note: `Exp: ${expiry}`,
  };
}

/**
 * Broken, empty or null text ends in an empty object, so the caller falls back to the card's own
 * fields.
 */
function accountOf(json = ''): Readonly<Record<string, unknown>> {
  try {
    return (JSON.parse(json) as { account?: Record<string, unknown> }).account ?? {};
  } catch {
    return {};
  }
}
