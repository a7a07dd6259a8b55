/*
 * Draws the head, Remove button and warning around the fields that an editor page projects into
 * it. Saving is left to the page through the save output, while Remove calls the editor's onDelete
 * directly. Both the button and the warning need a template id and no client, so they stay away
 * from new templates and from assignments; products get the button without the warning.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Frame } from '#core/ui/layout/frame';
import { ServiceEditor } from './service-editor';

/** The head, the notice and the Save button of the three editors. */
@Component({
  selector: 'app-service-editor-frame',
  imports: [Frame, IonButton, IonIcon],
  template: `
    @let type = editor().type;
    @let templateId = editor().client ? undefined : editor().form.id;
    <app-frame [title]="editor().title" [home]="editor().kind.listRoute" action="Save" (confirm)="save.emit()">
      @if (templateId) {
        <ion-button end color="danger" aria-label="Remove" (click)="editor().onDelete(templateId)">
          <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
        </ion-button>
      }
      @if (templateId && type !== 'product') {
        <p class="notify notify-warning">
          Any changes to this {{ type }} will only apply to new purchases, it won't affect existing clients already on
          this {{ type }}.
        </p>
      }
      <ng-content />
    </app-frame>
  `,
})
export class EditorFrame {
  readonly editor = input.required<ServiceEditor>();
  readonly save = output();
}
