import { Service } from '@angular/core';
import { ClientForm, ClientFormAnswer, ClientFormsAction } from '../models/forms/client-forms';
import { ApiActionResult } from '../models/api-reply';
import { ApiService } from '../remote/api.service';

interface FormDraft {
  /** Null for a new form, and for the copy of one. */
  readonly form_id: string | null;
  readonly form_name: string;
  /** The questions, as JSON text. */
  readonly formData: string;
  readonly need_add_signature: 0 | 1;
  readonly signature_label: string;
  readonly need_add_communication_preferences: 0 | 1;
  readonly enable_new_members: 0 | 1;
  readonly enable_existing_members: 0 | 1;
}

interface FormSetting {
  readonly id: string;
  readonly field: 'enable_new_members' | 'enable_existing_members';
  readonly value: 0 | 1;
}

export interface AnswerDraft {
  readonly form_id: string;
  readonly client_id: string;
  /** The answered questions, as JSON text. */
  readonly quests_builder_answer: string;
  /** The image as a percent-encoded data URL; empty without a signature. */
  readonly digital_signature: string;
  /** "yyyy-MM-dd HH:mm:ss" */
  readonly submittion_date: string;
}

/** The forms that a business asks its clients to fill in, and their answers. */
@Service()
export class ClientFormsService extends ApiService {
  getTrainerFormsList = () => this.hapiGet<readonly ClientForm[]>(ClientFormsAction.QUESTIONS_FORMS_LIST);
  saveForm = (form: FormDraft) => this.hapiSet<ApiActionResult>(ClientFormsAction.QUESTION_SAVE_FORM, form);
  deleteForm = (id: string) => this.hapiDelete(ClientFormsAction.QUESTION_FORM, id);
  /** Takes the forms in their new order. */
  setFormsOrder = (forms: readonly Pick<ClientForm, 'id'>[]) =>
    this.hapiSet<ApiActionResult>(ClientFormsAction.QUESTION_SET_ORDER_FORM, {
      data: Object.fromEntries(forms.map(({ id }, order) => [order, { id, order }])),
    });
  updateFormSettings = (setting: FormSetting) =>
    this.hapiSet<ApiActionResult>(ClientFormsAction.UPDATE_FORM_SETTING, setting);
  getClientsCompletedFormById = (form_id: string) =>
    this.hapiGet<readonly { id: string; first: string; last: string }[]>(ClientFormsAction.LIST_CLIENTS_COMPLETE_FORM, {
      form_id,
    });

  getClientAnswers = (client_id: string) =>
    this.hapiGet<readonly ClientFormAnswer[]>(ClientFormsAction.CLIENT_ANSWERS, { client_id });
  addClientAnswer = (answer: AnswerDraft) => this.hapiSet<ApiActionResult>(ClientFormsAction.ADD_CLIENT_ANSWER, answer);
  removeClientAnswer = (id: string) => this.hapiDelete(ClientFormsAction.CLIENT_ANSWER, id);
  getSignUpForms = (pt_id: string) =>
    this.hapiGet<readonly ClientForm[]>(ClientFormsAction.GET_SIGN_UP_FORMS, { pt_id });
}
