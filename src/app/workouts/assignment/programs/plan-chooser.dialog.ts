/*
 * Collects plan ids across several categories before handing them back in one result. The ids
 * start from the input and live in a local signal. Opening a category passes the whole selection
 * to the tick list, whose answer replaces it. The back button and the Done button both run the
 * same closing function, so leaving either way returns the current ids.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { PlanCategories, PlanCategory } from '../assign/plan-categories.widget';
import { WorkoutPlanListModalComponent } from './plan-ticks.dialog';

/** Chooses any number of plans, category by category. Going back keeps the choice. */
@Component({
  selector: 'app-workout-plan-selection-by-category-modal',
  imports: [Frame, IonButton, IonIcon, PlanCategories],
  template: `
    <app-frame title="Add Workout" [back]="finish">
      <ion-button end aria-label="Done" (click)="finish()"
        ><ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true"
      /></ion-button>
      <app-plan-categories [selectedIds]="selectedIds()" (open)="openCategory($event)" />
    </app-frame>
  `,
})
export class WorkoutPlanSelectionByCategoryModalComponent {
  readonly selectionIds = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<{ readonly selectedOptions: readonly string[] }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  /**
   * A writable copy of the input: category choices overwrite it, and a new input value resets it.
   */
  protected readonly selectedIds = linkedSignal(() => this.selectionIds());
  /**
   * An arrow function, because the template hands it to the frame uncalled and it still needs this
   * component.
   */
  protected readonly finish = () => this.dialog.close({ selectedOptions: this.selectedIds() });

  protected async openCategory(category: PlanCategory): Promise<void> {
    const choice = await this.dialogs.open(WorkoutPlanListModalComponent, {
      category,
      selectedIds: this.selectedIds(),
    });
    // The answer also holds the ids of other categories, so it replaces the selection instead of
    // being merged. Without an answer the selection stays.
    if (choice) this.selectedIds.set(choice.selectionIds);
  }
}
