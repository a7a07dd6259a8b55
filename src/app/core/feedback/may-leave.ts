import { inject } from '@angular/core';
import { AlertService } from './alert.service';
import { DialogRef, mayLose } from './dialog.service';

/**
 * Asks before unsaved changes are dropped: by itself in a dialog, on a page through its `canLeave`. A dialog with several
 * forms asks once for all of them.
 */
export function injectMayLeave(isChanged: () => boolean): () => Promise<boolean> {
  const alert = inject(AlertService);
  const question = { header: 'Unsaved changes', message: 'Do you want to leave without saving?' };
  const form = { isChanged, ask: async () => !!(await alert.confirm(question)) };
  const forms = inject(DialogRef, { optional: true })?.forms ?? [];
  forms.push(form);
  return () => mayLose(forms);
}
