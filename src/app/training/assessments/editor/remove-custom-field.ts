/*
 * Builds a function that asks for confirmation and then deletes one custom field by its id,
 * leaving the question, the request and the messages to the shared runner. It must be called where
 * injection is allowed, since it takes its dependencies straight away.
 */
import { inject } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { AssessmentCustomField } from '#core/models/training/assessment';
import { AssessmentService } from '../assessment.service';

/** Asks, and removes a custom field from all assessments. Resolves with whether it is gone. */
export function injectRemoveCustomField() {
  const assessmentService = inject(AssessmentService);
  const run = injectRun();
  // The double negation turns whatever the runner resolves with into a plain boolean.
  return async ({ id, name }: AssessmentCustomField): Promise<boolean> =>
    !!(await run({
      removes: true,
      ask: {
        header: 'Remove custom field',
        message: `If you remove '${plainText(name)}', it will also be removed for all other client assessments who may be using this field and have previous data stored. Are you sure you want to permanently remove this?`,
      },
      // Wrapped in a function, so that building these options sends nothing yet.
      send: () => assessmentService.deleteCustomField(id),
      done: 'Custom field has been removed successfully',
      refused: 'Unable to remove custom field',
    }));
}
