/*
 * Turns the stored records of the debit gateways into the one view shape that the payment method
 * panel draws. Each view function first looks for a card or bank account in its record. Without
 * one, most return just an empty text and perhaps an add button; otherwise they add facts, notes
 * and the buttons that the viewer's rights allow. The functions only compute from their arguments,
 * so what a trainer or a client may see is decided here through the viewer.
 */
import { html } from '#core/format/markup';
import { listOf } from '#core/format/lists';
import { withoutTags } from '#core/format/plain-text';
import { linkedHtml } from '#core/format/server-html';
import { StoredDetails } from '#core/models/payments/debitsuccess-record';
import { GocardlessSettings, PayMethodRecord, PaysmartRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { getCardImage } from '#payments/data/card-brand';
import { preClientDebitsuccessSettings, preClientEziDebitSettings } from '#payments/data/gateway-forms';
import { isNoClientCard, isPresent } from '#payments/data/stored-method';
import { feeFacts } from '../ezidebit/fees';
import {
  cardFacts,
  expiryOf,
  masked,
  NO_METHOD_TEXT,
  PanelView,
  paymentButtons,
  StoredMethod,
  textOf,
  Viewer,
  when,
} from './panel-view';

const { CREDIT_CARD, BANK_ACCOUNT } = PaymentGateway;
const NO_RECURRING_TEXT = 'No recurring payments';
const UPDATE = 'Update payment method';
const EZIDEBIT_AUTHORISATION =
  'I/We authorise Global Payments Australia 1 Pty Ltd ACN 601 396 543 (User ID No 342190, 342191, 428198) to debit my/our account at the Financial Institution identified above through the Bulk Electronic Clearing System (BECS) in accordance with this Direct Debit Request.';

/**
 * The order of the arguments is the order of preference; undefined when none is present.
 */
const firstOf = (...records: (StoredDetails | undefined)[]) => records.find(isPresent);

/**
 * `gocardless_info` alone decides whether there is an account. The mandate can be viewed by
 * anyone, while removing is kept out of the client app.
 */
export function gocardlessView(record: GocardlessSettings, { mayEdit, mayPay, isClientApp }: Viewer): PanelView {
  const emptyText = 'No bank account details stored yet';
  if (!record.gocardless_info) return { emptyText, buttons: when(mayEdit, 'add', 'Add Bank Account', true) };
  return {
    emptyText,
    // The fields of its scheme are shown in place of a card.
    method: { kind: BANK_ACCOUNT, number: '', facts: [] },
    buttons: [
      ...when(true, 'mandate', 'View mandate'),
      ...when(mayEdit, 'add', 'Replace Bank Account'),
      ...paymentButtons(mayPay),
      ...when(!isClientApp, 'remove', 'Remove Bank Account'),
    ],
  };
}

/** For the client of a business with Stripe and GoCardless who has a method at neither. */
export const eitherView = (record: PayMethodRecord, { mayEdit, isAchAllowed }: Viewer): PanelView => ({
  emptyText: NO_METHOD_TEXT,
  buttons: when(mayEdit || isNoClientCard(record, isAchAllowed), 'add', 'Add new card/bank account', true),
});

export function ezidebitView(record: PayMethodRecord, viewer: Viewer): PanelView {
  const { mayEdit, isClientApp, clientName } = viewer;
  // Stored details can sit under either of two names, and the first one present is used.
  const card = firstOf(record.credit_card, record.card_data);
  const hidden = (part: unknown) => (part === 0 ? '**' : textOf(part));
  const expiry = `${hidden(card?.exp_month)}/${hidden(card?.exp_year)}`;
  const method = cardOrAccount('Ezidebit', card, firstOf(record.direct_debit, record.bank_account_data), expiry);
  if (!method) return { emptyText: NO_METHOD_TEXT, buttons: when(mayEdit, 'add', 'Add payment method', true) };

  const settings = preClientEziDebitSettings(record);
  // An empty date keeps the sentence about the client's agreement out of the notes, leaving only
  // the authorisation.
  const { agreementDate } = settings;
  // prettier-ignore
  const termAgreed = html`<b>${clientName}</b> agreed to the Ezidebit Fees and accepted the Terms &amp; Conditions for the DDR and service agreement on ${agreementDate}.`;
  return {
    emptyText: NO_METHOD_TEXT,
    method,
    hasEditIcon: mayEdit,
    hasRemoveIcon: !isClientApp,
    update: mayEdit && UPDATE,
    details: { heading: 'Fees charged to client', facts: feeFacts(settings, !!card) },
    notes: [EZIDEBIT_AUTHORISATION, ...(agreementDate ? [termAgreed] : [])],
    buttons: paymentButtons(viewer.mayPay),
  };
}

/**
 * Recurring-payment viewers get a different empty text and neither the add button nor the edit
 * icon, though `update` depends on `mayEdit` alone.
 */
export function debitsuccessView(record: PayMethodRecord, viewer: Viewer): PanelView {
  const { mayEdit, isClientRecurring, dialCode } = viewer;
  const emptyText = isClientRecurring ? NO_RECURRING_TEXT : NO_METHOD_TEXT;
  const method = debitsuccessMethod(record, viewer);
  if (!method) return { emptyText, buttons: when(mayEdit && !isClientRecurring, 'add', 'Add payment method', true) };

  const { extraFields, agreedNotice } = preClientDebitsuccessSettings(record);
  // A billing value gets the dial code only if it is a mobile number and a code is known: 61 and
  // 412345678 give `+61 412345678`. An empty value becomes a dash.
  return {
    emptyText,
    method,
    hasEditIcon: mayEdit && !isClientRecurring,
    hasRemoveIcon: !viewer.isClientApp,
    update: mayEdit && UPDATE,
    billing: extraFields.map(({ label, value, isMobile }) => ({
      label: withoutTags(label),
      value: value ? `${isMobile && dialCode ? `+${dialCode} ` : ''}${value}` : '-',
    })),
    agreement: agreedNotice,
    buttons: paymentButtons(viewer.mayPay, false),
  };
}

/** A trainer sees holder and number only as the provider itself has them. */
function debitsuccessMethod(record: PayMethodRecord, { isClientApp }: Viewer): StoredMethod | undefined {
  // Card and bank account each have two possible places. Note that the preferred place differs:
  // `clientpay_data` comes first for the card and second for the account.
  const card = firstOf(record.clientpay_data?.credit_card, record.card_data);
  const bank = firstOf(record.bank_account_data, record.clientpay_data?.direct_debit);
  const atProvider = record.ds_customer?.Paymethod;
  // Stays undefined for a trainer, which is what keeps the stored holder and number from them
  // below.
  const own = isClientApp ? (card ?? bank) : undefined;
  // Once the provider has a record, its holder is used even when empty, with no fallback to the
  // stored name.
  const holder = atProvider ? atProvider.AccountHolder : (own?.name ?? own?.account_name);
  if (card) {
    // A card wins over a bank account. Its number is left empty when there is neither a provider
    // record nor a client viewing; the expiry is shown regardless.
    return {
      kind: CREDIT_CARD,
      hasTitle: true,
      image: atProvider && getCardImage(textOf(atProvider.CreditCardType)),
      number: atProvider || own ? masked(card.ccnumber) : '',
      facts: cardFacts(holder, expiryOf(card.exp_month, card.exp_year)),
    };
  }
  // The provider's own masking is put into stars, so `XXXX123` becomes `****123`.
  const number = atProvider
    ? textOf(atProvider.AccountNo).replaceAll('X', '*')
    : own && `****${textOf(own.account_no)}`;
  // Without a bank account the result is undefined, even if the provider has a record, and the
  // view shows its empty state.
  return bank && { kind: BANK_ACCOUNT, hasTitle: true, number: number ?? '', facts: cardFacts(holder, '') };
}

/** Without buttons: Paysmart's act on the recurring payment, and the host shows them. */
export function paysmartView(record: PaysmartRecord, { isClientRecurring }: Viewer): PanelView {
  const card = firstOf(record.clientpay_data?.credit_card);
  const bank = firstOf(record.clientpay_data?.direct_debit);
  const prepared = record.clientpay_paysmart_prepared_data;
  // The prepared data mixes ordinary details with one special row named `agreement`. That row is
  // taken out of the details and returned separately, so it is not listed twice.
  const rows = listOf<{ name: string; value: string }>(prepared);
  const details = rows.filter(({ name }) => name !== 'agreement');
  // `method` may be undefined here while details and agreement are still returned, as this view
  // has no early exit.
  return {
    emptyText: isClientRecurring ? NO_RECURRING_TEXT : NO_METHOD_TEXT,
    method: cardOrAccount('Paysmart', card, bank, expiryOf(card?.exp_month, card?.exp_year)),
    details: { facts: details.map(({ name, value }) => ({ label: withoutTags(name), value: linkedHtml(value) })) },
    agreement: rows.find(({ name }) => name === 'agreement')?.value,
    buttons: [],
  };
}

/**
 * Shared by Ezidebit and Paysmart. The caller passes the expiry as finished text, because the two
 * write it differently.
 */
function cardOrAccount(
  provider: string,
  card: StoredDetails | undefined,
  bank: StoredDetails | undefined,
  expiry: string,
): StoredMethod | undefined {
  const head = { provider, hasTitle: true };
  // With both a card and a bank account given, the card is shown and the account is ignored.
  if (card) return { ...head, kind: CREDIT_CARD, number: masked(card.ccnumber), facts: cardFacts(card.name, expiry) };
  // Undefined tells the caller that nothing is stored, and Ezidebit's view then offers to add a
  // method.
  if (!bank) return undefined;
  const facts = [
    { label: 'Account name', value: textOf(bank.account_name) },
    { label: 'BSB', value: textOf(bank.bsb) },
  ];
  return { ...head, kind: BANK_ACCOUNT, number: masked(bank.account_no), facts };
}
