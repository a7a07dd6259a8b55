import type { Flag, NewTable, Row } from './table';

export interface DiscountRecord extends Row {
  name: string;
  promocode: string;
  discount: string;
  type: 'percent' | 'amount';
  is_active: Flag;
  is_archived: Flag;
  order: number;
  /** How often one client may use it; 0 is no limit. */
  allow_limit_discount: number;
  /** The first and the last day; "" for no bound. */
  start_date: string;
  end_date: string;
}

/** Allows a discount on one package, membership or product. */
export interface ServiceDiscountRecord extends Row {
  discount_id: string;
  service_type: 'package' | 'membership' | 'product';
  service_id: string;
  is_enabled: Flag;
}

/** One redemption. It outlives the holding, so that deleting a purchase does not free a limited code. */
export interface DiscountUseRecord extends Row {
  discount_id: string;
  client_id: string;
  service_id: string;
  /** The client package, client membership or client product. */
  for_id: string;
  /** What was taken off the price; for a membership, off each period. */
  saved: string;
}

export const discountTables = (table: NewTable) => ({
  discounts: table<DiscountRecord>(),
  service_discounts: table<ServiceDiscountRecord>(),
  discount_uses: table<DiscountUseRecord>(),
});
