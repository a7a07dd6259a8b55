import type { Flag, NewTable, Row } from './table';

export interface Question {
  type:
    | 'header'
    | 'paragraph'
    | 'text'
    | 'textarea'
    | 'number'
    | 'date'
    | 'checkbox'
    | 'checkbox-group'
    | 'radio-group'
    | 'select';
  label: string;
  required?: boolean;
  placeholder?: string;
  description?: string;
  values?: readonly { label: string; value: string; selected?: boolean }[];
  userData?: unknown;
}

/** What a form asks. A label that is missing means that the form has no such block. */
export interface FormDefinition {
  /** The question list as JSON text, as the form builder saved it. */
  questions: string;
  signature_label?: string;
  preferences_label?: string;
}

export interface FormRecord extends Row {
  name: string;
  order: number;
  enable_new_members: Flag;
  enable_existing_members: Flag;
  definition: FormDefinition;
}

/** Keeps the form's name and questions as they were when it was filled in. */
export interface FormAnswerRecord extends Row {
  form_id: string;
  client_id: string;
  name: string;
  definition: FormDefinition;
  quests_builder_answer: string;
  /** Address of the picture, "" without one. */
  digital_signature: string;
  quests_submittion_date: string;
}

export const formTables = (table: NewTable) => ({
  forms: table<FormRecord>(),
  form_answers: table<FormAnswerRecord>(),
});
