/*
 * Shows the transactions of the managed client and hands the frame's add button on to the list
 * inside the statement. Client and summary slice are read from the same managed-client object, so
 * the statement gets both from one source.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/data/managed-client';
import { Frame } from '#core/ui/layout/frame';
import { ClientStatement } from './client-statement.widget';

/** The first tab of a client's finances. */
@Component({
  selector: 'app-clients-transactions',
  imports: [ClientStatement, Frame],
  template: `
    <app-frame title="Transactions" [hasHead]="false" addLabel="New transaction" (add)="statement.list().onAdd()">
      <app-client-statement #statement [client]="managed.client()" [summary]="managed.slices().summary" />
    </app-frame>
  `,
})
export class ClientsTransactionsPage {
  protected readonly managed = injectManagedClient();
}

export const ClientsTransactionsPageModule: Routes = [{ path: '', component: ClientsTransactionsPage }];
