/*
 * Takes a workout result batch by batch and sends it once the last batch is marked. Entries pass
 * through change, which updates the form and, while the workout has no result yet, writes a draft
 * to the device. Saving makes two requests in a fixed order: sendRecord stores sets and notes,
 * then the completion marks follow. The stored signal remembers that the first one succeeded, so a
 * retry after a failed second one doesn't create the record again. The draft is removed after
 * both.
 */
import { Component, computed, effect, inject, input, signal, untracked, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Draft, injectDraft, isEdited } from '#core/feedback/draft';
import { LoaderService } from '#core/feedback/loader.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { businessNow } from '#core/format/business-time';
import { isTrue } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { wait } from '#core/base/wait';
import { StorageService } from '#core/storage/storage.service';
import { DateDialog } from '#core/ui/form/date.dialog';
import { Field } from '#core/ui/form/field';
import { TextAreaContentHeightDirective } from '#core/ui/form/text-area-content-height.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ClientWorkoutsService } from '../../data/client-workouts.service';
import { recordDeed, StoredNotes } from '../../data/record-request';
import { WorkoutHistoryDetail } from '../../data/workout-history';
import { ExerciseCompletion, WorkoutService } from '../../data/workout.service';
import { assignRecordId, RecordDraftsService } from './record-drafts.service';
import { StepExercise } from './step-exercise.widget';
import {
  RECORD_TOASTS,
  recordedSetsOf,
  Recording,
  Sets,
  supersetLetter,
  toBatchNotes,
  toRecordedSets,
  toSentSets,
  withRecord,
  withSets,
} from './workout-record';

type Status = ExerciseCompletion['status'];

/**
 * The day is the one the record was saved under, which may differ from the day shown now. The id
 * is absent when the server answered with a mere flag.
 */
interface StoredRecord {
  readonly day: string;
  readonly id?: string;
}

/** What the recorder starts from: the inputs of these names. */
export interface StepValues {
  readonly values: Recording;
  readonly completeExData: readonly ExerciseCompletion[];
  readonly recordDate?: string;
}

/**
 * Flattens the starting values into the one object that the form edits. The marks become a map by
 * exercise so that marking again replaces a mark, and an empty chosenDay means that the user chose
 * no date.
 */
const formOf = ({ values, completeExData, recordDate }: StepValues) => ({
  ...values,
  marks: byExercise(completeExData),
  chosenDay: recordDate ?? '',
});

/** Long enough to see the button light up, and to swallow a double tap that would mark the next batch too. */
const MARK_PAUSE = 500;

/** Records a second-generation workout batch by batch. Until it has a result, every entry goes into a draft on the device at once. */
@Component({
  selector: 'app-qz-client-workout-step-record',
  imports: [Card, Field, Frame, IonButton, IonIcon, StepExercise, TextAreaContentHeightDirective, TextDirective],
  templateUrl: './step-record.dialog.html',
  styles: `
    ion-button[second] {
      --ion-color-success: var(--success);
      --ion-color-success-contrast: var(--surface);

      flex: 1;
      min-height: 56px;
    }
  `,
})
export class QzClientWorkoutStepRecordComponent {
  readonly workout = input.required<Workout>();
  /** The plan's, with their targets. */
  readonly exercises = input.required<readonly Exercise[]>();
  /** The same, with a draft or a stored record laid over them. */
  readonly values = input.required<Recording>();
  readonly completeExData = input<readonly ExerciseCompletion[]>([]);
  /** The date of the stored record, or the one chosen for the draft. */
  readonly recordDate = input<string>();
  /** Reads a stored record anew. */
  readonly renew = input.required<() => Promise<StepValues>>();
  readonly qzExerciseDetails = input<readonly Exercise[]>([]);
  /** For whom a trainer records. */
  readonly client = input<Pick<Client, 'id'>>();
  /** The stored record that is updated. */
  readonly recordId = input<string>();
  /**
   * Switches between two ways of working: a completed workout is read anew from the server and
   * edited in the form alone, while any other is kept as a draft on the device.
   */
  readonly isCompleted = input(false);
  readonly dialog = inject<DialogRef<{ readonly saved: boolean }>>(DialogRef);

  private readonly clientWorkouts = inject(ClientWorkoutsService);
  private readonly dialogs = inject(DialogService);
  private readonly drafts = inject(RecordDraftsService);
  private readonly loader = inject(LoaderService);
  private readonly run = injectRun();
  private readonly storage = inject(StorageService);
  private readonly workoutService = inject(WorkoutService);
  private readonly frame = viewChild.required(Frame);

  protected readonly MARKS = [
    { status: 'missed', label: 'Missed', icon: 'close-outline', color: 'danger' },
    { status: 'completed', label: 'Completed', icon: 'checkmark-outline', color: 'success' },
  ] as const;
  protected readonly formatDate = formatDate;
  protected readonly supersetLetter = supersetLetter;

  /**
   * The form starts from the inputs. For a completed workout load replaces that with a fresh read
   * through renew; otherwise it returns the setting the form already has.
   */
  private readonly draft: Draft<ReturnType<typeof formOf>> = injectDraft({
    first: () =>
      formOf({ values: this.values(), completeExData: this.completeExData(), recordDate: this.recordDate() }),
    // What is not stored yet lies on this device alone.
    load: async () => (this.isCompleted() ? formOf(await this.renew()()) : this.draft.slice.setting),
    // Without a stored result the entries are already in the device draft, so they don't count as
    // typed.
    isTyped: (form, before) => this.isCompleted() && isEdited(form, before),
  });
  protected readonly recording = computed((): Recording => this.draft.record());
  /**
   * The chosen day wins, then the assigned one, and formatDate() fills in when both are empty.
   */
  protected readonly day = computed(
    () => toDay(this.draft.record().chosenDay || this.workout().assigned_date) || formatDate(),
  );
  protected readonly step = signal(0);
  protected readonly folded = signal<Readonly<Record<string, boolean>>>({});
  /**
   * Offers the previous result although the workout's own flag is not set, once the user has
   * picked a late enough date.
   */
  private readonly haveUsePreviousRecord = signal(false);
  /** The record that the server has taken while its completion list is still to be sent. */
  private readonly stored = signal<StoredRecord | undefined>(undefined);

  /**
   * The client a trainer records for, or else the signed-in user.
   */
  private readonly owner = computed(() => this.client()?.id ?? this.storage.getUser().id);
  /**
   * For client 5, assignment 12 and workout 40 this is "5-12-40", and "-12-40" for a client's own
   * recording.
   */
  private readonly draftId = computed(() => assignRecordId(this.workout(), this.client()?.id));
  protected readonly batch = computed(() => this.recording().batches[this.step()]);
  /**
   * With three batches, step 2 is the last, as 2 + 1 reaches 3.
   */
  protected readonly isLast = computed(() => this.step() + 1 >= this.recording().batches.length);
  protected readonly title = computed(() => `Exercise ${this.step() + 1} of ${this.recording().batches.length}`);
  /**
   * markBatch gives the exercises of a batch the same status, so the last one can speak for all of
   * them. A batch that is not marked yet gives undefined.
   */
  protected readonly status = computed(
    () => this.draft.record().marks[this.batch()?.exercises.at(-1)?.qz_exercise_record_id ?? '']?.status,
  );
  protected readonly hasPrevious = computed(
    () => isTrue(this.workout().has_previous_recorded_workout) || this.haveUsePreviousRecord(),
  );

  /** Once the server has a record, the preview shows that instead of the draft. */
  private readonly mayLeave = injectMayLeave(() => !!this.stored());

  constructor() {
    // Remembers the previous run of the effect. A recording that starts without a draft must not
    // close the dialog, only one whose draft has disappeared.
    let wasKept = false;
    effect(() => {
      // After a save from here stored is set, and onSaveRecord closes the dialog itself. Reading
      // it untracked keeps a change of stored from running the effect.
      const isKept = !!this.drafts.get(this.draftId());
      // A draft goes only once it has been saved. Where another tab did that, this one would store a second result.
      if (wasKept && !isKept && !untracked(this.stored)) this.dialog.close({ saved: true });
      wasKept = isKept;
    });
  }

  /**
   * Goes back one batch, and from the first batch out of the dialog.
   */
  protected readonly onBackEx = () => (this.step() ? this.show(this.step() - 1) : void this.leave());

  private async leave(): Promise<void> {
    if (await this.mayLeave()) this.dialog.close();
  }

  protected detailsOf({ exercise_id }: Exercise): Exercise | undefined {
    return findById(this.qzExerciseDetails(), exercise_id);
  }

  protected show(step: number): void {
    this.step.set(step);
    this.frame().scrollToTop();
  }

  protected fold(id: string): void {
    this.folded.update((folded) => ({ ...folded, [id]: !folded[id] }));
  }

  /**
   * Replaces the sets of this one exercise within the current recording; the other batches come
   * through withSets again as they are entered.
   */
  protected enterSets(exercise: Exercise, sets: Sets): void {
    this.change({ batches: withSets(this.recording(), exercise, sets).batches });
  }

  /**
   * The note belongs to the batch on screen, so there must be one at the current step.
   */
  protected enterNote(note: string): void {
    this.change({ batches: this.recording().batches.with(this.step(), { ...this.batch()!, note }) });
  }

  protected enterSummary(summary: string): void {
    this.change({ summary });
  }

  protected async openRecordDateModal(): Promise<void> {
    const day = await this.dialogs.open(DateDialog, {
      title: 'Completed date',
      label: 'Completed date',
      date: this.day(),
    });
    // The date dialog was left without a choice, so the draft keeps its date.
    if (!day) return;
    const first = toDay(this.workout().first_recorded_workout_date);
    // An earlier result can exist only for a day after the first recorded one; that same day
    // doesn't count. Without a first day the offer is withdrawn again.
    this.haveUsePreviousRecord.set(!!first && day > first);
    this.change({ chosenDay: day });
  }

  protected async onUserPreviousRecord(): Promise<void> {
    const { id: workoutId, assigned_date } = this.workout();
    const clientId = this.owner();
    // The request goes by the assigned date, or the current business time when there is none.
    const date = formatDate(toDay(assigned_date) || businessNow(), 'dd/MM/yyyy');
    await this.run({
      ask: { message: 'Apply previously recorded exercise workout info?' },
      send: () =>
        this.workoutService.getClientPreviousRecords<{ record?: unknown; notes?: StoredNotes }>({
          clientId,
          workoutId,
          date,
        }),
      done: null,
      next: ({ record, notes }) => {
        // The earlier result is laid over the current recording, which supplies the batches and
        // exercises. Marks and the chosen day are not part of the change and stay.
        const { batches, summary } = withRecord(this.recording(), recordedSetsOf(record), notes);
        this.change({ batches, summary });
      },
    });
  }

  protected async markBatch(status: Status): Promise<void> {
    // Read before the pause, so that what follows refers to the batch that was tapped even if the
    // step changes meanwhile.
    const [batch, step, isLast] = [this.batch(), this.step(), this.isLast()];
    const marks = batch?.exercises.map(({ qz_exercise_record_id = '' }) => ({
      status,
      exercise_id: qz_exercise_record_id,
      batch_id: batch.id,
    }));
    // Marks of other batches are kept, and an earlier mark of the same exercise is overwritten. An
    // empty plan has no batch and adds none.
    this.change({ marks: { ...this.draft.record().marks, ...byExercise(marks ?? []) } });
    await this.loader.hold(() => wait(MARK_PAUSE));
    // If saving fails, the dialog stays on the last batch, and marking it again retries.
    if (isLast) await this.onSaveRecord();
    else this.show(step + 1);
  }

  private async onSaveRecord(): Promise<void> {
    // The marks wait until the server has the record itself. If that failed, the draft stays for
    // another try.
    if (!(await this.sendRecord())) return;
    await this.run({
      send: () =>
        this.workoutService.setCompleteExData(this.workout().assign_id ?? '', Object.values(this.draft.record().marks)),
      ...RECORD_TOASTS,
      // Both requests have succeeded by now. Removing the draft any earlier would lose the entries
      // if the marks could not be sent.
      then: () => this.drafts.set(this.draftId()),
      next: () => this.dialog.close({ saved: true }),
    });
  }

  /** A record that the server has is sent again only when it has changed since, and then as an edit. */
  private async sendRecord(): Promise<boolean> {
    const workout = this.workout();
    const stored = this.stored();
    // This is the retry after the marks failed: the record is in place and unchanged, so just the
    // marks are left to send.
    if (stored && !this.draft.isChanged()) return true;
    // An id turns the request into an edit: that of the record opened for updating, or the one
    // from a save made here before.
    let id = this.recordId() || stored?.id;
    // The server took the record without naming its id, so the id is looked up in the history
    // under the day it was saved with. Sending without it would create a second record.
    if (stored && !id) {
      const idIn = ({ data }: WorkoutHistoryDetail) => recordedSetsOf(data)[0]?.record_id;
      const found = await this.run.load(
        () => this.clientWorkouts.getClientWorkoutHistoryDetail(workout.id, this.owner(), stored.day),
        idIn,
      );
      // Without the id the edit can't be addressed, so nothing is sent.
      if (!found) return false;
      id = idIn(found);
    }
    // Only a new record passes a deed; an edit passes false, so that it may be sent repeatedly.
    return !!(await this.draft.save({
      once: !id && recordDeed(workout, this.owner()),
      send: (form) => {
        const sets = toSentSets(form);
        return this.workoutService.saveRecordWorkout({
          workout_id: workout.id,
          workout_assign_id: workout.assign_id,
          record_date: this.day(),
          qzworkout_record: Object.keys(sets).length ? sets : undefined,
          record_notes: form.summary,
          record_exercises_notes: toBatchNotes(form),
          client_id: this.client()?.id,
          edit_record_id: id,
        });
      },
      ...RECORD_TOASTS,
      done: null,
      // `success` is the record's id, or a mere flag.
      then: ({ success }) => {
        // An answer of 57 is kept as id "57", while true or 1 counts as a flag and leaves the id
        // open until the next edit looks it up.
        this.stored.set({ day: this.day(), id: id ?? (Number(success) > 1 ? String(success) : undefined) });
        // The record exists from here on, even if the dialog is left before the marks are sent.
        this.dialog.kept = { saved: true };
      },
    }));
  }

  /**
   * The form has to be updated first, because writeDraft reads the recording, marks and day back
   * from it.
   */
  private change(entered: Partial<ReturnType<typeof formOf>>): void {
    Object.assign(this.draft.record(), entered);
    if (!this.isCompleted()) this.writeDraft(this.recording());
  }

  private writeDraft(recording: Recording): void {
    const { marks: completeData, chosenDay } = this.draft.record();
    // Writes the whole draft anew with each entry. The plan comes from the exercises input, so it
    // holds the targets and not the entered values; resuming compares the two to tell what was
    // entered.
    this.drafts.set(this.draftId(), {
      data: toRecordedSets(recording, this.day()),
      plan: this.exercises().map(({ qz_exercise_record_id, exercise_id, name, batch_id, exercise_sets }) => ({
        qz_exercise_record_id,
        exercise_id,
        name,
        batch_id,
        exercise_sets,
      })),
      workout_id: this.workout().id,
      client_id: this.client()?.id ?? '',
      record_date: chosenDay || undefined,
      record_notes: { workout_notes: recording.summary, record_exercises_notes: toBatchNotes(recording) },
      ...(Object.keys(completeData).length > 0 && { completeData }),
    });
  }
}

/**
 * A later mark for the same exercise replaces an earlier one. The constant stands below formOf,
 * which works because formOf is first called after the module has loaded.
 */
const byExercise = (marks: readonly ExerciseCompletion[]): Readonly<Record<string, ExerciseCompletion>> =>
  Object.fromEntries(marks.map((mark) => [mark.exercise_id, mark]));
