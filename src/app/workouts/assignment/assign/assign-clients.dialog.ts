import { Component, inject, input, signal, viewChild } from '@angular/core';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { ClientService } from '#core/data/client.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Workout } from '#core/models/training/workout';
import { live } from '#core/state/live';
import { TapRow } from '#core/ui/form/tap-row';
import { RepeatRule, TrainingRecurrenceForm } from '../../data/training-recurrence';
import { WorkoutService } from '../../data/workout.service';
import { AssignmentForm } from '../../widgets/assignment-form.widget';
import { AssignmentEmail } from './assignment-email.widget';

/** Assigns a plan of the library to any number of clients. */
@Component({
  selector: 'app-workout-assign-client-modal',
  imports: [AssignmentEmail, AssignmentForm, TapRow],
  template: `
    <app-assignment-form
      #screen
      untilLabel="Repeat Until"
      [title]="workout().name"
      [form]="form"
      [clientIds]="clientIds()"
      [hasChoice]="!!clientIds().length"
      [send]="send"
    >
      <app-tap-row
        label="Clients"
        isRequired
        [value]="clientIds().length + ' clients selected'"
        [isWrong]="screen.isChoiceMissing()"
        (open)="pickClients()"
      />
      <app-assignment-email
        email
        [isOn]="form.email_training_assigns"
        [pdfOf]="workout().is_qz_workout ? workout().id : undefined"
        [warning]="warning()"
      />
    </app-assignment-form>
  `,
})
export class WorkoutAssignClientModalComponent {
  readonly workout = input.required<Workout>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly pick = injectPickClients();
  private readonly workoutService = inject(WorkoutService);
  private readonly clientService = inject(ClientService);
  private readonly email = viewChild.required(AssignmentEmail);
  protected readonly form = live(new TrainingRecurrenceForm('workout'));
  protected readonly clientIds = signal<readonly string[]>([]);
  protected readonly warning = signal('');

  protected readonly send = async (rule: RepeatRule) => {
    const email = await this.email().members();
    const [client_ids, workout_id] = [this.clientIds(), this.workout().id];
    return email && this.workoutService.setWorkoutRecurring({ client_ids, workout_id, ...rule, ...email });
  };

  protected async pickClients(): Promise<void> {
    const holders = new Set(this.workout().assigned_clients?.map(({ id }) => String(id)));
    const ids = await this.pick.many(this.clientIds(), { only: ({ id }) => !holders.has(String(id)) });
    if (!ids) return;
    this.clientIds.set(ids);
    // The picker has just filled the cache.
    const names = (await this.clientService.getList())
      .filter(({ id, email }) => ids.includes(String(id)) && !email)
      .map(({ first, last }) => `${first} ${last}, `);
    this.warning.set(names.length ? `These clients have no email address saved on profile. ${names.join('')}` : '');
  }
}
