import type { BirthdayParts } from '../format/birthday';
import { Client, CustomField } from '../models/clients/client';
import { SummaryReport } from '../models/clients/summary-report';
import { ApiActionResult } from '../models/api-reply';
import { ApiService } from '../remote/api.service';

export interface SavedClient extends ApiActionResult {
  readonly new_client?: object;
  readonly old_id?: string;
  readonly new_id?: string;
}

/** `result` is 0 when nothing was done, 1 when the change is scheduled for `date`, 2 when it was done at once. */
export interface InactiveStatus extends ApiActionResult {
  readonly result?: number;
  readonly date?: string;
}

/** `date_former` is "yyyy-MM-dd", or null for now. */
type StatusChange = { readonly client_id: string } & (
  { readonly date_former: string | null } | { readonly toggle_off_client_login: 1 }
);

interface BillingAddress extends Readonly<Record<`billing_${'address' | 'city' | 'state' | 'zip'}`, string>> {
  readonly cid: string;
  readonly use_billing_address: boolean;
}

type TextMember =
  | ('first' | 'last' | 'email' | 'phone1' | 'phone2' | 'gender' | 'status' | 'sign_up_date' | 'custom_qr_code')
  | ('address' | 'city' | 'state' | 'zip' | 'client_business_name' | 'occupation' | 'emergency_contact')
  | ('important_notes' | 'goals' | 'injuries' | 'medical_conditions' | 'plan' | 'nutrition');

type ByFieldId<K extends keyof CustomField> = Readonly<Record<string, CustomField[K]>>;

export interface ClientBody extends Readonly<Partial<Pick<Client, TextMember>>>, BirthdayParts {
  readonly cid: string | undefined;
  readonly business_name_receipt_enabled?: '0' | '1';
  /** These three list every custom field of the business. One that is missing is removed for all clients. */
  readonly custom_field?: ByFieldId<'value'>;
  readonly custom_field_label?: ByFieldId<'label'>;
  readonly custom_field_show_on_client_side?: ByFieldId<'show_on_client_side'>;
  readonly extra_fields_total_removed?: 1;
  readonly default_session_cost?: number | '';
  /** 0 for none. */
  readonly trainer_id?: string | 0;
  readonly is_not_suspended_account?: 0 | 1;
  readonly password?: string;
}

/**
 * The requests about a client's record, which screens reach through `ClientService`. Notes, files, payments and the
 * other topics have a service in their own room.
 */
export abstract class ClientActions extends ApiService {
  getClientInfo = (client_id: string) => this.hapiGet<object>(Client.GET_CLIENT_INFO_REQUEST, { client_id });
  /** Keyed by id: see `Client.getCustomFieldsArray`. */
  getCustomFields = () => this.hapiGet<object>(Client.GET_CUSTOM_FIELDS_REQUEST);
  getSummary = (summary_client_id: string) =>
    this.hapiGet<SummaryReport>(Client.SUMMARY_REQUEST, { summary_client_id });
  /** Events keyed by id, 20 a page, as those of `getPastEvents`. */
  getUpcomingEvents = (client_id: string, page: number) =>
    this.hapiGet<Readonly<Record<string, object>>>(Client.UPCOMING_EVENTS_REQUEST, { client_id, page });
  getPastEvents = (client_id: string, page: number) =>
    this.hapiGet<Readonly<Record<string, object>>>(Client.PAST_EVENTS_REQUEST, { client_id, page });
  /** With `cid` only the members that are sent change; without it there is a new client. */
  save = (client: ClientBody) => this.hapiSet<SavedClient>(Client.API_REQUEST, client);
  saveInactiveStatus = (change: StatusChange) => this.hapiSet<InactiveStatus>(Client.CLIENT_STATUS, change);
  saveExtendFields = ({ goals, injuries, medical_conditions, plan, nutrition }: Client, client_id: string) =>
    this.hapiSet<ApiActionResult>(Client.SET_EXTEND_FIELDS_REQUEST, {
      goals,
      injuries,
      medical_conditions,
      plan,
      nutrition,
      client_id,
    });
  saveBilling = (address: BillingAddress) => this.hapiSet<ApiActionResult>(Client.BILLING_ADDRESS_REQUEST, address);
  setClientClearForceDate = (change: { readonly client_id: string }) =>
    this.hapiSet<ApiActionResult>(Client.CLIENT_CLEAR_FORCE_DATE, change);
  delete = (id: string) => this.hapiDelete(Client.API_REQUEST, id);
}
