import { Text } from '#core/format/markup';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Fact } from '#core/ui/display/facts';

/** Who looks at the panel. */
export interface Viewer {
  readonly clientName: string;
  readonly isClientApp: boolean;
  /** False for a client whom the business forbids it, and until that is known. */
  readonly mayEdit: boolean;
  /** A trainer who may take payments. */
  readonly mayPay: boolean;
  readonly isAchAllowed: boolean;
  readonly isClientRecurring: boolean;
  readonly dialCode: string;
}

export interface StoredMethod {
  readonly id?: string;
  readonly kind: keyof typeof PaymentGateway.CARD_TYPES;
  /** The card's brand. */
  readonly image?: string;
  readonly provider?: string;
  readonly hasTitle?: boolean;
  readonly number: string;
  readonly facts: readonly Fact[];
  /** A US bank account that awaits its micro-deposits. */
  readonly isUnverified?: boolean;
  readonly failedAttempts?: number;
}

export interface OtherMethod extends StoredMethod {
  readonly note: string;
}

export interface PanelButton {
  readonly action: 'add' | 'addAch' | 'mandate' | 'payment' | 'recurring' | 'remove';
  readonly label: string;
  readonly hasPlus?: boolean;
}

/** All that the panel shows of one gateway's record. */
export interface PanelView {
  /** The one that pays; none gives the empty state. */
  readonly method?: StoredMethod;
  readonly others?: readonly OtherMethod[];
  readonly emptyText: string;
  readonly hasEditIcon?: boolean;
  readonly hasRemoveIcon?: boolean;
  /** Right under the card. */
  readonly update?: string | false;
  readonly details?: { readonly heading?: string; readonly facts: readonly Fact[] };
  readonly billing?: readonly Fact[];
  readonly notes?: readonly Text[];
  /** Formatted text of the provider. */
  readonly agreement?: string;
  readonly buttons: readonly PanelButton[];
}

export const NO_METHOD_IMAGE = 'assets/icon/client_transactions_empty.svg';
export const NO_METHOD_TEXT = 'No card/bank details stored yet';

export const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');
export const masked = (digits: unknown) => `**** **** **** ${textOf(digits)}`;
export const expiryOf = (month: unknown, year: unknown) => `${textOf(month).replace(/^.$/, '0$&')}/${textOf(year)}`;

export const cardFacts = (holder: unknown, expiry: string): Fact[] => [
  { label: 'Card holder', value: textOf(holder) },
  { label: 'Exp. Date', value: expiry },
];

export const when = (isShown: unknown, action: PanelButton['action'], label: string, hasPlus = false): PanelButton[] =>
  isShown ? [{ action, label, hasPlus }] : [];

export const paymentButtons = (mayPay: boolean, maySchedule = true) => [
  ...when(mayPay, 'payment', 'New payment', true),
  ...when(mayPay && maySchedule, 'recurring', 'New recurring payment', true),
];
