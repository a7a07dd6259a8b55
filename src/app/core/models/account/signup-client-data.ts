import { ClientFormOptions } from '../forms/client-forms';
import { FormQuestion, parseQuestsBuilderData } from '../forms/form-question';
import { Flag, take, withFlags } from '../record';

/** A field that the business adds to the sign-up of its clients. */
export interface SignupField {
  readonly key: string;
  readonly name: string;
  readonly mandatory?: Flag;
  readonly type?: string;
  readonly values: string | null;
}

/** What a business asks of a client who signs up. */
export class SignupClientData {
  static readonly CODE = 'signup_client_data';

  quests_options: ClientFormOptions | null = null;
  custom_sign_up_fields: Readonly<Record<string, Partial<SignupField>>> | null = null;
  /** Related businesses to choose from. `pt_name` is HTML. */
  related_accs: readonly { readonly pt_id: string; readonly pt_name: string }[] | null = null;
  /** HTML. */
  declare terms_conditions_message?: string;
  declare terms_conditions_options?: readonly string[];

  readonly questions: readonly FormQuestion[];
  readonly signupFields: readonly SignupField[];

  constructor(record?: object | null) {
    take(this, record);
    this.questions = parseQuestsBuilderData(this.quests_options?.quests_builder_data);
    this.signupFields = Object.entries(this.custom_sign_up_fields ?? {}).map(([key, field]) => ({
      key,
      name: '',
      values: key === 'gender' ? 'Not applicable' : null,
      ...withFlags(field),
    }));
  }

  get communication_preferences(): ClientFormOptions['exist_communication_preferences'] {
    return this.quests_options?.exist_communication_preferences;
  }
}
