/*
 * Turns GoCardless settings into an editable entry, and that entry into problems, a request body,
 * a bank look-up and the rows of a mandate. `entryOf` comes first; the later steps take its result
 * together with the settings, because `schemeOf` decides from these which fields belong to the
 * country. Nothing is kept between calls, so the caller owns the entry.
 */
import { lines } from '#core/format/markup';
import { businessNow } from '#core/format/business-time';
import { formatDate } from '#core/format/dates';
import { GocardlessSettings } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { toBoolean } from '#core/models/value-parsers';
import { Fact } from '#core/ui/display/facts';
import { GocardlessAccountBody } from '#payments/data/method-bodies';
import { BankNameQuery } from '#payments/data/payment-gateway.service';
import { missing, Problem } from '../fields/problems';

export function schemeOf({ scheme }: GocardlessSettings) {
  const { AUSTRALIA, NEW_ZEALAND, UK, EURO_ZONE } = PaymentGateway.GOCARDLESS_SCHEME;
  const [isAu, isNz, isUk, isEuro] = [
    scheme === AUSTRALIA,
    scheme === NEW_ZEALAND,
    scheme === UK,
    scheme === EURO_ZONE,
  ];
  // A scheme that equals none of the four leaves all flags false; `entryProblems` then still asks
  // for the account number and the email.
  return { isAu, isNz, isUk, isEuro, isBecs: isAu || isNz, hasAddress: isNz || isUk || isEuro };
}

/** A new account starts with the client's own details; only the read-only view shows the stored numbers. */
export function entryOf(settings: GocardlessSettings, isOnlyView = false) {
  // From an empty object every bank field below comes out undefined, while name, contact and
  // address still come from `settings`.
  const stored: GocardlessSettings = isOnlyView ? settings : {};
  return {
    accountHolderName: settings.account_holder_name,
    email: settings.email,
    phone: settings.phone_number,
    address: settings.address,
    city: settings.city,
    zip: settings.zip_code,
    bsb1: stored.bsb1,
    bsb2: stored.bsb2,
    /** The IBAN in the euro zone. */
    accountNo: stored.gocardless_info?.iban || stored.gocardless_info?.account_number,
    bankCode: stored.bank_code,
    branchCode: stored.branch_code,
    accountNo1: stored.account_number1,
    accountNo2: stored.account_number2,
    term: false,
  };
}

export type AccountEntry = ReturnType<typeof entryOf>;

/**
 * Accepts unaccented letters, digits and white space: `Ann Lee` passes, `Jörg` does not. A blank
 * name passes too, as reporting that is left to `missing`.
 */
export const isHolderName = (name: string | null | undefined) => !/[^a-z\d\s]/i.test(name ?? '');

/** Where the server hides the name, a stored one that it would refuse, such as O'Brien, must still be corrected. */
export const hasHolderField = ({ show_account_holder_name, account_holder_name }: GocardlessSettings) =>
  toBoolean(show_account_holder_name) || !isHolderName(account_holder_name);

export function entryProblems(card: AccountEntry, settings: GocardlessSettings, isAdd: boolean): Problem[] {
  const { isAu, isNz, isUk, hasAddress } = schemeOf(settings);
  const { bsb1, bsb2, accountNo, bankCode, branchCode, accountNo1, accountNo2, phone, address, city, zip } = card;
  // Spreading `false` adds no keys, so a field outside the scheme is not checked at all. The UK
  // asks for `accountNo`, `branchCode`, email and address; New Zealand replaces `accountNo` with
  // four parts and a phone number. An unticked `term` is a problem only for a new account whose
  // settings have a label for it.
  return missing({
    ...(hasHolderField(settings) && { accountHolderName: card.accountHolderName }),
    ...(isAu && { bsb1, bsb2 }),
    ...(isNz ? { bankCode, branchCode, accountNo1, accountNo2, phone } : { accountNo }),
    ...(isUk && { branchCode }),
    email: card.email,
    ...(hasAddress && { address, city, zip }),
    ...(isAdd && settings.gocardless_term_label && { term: card.term }),
  });
}

/** What was never filled is undefined, and so left out of the request. */
export function accountBody(cid: string, card: AccountEntry, settings: GocardlessSettings): GocardlessAccountBody {
  const { isAu, isNz, isEuro } = schemeOf(settings);
  // Values are copied unchecked, as finding gaps is the task of `entryProblems`. The same
  // `accountNo` is sent as `iban` in the euro zone and as `account_number` elsewhere; New Zealand
  // also sends its separate parts.
  return {
    cid,
    ...(isEuro ? { iban: card.accountNo } : { account_number: card.accountNo }),
    client_email: card.email,
    account_holder_name: card.accountHolderName,
    branch_code: card.branchCode,
    address: card.address,
    city: card.city,
    zip: card.zip,
    ...(isAu && { bsb1: card.bsb1, bsb2: card.bsb2 }),
    ...(isNz && {
      bank_code: card.bankCode,
      account_number1: card.accountNo1,
      account_number2: card.accountNo2,
      phone_number: card.phone,
    }),
  };
}

/**
 * The order matters, because the look-up joins these into one number and the mandate prints them
 * with dashes: 01, 0234, 0567890 and 00 become `010234056789000` or `01 - 0234 - 0567890 - 00`.
 */
const newZealandParts = (card: AccountEntry) => [card.bankCode, card.branchCode, card.accountNo1, card.accountNo2];

/** Nothing for a scheme without a bank look-up. */
export function bankNameQuery(card: AccountEntry, settings: GocardlessSettings): BankNameQuery | undefined {
  // New Zealand sends bank and branch inside the account number, so `branch_code` is null.
  // Australia sends them apart: the halves 123 and 456 become the branch code `123456`.
  const { isAu, isNz } = schemeOf(settings);
  if (isNz) return { account_number: newZealandParts(card).join(''), branch_code: null, bank_code: 'ABNA' };
  if (isAu) return { account_number: card.accountNo ?? '', branch_code: `${card.bsb1}${card.bsb2}`, bank_code: null };
  return undefined;
}

/** Plain text. A blank keeps the row of an empty value. */
const row = (label: string, value?: string | null): Fact => ({ label, value: lines(value || '\u00a0') });

export const creditorFacts = ({ gc_name, reference }: GocardlessSettings): Fact[] => [
  row('Creditor name', gc_name),
  row('Creditor identifier', reference),
  row('Creditor address'),
];

/**
 * `bankName` is shown for Australia and New Zealand only, the same schemes for which
 * `bankNameQuery` returns a query. Until it is passed in, its row stays blank.
 */
export function accountFacts(card: AccountEntry, settings: GocardlessSettings, bankName?: string): Fact[] {
  const { isAu, isNz, isUk, isEuro, isBecs } = schemeOf(settings);
  const common = [
    row('Date', formatDate(businessNow(), 'dd MMMM, yyyy')),
    row('Account holder name', card.accountHolderName),
    row('Email', card.email),
  ];
  // The euro zone has its own set of rows and returns early, so the conditional rows below do not
  // concern it.
  if (isEuro) {
    return [
      ...common,
      row('Account Number (IBAN)', card.accountNo),
      row('Bank Code', card.bankCode),
      row('Address', card.address),
      row('Reference', 'Available after confirmation'),
    ];
  }
  // A row whose condition fails is `false`, and the filter removes just those. A row with a blank
  // value is still an object and stays.
  return [
    ...common,
    isAu && row('BSB', `${card.bsb1} - ${card.bsb2}`),
    row('Account number', isNz ? newZealandParts(card).join(' - ') : card.accountNo),
    isUk && row('Branch code', card.branchCode),
    isNz && row('Phone', card.phone),
    isBecs && row('Bank name', bankName),
  ].filter((fact) => fact !== false);
}
