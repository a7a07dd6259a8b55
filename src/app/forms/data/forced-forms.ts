import { ClientForm } from '#core/models/forms/client-forms';
import { parseQuestsBuilderOptions } from '#core/rules/questions';

/** The form to ask for next. An empty one is left out: it could never be answered, and would come back for ever. */
export function nextForcedForm(forms: readonly ClientForm[]): ClientForm | undefined {
  return forms.filter(hasContent).toSorted((a, b) => a.order - b.order)[0];
}

function hasContent({ quests_builder_options }: ClientForm): boolean {
  const { questions, signature, preferences } = parseQuestsBuilderOptions(quests_builder_options);
  return questions.length > 0 || !!signature || !!preferences;
}
