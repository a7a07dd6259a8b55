import { toDay } from '../format/day';
import { ClientFormBlock, ClientFormOptions } from '../models/forms/client-forms';
import { FormQuestion, FormQuestionOption, parseQuestsBuilderData, readJson } from '../models/forms/form-question';
import { live } from '../state/live';

export interface FormContent {
  readonly questions: FormQuestion[];
  readonly signature?: ClientFormBlock;
  readonly preferences?: ClientFormBlock;
}

/** The definition of a form, as JSON text or already parsed. */
export function parseQuestsBuilderOptions(definition: unknown): FormContent {
  const options = (readJson(definition) ?? {}) as ClientFormOptions;
  const blocks = Object.values(options.quests_custom_data || []);
  const isSignature = ({ type }: ClientFormBlock) => type === 'digital_signature';
  return {
    questions: parseQuestsBuilderData(options.quests_builder_data),
    signature: blocks.findLast(isSignature) ?? blockOf(options.exist_signature),
    preferences: blocks.findLast((block) => !isSignature(block)) ?? blockOf(options.exist_communication_preferences),
  };
}

/** A block that is off comes empty, which may be an empty text, list or object. */
const blockOf = (block?: ClientFormBlock | '') => (block && Object.keys(block).length ? block : undefined);

/** The input kind of a question. Headers and paragraphs take no answer. */
const KINDS = {
  header: 'none',
  paragraph: 'none',
  text: 'entry',
  textarea: 'entry',
  number: 'entry',
  date: 'entry',
  checkbox: 'ticks',
  'checkbox-group': 'ticks',
  'radio-group': 'choice',
  select: 'choice',
} as const;

/**
 * A working copy of a question, with the answer that it holds: the screen writes into it and follows it. What the form
 * presets counts for radio buttons only; ticks and drop-down lists start without an answer.
 */
export function openQuestion(question: FormQuestion): FormQuestion {
  return live({ ...question, ...workingState(question), isInValidAnswer: false });
}

function workingState({ type, values = [], userData, answers }: FormQuestion): Partial<FormQuestion> {
  const stored = [userData].flat();
  const [first = null] = stored;
  if (type === 'date') return { userData: toDay(first) || null };
  if (type === 'radio-group') return { answers: first ? String(first) : answers || preset(values) };
  switch (KINDS[type]) {
    case 'entry':
      return { userData: first };
    case 'choice':
      return { answers: first ? String(first) : null };
    case 'ticks':
      return { values: values.map((option) => live({ ...option, selected: stored.includes(option.value) })) };
    default:
      return {};
  }
}

function preset(values: readonly FormQuestionOption[]): string | null {
  return values.findLast(({ selected }) => selected)?.value ?? null;
}

/** Marks the questions that still need an answer. True when there are none. */
export function checkQuestions(questions: readonly FormQuestion[]): boolean {
  for (const question of questions) question.isInValidAnswer = !!question.required && !isAnswered(question);
  return !questions.some(({ isInValidAnswer }) => isInValidAnswer);
}

function isAnswered(question: FormQuestion): boolean {
  switch (KINDS[question.type]) {
    case 'entry':
      return !!question.userData || question.userData === 0;
    case 'choice':
      return !!question.answers;
    case 'ticks':
      return ticked(question).length > 0;
    default:
      return true;
  }
}

function ticked({ values = [] }: FormQuestion): string[] {
  return values.filter(({ selected }) => selected).map(({ value }) => value);
}

/** The answers of a client's submission: every one is a list. */
export function submittedAnswers(questions: readonly FormQuestion[]): FormQuestion[] {
  return questions.map(({ isInValidAnswer, ...question }) => {
    switch (KINDS[question.type]) {
      case 'entry':
        return { ...question, userData: [question.userData ?? ''].flat() };
      case 'choice':
        return { ...question, userData: [question.answers || null] };
      case 'ticks':
        return { ...question, userData: ticked(question) };
      default:
        return question;
    }
  });
}

/** The answers that come with a sign-up: entries stay as they are, and only options of the question count. */
export function signupAnswers(questions: readonly FormQuestion[]): FormQuestion[] {
  return questions.map(({ isInValidAnswer, ...question }) => {
    const { answers, values = [] } = question;
    switch (KINDS[question.type]) {
      case 'choice':
        return { ...question, userData: answers && values.some(({ value }) => value === answers) ? [answers] : [] };
      case 'ticks':
        return { ...question, userData: ticked(question), checked: values.map(({ selected }) => !!selected) };
      default:
        return question;
    }
  });
}
