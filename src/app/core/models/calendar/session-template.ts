import { Flag, take } from '../record';
import { toIds } from '../value-parsers';

interface BookingRestrictions {
  /** "" without a rule of its own. */
  readonly restriction?: string;
  readonly packages?: readonly { readonly name: string }[];
  readonly memberships?: readonly { readonly name: string }[];
}

/** A predefined kind of session, whose values a new event takes over and which clients book. */
export class SessionTemplate {
  static readonly CODE = 'sessiontemplates';
  static readonly GET_ALL_SERVICES_REQUEST = 'services_session_templates';
  static readonly SERVICE_REQUEST = 'service_session_template';
  /** Sentinel for "no template". */
  static readonly DEFAULT_TEMPLATE = { id: '', name: 'No session template' } as const;

  declare id: string;
  declare name: string;
  /** Seconds. */
  declare duration: number;
  declare cost: number;
  /** The client's own price takes the place of the cost. */
  declare use_default_cost: Flag;
  declare default_session_cost: number;
  declare category_id: string;
  declare location_id: string;
  declare payment_category_id: string;
  declare shared_room_event_id: string;
  declare enable_booking: boolean;
  declare use_package_membership: boolean;
  declare online_booking_restrictions?: BookingRestrictions;
  declare use_package_membership_restriction?: boolean;
  declare use_none_restriction?: boolean;
  declare restriction?: string;
  declare order: number;

  declare trainer_session_rate: string | number;
  declare trainer_session_rate_mode: string;
  declare trainer_session_calculation_mode: string;
  declare trainer_assistant_class_rate: string | number;
  declare trainer_assistant_class_rate_mode: string;
  declare trainer_assistant_class_calculation_mode: string;

  /** The trainers who offer it; empty means all. */
  trainer_ids: readonly string[] | null = [];
  packages: readonly string[] = [];
  memberships: readonly string[] = [];

  constructor(record?: object | null) {
    take<SessionTemplate>(this, record, {
      cost: 'decimal',
      default_session_cost: 'decimal',
      duration: 'int',
      use_default_cost: 'set',
      use_package_membership: 'flag',
      enable_booking: 'flag',
      packages: toIds,
      memberships: toIds,
    });
    const rule = this.online_booking_restrictions;
    if (!rule) return;
    this.use_package_membership_restriction = rule.restriction === 'package_membership';
    this.use_none_restriction = !rule.restriction;
  }
}
