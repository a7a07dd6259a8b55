/*
 * Keeps a map from option to ticked or not, seeded from the values the opener passes in, and lets
 * the user search and tick. The search narrows what is displayed and leaves the map alone, so a
 * tick that is filtered out of view still counts. The back arrow and the Done button share one
 * handler, which turns the map back into a list.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { searchable, searchFormat } from '#core/format/string.service';
import { Tick } from '#core/ui/form/tick';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Search } from '#core/ui/lists/search';

/** Ticks the values of one optional field. Every way out keeps the ticks. */
@Component({
  selector: 'app-exercise-selection-fields-modal',
  imports: [Card, Frame, IonButton, IonIcon, Search, Tick],
  template: `
    <app-frame [title]="title()" [back]="onDismiss">
      <ion-button end aria-label="Done" (click)="onDismiss()">
        <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
      </ion-button>
      <app-search below placeholder="Enter search text" [(text)]="searchStr" />
      <app-card>
        @for (option of optionsDisplay(); track option) {
          <app-tick [label]="option" [checked]="!!ticks().get(option)" (checkedChange)="tick(option, $event)" />
        }
      </app-card>
    </app-frame>
  `,
})
export class ExerciseSelectionFieldsModalComponent {
  readonly title = input.required<string>();
  readonly options = input.required<readonly string[]>();
  readonly selectedOptions = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<{ readonly selectedOptions: readonly string[] }>>(DialogRef);

  protected readonly searchStr = signal('');
  /** In the order in which they were first ticked. */
  protected readonly ticks = linkedSignal(() => new Map(this.selectedOptions().map((option) => [option, true])));
  protected readonly optionsDisplay = computed(() =>
    this.options().filter((option) => searchable(option).includes(searchFormat(this.searchStr()))),
  );

  /** Without a change it gives nothing, so that the exercise does not count as edited. */
  protected readonly onDismiss = () => {
    // Unticked options stay in the map as false and are filtered out here. Ticking A off and on
    // again therefore keeps its place: from A, B the result is A, B once more, which counts as no
    // change. Clearing the last tick gives an empty list, which differs from undefined.
    const selectedOptions = [...this.ticks().keys()].filter((option) => this.ticks().get(option));
    this.dialog.close(selectedOptions.join() === this.selectedOptions().join() ? undefined : { selectedOptions });
  };

  protected tick(option: string, isTicked: boolean): void {
    // Copies the map, because a signal compares by reference and would not notify after a change
    // in place.
    this.ticks.update((ticks) => new Map(ticks).set(option, isTicked));
  }
}
