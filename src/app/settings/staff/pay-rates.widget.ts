/*
 * Shows one row per kind of pay rate with the member's current amount, and opens the history of a
 * kind when its row is pressed. The rows are derived from the member input and the currency, so
 * nothing is stored here. After the history closes, the parent is told through changed and has to
 * supply a fresh member for new amounts to appear.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { Trainer } from '#core/models/account/trainer';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { injectCurrency } from '#payments/data/currency';
import { FREQUENCIES, rateMode } from './pay-rate';
import { RateHistoryComponent } from './rate-history.dialog';

/**
 * The order here is the order on the card. Each kind is also the key looked up in
 * current_payroll_rates and the value handed to the history dialog, so it can't be altered for
 * display.
 */
const KINDS = [
  {
    kind: Trainer.CLASS_RATE,
    label: 'Class rate',
    tooltip:
      'Set a rate per class as the Staff. If you need to pay your Staff a different rate for different class types, you can override this default rate by setting the Staff rate directly on the class template',
  },
  {
    kind: Trainer.CLASS_ASSISSTANT_RATE,
    label: 'Class Assistant rate',
    tooltip:
      'Set a rate per class as the Assistant Trainer. If you need to pay your Assistant Trainer a different rate for different class types, you can override this default rate by setting the Assistant Trainer rate directly on the class template',
  },
  { kind: Trainer.SESSION_RATE, label: 'Session rate', tooltip: 'Set a rate per session attended' },
  {
    kind: Trainer.SERVICE_RATE,
    label: 'Services rate',
    tooltip: 'Set a commission rate on services sold to clients (Memberships, Packages, Products)',
  },
  {
    kind: Trainer.HOURLY_RATE,
    label: 'Hourly rate',
    tooltip: 'Set an hourly rate for your trainer and track their time',
  },
  {
    kind: Trainer.SALARY,
    label: 'Salary',
    tooltip: 'Enter their salary and set their pay frequency for payroll reports',
  },
];

/** A staff member's current rate of each kind. Rates are changed in their history. */
@Component({
  selector: 'app-pay-rates',
  imports: [Card, Hint, IonIcon, ListRow],
  template: `
    <app-card>
      @for (row of rows(); track row.kind) {
        <app-list-row
          isButton
          endIcon="create-outline"
          [title]="row.label"
          [lines]="[row.frequency]"
          [amount]="row.amount"
          (open)="openRateHistoryModal(row.kind)"
        >
          <button end type="button" class="icon-button" aria-label="More information" [appHint]="row.tooltip">
            <ion-icon name="information-circle-outline" aria-hidden="true" />
          </button>
        </app-list-row>
      }
    </app-card>
  `,
})
export class PayRates {
  readonly member = input.required<Trainer>();
  /** A history was closed: the rates may have changed. */
  readonly changed = output();

  private readonly dialogs = inject(DialogService);
  private readonly currency = injectCurrency();

  protected readonly rows = computed(() =>
    KINDS.map((row) => {
      // A member without any rates, or without one of this kind, yields an empty object, so the
      // row still appears.
      const { rate, mode, salary_frequency } = this.member().current_payroll_rates?.[row.kind] ?? {};
      // Other kinds get false instead of a name. A salary whose frequency is missing or unknown
      // shows as Weekly.
      const frequency =
        row.kind === Trainer.SALARY && (FREQUENCIES.find(({ id }) => id === salary_frequency) ?? FREQUENCIES[0]).name;
      // With '$' as the currency sign, a rate of 40 reads "$40" and a missing one "$0".
      return { ...row, frequency, amount: `${rateMode(mode, this.currency.sign())}${rate ?? '0'}` };
    }),
  );

  /**
   * The argument is the kind of rate, not an amount.
   */
  protected async openRateHistoryModal(rate: string): Promise<void> {
    // Waiting for the dialog keeps changed from firing before any edit is done. The dialog's
    // result isn't looked at, so the event also fires when nothing was edited.
    await this.dialogs.open(RateHistoryComponent, { rate, id: this.member().id });
    this.changed.emit();
  }
}
