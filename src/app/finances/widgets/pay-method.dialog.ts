/*
 * Asks how to pay and reports the answer as a single flag, `isPaypal`. The two payment buttons
 * close the dialog with that flag, while Close goes back without giving one. Callers use the
 * opener function below, which passes in the wording for the first button.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Popup } from '#core/ui/layout/popup';

/** Lets a client choose between their own card or account and PayPal. */
@Component({
  selector: 'app-pay-method',
  imports: [IonButton, Popup],
  template: `
    <app-popup title="Select a payment method">
      <ion-button expand="block" (click)="dialog.close({ isPaypal: false })">Pay with {{ method() }}</ion-button>
      <ion-button expand="block" (click)="dialog.close({ isPaypal: true })">Pay with Paypal</ion-button>
      <ion-button foot fill="outline" (click)="dialog.back()">Close</ion-button>
    </app-popup>
  `,
  styles: 'ion-button + ion-button { margin-top: var(--space-2) }',
})
export class PayMethodDialog {
  /** The word for the client's own way of paying. */
  readonly method = input.required<string>();
  readonly dialog = inject<DialogRef<{ readonly isPaypal: boolean }>>(DialogRef);
}

/**
 * Call this where injection is allowed, such as in a field initialiser; the function it returns
 * can then be called later, for instance from a click handler.
 */
export function injectChoosePayMethod() {
  const dialogs = inject(DialogService);
  return (method: string) => dialogs.open(PayMethodDialog, { method }, { shape: 'popup', isLocked: true });
}
