import { Flag } from '../record';

export enum ClientFormsAction {
  QUESTIONS_FORMS_LIST = 'questions_forms_list',
  QUESTION_SAVE_FORM = 'questions_save_form',
  QUESTION_FORM = 'question_form',
  QUESTION_SET_ORDER_FORM = 'questions_set_order_form',
  ADD_CLIENT_ANSWER = 'add_client_answer',
  CLIENT_ANSWERS = 'client_answers',
  CLIENT_ANSWER = 'client_answer',
  UPDATE_FORM_SETTING = 'update_form_setting',
  LIST_CLIENTS_COMPLETE_FORM = 'list_clients_complete_form',
  GET_SIGN_UP_FORMS = 'get_sign_up_forms',
  GET_FORCE_COMPLETE_FORMS = 'get_force_complete_forms',
}

/** A block at the end of a form: the signature, or the communication preferences. */
export interface ClientFormBlock {
  readonly type?: 'digital_signature' | 'communication_preferences';
  /** HTML. */
  readonly label: string;
  readonly preferences?: unknown;
}

export interface ClientFormOptions {
  /** The questions, as JSON text or already parsed. */
  readonly quests_builder_data?: unknown;
  readonly quests_custom_data?: readonly ClientFormBlock[];
  readonly exist_signature?: ClientFormBlock | '';
  readonly exist_communication_preferences?: ClientFormBlock | '';
}

/** A form of the business, which new or existing clients are asked to fill in. */
export interface ClientForm {
  readonly id: string;
  readonly name: string;
  readonly order: number;
  readonly enable_new_members: Flag | '0' | '1';
  readonly enable_existing_members: Flag | '0' | '1';
  readonly quests_builder_options: ClientFormOptions;
  readonly count_completed_forms?: number;
}

/** A form that a client has filled in, with the form as it was then. */
export interface ClientFormAnswer {
  readonly id: string;
  readonly name: string;
  readonly form_content: unknown;
  /** The answered questions, as JSON text. */
  readonly quests_builder_answer: string;
  readonly digital_signature: string;
  readonly quests_submittion_date: string;
}
