import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { NamePipe, PlainPipe } from '#core/ui/display/name.pipe';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { isRecorded } from '../data/assigned-workouts';
import { ClientWorkoutsService } from '../data/client-workouts.service';
import { toExercises } from '../data/exercise-search';
import { ExerciseService } from '../data/exercise.service';
import { PlanActions, PreviewResult } from '../data/plan-actions';
import { WorkoutHistoryDetail } from '../data/workout-history';
import { WorkoutService } from '../data/workout.service';
import { LegacyWorkoutAssignClientModalComponent } from '../library/legacy/assign-clients.dialog';
import { LegacyPlanBlock } from '../library/legacy/plan-block.widget';
import { planBlocks, recordedBlocks, RecordedMember } from '../library/legacy/plan-tables';
import { normalizeExercise } from '../library/legacy/set-grid';
import { WorkoutEditModalComponent } from '../library/legacy/workout-edit.dialog';
import { ExerciseDetailsModalComponent } from './exercise/legacy-exercise.dialog';
import { injectPreviewActions } from './preview-actions';

interface Content {
  readonly exercises?: readonly Exercise[];
  readonly record?: WorkoutHistoryDetail;
}

/** A first-generation plan: in the library, as a client's assignment (`isClientView`), or only to be read. */
@Component({
  selector: 'app-workout-preview-modal',
  imports: [Card, DateControlComponent, Field, Frame, IonButton, IonIcon, LegacyPlanBlock, Loaded, NamePipe, PlainPipe],
  templateUrl: './workout-preview.dialog.html',
})
export class WorkoutPreviewModalComponent {
  readonly workout = input.required<Workout>();
  /** The assigned day, in milliseconds. */
  readonly date = input<number>();
  readonly client = input<Client>();
  readonly isClientView = input(false);
  readonly hideAllActions = input(false);
  readonly actions = input<PlanActions>({});
  readonly dialog = inject<DialogRef<PreviewResult>>(DialogRef);

  private readonly clientWorkouts = inject(ClientWorkoutsService);
  private readonly dialogs = inject(DialogService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  private readonly run = injectRun();
  private readonly state = inject(StateService);
  private readonly workoutService = inject(WorkoutService);
  protected readonly buttons = injectPreviewActions(this.dialog);
  protected readonly content = itemState<Content>();

  protected readonly isPlanView = computed(() => !this.hideAllActions() && !this.isClientView());
  protected readonly isAssignmentView = computed(() => !this.hideAllActions() && this.isClientView());
  protected readonly mayBeScheduled = computed(() => !this.isClientApp && !this.workout().assigned_date);
  private readonly isCompleted = computed(() => isRecorded(this.workout()));
  private readonly recorded = computed(
    () => (this.content.setting.record?.data ?? {}) as Readonly<Record<string, RecordedMember>>,
  );
  protected readonly recordedDate = computed(() => {
    const day = toDay(
      this.content.setting.record?.date_history || this.workout().date_history || this.workout().assigned_date,
    );
    return this.isCompleted() && day ? formatDate(day, 'dd/MM/yyyy') : '';
  });
  protected readonly blocks = computed(() => {
    const { exercises = [] } = this.content.setting;
    return this.isCompleted() ? recordedBlocks(exercises, this.recorded()) : planBlocks(exercises);
  });
  protected readonly footAction = computed(() => {
    if (this.isPlanView()) return 'Assign to client';
    return this.isAssignmentView() && !this.isCompleted() && isTrue(this.workout().is_active)
      ? 'Start workout'
      : undefined;
  });
  private readonly plan = computed(() => {
    const { exercises = this.workout().exercises } = this.content.setting;
    return this.workout().with({ exercises });
  });

  protected readonly getWorkoutHistory = async (): Promise<Content> => {
    // An entry of the history brings the recorded values as its sets: the plan's targets must not stand under its date.
    const entry = this.workout();
    if (this.hideAllActions() && entry.date_history && entry.exercises?.length) return { exercises: entry.exercises };
    const [exercises, record] = await Promise.all([
      this.workoutService.getExercisesByWorkoutId(this.workout().id).then(toExercises),
      this.isCompleted() ? this.loadRecord() : undefined,
    ]);
    return { exercises: exercises.map(normalizeExercise), record };
  };

  protected async onFootAction(): Promise<void> {
    if (this.isClientView()) return void this.actions().openWorkoutRecord?.(this.plan(), () => this.dialog.close());
    this.closeIf(await this.dialogs.open(LegacyWorkoutAssignClientModalComponent, { workout: this.workout() }));
  }

  protected async openEdit(): Promise<void> {
    await this.dialogs.open(WorkoutEditModalComponent, { workout: this.plan(), renew: this.actions().renew });
    this.dialog.close({ isUpdate: true });
  }

  protected openActionsMenu(): Promise<void> {
    if (!this.isClientView()) return this.buttons.openPlanMenu(this.plan(), this.actions());
    const recordId = Object.values(this.recorded()).findLast(({ record_id }) => record_id)?.record_id;
    return this.buttons.openAssignmentMenu(this.plan(), this.actions(), recordId);
  }

  protected openChart(): void {
    if (!this.isClientApp) return void this.actions().openViewGraph?.(this.plan());
    void this.buttons.openGraph(this.plan(), (workout) =>
      this.dialogs.open(WorkoutPreviewModalComponent, { workout, isClientView: true, hideAllActions: true }),
    );
  }

  protected async openDetails(exercise: Exercise): Promise<void> {
    const isClientView = this.isClientView();
    // For a trainer's plan the dialog fetches them itself.
    const isSupplied = exercise.details || !isClientView;
    const details = isSupplied
      ? exercise.details
      : await this.run.load(() => this.exerciseService.getExerciseDetails(exercise.id));
    if (!isSupplied && !details) return;
    await this.dialogs.open(ExerciseDetailsModalComponent, { exercise: exercise.with({ details }), isClientView });
  }

  private async loadRecord(): Promise<WorkoutHistoryDetail> {
    const { id, assigned_date, completed_record_date } = this.workout();
    const clientId = (this.isClientApp ? this.state.globalState.user.id : this.client()?.id) ?? '';
    const date = this.date();
    const day = date ? formatDate(new Date(date)) : toDay(assigned_date || completed_record_date);
    return dataOf(await this.clientWorkouts.getClientWorkoutHistoryDetail(id, clientId, day));
  }

  private closeIf(isUpdate: unknown): void {
    if (isUpdate) this.dialog.close({ isUpdate: true });
  }
}
