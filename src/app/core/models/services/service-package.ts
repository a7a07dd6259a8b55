/*
 * Extends the common package fields with price, expiry term and selling options. The base class
 * copies the record first, defaults follow, and a second `take` then converts the values on the
 * instance itself and derives `durationStr` and `isFreeItem`. A package made without a record gets
 * only the defaults, among them a weekly term period.
 */
import { counted } from '../../format/words';
import { Package } from './package';
import { Purchasing, PURCHASING_FIELDS, toOrder } from './purchasing';
import { take } from '../record';
import { RecurringPeriod } from '../payments/recurring-period';
import { toDecimal, toInt, toPeriodName } from '../value-parsers';

/** A package as the business offers it. */
export class ServicePackage extends Package implements Purchasing {
  /** HTML. */
  declare package_description: string;
  declare total_cost: number;
  declare isFreeItem: boolean;
  declare package_term_count: number;
  /** Empty for a package that never expires. */
  declare package_term_period: string;
  declare durationStr: string;
  declare service_category_id: string;
  declare payment_category_id: string;
  declare order: number;

  declare allow_purchase: boolean;
  declare allowDiscount: boolean;
  declare discounts_ids: Purchasing['discounts_ids'];
  declare allow_limit_discount: number;
  declare allowLimitDisccountPerClient: boolean;
  declare active_clients: number;

  constructor(record?: object | null) {
    super(record);
    this.discounts_ids ??= [];
    this.allow_limit_discount ??= 0;
    if (!record) {
      // An empty period would mean that the package never expires, so a new one starts with a real
      // period. The return leaves cost, term count and `durationStr` unset.
      this.package_term_period = RecurringPeriod.WEEKLY_NUM_TYPE;
      return;
    }
    take<ServicePackage>(this, this, {
      ...PURCHASING_FIELDS,
      total_cost: 'decimal',
      isFreeItem: (_, { total_cost }) => !toDecimal(total_cost),
      package_term_count: 'int',
      // Converts the count here as well, so the text does not depend on whether
      // `package_term_count` has been converted yet.
      durationStr: () => this.getDurationStr(this.package_term_period, toInt(this.package_term_count)),
      order: toOrder,
    });
  }

  getDurationStr(period: string, count: number): string {
    // The period alone decides: with an empty one the result is 'unlimited', even if the count is
    // 12.
    return period ? counted(count, toPeriodName(period)) : 'unlimited';
  }
}
