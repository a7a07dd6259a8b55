import { Fields, Flag, Raw } from '../record';
import { toInt } from '../value-parsers';

/** A discount as one service has it, or could have it. */
export interface ServiceDiscount {
  readonly id: string;
  readonly name?: string;
  readonly promocode?: string;
  readonly discount?: number | string;
  readonly type?: string;
  readonly is_enabled?: Flag | string;
}

/** How a package, membership or product is sold: in the client store or not, and with which discount codes. */
export interface Purchasing {
  allow_purchase: boolean;
  allowDiscount: boolean;
  discounts_ids: readonly ServiceDiscount[];
  /** How often one client may use a code; 0 is no limit. */
  allow_limit_discount: number;
  allowLimitDisccountPerClient: boolean;
  /** How many clients hold it. */
  active_clients: number;
}

export const PURCHASING_FIELDS = {
  allow_purchase: 'flag',
  allowDiscount: (_: unknown, { discounts_ids }: Raw) => Array.isArray(discounts_ids) && discounts_ids.length > 0,
  allow_limit_discount: 'int',
  active_clients: 'int',
  allowLimitDisccountPerClient: (_: unknown, { allow_limit_discount }: Raw) => toInt(allow_limit_discount) > 0,
} satisfies Fields<Purchasing>;

/** Sort positions start at 1. */
export const toOrder = (order: unknown): number => toInt(order) || 1;
