/*
 * Models what a client can buy in the store and what the client picks on an item's page.
 * `StoreItem` cleans the name and amounts that the kinds share; the subclasses call it through
 * `super(record)` and then run `take` on themselves to convert their own fields. Packages and
 * memberships treat credit counts differently: a package turns them into numbers plus an unlimited
 * flag, a membership keeps them as they come.
 */
import { toAmount } from '../../format/money';
import { RecurringPeriod } from '../payments/recurring-period';
import { Raw, take } from '../record';
import { isUnlimitedCount, toBoolean, toInt, toPeriodName } from '../value-parsers';

/**
 * Null and undefined become an empty text, so a missing name cannot throw or show as "undefined".
 */
const stripTags = (text: unknown) => String(text ?? '').replace(/<[^>]+>/g, '');
/**
 * The cast only satisfies the compiler; `toAmount` receives the value as it is.
 */
const amountOf = (value: unknown) => toAmount(value as string);

/** Something that the business offers in its client store. */
export class StoreItem {
  static readonly GET_DATA_REQUEST = 'client_store_data';
  static readonly CHECK_PROMOCODE_REQUEST = 'client_check_store_promocode';
  static readonly CHECK_DUPLICATE_ITEM_REQUEST = 'client_store_check_buy_duplicates';
  static readonly BUY_ITEM_REQUEST = 'client_store_buy_item';

  declare id: string;
  declare name: string;
  /** HTML. */
  declare description?: string | null;
  declare price: number;
  /** What it costs without a discount code. */
  declare total: number;
  declare order: number;
  declare payment_category_id?: string | null;
  declare service_category_id?: string | null;
  declare service_category_name?: string | null;
  declare has_discounts?: unknown;

  constructor(record: object) {
    take<StoreItem>(this, record, {
      name: stripTags,
      price: amountOf,
      // A missing, empty or numeric 0 total falls back to the price: price 50 without a total
      // gives 50. The text "0" is truthy and is used as it stands.
      total: (total, { price }) => amountOf(total || price),
      order: 'int',
    });
  }
}

/**
 * An unlimited count of -1 becomes 0 here and 'unlimited' in `titleOf`; "10" becomes 10 in both. A
 * 0 therefore does not tell none from unlimited: check `sessionUnlimited` or `classUnlimited`
 * first.
 */
const countOf = (count: unknown) => (isUnlimitedCount(count) ? 0 : toInt(count));
const titleOf = (count: unknown) => (isUnlimitedCount(count) ? 'unlimited' : toInt(count));

export class StorePackage extends StoreItem {
  /** 0 when unlimited. */
  declare count_sessions: number;
  declare count_classes: number;
  declare sessionUnlimited: boolean;
  declare classUnlimited: boolean;
  declare sessionTitle: string | number;
  declare classTitle: string | number;
  declare package_term_count: number;
  /** Display text. */
  declare expiry_date?: string | null;

  constructor(record: object) {
    super(record);
    take<StorePackage>(this, this, {
      count_sessions: countOf,
      count_classes: countOf,
      // Needs the count as it came. Once `countOf` has turned -1 into 0, the mark for unlimited is
      // gone.
      sessionUnlimited: (_, raw) => isUnlimitedCount(raw['count_sessions']),
      classUnlimited: (_, raw) => isUnlimitedCount(raw['count_classes']),
      sessionTitle: (_, raw) => titleOf(raw['count_sessions']),
      classTitle: (_, raw) => titleOf(raw['count_classes']),
      package_term_count: 'int',
    });
  }
}

/**
 * Only null and undefined become 0; texts and numbers pass through unchanged. Applying it twice
 * gives the same result, so the titles may read counts that are converted or not.
 */
const creditsOf = (count: unknown) => (count ?? 0) as string | number;

export class StoreMembership extends StoreItem {
  declare count_sessions: string | number;
  declare count_classes: string | number;
  declare sessionTitle: string | number;
  declare classTitle: string | number;
  /** Display text. */
  declare duration?: string | null;
  declare duration_f?: string | null;
  declare unlimited_membership: boolean;
  /** The number of payment periods, if the duration text contains it. */
  declare term_count?: number;
  declare minimal_term?: string | number | null;
  declare payment_period?: string | number | null;
  declare payment_period_title?: string | null;
  declare termPeriodStr: string;
  declare price_title?: string | null;
  /** The price of the whole term, paid at once. */
  declare membership_full_cost?: string | number | null;
  declare totalFullCost: number;
  /** Whether "Pay now" is preselected. */
  declare membership_once_off_purchase?: unknown;
  declare is_accumulate_membership: boolean;
  declare membership_enforce_start_date?: string | number | null;
  declare membership_enforce_day_of_month?: string | number | null;
  declare membership_enforce_fixed_start_date?: string | null;

  constructor(record: object) {
    super(record);
    take<StoreMembership>(this, this, {
      count_sessions: creditsOf,
      count_classes: creditsOf,
      sessionTitle: () => creditsOf(this.count_sessions),
      classTitle: () => creditsOf(this.count_classes),
      // Worked out from the display text, and case-sensitive. A missing duration becomes the text
      // "undefined", which does not match, so the result is false.
      unlimited_membership: () => String(this.duration).includes('rollover'),
      termPeriodStr: () => toPeriodName(this.payment_period),
      // A total that came with the record wins; if it is missing, empty or 0, the full cost is
      // used.
      totalFullCost: (total) => amountOf(total || this.membership_full_cost),
      term_count: termCountOf,
      is_accumulate_membership: toBoolean,
    });
  }
}

/**
 * Follows the same rule as `getTermCount` in `ServiceMembership`, but looks for the period while
 * the tags are still in the text and strips them only for parsing. "<b>6</b> months" gives 6 if a
 * repeat title occurs in it; a leading 0 or no number gives undefined.
 */
function termCountOf(_: unknown, { duration_f }: Raw): number | undefined {
  const text = String(duration_f ?? '').toLowerCase();
  const hasPeriod = Object.values(RecurringPeriod.REPEAT_TITLES).some((word) => text.includes(word));
  return (hasPeriod && parseFloat(stripTags(text))) || undefined;
}

export class StoreProduct extends StoreItem {
  declare photo: string;
  declare stock_turned_on: boolean;
  declare stock_quantities: number;

  constructor(record: object) {
    super(record);
    take<StoreProduct>(this, this, { photo: 'photo', stock_turned_on: 'flag', stock_quantities: 'decimal' });
  }

  /**
   * The quantity matters only while stock is turned on; a product without stock control is never
   * out of stock. Quantities below 0 count as out too.
   */
  get isOutOfStock(): boolean {
    return this.stock_turned_on && this.stock_quantities <= 0;
  }
}

/** The server's answer to a valid discount code. */
export interface AppliedCode {
  readonly discount_id?: string;
  /** The text that names the code. */
  readonly success?: string;
  readonly type?: string;
  readonly discount?: string | number;
}

/** What the client has chosen on an item's page. */
export class StoreChoices {
  /**
   * These fields have real initial values, unlike the `declare` fields above, because no record
   * fills this class.
   */
  promoCode = '';
  code: AppliedCode | undefined = undefined;
  /** Of a membership: "yyyy-MM-dd". Until one is chosen it starts on the day that the business proposes. */
  startDate: string | undefined = undefined;
  /**
   * Starts as false whatever `membership_once_off_purchase` says; this class does not read that
   * field, so a preselection has to be set from outside.
   */
  isPayNow = false;
}
