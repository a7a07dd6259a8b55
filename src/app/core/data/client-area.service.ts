import { Service } from '@angular/core';
import { isSet } from '../format/checks';
import { FormQuestion } from '../models/forms/form-question';
import { Raw } from '../models/record';
import { ClientAreaFields, ClientAreaSettings } from '../models/settings/client-area-settings';
import { ApiActionResult } from '../models/api-reply';
import { ApiService } from '../remote/api.service';

export interface CustomSignupFields {
  readonly default_fields?: Readonly<Record<string, { readonly name: string }>>;
  /** Only the fields that the business has turned on. */
  readonly added_fields?: Readonly<Record<string, { readonly value?: unknown; readonly mandatory?: unknown }>>;
}

interface DefaultForm {
  readonly formData: readonly FormQuestion[];
  readonly need_add_signature: 0 | 1;
  readonly need_add_communication_preferences: 0 | 1;
  readonly signature_label: string;
}

/** Orders count from 1. */
type StoreOrder = readonly { readonly type: string; readonly order: number }[];

/** What the business offers its clients. Read in both modes, and never cached. */
@Service()
export class ClientAreaService extends ApiService {
  /** The record as it comes: read its flags with `isTrue`. Name the fields that you read as the type argument. */
  getClientAreaSettings = <T = Raw>() => this.hapiGet<T>(ClientAreaSettings.CODE);
  saveClientAreaSettings = (record: Partial<ClientAreaFields> & { readonly webaddr?: string }) =>
    this.hapiSet<ApiActionResult>(ClientAreaSettings.CODE, { ...record });
  /** Changes this one field and nothing else. */
  saveMyWebsiteSettings = <K extends keyof ClientAreaFields>(key: K, value: ClientAreaFields[K]) =>
    this.saveClientAreaSettings({ [key]: value });
  /** The store types by their order number. */
  getStoreTypesSorting = () => this.hapiGet<Readonly<Record<string, string>>>(ClientAreaSettings.SORT_STORE_TYPES);
  setStoreTypesSorting = (data: StoreOrder) =>
    this.hapiSet<ApiActionResult>(ClientAreaSettings.SORT_STORE_TYPES, { data });

  getCustomSignupFields = () => this.hapiGet<CustomSignupFields>('custom_sign_up_fields');
  saveCustomSignupFields = (fields: readonly string[]) =>
    this.hapiSet<ApiActionResult>('custom_sign_up_fields', { fields });
  saveClientFormSettings = (form: DefaultForm) =>
    this.hapiSet<ApiActionResult>('pt_questions', { ...form, formData: JSON.stringify(form.formData) });

  /** Notes of payments and charges stay optional while the setting can't be read. */
  areNotesMandatory = () =>
    this.getClientAreaSettings().then(
      (reply) => isSet(reply?.data?.['make_payment_and_charge_notes_mandatory']),
      () => false,
    );

  // No screen uses what follows.

  getWebsiteSettingsByClientArea = (client_area: string) =>
    this.hapiGet<Raw>(ClientAreaSettings.CODE_BY_CLIENT_AREA, { client_area });
  getStoreSorting = () => this.hapiGet<Raw>(ClientAreaSettings.SORT_STORE_CODE);
  setStoreSorting = (data: readonly Raw[]) =>
    this.hapiSet<ApiActionResult>(ClientAreaSettings.SORT_STORE_CODE, { data });
}
