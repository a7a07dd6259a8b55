import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { DEFAULT_ERROR_MESSAGE } from '#core/feedback/app-constants';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { plainText } from '#core/format/plain-text';
import { Client } from '#core/models/clients/client';
import { Exercise, ExerciseMode } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectReveal } from '#core/ui/layout/reveal';
import { Order } from '#core/ui/lists/order.directive';
import { ExerciseService } from '../../data/exercise.service';
import { QzPlanRecord } from '../../data/plan-requests';
import { WorkoutService } from '../../data/workout.service';
import { PlanCategory } from '../plan-category.widget';
import { BuilderBatch } from './batch.widget';
import { batchesFromStored, batchesToRecord, newBatch } from './plan-form';
import { SaveConfirmNewAssignmentsComponent } from './save-confirm.dialog';
import { UpdateRecurringWorkoutComponent } from './update-recurring.dialog';

/** Whom a change reaches beside the plan itself. */
type Reach = Pick<QzPlanRecord, 'assigned_id' | 'is_recurring' | 'edit_workout_template_sync_assigns'>;

const POPUP = { shape: 'popup', isLocked: true } as const;

/** Creates or edits a second-generation plan: one of the library, or with `assigned` a client's copy. */
@Component({
  selector: 'app-qz-workout-plan-create-modal',
  imports: [BuilderBatch, Card, Field, Frame, IonButton, IonReorderGroup, Order, PlanCategory, TextDirective],
  templateUrl: './plan-builder.dialog.html',
})
export class QzWorkoutPlanCreateModalComponent implements OnInit {
  readonly workout = input<Workout>();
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

  protected readonly form = live({
    qz_workout_name: '',
    service_category_id: '',
    qz_start_notes: '',
    qz_end_notes: '',
  });
  protected readonly batches = linkedSignal(() => batchesFromStored(this.workout()?.exercises));
  protected readonly isTouched = signal(false);
  protected readonly isChecked = signal(false);

  private readonly content = computed(() => JSON.stringify([{ ...this.form }, batchesToRecord(this.batches())]));
  private readonly openedWith = signal('');

  constructor() {
    this.dialog.guard(injectMayLeave(() => this.content() !== this.openedWith()));
  }

  ngOnInit(): void {
    const workout = this.workout();
    this.form.qz_workout_name = plainText(workout?.name);
    this.form.service_category_id = workout?.service_category_id ?? this.categoryId() ?? '';
    this.form.qz_start_notes = workout?.qz_start_notes ?? '';
    this.form.qz_end_notes = workout?.qz_end_notes ?? '';
    if (!this.exerciseService.staticData().qz_exercise) this.exerciseService.preloadStaticData();
    this.openedWith.set(this.content());
    if (workout && !workout.exercises?.length) void this.loadExercises(workout);
  }

  protected onAddExercise(mode: ExerciseMode): void {
    this.batches.update((batches) => [...batches, newBatch(mode)]);
  }

  protected async onAddWorkout(): Promise<void> {
    if (!this.check()) return;
    const workout = this.workout();
    const reach = workout ? await (this.assigned() ? this.askForCopy(workout) : this.askForTemplate(workout)) : {};
    if (reach) await this.onSave(reach);
  }

  /** A plan of a list may come without its exercises, and saving it like that would wipe them. */
  private async loadExercises({ id }: Workout): Promise<void> {
    const records = await this.run.load(() => this.workoutService.getExercisesByWorkoutId(id));
    if (!records) return this.dialog.close();
    this.batches.set(batchesFromStored(records.map((record) => new Exercise(record))));
    this.openedWith.set(this.content());
  }

  private check(): boolean {
    this.isTouched.set(true);
    const hasTitle = !!this.form.qz_workout_name.trim();
    const hasNames = this.batches().every(({ entries }) => entries.every(({ name }) => name.trim()));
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
    const exercises = batchesToRecord(this.batches());
    return this.run({
      once: !workout_id && ['new workout'],
      send: () =>
        this.workoutService.updateOrCreateQz({ ...this.form, is_template: 1, exercises, workout_id, ...reach }),
      done: workout_id ? 'Workout saved' : 'Workout created',
      refused: (error) => error || DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
