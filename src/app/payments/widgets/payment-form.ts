/*
 * Holds the payment editor's form apart from its component: `formOf` turns a stored payment into
 * editable fields, `paymentRules` tests them, and `paymentOf` turns them back into a `Payment`.
 * The offer of payment types is part of the same form, so `type_id` comes from `firstOffer` and
 * not straight from the payment. `stored` stays beside the edited fields as the base of the
 * payment to save.
 */
import { isEmpty } from '#core/format/checks';
import { Amount, roundMoney, toCents } from '#core/format/money';
import { Client } from '#core/models/clients/client';
import { Payment } from '#core/models/payments/payment';
import { PaymentType } from '#core/models/payments/payment-type';
import { Rule } from '#core/ui/form/rules';
import { editorDay } from '../data/editor-day';
import { firstOffer, TypeOffer } from '../data/payment-type-rules';

/**
 * `TypeOffer` is read-only, while the form has to be writable, so this strips `readonly` from each
 * member.
 */
type Editable<T> = { -readonly [Name in keyof T]: T[Name] };

export interface PaymentForm extends Editable<TypeOffer> {
  /** The payment as the server has it. */
  readonly stored: Payment;
  client: Client | undefined;
  /** The type of the client's stored method; empty when there is none. */
  storedType: string;
  stripeSource: string;
  date: string;
  amount: Amount;
  category_id: string;
  notes: string | undefined;
  email_receipt: boolean;
}

/** A new payment is one of today, also when its editor was opened yesterday. */
export function formOf(stored: Payment, types: readonly PaymentType[]): PaymentForm {
  const { client, date, amount, category_id, notes, email_receipt } = stored;
  return {
    ...firstOffer(types, stored),
    stored,
    client,
    storedType: '',
    stripeSource: '',
    date: editorDay(date),
    amount,
    category_id: category_id || '',
    notes,
    email_receipt,
  };
}

/**
 * A change of client, date or payment type alone doesn't count as typed.
 */
export const isTyped = (form: PaymentForm, before: PaymentForm): boolean =>
  (['amount', 'category_id', 'notes'] as const).some((field) => form[field] !== before[field]);

/**
 * The edited fields are written onto a new `Payment`, so what the form doesn't edit comes from
 * `stored`. A date of `2026-03-02` becomes `2026-03-02 00:00:00`.
 */
export const paymentOf = ({ stored, client, date, amount, type_id, category_id, notes, email_receipt }: PaymentForm) =>
  Object.assign(new Payment(stored), {
    client_id: client?.id,
    date: `${date} 00:00:00`,
    amount: roundMoney(amount),
    type_id,
    category_id,
    notes,
    email_receipt,
  });

interface Limits {
  readonly maxAmount?: number;
  readonly isRequiredNotes: boolean;
  /** A stored amount that can't be changed; it is 0 after a full refund. */
  readonly isAmountFixed: boolean;
}

export const paymentRules = ({ maxAmount, isRequiredNotes, isAmountFixed }: Limits): Rule<PaymentForm>[] => [
  { field: 'client', isBroken: ({ client }) => !client?.id, message: 'Please choose received from!' },
  { field: 'type_id', isBroken: ({ type_id }) => !type_id, message: 'Please choose payment type!' },
  {
    field: 'amount',
    // Compared in cents: with a maximum of 19.99, an amount of 20 is broken, as 2000 > 1999, while
    // '19.99' passes. Without a maximum there is no upper limit.
    isBroken: ({ amount }) => !!maxAmount && toCents(amount) > toCents(maxAmount),
    message: `The payment amout must be between 1 - ${maxAmount}.`,
  },
  {
    field: 'notes',
    isBroken: ({ notes }) => isRequiredNotes && isEmpty(notes),
    message: 'Please enter payment notes!',
  },
  {
    field: 'amount',
    isBroken: ({ amount }) => !isAmountFixed && toCents(amount) <= 0,
    message: 'Please enter payment amount!',
  },
  { field: 'date', isBroken: ({ date }) => !date, message: 'Please enter payment date!' },
];
