import { InjectionToken } from '@angular/core';
import type { nextForcedForm } from '#forms/data/forced-forms';
import type { ClientQuestionsComponent } from '#forms/widgets/client-questions.dialog';

interface ForcedForms {
  readonly ClientQuestionsComponent: typeof ClientQuestionsComponent;
  readonly nextForcedForm: typeof nextForcedForm;
}

/** Loads the dialog for the forms that a business wants filled in. The shell provides it, from the second bundle. */
export const LOAD_FORCED_FORMS = new InjectionToken<() => Promise<ForcedForms>>('LOAD_FORCED_FORMS');
