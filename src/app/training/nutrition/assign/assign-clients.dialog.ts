import { Component, inject, input, signal } from '@angular/core';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { NutritionPlan } from '#core/models/training/nutrition';
import { live } from '#core/state/live';
import { TapRow } from '#core/ui/form/tap-row';
import { RepeatRule, TrainingRecurrenceForm } from '#workouts/data/training-recurrence';
import { AssignmentForm } from '#workouts/widgets/assignment-form.widget';
import { NutritionService } from '../../data/nutrition.service';

/** Assigns a plan of the library to any number of clients. */
@Component({
  selector: 'app-nutrition-assign-client-modal',
  imports: [AssignmentForm, TapRow],
  template: `
    <app-assignment-form
      #screen
      hasShortDays
      [isStartMarked]="false"
      [title]="nutrition().name"
      [form]="form"
      [clientIds]="selectedClientIds()"
      [hasChoice]="!!selectedClientIds().length"
      [send]="send"
    >
      <app-tap-row
        label="Clients assignment"
        isRequired
        [value]="selectedClientIds().length + ' clients selected'"
        [isWrong]="screen.isChoiceMissing()"
        (open)="openClientSelection()"
      />
    </app-assignment-form>
  `,
})
export class NutritionAssignClientModalComponent {
  readonly nutrition = input.required<NutritionPlan>();

  private readonly nutritionService = inject(NutritionService);
  private readonly pick = injectPickClients();
  protected readonly form = live(new TrainingRecurrenceForm('nutrition'));
  protected readonly selectedClientIds = signal<readonly string[]>([]);

  protected readonly send = (rule: RepeatRule) =>
    this.nutritionService.setNutritionRecurring({
      client_ids: this.selectedClientIds(),
      nutrition_id: this.nutrition().id,
      ...rule,
    });

  protected async openClientSelection(): Promise<void> {
    const ids = await this.pick.many(this.selectedClientIds());
    if (ids) this.selectedClientIds.set(ids);
  }
}
