/*
 * Lists one staff member's rates of a single kind and opens the dialog that adds or edits one.
 * `load` fills `history`; the frame's action and a tapped row both end in `onAddRate`, the first
 * without an entry. That method hands the dialog a rate to start from and marks the list stale
 * once something was saved.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TrainerService } from '#core/data/trainer.service';
import { DialogService } from '#core/feedback/dialog.service';
import { formatDate } from '#core/format/dates';
import { Trainer, TrainerRate } from '#core/models/account/trainer';
import { listState, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { injectCurrency } from '#payments/data/currency';
import { AddRateComponent } from './add-rate.dialog';
import { proposeRate, rateMode } from './pay-rate';

/** A staff member's rates of one kind, newest first. */
@Component({
  selector: 'app-rate-history',
  imports: [Frame, List, ListRow, Row],
  template: `
    <app-frame title="Rates history" action="+ Add new rate" [slice]="history" (confirm)="onAddRate()">
      <app-list
        [load]="load"
        [emptyText]="'No ' + word() + ' rate found'"
        emptyImage="assets/img/upcoming_events_empty.svg"
        [placeholders]="2"
      >
        <app-list-row
          *appRow="let entry of history"
          isButton
          endIcon="create-outline"
          [title]="'Rate: ' + entry.rate + ' ' + rateMode(entry.mode, currency.sign())"
          [lines]="['Start day: ' + entry.start_date, 'End day: ' + (entry.end_date || 'Current')]"
          (open)="onAddRate(entry)"
        />
      </app-list>
    </app-frame>
  `,
})
export class RateHistoryComponent {
  /** The kind of rate. */
  readonly rate = input.required<string>();
  readonly id = input.required<string>();

  private readonly dialogs = inject(DialogService);
  private readonly trainerService = inject(TrainerService);

  protected readonly currency = injectCurrency();
  protected readonly rateMode = rateMode;
  protected readonly history = listState<TrainerRate>({ pageSize: 0 });
  /**
   * Empty for a kind that `RATE_TYPE` does not list, so that the texts never show "undefined".
   */
  protected readonly word = computed(() => Trainer.RATE_TYPE[this.rate()] ?? '');
  protected readonly load = async () =>
    rowsOf(
      await this.trainerService.getTrainerRateHistory({ get_params: { trainer_id: this.id(), type: this.rate() } }),
    );

  /**
   * Without an entry the rate is proposed from the first row, the latest one; with an empty
   * history that row is undefined.
   */
  protected async onAddRate(entry?: TrainerRate): Promise<void> {
    const rateOf = (known?: TrainerRate) =>
      known ?? proposeRate(this.id(), this.rate(), this.history.items[0], formatDate());
    // Makes the same choice again on the renewed entry. `history.items[0]` is read at the time of
    // the call, so a proposal follows the list as it is then.
    const renew = async () => rateOf(await this.history.renew(entry));
    const isSaved = await this.dialogs.open(AddRateComponent, { rate: rateOf(entry), renew, word: this.word() });
    // A dialog closed without saving leaves the list as it is.
    if (isSaved) this.history.markStale();
  }
}
