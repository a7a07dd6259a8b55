import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { injectMarks } from '#core/ui/form/rules';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { Loaded } from '#core/ui/lists/loaded';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { InvoiceService } from '../data/invoice.service';
import { INVOICE_RECEIPT_ROWS, TAX_ROWS } from './invoice-settings-rows';

const INVOICE_RECEIPT_TAB = 'INVOICE_RECEIPT_TAB';
const TAX_TAB = 'TAX_TAB';
const TABS = [
  { key: INVOICE_RECEIPT_TAB, title: 'Invoice & Receipt settings', rows: INVOICE_RECEIPT_ROWS },
  { key: TAX_TAB, title: 'Taxes', rows: TAX_ROWS },
];
const NOT_SAVED = 'An error occurred. Please try again!';

@Component({
  selector: 'app-setting-invoice-receipts-tax',
  imports: [Frame, Loaded, Pane, SettingRows, Tabbed],
  template: `
    <app-frame
      title="Invoicing"
      action="Save"
      [slice]="draft.slice"
      [isScrolled]="false"
      [back]="onBack"
      (confirm)="saveSetting()"
    >
      <app-tabbed [tabs]="TABS" [(active)]="activeTab">
        @for (tab of TABS; track tab.key) {
          <ng-template [appPane]="tab.key">
            <app-loaded [slice]="draft.slice" [load]="draft.load">
              <ng-template
                ><app-setting-rows [rows]="tab.rows" [record]="draft.record()" [wrong]="marks.wrong()"
              /></ng-template>
            </app-loaded>
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
})
export class SettingInvoiceReceiptsTaxPage {
  private readonly invoiceService = inject(InvoiceService);
  private readonly navParams = inject(NavParamsService);

  protected readonly TABS = TABS;
  protected readonly activeTab = signal(INVOICE_RECEIPT_TAB);
  protected readonly draft = injectDraft({
    slice: inject(StateService).profileState.invoices,
    load: async () => new InvoiceSettings(dataOf(await this.invoiceService.getSettings())),
  });

  protected readonly marks = injectMarks<InvoiceSettings>([
    {
      field: 'tax_rate',
      isBroken: ({ tax_rate }) => (tax_rate ?? 0) > 100,
      message: 'The tax rate can be 100% at most',
    },
  ]);

  protected readonly onBack = () => this.navParams.backTo('/setting-menu');

  protected async saveSetting(): Promise<void> {
    if (!this.marks.check(this.draft.record)) return this.activeTab.set(TAX_TAB);
    await this.draft.save({
      send: (settings) => this.invoiceService.saveSettings(settings),
      // A text or a record does not say that they were saved.
      expect: (answer) => answer === true,
      done: 'Changes saved successfully',
      refused: NOT_SAVED,
      lost: NOT_SAVED,
      next: this.onBack,
    });
  }
}

export const SettingInvoiceReceiptsTaxPageModule: Routes = [{ path: '', component: SettingInvoiceReceiptsTaxPage }];
