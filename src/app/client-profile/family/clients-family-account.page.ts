/*
 * Shows the family of the managed client with editing on and keeps the other client data in step
 * with it. The frame's add button calls the list through its template reference and stays off
 * until the family has been loaded. In return, the list's changed event starts the refresh here.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientService } from '#core/data/client.service';
import { injectManagedClient } from '#core/data/managed-client';
import { Frame } from '#core/ui/layout/frame';
import { FamilyList } from './family-list.widget';

/** The managed client's family. */
@Component({
  selector: 'app-clients-family-account',
  imports: [FamilyList, Frame],
  template: `
    <app-frame
      title="Family Accounts"
      [subTitle]="managed.name()"
      [home]="managed.home"
      addLabel="New family member"
      [isAddOff]="!list.family().isInit"
      (add)="list.openFamilyMember()"
    >
      <app-family-list #list [accountId]="managed.id()" (changed)="triggerRefreshClients()" />
    </app-frame>
  `,
})
export class ClientsFamilyAccountPage {
  private readonly clientService = inject(ClientService);
  protected readonly managed = injectManagedClient();

  /** Members are clients too, and the main account's record says whether it has any. */
  protected async triggerRefreshClients(): Promise<void> {
    // The marks wait for the refresh. If it rejects, neither the slices nor the record is marked
    // stale.
    await this.clientService.refreshStorage();
    this.managed.slices().markStale();
    this.managed.record().markStale();
  }
}

export const ClientsFamilyAccountPageModule: Routes = [{ path: '', component: ClientsFamilyAccountPage }];
