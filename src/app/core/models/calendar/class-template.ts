import { take } from '../record';
import { toIds } from '../value-parsers';

/** A predefined kind of class, whose values a new event takes over. */
export class ClassTemplate {
  static readonly CODE = 'classtemplates';
  static readonly GET_ALL_SERVICES_REQUEST = 'services_class_templates';
  static readonly SERVICE_REQUEST = 'service_class_template';
  /** Sentinel for "no template". */
  static readonly DEFAULT_TEMPLATE = { id: '', name: 'No class template' } as const;

  /**
   * These declarations produce no code and set no defaults, so a template built without a record
   * has no `id` or `name` to rely on.
   */
  declare id: string;
  declare name: string;
  declare description: string;
  /** Seconds. */
  declare duration: number;
  declare rate: number;
  /** -1 without a limit. */
  declare max_number: number;
  declare category_id: string;
  declare location_id: string;
  declare payment_category_id: string;
  declare shared_room_event_id: string;
  declare enable_booking: boolean;
  declare cancellation_policy: number;
  declare cancellation_policy_type: string;
  declare restrict_booking_opts: string;
  declare restrict_booking_package_ids: readonly string[];
  declare restrict_booking_membership_ids: readonly string[];
  /** The booking restriction as the catalogue's list names it. */
  declare restriction?: string;
  declare packages?: readonly string[];
  declare memberships?: readonly string[];
  declare order: number;

  declare trainer_class_rate: string | number;
  declare trainer_class_rate_mode: string;
  declare trainer_class_calculation_mode: string;
  declare trainer_assistant_class_rate: string | number;
  declare trainer_assistant_class_rate_mode: string;
  declare trainer_assistant_class_calculation_mode: string;

  constructor(record?: object | null) {
    take<ClassTemplate>(this, record, {
      cancellation_policy: 'int',
      duration: 'int',
      enable_booking: 'flag',
      // Keeps the -1 for "no limit", as -1 is truthy; "12" gives 12, while an empty text parses to
      // NaN and ends as 0.
      max_number: (spaces) => parseInt(String(spaces), 10) || 0,
      rate: 'decimal',
      restrict_booking_package_ids: 'ids',
      restrict_booking_membership_ids: 'ids',
      // A falsy value stays undefined and does not reach `toIds`, so "no list sent" can be told
      // from a list.
      packages: (ids) => (ids ? toIds(ids) : undefined),
      memberships: (ids) => (ids ? toIds(ids) : undefined),
    });
  }
}
