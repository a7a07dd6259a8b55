import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { injectDraft } from '#core/feedback/draft';
import { StorageService } from '#core/storage/storage.service';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { StoredNotes } from '../../data/record-request';
import { onDay } from '../../data/training-days';
import { WorkoutService } from '../../data/workout.service';
import { BatchCard } from '../recording/batch-card.widget';
import { injectQzExercises } from '../recording/qz-exercises';
import {
  mapSets,
  RECORD_TOASTS,
  recordedSetsOf,
  setsAt,
  toRecording,
  toSentSets,
  withNotes,
  withSets,
} from '../recording/workout-record';

/** A row of the history, with what the list and the record say about it. */
export interface HistoryEntry {
  /** The assignment. */
  readonly id: string;
  readonly date: string;
  readonly client_id?: string;
  readonly workout_name?: string;
  readonly date_history?: string;
  readonly data?: unknown;
  readonly record_notes?: StoredNotes;
}

/** Of the plan only what was recorded: an exercise that was left out shows no targets in its place. */
function formOf(workout: Workout, { data, date_history, record_notes }: HistoryEntry) {
  const rows = recordedSetsOf(data);
  const plan = toRecording((workout.exercises ?? []).map((exercise) => new Exercise(exercise)));
  const { summary, batches } = mapSets(
    withNotes(plan, record_notes),
    (exercise, batch, position) => exercise.exercise_sets && setsAt(rows, batch, position),
  );
  return { record_id: rows[0]?.record_id, day: toDay(date_history) || formatDate(), summary, batches };
}

/** One recorded result of a second-generation plan on one page: to read, or to correct. */
@Component({
  selector: 'app-qz-workout-record',
  imports: [BatchCard, Card, DateControlComponent, Field, Frame, IonButton, IonIcon, TextDirective],
  template: `
    @let form = draft.record();
    <app-frame
      [title]="workout().name"
      [action]="isPreview() ? undefined : 'Save recorded workout'"
      (confirm)="onSaveRecord()"
    >
      @if (isPreview()) {
        <ion-button end aria-label="More" (click)="openActionsMenu()">
          <ion-icon slot="icon-only" name="ellipsis-vertical-outline" aria-hidden="true" />
        </ion-button>
      }
      <app-card>
        <app-field label="Record Date" [isWrong]="!form.day"
          ><app-date-control [disabled]="isPreview()" [(model)]="form.day"
        /></app-field>
        <app-field label="Summary notes">
          @if (isClientApp && !isPreview()) {
            <textarea rows="3" placeholder="Enter your notes here" [(text)]="form.summary"></textarea>
          } @else {
            <span class="pre-line">{{ form.summary || '-' }}</span>
          }
        </app-field>
      </app-card>
      @if (workout().qz_start_notes; as notes) {
        <p class="note pre-line">{{ notes }}</p>
      }
      @for (batch of form.batches; track batch.id) {
        <app-batch-card
          [batch]="batch"
          [index]="$index"
          [mode]="isPreview() ? 'record' : 'edit'"
          (details)="library.openDetails($event)"
          (changed)="form.batches = withSets(form, $event.exercise, $event.sets).batches"
        />
      }
      <p class="note pre-line">{{ workout().qz_end_notes }}</p>
    </app-frame>
  `,
})
export class QzWorkoutRecordComponent {
  readonly workout = input.required<Workout>();
  readonly data = input.required<HistoryEntry>();
  /** Reads it anew. */
  readonly renew = input.required<() => Promise<HistoryEntry>>();
  readonly isPreview = input(false);
  /** `action` is what was chosen in the menu, for the opener to do. */
  readonly dialog = inject<DialogRef<{ readonly isUpdate?: true; readonly action?: 'edit' | 'remove' }>>(DialogRef);

  private readonly openMenu = injectMenu();
  private readonly workoutService = inject(WorkoutService);
  protected readonly library = injectQzExercises();
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly withSets = withSets;

  protected readonly draft = injectDraft({
    first: () => formOf(this.workout(), this.data()),
    load: async () => formOf(this.workout(), this.isPreview() ? this.data() : await this.renew()()),
  });

  protected async openActionsMenu(): Promise<void> {
    const { workout_name = '', date } = this.data();
    // Without its id, a correction would be stored as a second result. One without sets has none.
    const entries = EDIT_OR_REMOVE.filter(({ key }) => key !== 'edit' || this.draft.record().record_id);
    const action = await this.openMenu(`${workout_name} - ${onDay(date).createdDateText}`, entries);
    if (action) this.dialog.close({ action });
  }

  protected async onSaveRecord(): Promise<void> {
    if (!this.draft.record().day) return;
    await this.draft.save({
      send: (form) =>
        this.workoutService.saveRecordWorkout({
          workout_id: this.workout().id,
          workout_assign_id: this.workout().assign_id,
          record_date: form.day,
          record_notes: this.isClientApp ? form.summary : undefined,
          record_id: form.record_id,
          qzworkout_record: toSentSets(form, ({ exercise_sets }) => !!exercise_sets),
          client_id: this.data().client_id,
          assigned_id: this.data().id,
        }),
      ...RECORD_TOASTS,
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
