/*
 * Lets the user choose the clients by which one finances tab is filtered. The choice starts from
 * the stored filter, is edited in a local signal and travels back as the dialog's result. The
 * service is read but not written here, so the opener has to store what it receives.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { isActiveMainAccount } from '#clients/widgets/pick-clients';
import { DialogRef } from '#core/feedback/dialog.service';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ClientFilter, FinancesService } from '#payments/data/finances.service';
import { injectOwnClients } from '../data/own-clients';

/** The client filter of one tab. The back arrow keeps what was chosen. */
@Component({
  selector: 'app-finances-filter-modal',
  imports: [Card, Frame, IonButton, TapRow],
  template: `
    <app-frame title="Invoices" action="Save" [back]="onSave" (confirm)="onSave()">
      <app-card>
        <app-tap-row label="Clients" value="{{ items().length }} Clients selected" (open)="openSelectClient()" />
      </app-card>
      <ion-button second fill="outline" (click)="onClearFilter()">Clear Filter</ion-button>
    </app-frame>
  `,
})
export class FinancesFilterModalComponent {
  readonly tab = input.required<'transactions' | 'invoices'>();

  readonly dialog = inject<DialogRef<ClientFilter>>(DialogRef);
  private readonly finances = inject(FinancesService);
  private readonly ownClients = injectOwnClients();

  /**
   * Falls back to an empty list while the tab has no stored filter. Picking overwrites the signal
   * locally and leaves the stored filter as it was.
   */
  protected readonly items = linkedSignal(() => this.finances.getFilterData()[this.tab()]?.selectedClientIds ?? []);
  /**
   * An arrow function, because the template hands it to the frame as a value for `back` and it
   * must keep its `this`.
   */
  protected readonly onSave = () => this.dialog.close({ selectedClientIds: this.items(), isClear: false });

  protected onClearFilter(): void {
    this.dialog.close({ selectedClientIds: [], isClear: true });
  }

  protected async openSelectClient(): Promise<void> {
    const ids = await this.ownClients.pick(this.items(), { only: isActiveMainAccount });
    // An empty array is truthy, so deselecting everyone is taken over; a pick without a result
    // keeps the former choice.
    if (ids) this.items.set(ids);
  }
}
