/*
 * Shows the store link as a row that opens it outside the app, with a button that copies it and
 * reports the outcome in a toast.
 */
import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ToastService } from '#core/feedback/toast.service';
import { plainText } from '#core/format/plain-text';
import { copyText } from '#core/native/clipboard';
import { openOutside } from '#core/native/open-outside';
import { ListRow } from '#core/ui/display/list-row';

/** The address under which the public store offers a service. */
@Component({
  selector: 'app-store-link',
  imports: [IonIcon, ListRow],
  template: `
    <app-list-row title="Public direct store link" [lines]="[link()]" isButton endIcon="open-outline" (open)="open()">
      <button end type="button" class="icon-button" aria-label="Copy link" (click)="copy()">
        <ion-icon name="copy-outline" aria-hidden="true" />
      </button>
    </app-list-row>
  `,
})
export class StoreLink {
  readonly link = input.required<string>();

  private readonly toast = inject(ToastService);

  protected open(): void {
    const address = plainText(this.link());
    // Only text that starts with http: or https:, in upper or lower case, is opened; a tap on
    // anything else does nothing.
    if (/^https?:/i.test(address)) void openOutside(address);
  }

  protected async copy(): Promise<void> {
    // Copies the link as it was given, not the plain text that `open()` works with.
    if (await copyText(this.link())) this.toast.info('Copied');
    else this.toast.danger('The link could not be copied');
  }
}
