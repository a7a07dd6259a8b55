import { inject } from '@angular/core';
import { format } from 'date-fns';
import { ToastService } from '#core/feedback/toast.service';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN } from '#core/format/dates';
import { FormQuestion } from '#core/models/forms/form-question';
import { checkQuestions, FormContent, openQuestion, parseQuestsBuilderOptions } from '#core/rules/questions';
import { live } from '#core/state/live';
import { injectReveal } from '#core/ui/layout/reveal';

/** A form of the business while a client fills it in. */
export interface OpenForm extends FormContent {
  /** The drawn signature as a picture in a data address; empty while there is none. */
  signatureBase64: string;
}

export function openForm(definition: unknown): OpenForm {
  const { questions, ...blocks } = parseQuestsBuilderOptions(definition);
  return live({ ...blocks, questions: questions.map(openQuestion), signatureBase64: '' });
}

/** Marks the answers that are missing, says so and brings the first one into sight. True when the form is complete. */
export function injectFormCheck(unanswered: string): (form: OpenForm) => boolean {
  const toast = inject(ToastService);
  const reveal = injectReveal();
  return ({ questions, signature, signatureBase64 }) => {
    const isAnswered = checkQuestions(questions);
    const isSigned = !signature || !!signatureBase64;
    if (isAnswered && isSigned) return true;
    toast.danger(isAnswered ? 'Digital signature is empty' : unanswered);
    reveal(isAnswered ? 'app-signature' : '.has-error');
    return false;
  };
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
  submittion_date: format(businessNow(), DATE_TIME_PATTERN),
});
