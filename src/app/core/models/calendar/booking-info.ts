import { listOf } from '../../format/lists';
import { Flag, take, withFlags } from '../record';

/** How a client pays for a booking. */
export type PayMode = 'pay_with_card' | 'paypal_payment' | 'pay_with_incredit' | 'deduct_package' | 'deduct_membership';

interface Choice {
  readonly id: string;
  readonly checked?: Flag;
}

/**
 * What one client may use to pay for one class or session, and what it has chosen. Made by `preBookingPermission`,
 * which works out the fields that the server does not send.
 */
export class BookingInfo {
  static readonly PAY_WITH_CARD = 'pay_with_card';
  static readonly PAY_WITH_PAYPAL = 'paypal_payment';
  static readonly PAY_WITH_INCREDIT = 'pay_with_incredit';
  static readonly PAY_WITH_PACKAGE = 'deduct_package';
  static readonly PAY_WITH_MEMBERSHIP = 'deduct_membership';

  // Values of pay options and restrictions, never of `paymode`.
  static readonly PAY_WITH_PAYMEMT_ONLY = 'payment_only';
  static readonly PAY_WITH_MEMBERSHIP_PACKAGE = 'package_membership';
  static readonly DISALLOW_BOOKING = 'disallow_bookings';

  // Which booking page the store returns to.
  static readonly CLASS_BOOKING = 'class_booking';
  static readonly MULTI_CLASS_BOOKING = 'multi_class_booking';
  static readonly SESSION_BOOKING = 'session_booking';

  declare is_class?: Flag;
  declare event_cost?: number;
  declare free_booking?: Flag;
  /** The rule of the business, and the event's own. */
  declare global_event_pay_options?: string;
  declare event_pay_options?: string;
  declare restriction?: string;
  declare restrict_booking_opts?: string;
  declare allow_paymethod_add?: Flag;
  declare is_client_pay_allowed?: Flag;
  /** The client's credit covers the booking. */
  declare in_credit_pay?: Flag;
  declare disallow_bookings?: Flag;
  declare booking_unavailable_due_times?: Flag;
  declare is_full_class?: Flag;
  declare exist_way_of_payment?: Flag;
  declare no_credits?: Flag;
  declare payment_only?: Flag;
  /** HTML. */
  declare title_booking_form?: string;
  /** The message is HTML. */
  declare restricted_services_text?: { readonly message: string } | '';
  declare browse_purchase_pack_memb?: Flag;
  declare already_booked?: Flag;
  declare waiting_list_join_enabled?: Flag;
  /** HTML. */
  declare waiting_list_join_confirmation_condition?: string;
  declare force_book?: Flag;
  declare restrictions_data?: { readonly packages?: readonly Choice[]; readonly memberships?: readonly Choice[] };
  /** Absent for a session. */
  declare class_details?: {
    readonly enable_class_booking?: Flag;
    readonly is_event_blocked_to_book?: Flag;
    readonly is_full_class?: Flag;
    readonly disable_waiting_list?: Flag;
    readonly waiting_list_join_enabled?: Flag;
    readonly waiting_list_joined?: Flag;
    readonly display_class_left_spaces?: Flag;
    readonly left_spaces_title?: string;
    readonly hide_schedule_rate?: Flag;
    readonly specific_payment_for_online_package_purchases?: Flag;
  };

  /** One-off purchases go through a payment set-up of their own. */
  specific_payment_for_online_package_purchases = false;
  /** What the client holds and could use here. The labels are HTML. */
  packages: readonly { readonly id: string; readonly package_name_f: string }[] = [];
  memberships: {
    readonly list_of_client_memberships: readonly { readonly id: string; readonly membership_name_f: string }[];
  } = { list_of_client_memberships: [] };
  way_payment: {
    readonly allow_payment?: Flag;
    readonly allow_in_credit?: Flag;
    readonly allow_package?: Flag;
    readonly allow_membership?: Flag;
  } = {};
  payment: {
    readonly gateway_name?: string;
    readonly payment_gateway?: string;
    readonly pay_method_name?: string;
    readonly paymethod_name?: string;
    readonly suffix_for_label_pay_with_card?: string;
    readonly has_pay_method_connected?: Flag;
    readonly need_stripe_js_verification?: Flag;
    /** HTML; only while a method could be added. */
    readonly pay_button_title?: string;
    readonly paypalform?: unknown;
  } = {};

  paymode: PayMode | '' = '';
  packageId = '';
  membershipId = '';
  /** The client pays or uses a credit now. */
  need_to_pay = true;
  /** No payment option is available. */
  isNoPaymode = false;
  disabledBooking = false;
  /** It can't be booked online now. */
  isHideBookClassNew = false;
  /** What the event's restriction allows, for the store. */
  restricPackages: readonly string[] = [];
  restricMemberships: readonly string[] = [];

  constructor(record?: object | null) {
    take<BookingInfo>(this, record && withFlags(record), {
      specific_payment_for_online_package_purchases: 'flag',
      class_details: (details) => (details ? withFlags(details) : undefined),
      packages: (packages) => listOf(packages),
      memberships: (held) => ({
        list_of_client_memberships: listOf((held as BookingInfo['memberships'] | null)?.list_of_client_memberships),
      }),
      way_payment: orEmpty,
      payment: orEmpty,
    });
  }

  // No screen uses what follows.

  /** The chosen pay mode as a map. */
  get payModeObj(): { readonly [mode in PayMode]?: true } {
    return this.paymode ? { [this.paymode]: true } : {};
  }
}

const orEmpty = (part: unknown) => withFlags(part || {});
