import { EventClient } from '#core/models/calendar/event';
import { Flag, Raw } from '#core/models/record';
import { ApiActionResult } from '#core/models/api-reply';

// What the actions on events answer with.

/** `new_ids` is the id of the saved event, the first one of a new series. */
export interface SavedEvent {
  readonly new_events?: Readonly<Record<string, Raw>>;
  readonly new_ids?: string;
  readonly errors?: string;
}

export interface Room {
  readonly id: string;
  /** HTML. */
  readonly name: string;
}

export interface RestrictionChoice {
  readonly id: string;
  /** HTML. */
  readonly text: string;
  readonly checked: Flag;
  readonly related?: Flag;
  /** HTML. */
  readonly related_items?: string;
}

export interface BookingRestrictions {
  readonly restrict_booking_opts?: string;
  readonly packages?: readonly RestrictionChoice[] | null;
  readonly memberships?: readonly RestrictionChoice[] | null;
}

/** What a change does to one client: the first three before a cancellation, the last two before a save. */
export interface ClientAction {
  readonly id: string;
  /** What the booking used. */
  readonly used_credit?: readonly string[] | null;
  readonly is_payment?: Flag;
  readonly allow_refund?: Flag;
  readonly action?: string;
  readonly events?: readonly string[];
}

/** By the clients' names. */
export type ClientActions = Readonly<Record<string, ClientAction>>;

export interface SerieCheck {
  readonly success?: Flag;
  readonly action_for_clients?: ClientActions;
  readonly full_events?: readonly { readonly id: string; readonly date: string }[];
}

/** A client who booked without the trainer. `type` is "checkbox" when a refund can be offered. */
export interface BookedClient {
  readonly client_id: string;
  readonly type: 'checkbox' | '';
  readonly message?: string;
}

/** The packages and memberships, by id, that one client could use for an event. The names are HTML. */
export interface DeductibleServices {
  readonly packages?: Readonly<Record<string, { readonly package_name_f: string }>>;
  readonly memberships?: Readonly<Record<string, { readonly membership_name_f: string }>>;
  readonly client_package_id: string;
  readonly membership_owing_id: string;
}

/** The choice made for one client. */
export interface ClientSpecify {
  /** The client's id. */
  readonly key: string;
  readonly value: {
    readonly use_package?: boolean;
    readonly client_package_id?: string;
    readonly use_membership?: boolean;
    readonly membership_owing_id?: string;
  };
}

export interface ClientAttendance {
  readonly client_name: string;
  readonly reconcile_title?: string | null;
  readonly attendance: string;
}

export interface CheckInRow {
  readonly event_client_id: string;
  readonly client_id: string;
  readonly client_first: string;
  readonly client_last: string;
  readonly photo_filename_webpath: string;
  readonly avatar_color: string;
  readonly checked_in: Flag;
  readonly checked_out: Flag;
}

/** `id` is the client's. */
export interface WaitingClient {
  readonly id: string;
  readonly list_id: string;
  readonly name: string;
}

/** Somebody who could not be moved up. `id` is that of the entry. */
export interface FailedWaitingClient {
  readonly id: string;
  readonly client_id: string;
  readonly client_name: string;
}

export interface WindowWarnings {
  readonly roster_warning?: string;
  readonly blocked_warning?: string;
}

export interface ReconcileClient extends Omit<EventClient, 'client_info'> {
  /** The client's id. */
  readonly id: string;
  readonly event_id: string;
  readonly firstlast: string;
  readonly photo_filename: string;
  readonly color: string;
  /** Below 0 the client owes. */
  readonly client_balance: number;
  readonly in_credit: string;
  readonly is_booked: Flag;
  readonly booked_paid: Flag;
  /** What can be deducted from, by id. */
  readonly packages: Readonly<Record<string, Raw>> | null;
  readonly memberships: Readonly<Record<string, Raw>> | null;
  /** HTML. */
  readonly reconcile_header_text: string;
  readonly clientpay_type: string;
  readonly clientpay_text: string;
  readonly clientpay_text_type: string;
  readonly client_payment_types?: Readonly<Record<string, string>>;
  readonly no_clientpay: Flag;
  readonly need_stripe_js_verification: Flag;
  readonly parent_family_account_id: string;
  readonly client_email: string;
  readonly email_receipt?: Flag | null;
  readonly trainers_enable_reconcile_strict_credits: Flag;
}

export interface ReconcileData {
  readonly event_clients?: readonly ReconcileClient[] | Readonly<Record<string, ReconcileClient>> | null;
  readonly attendance?: readonly string[] | null;
  readonly strict_balance_for_trainers?: Flag;
  readonly location_name?: string;
  readonly payment_categories?: Readonly<Record<string, string>> | null;
  readonly payment_category_id_from_teplate?: string;
  readonly disable_make_payment_on_reconcile_form?: Flag;
}

export interface FinishData {
  readonly finish_data?: {
    readonly class_type: 'class' | 'session';
    readonly not_finished: number;
    /** HTML. */
    readonly clients_titles: readonly string[];
  };
}

export interface ReconciledClient {
  readonly firstlast: string;
  readonly attendance: string;
  readonly clientpay_type: string;
  readonly event_client_id: string;
  readonly is_multibooking_payment: Flag;
  readonly client_package_id: string;
  readonly client_membership_id: string;
  readonly charged: string;
  readonly payment_amount: string;
}

/** What unreconciling would reverse. */
export interface UnreconcileInfo {
  readonly event_type: string;
  readonly reconcile_events_clients?: readonly ReconciledClient[] | Readonly<Record<string, ReconciledClient>> | null;
  readonly package_note?: string;
  readonly membership_note?: string;
}

export interface ClientSummary {
  readonly amountdue?: string;
  readonly amountcredit?: string;
}

/** Each by id. */
export interface StoreSummary {
  readonly packages?: Readonly<Record<string, Raw>>;
  readonly packages_history?: Readonly<Record<string, Raw>>;
  readonly memberships?: Readonly<Record<string, Raw>>;
  readonly memberships_history?: Readonly<Record<string, Raw>>;
  readonly products?: Readonly<Record<string, Raw>>;
}

export interface BookingSlot {
  /** "h:mm a". */
  readonly timeslot: string;
  /** "hh:mma". */
  readonly to_between_label: string;
  readonly is_show: Flag;
  /** Seconds; 0 without a limit. */
  readonly max_duration: number;
}

/** One class of a series, with what the client may use to pay for it. */
export interface RecurringPermission {
  readonly event: Raw;
  readonly class_params: {
    readonly booking_permissions: Raw;
    /** HTML. */
    readonly trainer_name: string;
  };
}

/** `doubleevent`: the client has another booking at that time. With `force_book` this one is made all the same. */
export interface Booked extends ApiActionResult {
  readonly doubleevent?: unknown;
  /** HTML. */
  readonly doubleevent_message?: string;
}
