import { Component, inject, input } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { Client } from '#core/models/clients/client';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { injectClientDraft } from '../data/client-draft';
import { AvatarHeaderComponent } from '../widgets/avatar-header.widget';
import { ClientsDetailsComponent } from '../widgets/clients-details.widget';

/** Adds or edits a client. A new one starts with the status of the client list's tab. */
@Component({
  selector: 'app-clients-details',
  imports: [AvatarHeaderComponent, ClientsDetailsComponent, Frame, IonButton, IonIcon],
  template: `
    <app-frame
      [title]="opened.id ? 'Edit client' : 'Add client'"
      action="Save"
      [back]="onBack"
      (confirm)="editor.onSave()"
    >
      @if (isAllowDelete) {
        <ion-button end color="danger" aria-label="Delete" (click)="editor.onDelete()">
          <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
        </ion-button>
      }
      <app-avatar-header hideInfo [currentClient]="draft.record()" />
      <app-clients-details-component #editor [draft]="draft" (goBack)="onBack()" />
    </app-frame>
  `,
})
export class ClientsDetailsPage {
  /** The query parameter. */
  readonly returnUrl = input<string>();

  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);

  protected readonly opened = injectHandOver('/clients-details').client;
  /** Who is set inactive in here stays until the editor is opened again. */
  protected readonly isAllowDelete = !!this.opened.id && this.opened.status === Client.INACTIVE_STATUS;
  protected readonly draft = injectClientDraft(this.opened, this.state.clientsState.management.activeTab);

  protected readonly onBack = () => {
    const returnUrl = this.returnUrl()?.replace(/^\/+/, '');
    if (returnUrl === 'event') this.navParams.hand('/event', { date: this.state.calendarState.currentDate });
    void this.navigation.navigateBack(`/${returnUrl || (this.opened.id ? 'clients-setting' : 'clients-list')}`);
  };
}

export const ClientsDetailsPageModule: Routes = [{ path: '', component: ClientsDetailsPage }];
