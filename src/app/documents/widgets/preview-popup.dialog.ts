import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { User } from '#core/models/account/user';
import { SharedDocument } from '#core/models/clients/shared-document';
import { FallbackImageDirective } from '#core/ui/display/fallback-image.directive';
import { Popup } from '#core/ui/layout/popup';

@Component({
  selector: 'app-shared-document-preview-popup-component',
  imports: [FallbackImageDirective, IonButton, Popup],
  template: `
    <app-popup title="Image Preview">
      <img [src]="file().original_file" [default]="fallback" [alt]="file().public_filename" />
      <ion-button foot (click)="dialog.close()">Close</ion-button>
    </app-popup>
  `,
  styles: `
    img {
      display: block;
      width: 100%;
      max-height: 60vh;
      object-fit: contain;
    }
  `,
})
export class SharedDocumentPreviewPopupComponent {
  readonly file = input.required<SharedDocument>();
  readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly fallback = User.DEFAULT_IMAGE;
}
