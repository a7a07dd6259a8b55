/*
 * Collects the requests about membership templates and about the memberships that clients hold,
 * each one a thin mapping from arguments to the field names of the server. Most changes to a held
 * membership share one action and differ by a mode, which `manage` adds together with the id.
 * Replies are returned unjudged, so refusals are for the caller to handle. The requests are arrow
 * function properties: they can be passed around without losing `this`, but a subclass can't call
 * them through `super`.
 */
import { toBit } from '#core/format/checks';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Flag, Raw } from '#core/models/record';
import { Membership } from '#core/models/services/membership';
import { MembershipPaymentPeriod } from '#core/models/services/membership-payment-period';
import { MembershipRenewPeriod } from '#core/models/services/membership-renew-period';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { eventType, TemplateRecord } from './answers';
import { MembershipAssignment, MembershipBody } from './service-bodies';

/** Unix seconds. */
export interface PeriodSpan {
  readonly from: number | string;
  readonly to: number | string;
}

/**
 * Both fields may be absent, so a reader has to allow for a schedule without periods.
 */
export interface MembershipScheduleData {
  readonly is_unlimited_period?: Flag;
  readonly renew_periods?: readonly (MembershipRenewPeriod & Raw)[];
}

/**
 * `assignDate` is sent under another name, as `start_date`. The count matters only for a term with
 * an end.
 */
interface Term {
  readonly assignDate: string;
  readonly unlimited_membership?: boolean;
  readonly term_count?: number | null;
  readonly term_period: string;
}

interface MembershipEdit {
  readonly mode: 'edit_membership';
  readonly membership_client_id: string;
  readonly membership_name: string;
  readonly owing: number | null;
  readonly term_count: number | null;
  readonly unlimited_membership: boolean;
  readonly start_date: string;
  readonly share_with: readonly string[];
  /** Left out for none. */
  readonly assigned_by_trainer_id?: string;
}

type PeriodId = string | number | null;

/** What the modes of the management action send beside the membership's id. */
interface ManagedFields {
  readonly event_type?: string;
  readonly credits_count?: number;
  readonly recurring_item_id?: string;
  readonly recurring_item_amount?: number;
  readonly start_date?: string;
  readonly payment_category_id?: string | null;
  readonly remove_connection?: 1;
  readonly schedule_cancellation_date?: string;
  readonly set_pause_dates?: boolean | number;
  readonly pause_from_id?: PeriodId;
  readonly pause_to_id?: PeriodId;
}

/**
 * A payment period with the changes made to it. The fee counts only while `isEnableSuspFee` is
 * set, so a value left in the field does no harm when it is off.
 */
type PeriodChange = Pick<
  MembershipPaymentPeriod,
  'membership_owing_id' | 'deleted' | 'skip_charge' | 'skip_credits'
> & {
  readonly susp_fee?: number | null;
  readonly isEnableSuspFee?: boolean;
};

/** How many periods of a membership without end are previewed. */
const PREVIEWED_PERIODS = 12;

/** The plain requests of `MembershipService`. An `id` is that of a client's membership, except in `deleteService`. */
export abstract class MembershipRequests extends ApiService {
  getAllServices = () => this.hapiGet<readonly TemplateRecord[]>(Membership.GET_ALL_SERVICES_REQUEST, { all_items: 1 });
  saveService = (template: MembershipBody) => this.hapiSet<ApiActionResult>(Membership.SERVICE_REQUEST, template);
  /**
   * Deletes the template, so it takes a template's id; a client's own membership is deleted by
   * `deleteClientMembership`.
   */
  deleteService = (id: string) => this.hapiDelete(Membership.SERVICE_REQUEST, id);
  /** `success` is the id of the new membership. */
  saveForClient = (assignment: MembershipAssignment) =>
    this.hapiSet<ApiActionResult>(Membership.ASSIGN_CLIENT_REQUEST, assignment);

  /**
   * One request serves both lists, told apart by the mode, and it asks for the first page only.
   */
  getClientMemberships = (client_id: string, isActive: boolean) =>
    this.hapiGet<readonly object[]>(Membership.CLIENT_REQUEST, {
      client_id,
      mode: isActive ? Membership.ACTIVE_MODE : Membership.HISTORY_MODE,
      page: 1,
    });
  /**
   * `extra` is spread last, so it can add parameters and also replace the standard ones. The items
   * come as an object with keys, unlike the list that `getScheduleItems` gets.
   */
  getPaymentPeriods = (id: string, extra: Readonly<Record<string, string | number>> = {}) =>
    this.hapiGet<{ readonly recurring_items?: Readonly<Record<string, object>> }>(Membership.PAYMENT_PERIODS_REQUEST, {
      get_params: {
        membership_client_id: id,
        view_schedule_mode: 1,
        mode: Membership.MEMBERSHIP_OWINGS_VIEW_MODE,
        ...extra,
      },
    });
  /**
   * Sessions and classes have separate schedules, so the same membership is asked about once for
   * each type.
   */
  getScheduleData = (id: string, isClass: boolean) =>
    this.hapiGet<MembershipScheduleData>(Membership.GET_SCHEDULE_DATA_REQUEST, {
      event_type: eventType(isClass),
      membership_client_id: id,
    });
  /**
   * Changes nothing; the flag in the answer tells whether a message about also changing the
   * payment is needed before an edit.
   */
  getWarningBeforeEdit = (id: string) =>
    this.hapiGet<{ readonly need_also_change_payment_message?: Flag }>(Membership.GET_WARNING_BEFORE_EDIT_REQUEST, {
      membership_client_id: id,
    });
  getScheduleItems = (id: string) =>
    this.hapiGet<{ readonly recurring_items?: readonly (PeriodSpan & Raw)[] }>(Membership.GET_SCHEDUE_ITEM_REQUEST, {
      get_params: { setup_recurring: 1, membership_client_id: id },
    });
  /**
   * A membership without end has no count of its own, so 12 periods are asked for whatever
   * `term_count` holds; one of 6 terms asks for 6. Nothing is saved, as the dates are only
   * generated, and they come as an object with keys.
   */
  getRecurringPeriodsGenerate = ({ assignDate, unlimited_membership, term_count, term_period }: Term) =>
    this.hapiGet<Readonly<Record<string, PeriodSpan>>>(Membership.GENERATE_RECURRING_PERIODS_REQUEST, {
      get_params: {
        start_date: assignDate,
        term_count: unlimited_membership ? PREVIEWED_PERIODS : term_count,
        term_period,
      },
    });

  /**
   * Uses the same action as `manage`, but the change already carries its mode and the membership's
   * id and is sent whole.
   */
  editClientMembership = (change: MembershipEdit) =>
    this.hapiSet<ApiActionResult>(Membership.MANAGEMENT_REQUEST, change);
  /** A count of -1 is unlimited. */
  saveCredits = (id: string, credits_count: number, isClass: boolean) =>
    this.manage(id, Membership.MANAGE_CREDITS_MODE, { event_type: eventType(isClass), credits_count });
  /**
   * Sets the amount of one recurring item, so it needs the item's id beside the membership's.
   */
  saveRecurringAmount = (id: string, recurring_item_id: string, recurring_item_amount: number) =>
    this.manage(id, Membership.MANAGE_RECURRING_AMOUNT_MODE, { recurring_item_id, recurring_item_amount });
  saveStartDate = ({ id, start_date }: { readonly id: string; readonly start_date: string }) =>
    this.manage(id, Membership.MANAGE_START_DATE_MODE, { start_date });
  /**
   * Shares its mode with `removeLinkedPaymentSchedule`; the field that is sent decides which of
   * the two happens. Null is passed on as a value and isn't left out.
   */
  saveRecurringPayment = (id: string, payment_category_id: string | null) =>
    this.manage(id, Membership.MANAGE_RECURRING_PAYMENT, { payment_category_id });
  /** Without a date it is cancelled at once. */
  cancelClientMembership = (id: string, date?: string | null) =>
    this.manage(id, Membership.MANAGE_CANCEL_MODE, date ? { schedule_cancellation_date: date } : {});
  /**
   * The counterpart of a cancellation with a date: it takes back the date, and only the id is
   * needed.
   */
  removeScheduledCancellationDate = (id: string) =>
    this.manage(id, Membership.MANAGE_REMOVE_SCHEDULED_CANCELLATION_MODE);
  resumeClientMembership = (id: string) => this.manage(id, Membership.MANAGE_RESUME_MODE);
  /**
   * The two period ids are optional and are passed on just as given, beside the switch that says
   * whether the pause has dates.
   */
  pauseClientMembership = (
    id: string,
    set_pause_dates: ManagedFields['set_pause_dates'],
    pause_from_id?: PeriodId,
    pause_to_id?: PeriodId,
  ) => this.manage(id, Membership.MANAGE_PAUSE_MODE, { set_pause_dates, pause_from_id, pause_to_id });
  deleteClientMembership = (id: string) => this.manage(id, Membership.MANAGE_DELETE_MODE);
  removeLinkedPaymentSchedule = (id: string) =>
    this.manage(id, Membership.MANAGE_RECURRING_PAYMENT, { remove_connection: 1 });
  /**
   * Goes to the payment gateway's action instead of the membership one, so it names its own action
   * and needs the client's id too.
   */
  removeLinkedPaysmartSchedule = (client_id: string, id: string) =>
    this.hapiSet<ApiActionResult>(PaymentGateway.MANAGE_PAYSMART_REQUEST, {
      action: 'disconnect_membership',
      client_id,
      membership_client_id: id,
    });

  /**
   * The flags are always sent, as 0 or 1, so an unset one clears the mark on the server's side of
   * the request. The fee is different: when it isn't enabled, spreading a falsy value adds no
   * field at all, so the request doesn't mention it.
   */
  saveRecurringPeriod = (period: PeriodChange) =>
    this.hapiSet<ApiActionResult>(Membership.RECURRING_PERIOD_REQUEST, {
      membership_period_id: period.membership_owing_id,
      delete: toBit(period.deleted),
      skip_charge: toBit(period.skip_charge),
      skip_credits: toBit(period.skip_credits),
      ...(period.isEnableSuspFee && { susp_fee: period.susp_fee }),
    });
  /** `success` is the text to show. */
  retryRecurringPeriod = (item_id: string) =>
    this.hapiSet<ApiActionResult>(Membership.RETRY_CHARGE_REQUEST, { item_id });
  /**
   * Takes the id of a period, whereas `retryRecurringPeriod` above takes that of an item.
   */
  stopRetriesPeriod = (period_id: string) => this.hapiSet<ApiActionResult>(Membership.STOP_AUTO_RETRIES, { period_id });
  skipPaymentPeriod = (period_id: string) =>
    this.hapiSet<ApiActionResult>(Membership.SKIP_PAYMENT_PERIOD, { period_id });

  /**
   * The common path of the modes. Resuming membership 5 sends just its id and the mode, while
   * saving credits adds the event type and the count. `fields` is spread last, but its type has
   * neither the id nor the mode, so it can't replace them.
   */
  private manage(id: string, mode: string, fields: ManagedFields = {}) {
    return this.hapiSet<ApiActionResult>(Membership.MANAGEMENT_REQUEST, { membership_client_id: id, mode, ...fields });
  }
}
