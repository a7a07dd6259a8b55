import { Component, computed, signal, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/data/managed-client';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { ClientFormAttachmentsComponent } from './attachments.widget';
import { FormsOfClientComponent } from './forms-of-client.widget';

const ONLINE_CLIENT_FORM = 'ONLINE_CLIENT_FORM_TAB';
const ATTACHMENTS = 'ATTACHMENTS_TAB';

/** The managed client's submissions, and the forms that came as files. */
@Component({
  selector: 'app-clients-client-form',
  imports: [ClientFormAttachmentsComponent, FormsOfClientComponent, Frame, Pane, Tabbed],
  template: `
    <app-frame
      title="Client Form"
      [subTitle]="managed.name()"
      home="/tabs/clients"
      [isScrolled]="false"
      [addLabel]="isAttachments() || forms()?.addLabel() ? 'Add' : ''"
      [addIcon]="isAttachments() ? 'cloud-upload-outline' : 'add-outline'"
      [isAddOff]="isAttachments() && !attachments()?.files?.isInit"
      (add)="isAttachments() ? attachments()?.onUpload() : forms()?.openAddNewAnswer()"
    >
      <app-tabbed [tabs]="FORM_TABS" [(active)]="activeTab">
        <ng-template appPane="ONLINE_CLIENT_FORM_TAB"><app-forms-of-client [client]="managed.client()" /></ng-template>
        <ng-template appPane="ATTACHMENTS_TAB">
          @if (isAttachments()) {
            <app-client-form-attachments-component [clientId]="managed.id()" />
          }
        </ng-template>
      </app-tabbed>
    </app-frame>
  `,
})
export class ClientsFormPage {
  protected readonly managed = injectManagedClient();
  protected readonly forms = viewChild(FormsOfClientComponent);
  protected readonly attachments = viewChild(ClientFormAttachmentsComponent);

  protected readonly FORM_TABS = [
    { key: ONLINE_CLIENT_FORM, title: 'Online client form' },
    { key: ATTACHMENTS, title: 'Attachments' },
  ];
  protected readonly activeTab = signal(ONLINE_CLIENT_FORM);
  protected readonly isAttachments = computed(() => this.activeTab() === ATTACHMENTS);
}

export const ClientsFormPageModule: Routes = [{ path: '', component: ClientsFormPage }];
