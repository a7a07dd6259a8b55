import { Component, computed, inject, input } from '@angular/core';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { PlanCategories, PlanCategory, PlanName } from './plan-categories.widget';
import { PlainListModalComponent } from './plan-list.dialog';

/** Chooses one plan of the library: first its category, then the plan. */
@Component({
  selector: 'app-workout-selection',
  imports: [Frame, PlanCategories],
  template: `
    <app-frame title="Workout selection">
      <app-plan-categories [selectedIds]="[selectedId()]" (open)="openCategory($event)" />
    </app-frame>
  `,
})
export class WorkoutSelectionComponent {
  readonly selectedWorkoutId = input<string>();
  readonly dialog = inject<DialogRef<{ readonly selectedWorkout: PlanName }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  protected readonly selectedId = computed(() => String(this.selectedWorkoutId() ?? ''));

  protected async openCategory(category: PlanCategory): Promise<void> {
    const choice = await this.dialogs.open(PlainListModalComponent, { category, selectedId: this.selectedId() });
    if (choice) this.dialog.close({ selectedWorkout: choice.selected });
  }
}
