/*
 * Checks the rules that turn gateway data into what the forms show: a card's brand from its
 * number, whether a client's record lacks a usable method, and the settings built for four
 * gateways. Most cases are tables of plain records passed to pure functions, so no test depends on
 * another.
 */
import { PayMethodRecord } from '#core/models/payments/gateway-records';
import { getCardImage, getCardType } from './card-brand';
import { preClientDebitsuccessSettings, preClientEziDebitSettings, preClientPaysmartSettings } from './gateway-forms';
import { preClientGocardlessSetting } from './gocardless-settings';
import { isNoClientCard } from './stored-method';

// Rows come in pairs around the edge of a range: 2720… is MasterCard and 2721… is not, 622126 is
// Discover and 622926 is not. Visa is known from one digit, but the six digits 550000 are not
// enough for MasterCard. Diners Club comes back in two spellings, so code that compares brands
// must allow for both.
test.each([
  ['', ''],
  ['4', 'Visa'],
  ['5500000000000004', 'MasterCard'],
  ['550000', ''],
  ['2720000000000000', 'MasterCard'],
  ['2721000000000000', ''],
  ['37', 'AmericanExpress'],
  ['622126', 'Discover'],
  ['622926', ''],
  ['36', 'Diners Club'],
  ['305', 'DinersClub'],
  ['3530', 'JCB'],
  ['3527', ''],
])('the brand of "%s" is "%s"', (number, brand) => expect(getCardType(number)).toBe(brand));

test('the spellings of a brand share one image', () => {
  expect(getCardImage('Master Card')).toBe('assets/img/card/MasterCard.png');
});

/**
 * There is a card, so only the verification flag can make this record lack a method. The flag is
 * text: a plain truth test would also accept "0", which the fourth row below rules out.
 */
const unverified = { gateway_name: 'stripe', cards: [{ id: '1' }], card_data: { need_stripe_js_verification: '1' } };

// An empty object or list counts as no method, as the ezidebit row shows. A bank account makes up
// for an empty card list under stripe_and_gocardless, while cards do not count for gocardless
// alone.
test.each<[PayMethodRecord, isUsa: boolean, isLacking: boolean]>([
  [{ gateway_name: 'stripe' }, false, true],
  [unverified, true, true],
  [unverified, false, false],
  [{ ...unverified, card_data: { need_stripe_js_verification: '0' } }, true, false],
  [{ gateway_name: 'debitsuccess', bank_account_data: { account_no: '12' } }, false, false],
  [{ gateway_name: 'ezidebit', credit_card: {} }, false, true],
  [{ gateway_name: 'stripe_and_gocardless', cards: [], bank_account_data: { account_no: '12' } }, false, false],
  [{ gateway_name: 'gocardless', cards: [{ id: '1' }] }, false, true],
  [{ gateway_name: 'paysmart' }, false, false],
])('whether %j (USA: %s) lacks a method', (record, isUsa, isLacking) => {
  expect(isNoClientCard(record, isUsa)).toBe(isLacking);
});

test('the forms take the other shapes that the server may send', () => {
  // Labels and values arrive in two maps and are joined by their shared key, here "state".
  const debitsuccess = {
    debitsuccess_extra_fields: { state: 'State' },
    debitsuccess_extra_fields_values: { state: 'VIC' },
  };
  expect(preClientDebitsuccessSettings(debitsuccess).extraFields).toMatchObject([{ value: 'VIC', isState: true }]);

  // The fees sit in an object keyed by number, not in a list. The account name contains "Direct
  // Debit", yet its fees belong to the cards, and the other list must be empty rather than absent.
  const customerFees = { 'Direct Debit Card Account': { 7: { FeeName: 'Each', FeeAmount: '1%' } } };
  expect(preClientEziDebitSettings({ customerFees })).toMatchObject({
    debitFees: [],
    creditCardFees: [{ amount: '1%' }],
  });

  // The fixed fields keep their own order even where the server sent none of them. Unit is sent
  // first but is not one of them, so it comes last.
  const clientpay_extra_fields = { Unit: '4', birthday_year: '1990', State: 'VIC' };
  const { extraFields } = preClientPaysmartSettings({ clientpay_form_data: { clientpay_extra_fields } });
  expect(extraFields.map(({ label }) => label).join()).toBe('Suburb,State,PostCode,Address,Mobile Phone,Birthday,Unit');
});

test('a New Zealand account is masked, and its mandate replaces the reference of the creditor', () => {
  const mandate = {
    branch_code: '123113',
    account_number: '00030991',
    reference: 'MD',
    next_possible_charge_date: '2030-06-01',
  };
  expect(
    preClientGocardlessSetting({ scheme: 'becs_nz', creditor_info: { reference: 'CR' }, gocardless_info: mandate }),
  ).toMatchObject({
    bank_code: '**',
    branch_code: '3113',
    account_number1: '*******',
    account_number2: '91',
    reference: 'MD',
    gc_name: 'GoCardless',
    next_possible_charge_date: '01/06/2030',
  });
});
