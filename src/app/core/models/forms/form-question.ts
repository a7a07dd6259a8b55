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
  /** Preset by the form; afterwards the checkbox's current state. */
  selected?: boolean;
}

type Entry = string | number | null;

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
  /** The answer. Stored ones are lists, of the chosen values or of the one entry. */
  userData?: Entry | readonly Entry[];
  /** The working choice of a "radio-group" or "select". */
  answers?: string | null;
  /** A required answer is missing. */
  isInValidAnswer?: boolean;
  /** The checked state of each option. */
  checked?: readonly boolean[];
}

/** Questions come as JSON text or already parsed; unparsable input gives an empty list. */
export function parseQuestsBuilderData(data: unknown): FormQuestion[] {
  const questions = readJson(data);
  return Array.isArray(questions) ? (questions as FormQuestion[]) : [];
}

/** Forms come as JSON text or already parsed. Typed texts may hold raw tabs and newlines, which JSON forbids. */
export function readJson(data: unknown): unknown {
  if (typeof data !== 'string') return data;
  try {
    return JSON.parse(data.replace(/\p{Cc}/gu, ' '));
  } catch {
    return undefined;
  }
}
