/*
 * Shows one client's transaction history under that client's full name, with the add button passed
 * on to the statement's own list. The opener supplies the client but no summary, so
 * `waitsForSummary` is set instead of binding one.
 */
import { Component, input } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { Frame } from '#core/ui/layout/frame';
import { ClientStatement } from './client-statement.widget';

@Component({
  selector: 'app-payment-history-modal',
  imports: [ClientStatement, Frame],
  template: `
    <app-frame
      [title]="client().full_name"
      subTitle="Transaction history"
      addLabel="New transaction"
      (add)="statement.list().onAdd()"
    >
      <app-client-statement #statement waitsForSummary [client]="client()" />
    </app-frame>
  `,
})
export class PaymentHistoryModalComponent {
  readonly client = input.required<Client>();
}
