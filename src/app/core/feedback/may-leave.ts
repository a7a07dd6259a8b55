import { inject } from '@angular/core';
import { AlertService } from './alert.service';
import { DialogRef } from './dialog.service';

/** Asks before unsaved changes are dropped: by itself in a dialog, on a page through its `canLeave`. */
export function injectMayLeave(isChanged: () => boolean): () => Promise<boolean> {
  const alert = inject(AlertService);
  const mayLeave = async () => {
    // What is typed as a number counts when its field is left, which the browser's Back does not do.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    if (!isChanged()) return true;
    return !!(await alert.confirm({ header: 'Unsaved changes', message: 'Do you want to leave without saving?' }));
  };
  inject(DialogRef, { optional: true })?.guard(mayLeave);
  return mayLeave;
}
