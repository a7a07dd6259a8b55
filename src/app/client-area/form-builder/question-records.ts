import { FormQuestion, FormQuestionOption, FormQuestionType } from '#core/models/forms/form-question';

export interface OptionRecord extends FormQuestionOption {
  name?: string;
}

/** A question as the builder stores it. Those of older forms may lack `id` and `name`. */
export interface QuestionRecord extends Omit<FormQuestion, 'answers' | 'values'> {
  id?: number;
  name?: string;
  className?: string;
  text?: string;
  values?: OptionRecord[];
  /** The default answer: the chosen option's value, or those of the ticked options. */
  answers?: string | readonly string[] | null;
}

export interface SignatureBlock {
  readonly type: 'signature';
  readonly label: string;
}

export const SIGNATURE: SignatureBlock = { type: 'signature', label: 'Your signature (Sign below)' };

const option = (number: number): OptionRecord => ({ label: `Option ${number}`, value: `option-${number}` });

/** The kinds of questions, in the order in which they are offered. */
export const PALETTE: Readonly<Record<FormQuestionType, { label: string; icon: string; values?: OptionRecord[] }>> = {
  header: { label: 'Header', icon: 'text-outline' },
  paragraph: { label: 'Paragraph', icon: 'reader-outline' },
  text: { label: 'Text Field', icon: 'pencil-outline' },
  textarea: { label: 'Text Area', icon: 'document-text-outline' },
  number: { label: 'Number', icon: 'calculator-outline' },
  checkbox: { label: 'Checkbox', icon: 'checkbox-outline', values: [{ label: 'Checkbox', value: 'option-1' }] },
  'checkbox-group': { label: 'Checkbox Group', icon: 'list-outline', values: [option(1)] },
  'radio-group': { label: 'Radio Group', icon: 'radio-button-on-outline', values: [option(1), option(2), option(3)] },
  select: {
    label: 'Select Dropdown',
    icon: 'chevron-down-circle-outline',
    values: [{ ...option(1), selected: true }, option(2), option(3)],
  },
  date: { label: 'Date Field', icon: 'calendar-outline' },
};

type Questions = readonly QuestionRecord[];

export function addQuestion(questions: Questions, type: FormQuestionType, now = Date.now()): Questions {
  const { label, icon, values } = PALETTE[type];
  const text = `${label} <ion-icon name="${icon}"></ion-icon>`;
  return [...questions, newCopy({ type, label, text, ...(values && { values }) }, questions, now)];
}

/** The copy takes the place of the original, which moves down. */
export const withDuplicate = (question: QuestionRecord, others: Questions, now = Date.now()): Questions => [
  newCopy(question, others, now),
  question,
];

function newCopy(question: QuestionRecord, others: Questions, now: number): QuestionRecord {
  // The clock alone could repeat an id: the form may come from a device whose clock is ahead.
  const id = Math.max(now, ...others.map((other) => (Number(other.id) || 0) + 1));
  const isInput = !['header', 'paragraph'].includes(question.type);
  return {
    ...structuredClone(question),
    id,
    name: `${question.type}-${id}`,
    ...(isInput && { className: 'form-control' }),
  };
}

/** Counting the options would repeat a value after a removal, and two options would share their answers. */
export function newOption(options: readonly OptionRecord[]): OptionRecord {
  const numbers = options.map(({ value }) => Number(/^option-(\d+)$/.exec(value)?.[1] ?? 0));
  const value = `option-${Math.max(options.length, ...numbers) + 1}`;
  return { name: value, value, label: 'option name', selected: false };
}

export const hasOneAnswer = (type: string) => type === 'radio-group' || type === 'select';

/** What the edited options add to a question. A default whose option was removed is dropped. */
export function optionsResult(
  type: string,
  options: readonly OptionRecord[],
  chosen: QuestionRecord['answers'],
): Pick<QuestionRecord, 'values' | 'answers'> {
  if (!options.length) return { values: [] };
  const values = options.map((each) => ({ ...each, ...(hasOneAnswer(type) && { selected: each.value === chosen }) }));
  const selected = values.filter((each) => each.selected).map(({ value }) => value);
  return { values, answers: hasOneAnswer(type) ? selected[0] : selected };
}
