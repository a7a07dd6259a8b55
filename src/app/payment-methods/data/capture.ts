import type { Deed } from '#core/feedback/doubts.service';
import type { MethodKind } from '#core/models/payments/gateway-records';

/** A method was added. A US bank account that was typed in can't pay until its micro-deposits are confirmed. */
export type Added = 'usable' | 'unverified';

/** Setting up a client's recurring payment, from whichever form. */
export const recurringDeed = (clientId: string): Deed => ['recurring payment', clientId];

/** The store item for which a client registers a method. */
export interface BuyItem {
  readonly id: string;
  /** Shared by all ways of buying the item, so that an unclear payment by one is found before another. */
  readonly deed: Deed;
  readonly name?: string;
  readonly startDate?: string | null;
  readonly term_count?: number | string | null;
  readonly unlimited_membership?: boolean | number | string | null;
  readonly payment_period?: number | string | null;
  readonly total?: number | string | null;
  readonly discountId?: string | null;
}

/** The membership whose recurring payment is set up together with the method. */
export interface PaidMembership {
  readonly id: string;
  readonly start_date?: string;
  readonly owing?: number | string | null;
  readonly termPeriodStr?: string;
}

export interface CaptureOptions {
  /** The tab shown first; the card by default. */
  readonly type?: MethodKind;
  /** False replaces the stored method. */
  readonly isAdd?: boolean;
  readonly membership?: PaidMembership;
  readonly buyItem?: BuyItem;
}

export interface ContractClient {
  readonly id: string;
  readonly first?: string;
  readonly last?: string;
  readonly email?: string;
}
