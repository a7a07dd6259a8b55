import type { Flag } from '#core/models/record';
import type { ServiceDiscount } from '#core/models/services/purchasing';

type Bit = 0 | 1;

/** -1 is unlimited. */
interface Credits {
  readonly count_sessions: number | null;
  readonly count_classes: number | null;
}

interface Shared {
  /** Ids of family members; null for none. */
  readonly share_with: readonly string[] | null;
}

interface MembershipTerms extends Credits {
  readonly membership_description: string;
  readonly term_count: number | null;
  readonly term_period: string;
  readonly count_sessions_period: string;
  readonly count_classes_period: string;
}

interface TemplateBody {
  /** Missing for a new one. */
  readonly id?: string;
  readonly name: string;
  readonly allow_purchase: Bit;
  readonly discounts_ids: readonly ServiceDiscount[] | null;
  readonly allow_limit_discount: number | null;
  readonly payment_category_id: string;
  readonly service_category_id: string;
}

export interface MembershipBody extends TemplateBody, MembershipTerms, Shared {
  readonly payment_amount: number | null;
  readonly payment_period: string;
  readonly minimal_term: number | null;
  readonly allow_once_off_purchase: Bit;
  readonly unlimited_membership: Bit;
  readonly term_period_unlimited: string;
  readonly is_accumulate_membership: Bit;
  readonly is_accumulate_membership_has_expire: Bit;
  readonly accumulate_membership_expire_periods: number | null;
  /** These four are left out when the template follows the business's start rule. */
  readonly membership_enforce_start_date?: string;
  readonly membership_enforce_fixed_start_date?: string;
  readonly membership_enforce_day_of_month?: string;
  readonly membership_enforce_day_of_week?: string;
}

export interface PackageBody extends TemplateBody, Credits, Shared {
  readonly total_cost: number | null;
  readonly package_description: string;
  readonly package_term_period: string;
  readonly package_term_count: number | null;
}

export interface ProductBody extends TemplateBody {
  readonly description: string;
  readonly product_price: number | null;
  readonly increase_client_balance: Bit;
  readonly stock_turned_on?: Flag;
  readonly stock_quantities: number;
  readonly stock_alert?: Flag;
}

interface Assignment<Fields> {
  readonly client_id: string;
  /** The template's values, as changed for this client. Prices are before the discount. */
  readonly custom_fields: Fields & { readonly assigned_by_trainer_id?: string; readonly discount_id?: string };
}

interface MembershipFields extends MembershipTerms {
  readonly membership_name: string;
  readonly owing: number | null;
  readonly unlimited_membership?: 1;
  readonly minimal_term?: number | null;
  /** Keys of the periods to skip. */
  readonly excluded_timeframes: readonly string[];
}

export interface MembershipAssignment extends Assignment<MembershipFields>, Shared {
  readonly membership_id?: string;
  readonly start_date: string;
  readonly connect_rec_payment: boolean;
  readonly payment_category_id: string;
}

interface PackageFields extends Credits {
  readonly package_name: string;
  readonly package_description: string;
  readonly owing: number;
}

export interface PackageAssignment extends Assignment<PackageFields>, Shared {
  readonly package_id?: string;
  /** Unix seconds of the day's midnight in UTC. */
  readonly expiry_date_ts: number | null;
  readonly renew: boolean;
  readonly collect_pay_now_for_package?: 1;
  readonly collect_pay_now_for_package_count?: number | null;
  /** Both periods are words, such as "Weekly". */
  readonly collect_pay_now_for_package_period?: string;
  readonly collect_pay_for_auto_renew?: 1;
  readonly reccuring_payment_for_package_count?: number | null;
  readonly reccuring_payment_for_package_period?: string;
}

interface ProductFields {
  readonly name: string;
  readonly description: string;
  readonly product_price: number | null;
}

export interface ProductAssignment extends Assignment<ProductFields> {
  readonly product_id?: string;
}
