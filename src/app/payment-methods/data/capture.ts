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
  /**
   * Called by a form that buys the item, since filling it takes a while: the item as it is by now. Resolves with nothing
   * unless the client agrees to a price that has changed.
   */
  readonly renew: () => Promise<BuyItem | undefined>;
}

/** The membership whose recurring payment is set up together with the method. */
export interface PaidMembership {
  readonly id: string;
  readonly start_date?: string;
  readonly owing?: number | string | null;
  readonly termPeriodStr?: string;
  /** As for `BuyItem`. */
  readonly renew: () => Promise<unknown>;
}

export interface CaptureOptions {
  /** The tab shown first; the card by default. */
  readonly type?: MethodKind;
  readonly membership?: PaidMembership;
  readonly buyItem?: BuyItem;
}

export interface ContractClient {
  readonly id: string;
  readonly first?: string;
  readonly last?: string;
  readonly email?: string;
}
