/*
 * Handles the GoCardless direct debit of a client, in both directions. gocardlessRecord builds the
 * data for the mandate form, and mandateFrom checks what was entered there and turns it into a
 * bank method. Both take the debit scheme from the business's country through schemeOf, so the
 * fields that are shown and those that are read agree. Billing details saved by mandateFrom come
 * back through gocardlessRecord.
 */
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Body, Call, Refusal } from '../../engine/action';
import type { BusinessRecord } from '../../records/business';
import type { PaymentMethodRecord } from '../../records/payment-methods';
import type { ClientRecord } from '../../records/people';
import { flag, isEmail, text } from '../texts';
import type { Method } from './capture';

const { AUSTRALIA, NEW_ZEALAND, UK, EURO_ZONE } = PaymentGateway.GOCARDLESS_SCHEME;
const SCHEMES: Readonly<Record<string, string>> = { 36: AUSTRALIA, 554: NEW_ZEALAND, 826: UK };
const DAYS_TO_FIRST_CHARGE = 3;

export const DEMO_BANK = 'First Savings Bank';

/**
 * A country that is not in SCHEMES gets the euro scheme, which asks for an IBAN.
 */
const schemeOf = ({ country_id }: BusinessRecord) => SCHEMES[country_id] ?? EURO_ZONE;

export function gocardlessRecord({ db, clock }: Call, business: BusinessRecord, client: ClientRecord) {
  const scheme = schemeOf(business);
  const method = db.payment_methods.find({ client_id: client.id, gateway: 'gocardless' });
  // Billing details of the mandate win over the client's own. As billingFrom drops empty values, a
  // field left blank there does not hide what the client's record has.
  const { email, phone1, phone2, address, city, zip } = { ...client, ...method?.billing };
  return {
    scheme,
    client: { email, phone1, phone2, address, city, zip },
    account_holder_name: method?.holder ?? `${client.first} ${client.last}`,
    show_account_holder_name: 1,
    account_number_text: scheme === EURO_ZONE ? 'IBAN' : '',
    guarantee_url: '/demo/terms',
    show_confirm_multi_account_checkbox: flag(scheme === AUSTRALIA || scheme === NEW_ZEALAND),
    show_confirm_checkbox: flag(scheme === UK),
    creditor_info: { gc_cr_id: `CR${business.id}`, gc_name: business.business_name, reference: `ZZ00${business.id}` },
    ...(method && { gocardless_info: mandateOf(method, scheme, clock.day(DAYS_TO_FIRST_CHARGE)) }),
    confirm_modal_title: scheme === EURO_ZONE ? 'SEPA Direct Debit Mandate' : 'Confirm your Direct Debit',
    direct_debit_gc_id_label: 'Direct Debit User ID',
    show_privacy_notice: 1,
    tooltip_pt_info: `${business.business_name}, ${db.trainers.find({ is_owner: 1 })?.email ?? ''}`,
    uk_already_setup_dd_text: 'Your Direct Debit has been set up.',
  };
}

/**
 * Shows the last digits only, behind asterisks. The `iban` stays empty outside the euro scheme.
 */
const mandateOf = (method: PaymentMethodRecord, scheme: string, next_possible_charge_date: string) => ({
  mandate_status: method.mandate_status,
  next_possible_charge_date,
  account_number: `****${method.last_digits}`,
  iban: scheme === EURO_ZONE ? `************${method.last_digits}` : '',
  bank_code: '',
  bank_name: method.bank,
  branch_code: method.branch,
  reference: `MD${method.id}`,
});

/** What was entered for the account, by the names that the client's record has. Some schemes ask for less. */
function billingFrom({ client_email: email, phone_number: phone1, address, city, zip }: Body): Record<string, string> {
  // The renaming above matters: `client_email` becomes `email` and `phone_number` becomes
  // `phone1`, the names that gocardlessRecord reads.
  const entered = Object.entries({ email, phone1, address, city, zip }).map(([name, value]) => [name, text(value)]);
  return Object.fromEntries(entered.filter(([, value]) => value));
}

export function mandateFrom(business: BusinessRecord, body: Body): Method {
  const scheme = schemeOf(business);
  // Joins fields that the form splits and drops spaces and hyphens, such as '12-3' and '45 6' to
  // '123456'.
  const joined = (...names: string[]) => names.map((name) => text(body[name]).replace(/[\s-]/g, '')).join('');
  // The euro scheme has no entry, so it falls through to an empty branch and the IBAN as the
  // number.
  const [branch, number] = {
    [AUSTRALIA]: [joined('bsb1', 'bsb2'), joined('account_number')],
    [NEW_ZEALAND]: [joined('bank_code', 'branch_code'), joined('account_number1', 'account_number2')],
    [UK]: [joined('branch_code'), joined('account_number')],
  }[scheme] ?? ['', joined('iban')];
  // The number must end in four digits because those are what is kept of it. The branch must be
  // exactly six digits, except in the euro scheme, where there is none.
  const isValid = /\d{4}$/.test(number!) && (scheme === EURO_ZONE || /^\d{6}$/.test(branch!));
  if (!isValid) throw new Refusal('The bank details are invalid');
  if (!isEmail(text(body.client_email))) throw new Refusal('The email address is invalid');
  const holder = text(body.account_holder_name);
  // Only the last four digits of the number go into the method, while the branch is kept whole.
  return {
    kind: 'bank',
    bank: DEMO_BANK,
    branch,
    last_digits: number!.slice(-4),
    holder,
    mandate_status: 'pending_submission',
    billing: billingFrom(body),
  };
}
