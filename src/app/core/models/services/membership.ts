/*
 * Turns a server record of a membership into typed fields, and holds the request codes, modes and
 * status texts used with it. The constructor hands the record to `take` with a map of converters:
 * a name such as 'decimal' converts the field of that key, while a function gets the field's value
 * and the raw record, so it can derive one field from another. The unlimited flags, period names
 * and `isFreeItem` come about in this second way. `ServiceMembership` extends the class and
 * converts further fields in a second pass.
 */
import { take } from '../record';
import { isUnlimitedCount, toCreditCount, toDecimal, toPeriodName } from '../value-parsers';

/** What the memberships on offer and those that clients hold have in common. */
export class Membership {
  static readonly GET_ALL_SERVICES_REQUEST = 'services_memberships';
  static readonly SERVICE_REQUEST = 'service_membership';
  static readonly CLIENT_REQUEST = 'client_memberships';
  static readonly PAYMENT_PERIODS_REQUEST = 'membership_payment_periods';
  static readonly MANAGEMENT_REQUEST = 'membership_management';
  static readonly RECURRING_PERIOD_REQUEST = 'recurring_period';
  static readonly RETRY_CHARGE_REQUEST = 'retry_charge';
  static readonly STOP_AUTO_RETRIES = 'stop_auto_retry';
  static readonly SKIP_PAYMENT_PERIOD = 'skip_payment_period';
  static readonly GENERATE_RECURRING_PERIODS_REQUEST = 'generate_recurring_periods';
  static readonly ASSIGN_CLIENT_REQUEST = 'assign_membership';
  static readonly GET_SCHEDULE_DATA_REQUEST = 'get_membership_schedule_data';
  static readonly GET_SCHEDUE_ITEM_REQUEST = 'get_schedule_items_for_memberships';
  static readonly GET_WARNING_BEFORE_EDIT_REQUEST = 'checking_before_edit_membership';

  /** Modes of `MANAGEMENT_REQUEST`. */
  static readonly MANAGE_CREDITS_MODE = 'set_credits';
  static readonly MANAGE_RECURRING_AMOUNT_MODE = 'set_recurring_item_amount';
  static readonly MANAGE_CANCEL_MODE = 'cancel';
  static readonly MANAGE_REMOVE_SCHEDULED_CANCELLATION_MODE = 'remove_scheduled_cancellation';
  static readonly MANAGE_START_DATE_MODE = 'set_start_date';
  static readonly MANAGE_PAUSE_MODE = 'pause';
  static readonly MANAGE_RESUME_MODE = 'resume';
  static readonly MANAGE_RECURRING_PAYMENT = 'setup_recurring_payment';
  static readonly MANAGE_DELETE_MODE = 'delete';

  /**
   * Statuses of a membership. `ACTIVE_MODE` below has the same text 'active' but names a list, so
   * the two are not interchangeable in meaning.
   */
  static readonly ACTIVE_TYPE = 'active';
  static readonly PAUSED_TYPE = 'paused';
  static readonly CANCELLED_TYPE = 'cancelled';
  static readonly FINISHED_TYPE = 'finished';

  /** Lists of a client's memberships; `ALL_MODE` asks for both to be loaded again. */
  static readonly ACTIVE_MODE = 'active';
  static readonly HISTORY_MODE = 'history';
  static readonly ALL_MODE = 'all_mode';
  static readonly MEMBERSHIP_OWINGS_VIEW_MODE = 'membership-owings-view';
  static readonly EVENT_SESSIONS_TYPE = 'sessions';
  static readonly EVENT_CLASSES_TYPE = 'classes';

  /**
   * The fields use `declare`, which emits no code. A plain field could be reset to undefined once
   * `super()` returns in a subclass, wiping what `take` had just stored.
   */
  declare id: string;
  /** A count of -1 means unlimited. */
  declare count_sessions: number;
  declare count_classes: number;
  declare count_sessions_period: string;
  declare count_classes_period: string;
  declare sessionUnlimited: boolean;
  declare classUnlimited: boolean;
  declare sessionPeriodStr: string;
  declare classPeriodStr: string;
  declare term_count?: number;
  declare term_period: string;
  declare termPeriodStr: string;
  declare minimal_term: number;
  /** Runs until it is cancelled. */
  declare unlimited_membership: boolean;
  declare isFreeItem: boolean;

  constructor(record?: object | null) {
    take<Membership>(this, record, {
      // Tests the count in the raw record rather than the one on the instance, so the flag does
      // not depend on whether `toCreditCount` has already run.
      classUnlimited: (_, { count_classes }) => isUnlimitedCount(count_classes),
      sessionUnlimited: (_, { count_sessions }) => isUnlimitedCount(count_sessions),
      minimal_term: 'decimal',
      unlimited_membership: 'flag',
      termPeriodStr: (_, { term_period }) => toPeriodName(term_period),
      classPeriodStr: (_, { count_classes_period }) => toPeriodName(count_classes_period),
      sessionPeriodStr: (_, { count_sessions_period }) => toPeriodName(count_sessions_period),
      // Derived from the raw `payment_amount`, which this class neither declares nor converts;
      // `ServiceMembership` does both. Only an exact 0 after conversion counts as free.
      isFreeItem: (_, { payment_amount }) => toDecimal(payment_amount) === 0,
      count_classes: toCreditCount,
      count_sessions: toCreditCount,
    });
  }

  // No screen uses what follows.

  static readonly MANAGE_DURATION_MODE = 'set_membership_duration';
  static readonly MANAGE_PAYMENT_AMOUNT_MODE = 'update_payment_amount';
  getCreditCount(count: unknown): number {
    return toCreditCount(count);
  }
}
