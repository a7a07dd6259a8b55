/*
 * Turns a workout's exercises into editable tables, lets the user fill them in and sends them with
 * a day as one record. The draft holds the day and the tables, and the groups on the page are
 * derived from it, so each edit has to go back into the draft. An edit first loads the stored
 * result and lays its values over the tables; a new record can take over the previous one on
 * request. Saving closes the dialog with `isUpdate`.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectDraft } from '#core/feedback/draft';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { ListRow } from '#core/ui/display/list-row';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import {
  LegacyTable,
  LegacyValues,
  storedValues,
  toLegacyRecord,
  toTables,
  withValues,
} from '../assignment/recording/legacy-record';
import { LegacyRecordTable } from '../assignment/recording/legacy-record-table.widget';
import { RECORD_TOASTS } from '../assignment/recording/workout-record';
import { ClientWorkoutsService } from '../data/client-workouts.service';
import { ExerciseService } from '../data/exercise.service';
import { recordDeed } from '../data/record-request';
import { WorkoutHistoryDetail } from '../data/workout-history';
import { WorkoutService } from '../data/workout.service';
import { injectExerciseDetails } from './exercise-details';

/**
 * Each part may be missing from the answer; together they hold the values of one earlier record.
 */
type PreviousRecord = Partial<Record<'result' | 'result_with_time' | 'sets_schedule', LegacyValues>>;

/**
 * The day is the first one that is set: the workout's history date, that of the stored result, the
 * assigned date, and last what `formatDate()` gives without an argument. Stored values are laid
 * over the tables just when there are some; otherwise the tables stay as built from the exercises.
 */
function formOf(workout: Workout, stored?: WorkoutHistoryDetail) {
  const tables = toTables(workout.exercises ?? []);
  const values = storedValues(stored?.data ?? {});
  return {
    day: toDay(workout.date_history || stored?.date_history || workout.assigned_date) || formatDate(),
    tables: Object.keys(values).length ? withValues(tables, values) : tables,
  };
}

/** Records a first-generation workout on one page. */
@Component({
  selector: 'app-workout-record',
  imports: [Card, DateControlComponent, Face, Field, Frame, IonButton, LegacyRecordTable, ListRow, Loaded],
  template: `
    <app-frame
      title="Record Workout"
      [action]="groups().length ? 'Save recorded workout' : undefined"
      [slice]="draft.slice"
      (confirm)="onSaveRecord()"
    >
      <app-loaded [slice]="draft.slice" [load]="draft.load">
        <ng-template>
          @if (groups().length) {
            <app-card>
              <app-field label="Record Date" [isWrong]="!draft.record().day"
                ><app-date-control [(model)]="draft.record().day"
              /></app-field>
            </app-card>
            @if (!isEdit() && isTrue(workout().has_previous_recorded_workout)) {
              <div class="buttons padded">
                <ion-button fill="outline" (click)="onUserPreviousRecord()">Use previous recorded</ion-button>
              </div>
            }
          }
          @for (group of groups(); track $index) {
            <app-card>
              @for (table of group; track table.key) {
                <app-list-row
                  isButton
                  endIcon="videocam-outline"
                  [title]="table.exercise.name"
                  (open)="openExerciseDetailsModal(table.exercise)"
                >
                  <img start alt="" width="44" height="44" [src]="table.exercise.image_url || DEFAULT_IMG" />
                </app-list-row>
                @if (table.sets.length) {
                  <app-legacy-record-table [table]="table" [isSub]="!$first" (tableChange)="put($event)" />
                }
              }
              @if (group[0]?.exercise?.note; as note) {
                <div class="padded pre-line text-soft">Note: {{ note }}</div>
              }
            </app-card>
          } @empty {
            <app-face image="assets/img/client_workouts_empty.svg" text="No exercises found" />
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class WorkoutRecordComponent {
  readonly workout = input.required<Workout>();
  /** For whom a trainer records. */
  readonly clientId = input<string>();
  /** The workout has a result already. */
  readonly isEdit = input<boolean | string>(false);
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly clientWorkouts = inject(ClientWorkoutsService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly run = injectRun();
  private readonly showDetails = injectExerciseDetails();
  private readonly storage = inject(StorageService);
  private readonly workoutService = inject(WorkoutService);
  protected readonly DEFAULT_IMG = Exercise.DEFAULT_IMG;
  protected readonly isTrue = isTrue;

  /**
   * The id in whose name everything here is read and saved: the given client, or else the
   * signed-in user who records for themselves.
   */
  private readonly owner = computed(() => this.clientId() ?? this.storage.getUser().id);
  /**
   * Starts with an empty day and no tables until `load` has built the form. The stored result is
   * requested just for an edit, since a new record has none to start from.
   */
  protected readonly draft = injectDraft({
    slice: itemState({ setting: { day: '', tables: [] as readonly LegacyTable[] } }),
    load: async () => formOf(this.workout(), this.isEdit() ? await this.readStored() : undefined),
  });
  /**
   * One card per group, in the order in which the groups first occur. Tables of groups 1, 1, 2
   * give two cards, the first with two tables; tables of one group need not stand next to each
   * other.
   */
  protected readonly groups = computed(() => [
    ...Map.groupBy(this.draft.record().tables, ({ group }) => group).values(),
  ]);

  /**
   * Takes the changed table from the widget and puts it in the place of the one with the same key.
   * The list is a new array, and the other tables are kept as they are.
   */
  protected put(changed: LegacyTable): void {
    const form = this.draft.record();
    form.tables = form.tables.map((table) => (table.key === changed.key ? changed : table));
  }

  protected async onUserPreviousRecord(): Promise<void> {
    await this.run({
      ask: { message: 'Are you sure want to use the previous workout record!' },
      send: () =>
        this.workoutService.getClientPreviousRecords<PreviousRecord>({
          clientId: this.owner(),
          workoutId: this.workout().id,
        }),
      done: null,
      // Later spreads win, so a value in `sets_schedule` replaces one of the same key in `result`.
      // An empty previous record leaves the entries on the page untouched. The form is read here,
      // after the answer, so that the values land in its current tables.
      next: ({ result, result_with_time, sets_schedule }) => {
        const values = { ...result, ...result_with_time, ...sets_schedule };
        const form = this.draft.record();
        if (Object.keys(values).length) form.tables = withValues(form.tables, values);
      },
    });
  }

  /**
   * The details are needed before opening, because with `isClientView` the first-generation dialog
   * does not fetch them itself. If loading gives nothing, no dialog opens.
   */
  protected async openExerciseDetailsModal(exercise: Exercise): Promise<void> {
    const details =
      exercise.details ?? (await this.run.load(() => this.exerciseService.getExerciseDetails(exercise.id)));
    if (!details) return;
    // Kept on the exercise in the table, so that opening it again needs no second request.
    exercise.details = details;
    await this.showDetails(new Exercise(exercise), { isClientView: true });
  }

  protected async onSaveRecord(): Promise<void> {
    // Without a day nothing is sent; the date field is already marked as wrong in that case.
    if (!this.draft.record().day) return;
    const { id, assign_id, date_history } = this.workout();
    // The `once` value is built for a first record and is false for an edit, which may be saved
    // repeatedly.
    await this.draft.save({
      once: !this.isEdit() && recordDeed(this.workout(), this.owner()),
      // The name of the day's key tells a first record from an edit. `date_history` is added just
      // when the workout has one, because spreading an undefined or empty value adds no key.
      send: ({ day, tables }) =>
        this.workoutService.saveRecordWorkout({
          workout_id: id,
          workout_assign_id: assign_id,
          client_id: this.owner(),
          [this.isEdit() ? 'date-client-edit-workout' : 'date-client-record-workout']: day,
          ...toLegacyRecord(tables),
          ...(date_history && { date_history }),
        }),
      ...RECORD_TOASTS,
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }

  /** The result that an edit starts from. */
  private async readStored(): Promise<WorkoutHistoryDetail> {
    // Finds the day under which the result is looked up: the history date, then the assigned date,
    // then the completion date. With no history date and an assigned date, the assigned date is
    // used even if the completion date differs.
    const { id, date_history, assigned_date, completed_record_date } = this.workout();
    const day = toDay(date_history || assigned_date || completed_record_date);
    return dataOf(await this.clientWorkouts.getClientWorkoutHistoryDetail(id, this.owner(), day));
  }
}
