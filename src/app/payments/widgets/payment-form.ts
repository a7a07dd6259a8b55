import { isEmpty } from '#core/format/checks';
import { Amount, toCents } from '#core/format/money';
import { Client } from '#core/models/clients/client';
import { Rule } from '#core/ui/form/rules';
import { TypeOffer } from '../data/payment-type-rules';

type Editable<T> = { -readonly [Name in keyof T]: T[Name] };

export interface PaymentForm extends Editable<TypeOffer> {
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

export const emptyPaymentForm = (): PaymentForm => ({
  types: [],
  type_id: '',
  isTypeLocked: false,
  isStoredOffered: false,
  client: undefined,
  storedType: '',
  stripeSource: '',
  date: '',
  amount: null,
  category_id: '',
  notes: undefined,
  email_receipt: false,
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
