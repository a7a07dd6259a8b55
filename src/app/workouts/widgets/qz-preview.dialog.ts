import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { isTrue } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { linkify } from '#core/format/links';
import { Client } from '#core/models/clients/client';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { itemState } from '#core/state/item-state';
import { rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { mayHaveChanged } from '#core/state/topics';
import { StorageService } from '#core/storage/storage.service';
import { MarkupPipe } from '#core/ui/display/markup.pipe';
import { NamePipe, PlainPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { BatchCard } from '../assignment/recording/batch-card.widget';
import { injectQzExercises } from '../assignment/recording/qz-exercises';
import { assignRecordId, RecordDraftsService } from '../assignment/recording/record-drafts.service';
import { resumeDraft } from '../assignment/recording/resume-draft';
import { QzClientWorkoutStepRecordComponent, StepValues } from '../assignment/recording/step-record.dialog';
import { recordedSetsOf, toRecording, withRecord } from '../assignment/recording/workout-record';
import { isRecorded } from '../data/assigned-workouts';
import { ClientWorkoutsService } from '../data/client-workouts.service';
import { PlanActions, PreviewResult } from '../data/plan-actions';
import { WorkoutHistoryDetail } from '../data/workout-history';
import { ExerciseCompletion, WorkoutService } from '../data/workout.service';
import { injectPreviewActions } from './preview-actions';

interface Content {
  readonly exercises: readonly Exercise[];
  /** Only of a completed workout. */
  readonly record?: WorkoutHistoryDetail;
  readonly completions?: readonly ExerciseCompletion[];
}

interface HeaderButton {
  readonly label: string;
  readonly icon: string;
  readonly isOff?: boolean;
  readonly act: () => unknown;
}

/** A second-generation plan: of the library, or as a client has it, with what was recorded or begun. */
@Component({
  selector: 'app-qz-workout-plan-preview-modal',
  imports: [BatchCard, Card, Frame, IonButton, IonIcon, Loaded, MarkupPipe, NamePipe, PlainPipe],
  template: `
    @let plan = workout();
    <app-frame
      [title]="plan.name"
      [action]="action()"
      [slice]="isCompleted() ? content : undefined"
      [isOff]="isClientView() && !content.isInit"
      (confirm)="confirm()"
    >
      @for (button of buttons(); track button.label) {
        <ion-button end [attr.aria-label]="button.label" [disabled]="button.isOff" (click)="button.act()">
          <ion-icon slot="icon-only" [name]="button.icon" aria-hidden="true" />
        </ion-button>
      }
      <app-loaded isReadOnly [slice]="content" [load]="load">
        <ng-template>
          @if (isClientView() && recordDate(); as day) {
            <p class="notify notify-success inline">
              <ion-icon name="checkmark-outline" aria-hidden="true" />{{ formatDate(day, 'dd/MM/yyyy') }}
            </p>
          }
          @if (recording().summary; as summary) {
            <app-card heading="Summary notes" isPadded
              ><div class="pre-line">{{ summary }}</div></app-card
            >
          }
          <app-card isPadded>
            <b [innerHTML]="plan.name | name"></b>
            @if (plan.service_category_name) {
              <div class="text-small">( Workout category: {{ plan.service_category_name | plain }} )</div>
            }
            @if (plan.qz_start_notes) {
              <div [innerHTML]="linkify(plan.qz_start_notes) | markup"></div>
            }
          </app-card>
          @for (batch of recording().batches; track batch.id) {
            <app-batch-card [batch]="batch" [index]="$index" [doneIds]="doneIds()" (details)="openDetails($event)" />
          }
          @if (plan.qz_end_notes) {
            <app-card isPadded><div [innerHTML]="linkify(plan.qz_end_notes) | markup"></div></app-card>
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class QzWorkoutPlanPreviewModalComponent {
  readonly workout = input.required<Workout>();
  /** Whose workout a trainer looks at. */
  readonly client = input<Pick<Client, 'id' | 'email'>>();
  /** The assigned day, in milliseconds. */
  readonly date = input<number | string>();
  readonly isClientView = input(false);
  readonly hideAllActions = input(false);
  readonly actions = input<PlanActions>({});
  readonly dialog = inject<DialogRef<PreviewResult>>(DialogRef);

  private readonly clientWorkouts = inject(ClientWorkoutsService);
  private readonly dialogs = inject(DialogService);
  private readonly drafts = inject(RecordDraftsService);
  private readonly library = injectQzExercises();
  private readonly preview = injectPreviewActions(this.dialog);
  private readonly storage = inject(StorageService);
  private readonly workoutService = inject(WorkoutService);
  protected readonly content = itemState<Content>();
  protected readonly formatDate = formatDate;
  protected readonly linkify = linkify;

  /** Fetched once, so that a recorder that was left opens again without a network. */
  private readonly qzExerciseDetails = signal<readonly Exercise[] | undefined>(undefined);
  protected readonly isCompleted = computed(() => isRecorded(this.workout()));
  /** Read from the device as it changes, so that a recording resumes with its latest values without a network. */
  private readonly draft = computed(() =>
    this.isCompleted() ? undefined : this.drafts.get(assignRecordId(this.workout(), this.client()?.id)),
  );
  private readonly resumed = computed(() => {
    const draft = this.draft();
    return draft && resumeDraft(this.content.setting.exercises, draft);
  });
  private readonly recordId = computed(() => recordedSetsOf(this.content.setting.record?.data)[0]?.record_id);
  private readonly completions = computed(() => this.content.setting.completions ?? this.resumed()?.completions ?? []);
  protected readonly recordDate = computed(() => toDay(this.content.setting.record?.date_history));
  protected readonly recording = computed(() => {
    const { exercises, record } = this.content.setting;
    return (
      this.resumed()?.recording ??
      withRecord(toRecording(exercises), recordedSetsOf(record?.data), record?.record_notes)
    );
  });
  private readonly values = computed((): StepValues => ({
    values: this.recording(),
    completeExData: this.completions(),
    recordDate: this.draft()?.record_date ?? this.recordDate(),
  }));
  protected readonly doneIds = computed(() => {
    const done = this.completions().filter(({ status }) => status === 'completed');
    return this.isCompleted() ? new Set(done.map(({ exercise_id }) => String(exercise_id))) : undefined;
  });

  protected readonly action = computed(() => {
    if (this.hideAllActions()) return undefined;
    if (!this.isClientView()) return 'Assign to client';
    if (!isTrue(this.workout().is_active)) return undefined;
    if (!this.isCompleted()) return 'Start workout';
    // Without its id, an update would be stored as a second result. One without sets has none.
    return this.content.isInit && !this.recordId() ? undefined : 'Update workout';
  });

  protected readonly buttons = computed((): readonly HeaderButton[] => {
    if (this.hideAllActions()) return [];
    const { preview } = this;
    const actions = this.actions();
    const client = this.client();
    const plan = () => this.workout().with(this.content.isInit ? { exercises: this.content.setting.exercises } : {});
    const menu = { label: 'More', icon: 'ellipsis-vertical-outline' };
    if (!this.isClientView()) {
      return [
        { label: 'Edit', icon: 'create-outline', act: () => preview.leaveTo(actions.openEdit, plan()) },
        { ...menu, act: () => preview.openPlanMenu(plan(), actions) },
      ];
    }
    return [
      ...(client && !this.workout().assigned_date && !this.storage.isClientApp()
        ? [{ label: 'Schedule', icon: 'calendar-outline', act: () => preview.schedule(plan(), client) }]
        : []),
      // A record that is edited there without the plan's exercises would be saved without its sets.
      {
        label: 'Workout Graph',
        icon: 'stats-chart-outline',
        isOff: !this.content.isInit,
        act: () => this.openGraph(plan()),
      },
      {
        ...menu,
        isOff: !this.content.isInit,
        act: () => preview.openAssignmentMenu(plan(), actions, this.recordId()),
      },
    ];
  });

  protected readonly load = async (): Promise<Content> => {
    const { id, assign_id = '', assigned_date, completed_record_date } = this.workout();
    const clientId = this.client()?.id ?? this.storage.getUser().id;
    const time = Number(this.date());
    const day = time ? formatDate(new Date(time)) : toDay(assigned_date || completed_record_date);
    const [exercises, record, completions] = await Promise.all([
      this.workoutService.getExercisesByWorkoutId(id).then((reply) => rowsOf(reply)),
      this.isCompleted()
        ? this.clientWorkouts.getClientWorkoutHistoryDetail(id, clientId, day).then((reply) => dataOf(reply))
        : undefined,
      this.isCompleted() ? this.workoutService.getCompleteExData(assign_id).then((reply) => rowsOf(reply)) : undefined,
    ]);
    return { exercises: exercises.map((exercise) => new Exercise(exercise)), record, completions };
  };

  /** The record can be edited or removed under the graph, and an update must not start from its former values. */
  private async openGraph(plan: Workout): Promise<void> {
    const graph = this.storage.isClientApp() ? this.preview.openGraph(plan) : this.actions().openViewGraph?.(plan);
    const isRemoved = graph?.then((result) => result?.removedDays.includes(this.recordDate()));
    if (await mayHaveChanged(isRemoved)) this.dialog.close({ isUpdate: true });
    else if (this.isCompleted()) this.content.markStale();
  }

  protected openDetails(exercise: Exercise): Promise<void> {
    return this.library.openDetails(exercise, { hideAllActions: true, isClientView: this.storage.isClientApp() });
  }

  protected async confirm(): Promise<void> {
    const workout = this.workout();
    if (!this.isClientView()) return this.preview.assignToClients(workout);
    const qzExerciseDetails = this.qzExerciseDetails() ?? (await this.library.lookUp(this.content.setting.exercises));
    if (!qzExerciseDetails) return;
    this.qzExerciseDetails.set(qzExerciseDetails);
    const inputs = {
      workout,
      exercises: this.content.setting.exercises,
      qzExerciseDetails,
      client: this.client(),
      ...this.values(),
      renew: async () => {
        this.content.hold(await this.load());
        return this.values();
      },
      isCompleted: this.isCompleted(),
      recordId: this.recordId(),
    };
    const result = await this.dialogs.open(QzClientWorkoutStepRecordComponent, inputs, { isLocked: true });
    if (result?.saved) this.dialog.close({ isUpdate: true });
  }
}
