import { Component, inject, input, signal } from '@angular/core';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { formatDate } from '#core/format/dates';
import { Client } from '#core/models/clients/client';
import { NutritionPlan } from '#core/models/training/nutrition';
import { live } from '#core/state/live';
import { TapRow } from '#core/ui/form/tap-row';
import { RepeatRule, TrainingRecurrenceForm } from '#workouts/data/training-recurrence';
import { AssignmentForm } from '#workouts/widgets/assignment-form.widget';
import { NutritionService } from '../../data/nutrition.service';
import { NutritionSelectionComponent } from './nutrition-selection.dialog';

/** Assigns a plan to one client. */
@Component({
  selector: 'app-assign-nutrition',
  imports: [AssignmentForm, TapRow],
  template: `
    <app-assignment-form
      #screen
      title="Assign nutrition plan"
      [form]="form"
      [clientIds]="[client().id]"
      [hasChoice]="!!plan()"
      [send]="send"
    >
      <app-tap-row
        label="Nutrition"
        placeholder="Select nutrition..."
        isRequired
        [value]="plan()?.name"
        [isWrong]="screen.isChoiceMissing()"
        (open)="onSelectNutrition()"
      />
    </app-assignment-form>
  `,
})
export class AssignNutritionComponent {
  readonly client = input.required<Pick<Client, 'id'>>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly nutritionService = inject(NutritionService);
  /** Today is only a suggestion, and so chooses no weekday. */
  protected readonly form = live(Object.assign(new TrainingRecurrenceForm('nutrition'), { startDate: formatDate() }));
  protected readonly plan = signal<NutritionPlan | undefined>(undefined);

  protected readonly send = (rule: RepeatRule) =>
    this.nutritionService.setNutritionRecurring({
      client_id: this.client().id,
      nutrition_id: this.plan()?.id,
      ...rule,
    });

  protected async onSelectNutrition(): Promise<void> {
    const choice = await this.dialogs.open(NutritionSelectionComponent, { selectedNutritionId: this.plan()?.id });
    if (choice) this.plan.set(choice.selectedNutrition);
  }
}
