/*
 * Assigns a workout plan to one client, with start, repeat rule and an optional e-mail. The shared
 * assignment form draws the screen, checks the rule and calls back the send function given here.
 * This component adds the row that chooses the plan and the e-mail block, and joins plan, client,
 * rule and e-mail fields into one request. The form object is created here and edited by the
 * shared screen, so both see the same values.
 */
import { Component, inject, input, linkedSignal, viewChild } from '@angular/core';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { live } from '#core/state/live';
import { TapRow } from '#core/ui/form/tap-row';
import { AssignmentEmail } from '../assignment/assign/assignment-email.widget';
import { WorkoutSelectionComponent } from '../assignment/assign/workout-selection.dialog';
import { RepeatRule, TrainingRecurrenceForm } from '../data/training-recurrence';
import { WorkoutService } from '../data/workout.service';
import { AssignmentForm } from './assignment-form.widget';

/** Assigns a plan to one client. */
@Component({
  selector: 'app-assign-workout-plan',
  imports: [AssignmentEmail, AssignmentForm, TapRow],
  template: `
    <app-assignment-form
      #screen
      title="Assign workout plan"
      [form]="form"
      [clientIds]="[client().id]"
      [hasChoice]="!!plan()"
      [send]="send"
    >
      <app-tap-row
        label="Workout plan"
        placeholder="Select workout..."
        isRequired
        [value]="plan()?.name"
        [isWrong]="screen.isChoiceMissing()"
        (open)="pickPlan()"
      />
      <app-assignment-email
        email
        [isOn]="form.email_training_assigns"
        [pdfOf]="plan()?.id"
        [warning]="client().email ? '' : 'This client have no email address saved on profile.'"
      />
    </app-assignment-form>
  `,
})
export class AssignWorkoutPlanComponent {
  /**
   * Only the id and the address are needed: the id goes into the request, and a missing address
   * brings up the warning.
   */
  readonly client = input.required<Pick<Client, 'id' | 'email'>>();
  readonly workout = input<Pick<Workout, 'id' | 'name'>>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly workoutService = inject(WorkoutService);
  /**
   * Exists once the view is drawn, so it may be read when saving but not in the constructor.
   */
  private readonly email = viewChild.required(AssignmentEmail);
  protected readonly form = live(new TrainingRecurrenceForm('workout'));
  /**
   * Starts with the plan handed in, if there is one, and takes the user's choice without changing
   * the input.
   */
  protected readonly plan = linkedSignal(() => this.workout());

  /**
   * An arrow field, because the template passes it on as a value and it still has to reach this
   * component.
   */
  protected readonly send = async (rule: RepeatRule) => {
    // Asked first, since it can end the sending: a falsy result is returned as it is and no
    // request is made.
    const email = await this.email().members();
    const [client_ids, workout_id] = [[this.client().id], this.plan()?.id];
    // The names of the constants are the field names of the request. Spread last, the e-mail
    // fields win over fields of the same name in the rule. The plan is present by now, as the form
    // refuses to save while hasChoice is false.
    return email && this.workoutService.setWorkoutRecurring({ client_ids, workout_id, ...rule, ...email });
  };

  protected async pickPlan(): Promise<void> {
    // The present plan is passed along for the dialog to start from; closing it without a choice
    // keeps that plan.
    const choice = await this.dialogs.open(WorkoutSelectionComponent, { selectedWorkoutId: this.plan()?.id });
    if (choice) this.plan.set(choice.selectedWorkout);
  }
}
