import { Component, computed, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { Invoice, InvoiceCharge } from '#core/models/payments/invoice';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { InvoiceService } from '../data/invoice.service';
import { CustomTab } from './custom-tab.widget';
import { ITEM_KINDS } from './item-kinds';
import { ItemTab } from './item-tab.widget';

const CUSTOM = 'custom';
const TABS = [...ITEM_KINDS, { key: CUSTOM, title: 'Other (custom item)' }];

/** Chooses what an invoice bills, in one selection across all tabs. The back arrow confirms too. */
@Component({
  selector: 'app-select-invoice-items-modal',
  imports: [CustomTab, Frame, IonButton, IonIcon, ItemTab, TabStrip],
  template: `
    <app-frame
      title="Add Items"
      addIcon="funnel-outline"
      [addLabel]="activeTab() === Invoice.ITEM_TYPE_EVENT ? 'Filter' : ''"
      [addCount]="itemTab()?.isFiltered() ? 1 : 0"
      [action]="activeTab() === CUSTOM ? 'Save' : undefined"
      [back]="onBack"
      (add)="itemTab()?.openFilter()"
      (confirm)="customTab()?.onSave()"
    >
      <ion-button end aria-label="Add to invoice" (click)="onConfirm()">
        <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
      </ion-button>
      <app-tab-strip below [tabs]="tabs()" [(active)]="activeTab" />
      @for (kind of ITEM_KINDS; track kind.key) {
        @if (kind.key === activeTab()) {
          <app-item-tab
            [kind]="kind"
            [clientId]="client().id"
            [selectItems]="selectItems()[kind.key]!"
            (flip)="flip(kind.key, $event)"
          />
        }
      }
      <!-- Stays alive under the other tabs, with what is typed there. -->
      <app-custom-tab [hidden]="activeTab() !== CUSTOM" (created)="customLines.set([...customLines(), $event])" />
    </app-frame>
  `,
})
export class SelectInvoiceItemsModalComponent {
  readonly client = input.required<Client>();
  readonly selectedInvoiceItems = input<readonly InvoiceCharge[]>([]);

  readonly dialog = inject<DialogRef<readonly InvoiceCharge[]>>(DialogRef);
  private readonly invoiceService = inject(InvoiceService);
  private readonly mayLeave = injectMayLeave(
    () =>
      isEdited(this.selectItems(), this.givenItems()) ||
      isEdited(this.customLines(), this.givenLines()) ||
      !!this.customTab()?.isTyped(),
  );
  private readonly run = injectRun();

  protected readonly CUSTOM = CUSTOM;
  protected readonly Invoice = Invoice;
  protected readonly ITEM_KINDS = ITEM_KINDS;
  protected readonly itemTab = viewChild(ItemTab);
  protected readonly customTab = viewChild(CustomTab);
  protected readonly activeTab = signal<string>(Invoice.ITEM_TYPE_EVENT);
  private readonly givenItems = computed(() => {
    const idsOf = (key: string) =>
      this.selectedInvoiceItems().flatMap(({ id, type }) => (id && type === key ? String(id) : []));
    return Object.fromEntries(ITEM_KINDS.map(({ key }) => [key, [...new Set(idsOf(key))]]));
  });
  private readonly givenLines = computed(() => this.selectedInvoiceItems().filter(({ id }) => !id));
  /** The chosen ids of each kind. */
  protected readonly selectItems = linkedSignal(this.givenItems);
  protected readonly customLines = linkedSignal(this.givenLines);
  protected readonly tabs = computed(() =>
    TABS.map(({ key, title }) => ({ key, title, count: (this.selectItems()[key] ?? this.customLines()).length })),
  );

  /** While the server fails, there is still a way back to the editor: without the picked rows. */
  protected readonly onBack = async () => {
    if (!(await this.onConfirm()) && (await this.mayLeave())) this.dialog.close(this.customLines());
  };

  /** Resolves with false when the server has failed. */
  protected async onConfirm(): Promise<boolean> {
    if (this.customTab()?.isTyped() && !(await this.mayLeave())) return true;
    const ids = Object.fromEntries(ITEM_KINDS.map(({ key, member }) => [member, this.selectItems()[key]!]));
    const lines = Object.values(ids).flat().length
      ? await this.run.load(() => this.invoiceService.getInvoiceItems({ cid: this.client().id, ...ids }))
      : [];
    if (!lines) return false;
    const picked = lines.map(({ id, type, description, cost, original_cost }) => ({
      id,
      type,
      description,
      cost,
      original_cost,
      charge: original_cost,
    }));
    this.dialog.close([...picked, ...this.customLines()]);
    return true;
  }

  protected flip(key: string, id: string): void {
    this.selectItems.update(({ [key]: ids = [], ...others }) => ({
      ...others,
      [key]: ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    }));
  }
}
