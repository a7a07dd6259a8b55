/*
 * Asks whether a suspension should leave the linked membership's charges and credits active or
 * suspend them too. It saves nothing itself: each button closes the dialog with a word, and acting
 * on that word is up to the opener.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Popup } from '#core/ui/layout/popup';

@Component({
  selector: 'app-clients-debitsuccess-suspension-confirm-component',
  imports: [IonButton, Popup],
  template: `
    <app-popup title="Confirmation">
      <p class="notify notify-warning">
        Creating this suspension will leave the linked membership's charges & credits still active during the suspended
        periods. You may prefer to suspend them together...
      </p>
      <ion-button foot class="wide" fill="outline" (click)="dialog.close('alone')">Understoodstood, proceed</ion-button>
      <ion-button foot class="wide ion-text-wrap" (click)="dialog.close('together')"
        >Suspend payments together with the membershipmembership charges and credits</ion-button
      >
    </app-popup>
  `,
  styles: `
    .notify {
      margin-inline: 0;
    }
  `,
})
export class ClientsDebitsuccessSuspensionConfirmComponent {
  /**
   * 'alone' goes on with the payments only, and 'together' includes the membership. The opener
   * depends on these exact words, so change them in both places.
   */
  readonly dialog = inject<DialogRef<'alone' | 'together'>>(DialogRef);
}
