import { BookingParams } from './booking-rules';

// What the actions on events are sent.

type Ids = readonly string[];

/** The trainer's time that an event would take. */
export interface TimeFrame {
  readonly trainer_id: string | null;
  /** "yyyy-MM-dd". */
  readonly date: string;
  readonly time: string;
  readonly duration_hours: number;
  readonly duration_mins: number;
  readonly description: string;
}

/** What every saved event has. The editor adds what belongs to its kind, its series and the trainer's rates. */
export interface EventBody extends TimeFrame {
  /** Left out for a new one. */
  readonly eid?: string;
  readonly category_id: string;
  readonly location_id: string;
  readonly clients: Ids;
  readonly use_subscription: boolean;
  readonly notify_clients: boolean;
  readonly notify_clients_sms: boolean;
  readonly notify_clients_ids: Ids;
  readonly notify_sms_clients_ids: Ids;
  readonly update_invoices?: 1;
  /** Odd as the name is: true gives the later events this client list. */
  readonly not_update_future_clients?: boolean;
  /** What to do about each later event that is full, by its id. */
  readonly full_events?: Readonly<Record<string, string>>;
}

/** What the service is told beside the event. A detail that was never touched is left out. */
export interface Cancellation {
  readonly reason?: string;
  readonly show_canceled_in_dashboard?: boolean;
  readonly notify?: boolean;
  /** The later events of the series too. */
  readonly all: 0 | 1;
}

export interface Attendees {
  readonly event_id: string;
  readonly client_ids: Ids;
  readonly notify_clients?: boolean;
  readonly notify_clients_ids?: Ids;
  readonly notify_clients_sms?: boolean;
  readonly notify_sms_clients_ids?: Ids;
}

export interface SessionBooking {
  readonly session_data: Omit<TimeFrame, 'description'> & {
    readonly session_type_id?: string;
    readonly location_id: string;
    readonly cost: number | null;
  };
  /** A PayPal order names no way to pay. */
  readonly booking_options: BookingParams | { readonly class_id: 0 };
}

export interface ReconcileBody {
  /** The client's id. */
  readonly cid: string;
  /** The event's id. */
  readonly eid: string;
  readonly reconcile_attendance: string;
  readonly amount: number;
  readonly event_cost: number;
  readonly email_receipt?: boolean;
  readonly client_package_id?: string;
  readonly membership_owing_id?: string;
  readonly nocharge?: number;
  readonly 'new-payment'?: number;
  readonly payment_amount?: number;
  readonly payment_date_f?: string;
  /** The key of the payment type. */
  readonly type?: string;
  readonly category_id?: string;
  readonly reconcile_private_notes?: string;
}
