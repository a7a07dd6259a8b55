import { Service } from '@angular/core';

/** Lets the user choose a file. The phone's web view opens the system's own chooser, as a browser does. */
@Service()
export class FilePicker {
  /** Nothing when the user came back without one. `types` are media types; a phone may offer other files all the same. */
  pick(types: readonly string[] = []): Promise<File | undefined> {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = types.join(',');
    return new Promise((resolve) => {
      input.onchange = () => resolve(input.files?.[0]);
      input.oncancel = () => resolve(undefined);
      input.click();
    });
  }
}
