import { Component, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { withChanged } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { plainText } from '#core/format/plain-text';
import { Client } from '#core/models/clients/client';
import { Exercise, ExerciseMode } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { injectDraft } from '#core/feedback/draft';
import { rowsOf } from '#core/state/list-state';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectReveal } from '#core/ui/layout/reveal';
import { Loaded } from '#core/ui/lists/loaded';
import { Order } from '#core/ui/lists/order.directive';
import { ExerciseService } from '../../data/exercise.service';
import { RenewPlan } from '../../data/plan-actions';
import { QzPlanRecord } from '../../data/plan-requests';
import { WorkoutService } from '../../data/workout.service';
import { PlanCategory } from '../plan-category.widget';
import { BuilderBatch } from './batch.widget';
import { batchesFromStored, batchesToRecord, newBatch, PlanBatch } from './plan-form';
import { SaveConfirmNewAssignmentsComponent } from './save-confirm.dialog';
import { UpdateRecurringWorkoutComponent } from './update-recurring.dialog';

/** Whom a change reaches beside the plan itself. */
type Reach = Pick<QzPlanRecord, 'assigned_id' | 'is_recurring' | 'edit_workout_template_sync_assigns'>;

/** A plan of a list may come without its exercises: until they have loaded, there are none to be edited. */
const formOf = (plan: Workout | undefined, categoryId = '', exercises?: readonly Exercise[]) => ({
  plan,
  qz_workout_name: plainText(plan?.name),
  service_category_id: plan?.service_category_id ?? categoryId,
  qz_start_notes: plan?.qz_start_notes ?? '',
  qz_end_notes: plan?.qz_end_notes ?? '',
  batches: !plan || exercises ? batchesFromStored(exercises) : undefined,
});

const POPUP = { shape: 'popup', isLocked: true } as const;

/** Creates or edits a second-generation plan: one of the library, or with `assigned` a client's copy. */
@Component({
  selector: 'app-qz-workout-plan-create-modal',
  imports: [BuilderBatch, Card, Field, Frame, IonButton, IonReorderGroup, Loaded, Order, PlanCategory, TextDirective],
  templateUrl: './plan-builder.dialog.html',
})
export class QzWorkoutPlanCreateModalComponent implements OnInit {
  /** Nothing for a new one. */
  readonly workout = input<Workout>();
  readonly renew = input<RenewPlan>();
  readonly categoryId = input<string>();
  readonly assigned = input(false);
  readonly client = input<Pick<Client, 'first' | 'last'>>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly reveal = injectReveal();
  private readonly run = injectRun();
  private readonly toast = inject(ToastService);
  private readonly workoutService = inject(WorkoutService);

  protected readonly draft = injectDraft({
    first: () => {
      const plan = this.workout();
      return formOf(plan, this.categoryId(), plan?.exercises?.length ? plan.exercises : undefined);
    },
    load: async () => {
      const row = this.workout();
      const plan = row && ((await this.renew()?.(row)) ?? row);
      return formOf(plan, this.categoryId(), plan && (await this.exercisesOf(plan)));
    },
  });
  protected readonly isTouched = signal(false);
  protected readonly isChecked = signal(false);

  ngOnInit(): void {
    if (!this.exerciseService.staticData().qz_exercise) this.exerciseService.preloadStaticData();
  }

  protected readonly putBatch = (batch: PlanBatch, change: (current: PlanBatch) => PlanBatch): void => {
    const form = this.draft.record();
    form.batches = withChanged(form.batches ?? [], batch, change);
  };

  protected onAddExercise(mode: ExerciseMode): void {
    const form = this.draft.record();
    form.batches = [...(form.batches ?? []), newBatch(mode)];
  }

  protected async onAddWorkout(): Promise<void> {
    if (!this.check()) return;
    const workout = this.workout();
    const reach = workout ? await (this.assigned() ? this.askForCopy(workout) : this.askForTemplate(workout)) : {};
    if (reach) await this.onSave(reach);
  }

  private async exercisesOf({ id, exercises }: Workout): Promise<readonly Exercise[]> {
    if (exercises?.length) return exercises;
    return rowsOf(await this.workoutService.getExercisesByWorkoutId(id)).map((record) => new Exercise(record));
  }

  private check(): boolean {
    this.isTouched.set(true);
    const { qz_workout_name, batches = [] } = this.draft.record();
    const hasTitle = !!qz_workout_name.trim();
    const hasNames = batches.every(({ entries }) => entries.every(({ name }) => name.trim()));
    if (hasTitle && hasNames) return true;
    this.isChecked.set(hasTitle);
    if (hasTitle) this.toast.danger('Please enter names for all exercises');
    this.reveal('.has-error');
    return false;
  }

  private async askForCopy(workout: Workout): Promise<Reach | undefined> {
    const answer = await this.dialogs.open(UpdateRecurringWorkoutComponent, { workout, client: this.client() }, POPUP);
    return answer && { assigned_id: workout.assign_id, is_recurring: answer.isRecurring ? 1 : undefined };
  }

  private async askForTemplate({ id }: Workout): Promise<Reach | undefined> {
    const assignsList = await this.run.load(() => this.workoutService.getWorkoutAssignList(id));
    if (!assignsList) return undefined;
    if (!assignsList.clients_assigned.length && !assignsList.events_assigned.length) return {};
    const answer = await this.dialogs.open(SaveConfirmNewAssignmentsComponent, { assignsList }, POPUP);
    return answer && { edit_workout_template_sync_assigns: answer.isSynced ? 1 : undefined };
  }

  private onSave(reach: Reach) {
    const workout_id = this.workout()?.id;
    return this.draft.save({
      once: !workout_id && ['new workout'],
      send: ({ plan, batches = [], ...form }) =>
        this.workoutService.updateOrCreateQz({
          ...form,
          is_template: 1,
          exercises: batchesToRecord(batches),
          workout_id: plan?.id,
          ...reach,
        }),
      done: workout_id ? 'Workout saved' : 'Workout created',
      refused: (error) => error || DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
