/*
 * Builds on the fields that `Membership` has filled and adds what selling needs: price, purchase
 * switches, discounts, start rules and the term in words. The constructor runs in a fixed order:
 * the base class copies the record, defaults fill gaps, then a second `take` converts the
 * instance's own values in place. Without a record it stops after the defaults.
 */
import { Membership } from './membership';
import { Purchasing, PURCHASING_FIELDS, toOrder } from './purchasing';
import { take } from '../record';
import { RecurringPeriod } from '../payments/recurring-period';

/** A membership as the business offers it. */
export class ServiceMembership extends Membership implements Purchasing {
  declare name: string;
  /** HTML. */
  declare membership_description: string;
  declare payment_amount: number;
  declare payment_period: string;
  /** The term in words, with HTML tags, such as "<b>12</b> weeks". */
  declare duration_f?: string;
  declare durationStr?: string;
  declare service_category_id: string;
  declare payment_category_id: string;
  declare order: number;

  declare allow_purchase: boolean;
  declare allow_once_off_purchase: boolean;
  declare allowDiscount: boolean;
  declare discounts_ids: Purchasing['discounts_ids'];
  declare allow_limit_discount: number;
  declare allowLimitDisccountPerClient: boolean;
  declare active_clients: number;

  declare is_accumulate_membership: boolean;
  declare is_accumulate_membership_has_expire: boolean;
  declare accumulate_membership_expire_periods: number;
  declare membership_enforce_start_date: string;
  declare membership_enforce_fixed_start_date: string;
  declare membership_enforce_day_of_month: string;
  declare membership_enforce_day_of_week: string;

  constructor(record?: object | null) {
    super(record);
    // Set before the second pass and before the early return, so a new membership also has a list
    // and a limit. An empty list makes `allowDiscount` false, and a limit of 0 makes
    // `allowLimitDisccountPerClient` false.
    this.discounts_ids ??= [];
    this.allow_limit_discount ??= 0;
    if (!record) return;
    // Source and target are the same object: `super(record)` has already put the record's values
    // on it.
    take<ServiceMembership>(this, this, {
      ...PURCHASING_FIELDS,
      payment_amount: 'decimal',
      allow_once_off_purchase: 'flag',
      is_accumulate_membership: 'flag',
      is_accumulate_membership_has_expire: 'flag',
      accumulate_membership_expire_periods: 'int',
      term_count: () => this.getTermCount(this.duration_f),
      durationStr: () => this.getDurationStr(this.duration_f),
      order: toOrder,
    });
  }

  getDurationStr(duration: string | undefined): string | undefined {
    // Removes tags only; "<b>12</b> weeks" becomes "12 weeks". A missing duration stays undefined.
    return duration?.replace(/<[^>]*>/g, '');
  }

  /** The leading number of the text, only if the text names a period. */
  getTermCount(duration: string | undefined): number | undefined {
    // Tags go first because `parseFloat` would give NaN for a text that starts with "<b>". Lower
    // case lets the titles match whatever the capitals in the text.
    const text = this.getDurationStr(duration)?.toLowerCase() ?? '';
    const isTerm = Object.values(RecurringPeriod.REPEAT_TITLES).some((word) => text.includes(word));
    // "12 weeks" gives 12 if a repeat title occurs in it. No title, no leading number and a
    // leading 0 all end as undefined.
    return (isTerm && parseFloat(text)) || undefined;
  }
}
