/*
 * Pins the steps that `buySteps` returns for each combination of purchase and terms in the table.
 * The cases vary one priced purchase and lay their terms over common defaults. The steps are
 * compared as one string, so their order, repeats and omissions all count.
 */
import { BuyTerms, buySteps } from './buy-steps';

const PRICED = { price: 20, total: 20, isFullDiscount: false, isByPaysmart: false, paypal: 'never' } as const;
/**
 * Free by its price, which is what skips the confirmation; `buySteps` does not read `total`.
 */
const FREE = { ...PRICED, price: 0, total: 0 };
/**
 * Here a code brings the total to 0 while the price stays 20, so the client is still asked to
 * confirm.
 */
const GIVEN = { ...PRICED, total: 0, isFullDiscount: true };
const CHOICE = { ...PRICED, paypal: 'choice' } as const;
const PAYSMART = { ...PRICED, isByPaysmart: true };

const none = { clientpay_is_empty: true };

// For a free item without a method, `isStraight` holds: `addMethod` and `checkDuplicate` both drop
// out, and `checkPrice` stands before and after `checkPaypalOrder`.
it.each<[string, Parameters<typeof buySteps>[0], Partial<BuyTerms>, string]>([
  ['a stored method', PRICED, {}, 'checkPaypalOrder checkDuplicate confirmPrice buy'],
  ['no method', PRICED, { setting: none }, 'checkPaypalOrder addMethod checkDuplicate confirmPrice buy'],
  ['nothing to pay', FREE, {}, 'checkPrice checkPaypalOrder checkDuplicate checkPrice buy'],
  ['nothing to pay, and no method', FREE, { setting: none }, 'checkPrice checkPaypalOrder checkPrice buy'],
  ['a full discount, and no method', GIVEN, { setting: none }, 'checkPaypalOrder checkDuplicate confirmPrice buy'],
  ['PayPal alone', { ...PRICED, paypal: 'only' }, { setting: none }, 'checkDuplicate confirmPrice payByPaypal'],
  ['PayPal, chosen', CHOICE, { isPaypalChosen: true }, 'checkDuplicate confirmPrice payByPaypal'],
  ['PayPal, not chosen', CHOICE, {}, 'checkPaypalOrder checkDuplicate confirmPrice buy'],
  // The choice was made before the store had reloaded, which may have taken it away.
  ['PayPal, no longer offered', PRICED, { isPaypalChosen: true }, 'checkPaypalOrder checkDuplicate confirmPrice buy'],
  ['Paysmart', PAYSMART, {}, 'checkPaypalOrder checkDuplicate confirmPrice payByPaysmart'],
  ['Paysmart, and no method', PAYSMART, { setting: none }, 'checkPaypalOrder confirmPrice payByPaysmart'],
  [
    'a new DebitSuccess account',
    PRICED,
    { isDebitsuccess: true, setting: none },
    'checkPrice checkPaypalOrder addMethod checkDuplicate checkPrice buy',
  ],
  [
    'a DebitSuccess account',
    PRICED,
    { isDebitsuccess: true, setting: { client_has_pay_method_connected: true } },
    'checkPaypalOrder checkDuplicate confirmPrice buy',
  ],
])('with %s a purchase goes through the right steps', (_, purchase, terms, steps) => {
  // The empty setting stands for a stored method, as `clientpay_is_empty` is then undefined. A
  // row's own `setting` replaces it as a whole.
  const rest = { setting: {}, isDebitsuccess: false, isPaypalChosen: false };
  expect(buySteps(purchase, { ...rest, ...terms }).join(' ')).toBe(steps);
});
