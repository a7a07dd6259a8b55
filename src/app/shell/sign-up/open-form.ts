import { format } from 'date-fns';
import { DATE_TIME_PATTERN } from '../../core/format/date.service';
import { FormQuestion } from '../../core/models/form-question';
import { checkQuestions, FormContent, openQuestion, parseQuestsBuilderOptions } from '../../core/rules/questions';
import { live } from '../../core/state/live';

/** A form of the business while a client fills it in. */
export interface OpenForm extends FormContent {
  /** The drawn signature as a picture in a data address; empty while there is none. */
  signatureBase64: string;
}

export function openForm(definition: unknown): OpenForm {
  const { questions, ...blocks } = parseQuestsBuilderOptions(definition);
  return live({ ...blocks, questions: questions.map(openQuestion), signatureBase64: '' });
}

/** Marks the answers that are missing. Gives what to say about them, or nothing when the form is complete. */
export function missingIn({ questions, signature, signatureBase64 }: OpenForm, unanswered: string): string | undefined {
  if (!checkQuestions(questions)) return unanswered;
  return signature && !signatureBase64 ? 'Digital signature is empty' : undefined;
}

/** The record of a filled form, with its answers as `submittedAnswers` or `signupAnswers` gives them. */
export const answerOf = (
  form_id: string,
  client_id: string,
  { signatureBase64 }: OpenForm,
  answers: readonly FormQuestion[],
) => ({
  form_id,
  client_id,
  quests_builder_answer: JSON.stringify(answers),
  digital_signature: encodeURIComponent(signatureBase64),
  submittion_date: format(new Date(), DATE_TIME_PATTERN),
});
