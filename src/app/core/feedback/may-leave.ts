import { inject } from '@angular/core';
import { DialogRef, DialogService } from './dialog.service';

/**
 * Asks before unsaved changes are dropped: by itself in a dialog, on a page through its `canLeave`. A dialog with several
 * forms asks once for all of them.
 */
export function injectMayLeave(isChanged: () => boolean): () => Promise<boolean> {
  const dialogs = inject(DialogService);
  const dialog = inject(DialogRef, { optional: true });
  dialog?.changes.push(isChanged);
  return () => (dialog ? dialogs.mayLeave([dialog]) : dialogs.mayLose(isChanged));
}
