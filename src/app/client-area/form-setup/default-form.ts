import { FormQuestion } from '#core/models/forms/form-question';
import { ClientAreaFields } from '#core/models/settings/client-area-settings';
import { parseQuestsBuilderOptions } from '#core/rules/questions';
import { SIGNATURE } from '../form-builder/question-records';

type Held = Pick<ClientAreaFields, 'quests_builder_options' | 'need_add_communication_preferences'>;

/** The default form as it is saved. No screen edits its questions: they go back as they came, each with an id. */
export function defaultFormRequest(
  { quests_builder_options, need_add_communication_preferences }: Held,
  now = Date.now(),
) {
  const { questions, signature } = parseQuestsBuilderOptions(quests_builder_options);
  return {
    formData: questions.map((question: FormQuestion & { id?: number }, index) => ({
      ...question,
      id: question.id || now + index,
    })),
    need_add_signature: signature ? 1 : 0,
    need_add_communication_preferences,
    signature_label: signature?.label ?? SIGNATURE.label,
  } as const;
}
