export type FormQuestionType =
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

export interface FormQuestionOption {
  /** HTML. */
  label: string;
  value: string;
  /** Preset by the form, then the working state of a tick. */
  selected?: boolean;
}

/** One question of a client form, with its answer; the screens write the answer into the record. */
export interface FormQuestion {
  type: FormQuestionType;
  /** HTML. */
  label: string;
  description?: string;
  helpText?: string;
  required?: boolean;
  placeholder?: string;
  values?: FormQuestionOption[];
  /** The answer; for kinds with options a list of the chosen values. */
  userData?: string | number | string[] | null;
  /** The working choice of a "radio-group" or "select". */
  answers?: string;
  noDefaultSelected?: boolean;
  /** A required answer is missing. */
  isInValidAnswer?: boolean;
  checked?: boolean[];
}

/** A list of questions comes as JSON text or already read; nothing readable is no questions. */
export function parseQuestsBuilderData(data: unknown): FormQuestion[] {
  if (typeof data !== 'string') return Array.isArray(data) ? data : [];
  try {
    return parseQuestsBuilderData(JSON.parse(data));
  } catch {
    return [];
  }
}
