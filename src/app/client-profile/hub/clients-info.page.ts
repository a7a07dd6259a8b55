/*
 * Shows the managed client's details without letting the user change them. It reuses the header
 * and details widgets of the edit form, with isOnlyInfo set, and both read the same draft. The
 * edit button opens the details page with the client who is managed at the time of the click.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { injectClientDraft } from '#clients/data/client-draft';
import { AvatarHeaderComponent } from '#clients/widgets/avatar-header.widget';
import { ClientsDetailsComponent } from '#clients/widgets/clients-details.widget';
import { injectManagedClient } from '#core/data/managed-client';
import { NavParamsService } from '#core/page/nav-params.service';
import { Frame } from '#core/ui/layout/frame';

/** The managed client's record, read-only. */
@Component({
  selector: 'app-clients-info',
  imports: [AvatarHeaderComponent, ClientsDetailsComponent, Frame, IonButton, IonIcon],
  template: `
    <app-frame title="Profile" [home]="managed.home">
      <ion-button end aria-label="Edit" (click)="navParams.open('/clients-details', { client: managed.client() })">
        <ion-icon slot="icon-only" name="create-outline" aria-hidden="true" />
      </ion-button>
      <app-avatar-header [currentClient]="draft.record()" />
      <app-clients-details-component isOnlyInfo [draft]="draft" />
    </app-frame>
  `,
})
export class ClientsInfoPage {
  protected readonly managed = injectManagedClient();
  protected readonly navParams = inject(NavParamsService);
  /**
   * Takes the client as it is when the page is created. Field initialisers run from top to bottom,
   * so managed has to stay above this line.
   */
  protected readonly draft = injectClientDraft(this.managed.client());
}

export const ClientsInfoPageModule: Routes = [{ path: '', component: ClientsInfoPage }];
