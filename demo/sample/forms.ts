/*
 * Defines the questions of three sample forms, stores the forms and fills them in for clients. A
 * form's questions are kept as JSON text in its definition; fillIn reads that text back, adds an
 * answer to each question and saves the result as JSON again. A form must therefore be stored
 * before it can be filled in, and its id goes into the answer.
 */
import type { Clock } from '../engine/clock';
import type { Db } from '../records/db';
import type { FormRecord, Question } from '../records/forms';
import type { ClientRecord } from '../records/people';

/**
 * The value comes from the label: "High blood pressure" becomes "high-blood-pressure".
 */
const options = (...labels: string[]) =>
  labels.map((label) => ({ label, value: label.toLowerCase().replaceAll(' ', '-') }));

/**
 * The order of the options shows in the sample, because answerTo picks the last: clients are very
 * active, do not smoke and have had high blood pressure.
 */
const HEALTH: readonly Question[] = [
  { type: 'header', label: 'Your health' },
  { type: 'paragraph', label: 'Your trainer reads this before the first session.' },
  {
    type: 'select',
    label: 'How active are you?',
    required: true,
    values: options('Not at all', 'A little', 'Very active'),
  },
  { type: 'radio-group', label: 'Do you smoke?', required: true, values: options('Yes', 'No') },
  {
    type: 'checkbox-group',
    label: 'Have you ever had any of these?',
    values: options('Asthma', 'Back pain', 'High blood pressure'),
  },
  { type: 'number', label: 'Resting heart rate', placeholder: 'beats a minute' },
  { type: 'textarea', label: 'Medication', description: 'Leave empty if you take none' },
];

const WAIVER: readonly Question[] = [
  { type: 'paragraph', label: 'Training is at your own risk.' },
  { type: 'checkbox', label: 'I have read and accept the waiver', required: true, values: options('Accepted') },
];

const GOALS: readonly Question[] = [
  { type: 'text', label: 'What do you want to reach?', required: true },
  { type: 'date', label: 'By when?' },
];

/** Two forms that every client must fill in, one that nobody must. */
export function addForms(db: Db): { health: FormRecord; waiver: FormRecord; goals: FormRecord } {
  const health = db.forms.add({
    name: 'Health questions',
    order: 0,
    enable_new_members: 1,
    enable_existing_members: 1,
    definition: {
      questions: JSON.stringify(HEALTH),
      signature_label: 'Your signature (Sign below)',
      preferences_label: 'Communication Preferences',
    },
  });
  // Spread first, so that goals can replace `order` 1 with 2 while waiver keeps it.
  const rest = { enable_new_members: 0, order: 1 } as const;
  const waiver = db.forms.add({
    ...rest,
    name: 'Waiver',
    enable_existing_members: 1,
    definition: { questions: JSON.stringify(WAIVER) },
  });
  const goals = db.forms.add({
    ...rest,
    order: 2,
    name: 'Goals',
    enable_existing_members: 0,
    definition: { questions: JSON.stringify(GOALS) },
  });
  return { health, waiver, goals };
}

export function fillIn(db: Db, clock: Clock, { id, name, definition }: FormRecord, client: ClientRecord): void {
  const questions = JSON.parse(definition.questions) as Question[];
  // Headers and paragraphs get an answer too, the text None.
  const answers = questions.map((question) => ({ ...question, userData: answerTo(question) }));
  db.form_answers.add({
    form_id: id,
    client_id: client.id,
    name,
    definition,
    quests_builder_answer: JSON.stringify(answers),
    digital_signature: '',
    quests_submittion_date: client.created_date,
  });
}

/** Answers to a choice are lists of values. */
function answerTo({ type, values }: Question): unknown {
  // An empty list of values would give an undefined answer, which JSON writes as null inside the
  // list.
  if (values) return [values.at(-1)?.value];
  return type === 'number' ? ['62'] : ['None'];
}
