import { Service } from '@angular/core';

/**
 * Lets the user choose a file. The phone's web view opens the system's own chooser, as a browser does: only within the
 * tap.
 */
@Service()
export class FilePicker {
  /** Undefined when the user cancelled. `types` are media types; a phone may still offer other files. */
  pick(types: readonly string[] = [], isCamera = false): Promise<File | undefined> {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = types.join(',');
    if (isCamera) input.capture = 'environment';
    return new Promise((resolve) => {
      input.onchange = () => resolve(input.files?.[0]);
      input.oncancel = () => resolve(undefined);
      input.click();
    });
  }
}
