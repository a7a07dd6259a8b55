/*
 * Covers when the account holder's name is asked for, and that mandate rows without a value are
 * kept.
 */
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { factsWithValue } from '#core/ui/display/facts';
import { accountFacts, creditorFacts, entryOf, entryProblems, hasHolderField } from './account-entry';

const EURO = { scheme: PaymentGateway.GOCARDLESS_SCHEME.EURO_ZONE };

// An apostrophe or an umlaut forces the question even when the flag is 0 or `'0'`; a null name
// does not.
it.each([
  ['Ann Lee', 0, false],
  ['Ann Lee', 1, true],
  ["Ann O'Brien", 0, true],
  ['Jörg Müller', '0', true],
  [null, 0, false],
])('asks %s for the name when the server says %j: %s', (account_holder_name, show_account_holder_name, isAsked) => {
  const settings = { ...EURO, account_holder_name: account_holder_name!, show_account_holder_name };
  expect(hasHolderField(settings)).toBe(isAsked);
  // The name is blanked so that it is reported as missing exactly when its field is shown.
  const fields = entryProblems({ ...entryOf(settings), accountHolderName: '' }, settings, true).map(
    ({ field }) => field,
  );
  expect(fields.includes('accountHolderName')).toBe(isAsked);
});

it('the mandate keeps its empty rows', () => {
  const facts = [...creditorFacts(EURO), ...accountFacts(entryOf(EURO), EURO)];
  expect(factsWithValue(facts)).toHaveLength(facts.length);
});
