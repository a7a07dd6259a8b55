import { Component, inject, input } from '@angular/core';
import { DialogRef } from '../../feedback/dialog.service';
import { Frame } from '../layout/frame';
import { RichHtml } from '../display/rich-html.directive';

/** What a business wants its clients to agree to, with its own formatting. */
@Component({
  selector: 'app-tc-modal',
  imports: [Frame, RichHtml],
  template: `<app-frame title="Terms & Conditions"><div [appRichHtml]="message()"></div></app-frame>`,
  styles: `
    div {
      padding: var(--space-4);
      overflow-wrap: anywhere;
      user-select: text;
    }
  `,
})
export class TcModalComponent {
  readonly message = input('');
  readonly dialog = inject<DialogRef>(DialogRef);
}
