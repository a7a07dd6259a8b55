/*
 * Shows an empty state saying that no payment provider is connected, with a button to the
 * integration settings for those who may open them. It loads nothing and keeps no state beyond
 * that permission.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { Trainer } from '#core/models/account/trainer';
import { NavParamsService } from '#core/page/nav-params.service';
import { BusinessService } from '#core/rules/business.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';

/** Stands in for the gateway tab of a client's finances while the business has no gateway. */
@Component({
  selector: 'app-clients-payment-integration',
  imports: [Face, Frame, IonButton],
  template: `
    <app-frame title="Payment Integration" [hasHead]="false">
      <app-face image="assets/icon/client_transactions_empty.svg" text="No payment provider connected">
        @if (mayOpenSettings) {
          <ion-button fill="outline" (click)="navParams.open('/setting-payment-integration')"
            >Explore payment integrations</ion-button
          >
        }
      </app-face>
    </app-frame>
  `,
})
export class ClientPaymentIntegrationPage {
  protected readonly navParams = inject(NavParamsService);
  /**
   * Read once, when the page is created, so a permission changed later has no effect until the
   * page is created anew. Without it the message stands alone, with no button.
   */
  protected readonly mayOpenSettings = inject(BusinessService).trainerAllowed(Trainer.SETTINGS_PERMISSION);
}

export const ClientPaymentIntegrationPageModule: Routes = [{ path: '', component: ClientPaymentIntegrationPage }];
