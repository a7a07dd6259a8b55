/*
 * Shows a popup with two placeholder words, one for the client's first name and one for the last.
 * Tapping a row copies the bare word, such as FIRST_NAME, without the explanation beside it. A
 * successful copy ends in a toast and closes the popup.
 */
import { Component, inject } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { copyText } from '#core/native/clipboard';
import { ListRow } from '#core/ui/display/list-row';
import { Popup } from '#core/ui/layout/popup';

/** Copies a word that the server replaces by each recipient's name. */
@Component({
  selector: 'app-placeholders-action-modal',
  imports: [ListRow, Popup],
  template: `
    <app-popup title="Placeholders">
      <app-list-row
        title="FIRST_NAME = client's first name"
        isButton
        endIcon="copy-outline"
        (open)="onCopy('FIRST_NAME')"
      />
      <app-list-row
        title="LAST_NAME = client's last name"
        isButton
        endIcon="copy-outline"
        (open)="onCopy('LAST_NAME')"
      />
    </app-popup>
  `,
})
export class PlaceholdersActionModalComponent {
  readonly dialog = inject<DialogRef<void>>(DialogRef);
  private readonly toast = inject(ToastService);

  protected async onCopy(word: string): Promise<void> {
    // A falsy result leaves the popup open without a toast, so the row can be tapped again.
    if (!(await copyText(word))) return;
    this.toast.info('Copied to clipboard');
    this.dialog.close();
  }
}
