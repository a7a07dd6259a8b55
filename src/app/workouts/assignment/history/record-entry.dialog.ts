import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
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

/** One recorded result of a second-generation plan on one page: to read, or to correct. */
@Component({
  selector: 'app-qz-workout-record',
  imports: [BatchCard, Card, DateControlComponent, Field, Frame, IonButton, IonIcon, TextDirective],
  template: `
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
        <app-field label="Record Date" [isWrong]="!day()"
          ><app-date-control [disabled]="isPreview()" [(model)]="day"
        /></app-field>
        <app-field label="Summary notes">
          @if (isClientApp && !isPreview()) {
            <textarea rows="3" placeholder="Enter your notes here" [(text)]="summary"></textarea>
          } @else {
            <span class="pre-line">{{ summary() || '-' }}</span>
          }
        </app-field>
      </app-card>
      @if (workout().qz_start_notes; as notes) {
        <p class="note pre-line">{{ notes }}</p>
      }
      @for (batch of recording().batches; track batch.id) {
        <app-batch-card
          [batch]="batch"
          [index]="$index"
          [mode]="isPreview() ? 'record' : 'edit'"
          (details)="library.openDetails($event)"
          (changed)="recording.set(withSets(recording(), $event.exercise, $event.sets))"
        />
      }
      <p class="note pre-line">{{ workout().qz_end_notes }}</p>
    </app-frame>
  `,
})
export class QzWorkoutRecordComponent implements OnInit {
  readonly workout = input.required<Workout>();
  readonly data = input.required<HistoryEntry>();
  readonly isPreview = input(false);
  /** `action` is what was chosen in the menu, for the opener to do. */
  readonly dialog = inject<DialogRef<{ readonly isUpdate?: true; readonly action?: 'edit' | 'remove' }>>(DialogRef);

  private readonly openMenu = injectMenu();
  private readonly run = injectRun();
  private readonly workoutService = inject(WorkoutService);
  protected readonly library = injectQzExercises();
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly withSets = withSets;

  private readonly rows = computed(() => recordedSetsOf(this.data().data));
  private readonly recordId = computed(() => this.rows()[0]?.record_id);
  protected readonly day = linkedSignal(() => toDay(this.data().date_history) || formatDate());
  /** Only what was recorded: an exercise that was left out shows no targets in its place. */
  private readonly stored = computed(() => {
    const plan = toRecording((this.workout().exercises ?? []).map((exercise) => new Exercise(exercise)));
    return mapSets(
      withNotes(plan, this.data().record_notes),
      (exercise, batch, position) => exercise.exercise_sets && setsAt(this.rows(), batch, position),
    );
  });
  protected readonly summary = linkedSignal(() => this.stored().summary);
  protected readonly recording = linkedSignal(this.stored);

  private readonly entered = computed(() => JSON.stringify([this.day(), this.summary(), this.recording()]));
  private readonly atOpening = signal('');

  constructor() {
    this.dialog.guard(injectMayLeave(() => this.entered() !== this.atOpening()));
  }

  ngOnInit(): void {
    this.atOpening.set(this.entered());
  }

  protected async openActionsMenu(): Promise<void> {
    const { workout_name = '', date } = this.data();
    // Without its id, a correction would be stored as a second result. One without sets has none.
    const entries = EDIT_OR_REMOVE.filter(({ key }) => key !== 'edit' || this.recordId());
    const action = await this.openMenu(`${workout_name} - ${onDay(date).createdDateText}`, entries);
    if (action) this.dialog.close({ action });
  }

  protected async onSaveRecord(): Promise<void> {
    if (!this.day()) return;
    const record = {
      workout_id: this.workout().id,
      workout_assign_id: this.workout().assign_id,
      record_date: this.day(),
      record_notes: this.isClientApp ? this.summary() : undefined,
      record_id: this.recordId(),
      qzworkout_record: toSentSets(this.recording(), ({ exercise_sets }) => !!exercise_sets),
      client_id: this.data().client_id,
      assigned_id: this.data().id,
    };
    await this.run({
      send: () => this.workoutService.saveRecordWorkout(record),
      ...RECORD_TOASTS,
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
