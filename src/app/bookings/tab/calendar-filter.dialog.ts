/*
 * Lets a client narrow the calendar to some trainers. The chosen ids sit in a local signal that
 * starts from the input and changes when the picker reports a change or the filter is cleared; the
 * summary text follows from it. The caller gets nothing until the client saves, when the dialog
 * closes with the ids and whether they differ from those passed in.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Trainer } from '#core/models/account/trainer';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { PickerResult } from '#core/ui/pickers/picker';
import { TrainerSelectionComponent } from '#core/ui/pickers/trainer-selection';

const MOST_NAMES = 3;

/** Whose classes a client wants to see. */
@Component({
  selector: 'app-calendar-filter-modal-component',
  imports: [Card, Frame, IonButton, TapRow],
  template: `
    <app-frame title="Calendar filters" action="Save" (confirm)="onSave()">
      <app-card><app-tap-row label="Trainers" [value]="summary()" (open)="pickTrainers()" /></app-card>
      <ion-button second fill="outline" (click)="selectedIds.set([])">Clear filter</ion-button>
    </app-frame>
  `,
})
export class CalendarFilterModalComponent {
  readonly trainers = input.required<readonly Trainer[]>();
  readonly trainerIds = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  protected readonly selectedIds = linkedSignal(this.trainerIds);
  protected readonly summary = computed(() => {
    const [ids, trainers] = [this.selectedIds(), this.trainers()];
    // No ids and as many ids as trainers both mean no filter, so 3 ids out of 3 trainers never
    // reach the list of names.
    if (!ids.length || ids.length === trainers.length) return 'All trainers';
    if (ids.length > MOST_NAMES) return `${ids.length} trainers selected`;
    // The selected ids are strings, so each trainer's id is made one before the comparison.
    const names = trainers.filter(({ id }) => ids.includes(String(id))).map(({ fullName }) => fullName);
    return names.join(', ') || 'No trainer selected';
  });

  protected async pickTrainers(): Promise<void> {
    const inputs = { trainers: this.trainers(), selectedIds: this.selectedIds(), isShowSelectAll: true };
    const result = await this.dialogs.open(TrainerSelectionComponent, inputs);
    // Without a result, or with one that reports no change, the earlier selection stays.
    if (result?.isChanges) this.selectedIds.set(result.selectedIds);
  }

  protected onSave(): void {
    const selectedIds = this.selectedIds();
    // Order counts here: 1,2 against 2,1 is a change.
    this.dialog.close({ selectedIds, isChanges: selectedIds.join() !== this.trainerIds().join() });
  }
}
