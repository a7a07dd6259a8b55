/*
 * Shows the client editor in a dialog and closes it with the id of the saved client. The frame's
 * Save button calls `onSave` on the editor directly, and the editor's `goBack` event supplies the
 * id for the result.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { DialogRef } from '#core/feedback/dialog.service';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { injectClientDraft } from '../data/client-draft';
import { AvatarHeaderComponent } from '../widgets/avatar-header.widget';
import { ClientsDetailsComponent } from '../widgets/clients-details.widget';

/** Adds a client without leaving the picker. */
@Component({
  selector: 'app-client-selection-new-client',
  imports: [AvatarHeaderComponent, ClientsDetailsComponent, Frame],
  template: `
    <app-frame title="Add client" action="Save" (confirm)="editor.onSave()">
      <app-avatar-header hideInfo [currentClient]="draft.record()" />
      <app-clients-details-component
        #editor
        [draft]="draft"
        [keepsManaged]="keepsManaged"
        (goBack)="dialog.close({ isSuccess: true, clientId: $event })"
      />
    </app-frame>
  `,
})
export class ClientSelectionNewClientComponent {
  /**
   * The result type knows success only, so a caller that receives this object can use `clientId`
   * without a further check.
   */
  readonly dialog = inject<DialogRef<{ readonly isSuccess: true; readonly clientId: string }>>(DialogRef);

  /**
   * One draft serves both the avatar header and the editor, so they work on the same record.
   */
  protected readonly draft = injectClientDraft();
  /** Outside the tabs, pages of the managed client may be open below this dialog: they must not switch client. */
  protected readonly keepsManaged =
    !!inject(StateService).clientsState.management.currentItem && !inject(Router).url.startsWith('/tabs');
}
