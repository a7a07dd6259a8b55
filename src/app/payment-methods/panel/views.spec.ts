/*
 * Checks the gateway views as plain functions, without Angular. One table compares the actions of
 * Stripe's buttons for different cards and viewers; the other compares the number and facts shown
 * for records with alternative or broken fields. Both build on the sample viewers and cards below,
 * changing one or two fields per case.
 */
import { StripeCard } from '#core/models/payments/gateway-records';
import { debitsuccessView, ezidebitView } from './debit-views';
import { PanelView, Viewer } from './panel-view';
import { stripeView } from './stripe-view';

const trainer: Viewer = {
  clientName: 'Ann Lee',
  isClientApp: false,
  mayEdit: true,
  mayPay: true,
  isAchAllowed: false,
  isClientRecurring: false,
  dialCode: '64',
};
/**
 * A client whom the business forbids to edit.
 */
const restricted = { ...trainer, isClientApp: true, mayEdit: false, mayPay: false };
/**
 * Uses the alternative field names, and a one-digit month so that padding to "07" is tested.
 */
const card = { id: '1', is_default: 'on', ccnumber: '4242', exp_month: 7, exp_year: 2027 };
/**
 * Marks the default with a number instead of "on", and names its type only in the former field.
 */
const unverified = {
  id: '2',
  is_default: 1,
  source_type: 'ach',
  need_stripe_js_verification: '1',
  last4: '11',
  name: 'Own',
};

/**
 * `card_details` must be truthy, or the view would return its empty state for every case.
 */
const stripe = (cards: StripeCard[], viewer = trainer) => stripeView({ cards, card_details: {} }, viewer);
/**
 * Puts the number first and the fact values after it, in display order.
 */
const wordsOf = ({ method }: PanelView) => [method?.number, ...(method?.facts ?? []).map(({ value }) => value)];

// The last column lists the expected actions in order, joined by spaces; an empty string means no
// buttons.
it.each<[string, StripeCard[], Viewer, string]>([
  ['a card', [card], trainer, 'add payment recurring'],
  ['an unverified account', [unverified], trainer, 'add payment'],
  ['no default', [{ ...card, is_default: '0' }], trainer, 'add'],
  ['a null for a list', null as never, trainer, 'add'],
  ['a restricted client with a card', [card], restricted, ''],
  ['a restricted client who cannot pay yet', [unverified], restricted, 'add'],
  ['a restricted client with nothing', [], restricted, 'add'],
])('Stripe offers the right buttons for %s', (_, cards, viewer, actions) => {
  expect(
    stripe(cards, viewer)
      .buttons.map(({ action }) => action)
      .join(' '),
  ).toBe(actions);
});

// These views are built while the table is set up, so one that throws breaks the whole file and
// not just its own case.
it.each<[string, PanelView, unknown[]]>([
  ['a Stripe card under its other names', stripe([card]), ['**** **** **** 4242', 'Ann Lee', '07/2027']],
  [
    'an account by its mask',
    stripe([{ ...unverified, ach_account: '{"account":{"mask":"22","name":"Bank"}}' }]),
    ['**** 22', 'Bank'],
  ],
  ['an account with broken details', stripe([{ ...unverified, ach_account: '{' }]), ['**** 11', 'Own']],
  [
    'an Ezidebit card before an account',
    ezidebitView({ card_data: { ...card, name: 'A', exp_month: 0 }, direct_debit: { account_no: '9' } }, trainer),
    ['**** **** **** 4242', 'A', '**/2027'],
  ],
  [
    "DebitSuccess's own account number",
    debitsuccessView(
      { bank_account_data: { account_no: '9' }, ds_customer: { Paymethod: { AccountNo: 'XX12', AccountHolder: 'B' } } },
      trainer,
    ),
    ['**12', 'B', ''],
  ],
])('shows %s', (_, view, words) => {
  expect(wordsOf(view)).toEqual(words);
});
