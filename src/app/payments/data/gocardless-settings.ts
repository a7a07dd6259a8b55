/*
 * Builds the flat settings of the GoCardless form from the server's nested record. The record is
 * copied first, then the client, the consent text, the creditor and the stored mandate are laid
 * over it in that order. A part that is missing adds nothing, so the record's own values show
 * through. The functions keep no state and leave the record unchanged.
 */
import { GocardlessMandate, GocardlessRecord, GocardlessSettings } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { toBoolean } from '#core/models/value-parsers';
import { Environment } from '#core/base/environment';
import { isPresent } from './stored-method';

const { AUSTRALIA, NEW_ZEALAND, UK } = PaymentGateway.GOCARDLESS_SCHEME;

const SEVERAL_SIGNERS =
  'If more than one person is required to authorise Direct Debits Requests on this account you should obtain the authorisation of all required parties before completing this form. By clicking “Add Bank Account” you are confirming you have obtained this authorisation.';
const ONE_SIGNER =
  'I confirm that I am the account holder and am authorised to set up Direct Debit payments on this account.';

export function preClientGocardlessSetting(record: GocardlessRecord): GocardlessSettings {
  const { client, creditor_info: creditor } = record;
  // A mandate that fails isPresent becomes undefined and is written back as such, so readers of
  // the result need no second check.
  const mandate = isPresent(record.gocardless_info) ? record.gocardless_info : undefined;
  const term = termOf(record);
  // The order of the spreads decides which value wins. The mandate comes last, so its reference
  // "MD" replaces the creditor's "CR"; a mandate without a reference still overwrites it with
  // undefined.
  return {
    ...record,
    gocardless_info: mandate,
    ...(client && {
      account_number_text: record.account_number_text || 'Account Number',
      email: client.email,
      phone_number: client.phone1 || client.phone2 || '',
      address: client.address,
      city: client.city,
      zip_code: client.zip,
      direct_debit_logo: `${Environment.BASE_URL}/images/direct_debit2x.png`,
      guarantee_url: record.guarantee_url ? Environment.BASE_URL + record.guarantee_url : '',
    }),
    ...(term && { gocardless_term_label: term }),
    ...(creditor && {
      gc_cr_id: creditor.gc_cr_id,
      gc_name: creditor.gc_name || 'GoCardless',
      reference: creditor.reference,
    }),
    ...(mandate && storedAccount(mandate, record)),
  };
}

/**
 * An empty result means that there is nothing to confirm, and the caller then leaves the label
 * out.
 */
function termOf({ scheme, ...record }: GocardlessRecord): string {
  // The UK scheme returns here, so the flag for several signers has no effect on it.
  if (scheme === UK) return toBoolean(record.show_confirm_checkbox) ? ONE_SIGNER : '';
  const isAsked =
    (scheme === AUSTRALIA || scheme === NEW_ZEALAND) && toBoolean(record.show_confirm_multi_account_checkbox);
  return isAsked ? SEVERAL_SIGNERS : '';
}

function storedAccount(mandate: GocardlessMandate, { scheme, next_possible_charge_date }: GocardlessRecord) {
  const { account_number, bank_code, bank_name, branch_code, reference } = mandate;
  // The mandate's own date goes before the one on the record.
  const chargeDate = mandate.next_possible_charge_date || next_possible_charge_date;
  // The date is rearranged as text, so no time zone can shift the day: "2030-06-01T00:00" becomes
  // "01/06/2030", and text of another form passes unchanged. For Australia a branch code "123456"
  // is split into "123" and "456". The New Zealand spread must stay last, because it replaces
  // bank_code and branch_code set above it.
  return {
    status: mandate.mandate_status === 'pending_submission' ? 'Pending Submission' : 'Active',
    ...(chargeDate && { next_possible_charge_date: chargeDate.replace(/^(\d{4})-(\d\d)-(\d\d).*/, '$3/$2/$1') }),
    account_number,
    bank_code,
    bank_name,
    branch_code,
    reference,
    ...(scheme === AUSTRALIA && { bsb1: branch_code?.slice(0, 3), bsb2: branch_code?.slice(3) }),
    ...(scheme === NEW_ZEALAND && {
      bank_code: '**',
      branch_code: branch_code?.slice(2),
      account_number1: '*******',
      account_number2: account_number?.slice(-2),
    }),
  };
}
