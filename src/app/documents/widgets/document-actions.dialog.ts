/*
 * Shows the row of one document above the actions that can be taken on it.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { SharedDocument } from '#core/models/clients/shared-document';
import { Menu, MenuEntry } from '#core/ui/layout/menu';
import { DocumentAction } from '../data/document-menu';
import { DocumentRow } from './document-row.widget';

/** The menu of one document, headed by its row. */
@Component({
  selector: 'app-document-actions-modal',
  imports: [DocumentRow, Menu],
  template: `<app-menu [entries]="entries()"><app-document-row [file]="item()" /></app-menu>`,
})
export class DocumentActionsModalComponent {
  readonly item = input.required<SharedDocument>();
  /**
   * Prepared by `SharedDocumentService.openActions`, with hidden actions already taken out.
   * Entries that carry an `attempt` do their work while this menu is open.
   */
  readonly entries = input.required<readonly MenuEntry<DocumentAction>[]>();
  readonly dialog = inject<DialogRef<DocumentAction>>(DialogRef);
}
