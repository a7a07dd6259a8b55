import type { Flag, NewTable, Row } from './table';

export interface ServiceCategoryRecord extends Row {
  service: 'membership' | 'package' | 'product' | 'workout';
  name: string;
  order: number;
}

/** What every item on offer has, and how it is sold. */
export interface OfferRecord extends Row {
  name: string;
  order: number;
  service_category_id: string;
  payment_category_id: string;
  allow_purchase: Flag;
  /** How often one client may use a code; 0 is no limit. */
  allow_limit_discount: number;
}

export interface PackageRecord extends OfferRecord {
  package_description: string;
  total_cost: string;
  /** -1 without a limit. */
  count_sessions: number;
  count_classes: number;
  package_term_count: number;
  /** A period id, "" for a package that never expires. */
  package_term_period: string;
  share_with: readonly string[];
}

export interface MembershipRecord extends OfferRecord {
  membership_description: string;
  payment_amount: string;
  payment_period: string;
  term_count: number;
  term_period: string;
  /** Runs until it is cancelled. */
  unlimited_membership: Flag;
  minimal_term: number | null;
  /** Credits for each period of their kind; -1 without a limit. */
  count_sessions: number;
  count_sessions_period: string;
  count_classes: number;
  count_classes_period: string;
  allow_once_off_purchase: Flag;
  is_accumulate_membership: Flag;
  is_accumulate_membership_has_expire: Flag;
  accumulate_membership_expire_periods: number | null;
  /** A rule of its own for the start; "" leaves it to the business. */
  membership_enforce_start_date: string;
  membership_enforce_fixed_start_date: string;
  membership_enforce_day_of_month: string;
  membership_enforce_day_of_week: string;
  share_with: readonly string[];
}

export interface ProductRecord extends OfferRecord {
  description: string;
  photo: string;
  product_price: string;
  /** Its price is paid into the client's balance. */
  increase_client_balance: Flag;
  stock_turned_on: Flag;
  stock_quantities: number;
  stock_alert: Flag;
}

export const serviceTables = (table: NewTable) => ({
  service_categories: table<ServiceCategoryRecord>(),
  packages: table<PackageRecord>(),
  memberships: table<MembershipRecord>(),
  products: table<ProductRecord>(),
});
