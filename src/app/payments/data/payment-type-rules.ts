import { StripeRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { PaymentType } from '#core/models/payments/payment-type';
import { needsStripeMethod } from './stored-method';

export interface TypeOptions {
  readonly excludeClientpayTypes?: boolean;
  /** The one client-pay type that is offered beside the manual ones. */
  readonly forceClientpayType?: string | null;
}

/** What the payment editor offers as payment type. */
export interface TypeOffer {
  readonly types: readonly PaymentType[];
  readonly type_id: string;
  readonly isTypeLocked: boolean;
  /** The client's stored method is offered, and switched on. */
  readonly isStoredOffered: boolean;
}

/** A list for a choice, "No payment type" first. Paysmart can't be charged from the app. */
export function typesFor(all: readonly PaymentType[], options: TypeOptions = {}): PaymentType[] {
  const { excludeClientpayTypes, forceClientpayType } = options;
  const isOffered = ({ value }: PaymentType) => {
    if (!PaymentType.isClientPayType(value)) return true;
    if (excludeClientpayTypes) return false;
    return !forceClientpayType || (value === forceClientpayType && !value.includes(PaymentGateway.PAYSMART));
  };
  return [PaymentType.DEFAULT, ...all.filter(isOffered)];
}

export function manualOffer(all: readonly PaymentType[]): TypeOffer {
  const types = typesFor(all, { excludeClientpayTypes: true });
  return { types, type_id: types[1]?.value ?? '', isTypeLocked: false, isStoredOffered: false };
}

/** Before the client is known. */
export function firstOffer(all: readonly PaymentType[], { id, type_id }: { id?: string; type_id?: string | null }) {
  const manual = manualOffer(all);
  if (!id) return { ...manual, type_id: manual.types.length > 2 ? manual.type_id : '' };
  const isTypeLocked = PaymentType.isClientPayType(type_id);
  return { ...manual, types: isTypeLocked ? typesFor(all) : manual.types, type_id: type_id ?? '', isTypeLocked };
}

/** For a new payment of a client whose stored method has this type, or who has none. */
export function clientOffer(all: readonly PaymentType[], storedType: string): TypeOffer {
  const types = typesFor(all, { forceClientpayType: storedType });
  if (!storedType || !types.some(({ value }) => value === storedType)) return manualOffer(all);
  return { types, type_id: storedType, isTypeLocked: true, isStoredOffered: true };
}

/** For a client with a usable method at Stripe. The user may still choose another type. */
export function stripeOffer(all: readonly PaymentType[]): TypeOffer {
  const types = typesFor(all, { forceClientpayType: PaymentType.STRIPE });
  return { types, type_id: PaymentType.STRIPE, isTypeLocked: false, isStoredOffered: true };
}

/** What can be charged at Stripe. A bank account that awaits its verification can't. */
export function usableStripeSource(record: StripeRecord): 'ach' | 'card' | '' {
  if (needsStripeMethod(record)) return '';
  return record.card_details?.stripe_source_type === PaymentGateway.ACH_BANK ? 'ach' : 'card';
}

/** Ends the question "Make payment using Dana's stored …". */
export function storedMethodName({ value, title }: PaymentType, stripeSource: string): string {
  if (value === PaymentType.STRIPE) return stripeSource === 'ach' ? 'bank account in Stripe' : 'card in Stripe';
  return title.replace('Credit Card', 'card in').replace('Direct Debit', 'bank account in').replace(/[()]/g, '');
}
