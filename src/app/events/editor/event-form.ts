import { NotifyClient } from '#clients/data/notify-rules';
import { BookingRestrictions, ClientSpecify } from '#calendar/data/event.service';
import { Text } from '#core/format/markup';
import { Event } from '#core/models/calendar/event';
import { Flag } from '#core/models/record';
import { Trainer } from '#core/models/account/trainer';
import { Workout } from '#core/models/training/workout';
import { listState } from '#core/state/list-state';
import { live } from '#core/state/live';

export interface Holding {
  readonly id: string;
  readonly name: Text;
}

/** What one client could pay with. The two ids are what the service already deducts from, or empty. */
export interface ClientServices {
  readonly packages: readonly Holding[];
  readonly memberships: readonly Holding[];
  readonly client_package_id: string;
  readonly membership_owing_id: string;
}

/** A client on either waiting list. */
export interface WaitingListEntry {
  /** The client's id. */
  readonly id: string;
  /** The id of the entry itself. */
  readonly list_id: string;
  readonly name: string;
}

export interface ReconciledRow {
  /** Its place in the list. */
  readonly id: string;
  readonly client_name: string;
  readonly first: string;
  readonly last: string;
  readonly attendance: string;
  /** HTML. */
  readonly reconcile_title: string;
}

/** What a record of the service may lack. A field without a value would not be live. */
const BLANK = {
  id: '',
  date: '',
  description: '',
  big_description: '',
  trainer_id: Trainer.NO_ASSIGNED_TRAINER.id,
  category_id: '',
  location_id: '',
  class_type_id: '',
  session_type_id: '',
  shared_room_event_id: '',
  show_hide_event_rooms: false,
  class_enable_booking: false,
  class_cancellation_policy_type: '',
  restrict_booking_opts: '',
  restrict_booking_package_ids: [],
  restrict_booking_membership_ids: [],
  count_cancelled_outside_allowed_time: 0,
  prevent_editing_past_reconciled_bookings: false,
  reconcile_status: '',
  workout_plan: '',
  notes: '',
  reconcile_private_notes: '',
  trainer_class_rate: '',
  trainer_class_rate_mode: '',
  trainer_class_calculation_mode: '',
  trainer_assistant_class_rate: '',
  trainer_assistant_class_rate_mode: '',
  trainer_assistant_class_calculation_mode: '',
  trainer_session_rate: '',
  trainer_session_rate_mode: '',
  trainer_session_calculation_mode: '',
  repeat_type: '',
  repeat_on: '',
  repeat_end: '',
  repeat_unlimited: false,
  frequency: 1,
};

/**
 * The working copy of one session or class: the record, and what the editor adds to it. Build it with `eventForm()`,
 * which makes it live.
 *
 * The page and its tabs share one form. A tab writes the trainer's edits straight into it (`event().notes = text`; lists
 * and maps are replaced). What comes from the service, or is worked out by the app, goes through `fill` or `addBooked`:
 * it is no edit, and the page asks about edits alone when it is left.
 */
export class EventForm extends Event {
  /** "HH:mm"; `date` holds the day alone once the page has prepared the form. */
  time = '';
  /** The whole length in minutes. */
  durationM = 0;
  /** `class_max_number` is 0 then. */
  classUnlimited = false;
  /** Set for a staff trainer who may not see what clients pay. */
  hide_booking_prices = false;
  declare show_hide_event_rooms: Flag;

  /** The clients as chosen here. */
  clientSelected: readonly string[] = [];
  /** Those whom the service has on the event, as far as this page knows. */
  clientIdsCore: readonly string[] = [];
  notifyInfo: readonly NotifyClient[] = [];
  clientsSpecify: readonly ClientSpecify[] = [];
  /** A class template was chosen here: its booking restrictions hold. */
  isClassTemplateChanges = false;
  trainer_rate_overrides = false;

  isRecurring = false;
  isEditRecurringSchedule = false;
  /** The ticked weekdays of a weekly series, by the keys of `WEEK_COLS`. */
  repeatDays: Readonly<Record<string, boolean>> = {};

  // What belongs to the event and is loaded after it; null until then.
  /** For the clients as chosen now, by their ids. Who holds nothing is not in it. */
  servicesToDeduct: Readonly<Record<string, ClientServices>> | null = null;
  bookingRestrictions: BookingRestrictions | null = null;
  reconciledClients = listState<ReconciledRow>({ pageSize: 0 });
  workouts = listState<Workout>({ pageSize: 0 });
  waitingList = listState<WaitingListEntry>({ pageSize: 0 });
  waitingListFailed = listState<WaitingListEntry>({ pageSize: 0 });

  #saved: EventForm = this;

  constructor(record?: object | null) {
    super({ ...BLANK, ...record });
  }

  get mode(): 'class' | 'session' {
    return this.is_class ? 'class' : 'session';
  }

  get modeUC(): 'Class' | 'Session' {
    return this.is_class ? 'Class' : 'Session';
  }

  get modes(): 'classes' | 'sessions' {
    return this.is_class ? 'classes' : 'sessions';
  }

  get isReconciled(): boolean {
    return Number(this.reconcile_status) === Number(Event.RECONCILE_STATUS);
  }

  /** How many clients the service has on the event. */
  get clientSelectedCountCore(): number {
    return this.clientIdsCore.length;
  }

  get waitingListCount(): number {
    return this.waitingList.items.length + this.waitingListFailed.items.length;
  }

  /** The form as it would be without the trainer's edits. */
  get saved(): EventForm {
    return this.#saved;
  }

  /** Takes the current values as the saved ones: only later changes count as edits. */
  keep(): void {
    this.#saved = Object.assign(new EventForm(), this);
  }

  /** Sets values that come from the server or the app. Fields that the trainer has edited keep the edit. */
  fill(fields: Partial<EventForm>): void {
    for (const [name, value] of Object.entries(fields)) {
      const valueIn = (form: object) => (form as Readonly<Record<string, unknown>>)[name];
      if (isSame(valueIn(this), valueIn(this.#saved))) Object.assign(this, { [name]: value });
      Object.assign(this.#saved, { [name]: value });
    }
  }

  /** The service has booked this client in meanwhile, and made room where there was none. */
  addBooked(clientId: string): void {
    this.clientIdsCore = withId(this.clientIdsCore, clientId);
    for (const form of [this, this.#saved]) {
      form.clientSelected = withId(form.clientSelected, clientId);
      if (!form.classUnlimited) form.class_max_number = Math.max(form.class_max_number, this.clientSelectedCountCore);
    }
  }
}

export const eventForm = (record?: object | null): EventForm => live(new EventForm(record));

const withId = (ids: readonly string[], id: string) => (ids.includes(id) ? ids : [...ids, id]);

const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other);
