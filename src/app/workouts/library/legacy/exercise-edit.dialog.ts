/*
 * Holds a working copy of one exercise as signals: its type, its count, its grid of sets and a
 * grid for each sub-exercise. The first load fills the copy from the `exercise` input, edits
 * change the signals, and `cloneExercise` turns them back into an exercise. That clone goes to the
 * `saveWorkout` input, which the caller supplies, so this dialog sends nothing itself. The clone's
 * JSON is also compared with the `saved` snapshot to tell whether there are unsaved edits, so the
 * snapshot must be taken after the grids are fitted.
 */
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService, Question } from '#core/feedback/alert.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { Exercise, ExerciseSets } from '#core/models/training/exercise';
import { Refused } from '#core/models/api-reply';
import { itemState } from '#core/state/item-state';
import { ListRow } from '#core/ui/display/list-row';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { Loaded } from '#core/ui/lists/loaded';
import { ExerciseService } from '../../data/exercise.service';
import { ExerciseDetailsModalComponent } from '../../widgets/exercise/legacy-exercise.dialog';
import { ChooseExercisesModalComponent } from './choose-exercises.dialog';
import { fitRows, MeasurementTypes, readGrid, SetGrid, subsOf, typeOf, writeGrid } from './set-grid';
import { SetGridComponent } from './set-grid.widget';

/**
 * Shared with the plan editor, which asks the same question before it drops a whole exercise.
 */
export const REMOVE_EXERCISE: Question = {
  header: 'Remove Exercise',
  message: 'Are you sure to remove this exercise?',
  no: 'Cancel',
  yes: 'OK',
  isDanger: true,
  isLocked: true,
};

interface SubExercise {
  readonly subExercise: Exercise;
  readonly exerciseSetsData: SetGrid;
}

const option = (id: string) => ({ id, name: id });

/** Edits the sets and sub-exercises of one exercise of a first-generation plan. */
@Component({
  selector: 'app-exercise-edit-modal',
  imports: [Card, Choice, Field, Frame, IonButton, IonIcon, ListRow, Loaded, SetGridComponent],
  templateUrl: './exercise-edit.dialog.html',
})
export class ExerciseEditModalComponent {
  readonly exercise = input.required<Exercise>();
  /** Saves the plan with this exercise changed, or without it. Resolves with nothing when that failed. */
  readonly saveWorkout = input.required<(exercise: Exercise | null) => Promise<unknown>>();
  /**
   * A result is given only after a successful save; the plan editor takes it as the sign to close
   * as well.
   */
  readonly dialog = inject<DialogRef<{ readonly isSaved: true }>>(DialogRef);

  private readonly alert = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly openMenu = injectMenu();
  protected readonly TYPES = Object.values(Exercise.EXERCISE_TYPE).sort().map(option);
  protected readonly exerciseSetOptions = Array.from({ length: 30 }, (_, index) => option(String(index + 1)));

  protected readonly reference = itemState<{ types: MeasurementTypes; defaults?: ExerciseSets }>();
  protected readonly type = linkedSignal(() => typeOf(this.exercise()));
  protected readonly count = signal(1);
  protected readonly exerciseSetsData = signal<SetGrid>([]);
  protected readonly subExerciseSetsData = signal<readonly SubExercise[]>([]);

  /**
   * JSON of the exercise as first loaded or as last saved from within the open dialog.
   */
  private readonly saved = signal('');

  protected readonly load = async () => {
    const [types, values] = await Promise.all([
      this.exerciseService.getMeasurementTypes(),
      this.exerciseService.getDefaultMeasurementValues(),
    ]);
    // The measurement names are required, whereas missing defaults only mean that an exercise
    // without sets starts with an empty grid.
    if (!types) throw new Refused();
    // A pull must not undo what was typed.
    if (!this.reference.isInit) this.formatExerciseSetsData(values?.all);
    return { types, defaults: values?.all };
  };

  constructor() {
    // Until the first load there is no snapshot to compare with, so `isInit` is tested first.
    injectMayLeave(() => this.reference.isInit && JSON.stringify(this.cloneExercise()) !== this.saved());
  }

  /**
   * Fits the main grid and the sub-exercise grids together, so that they share one number of rows.
   * Shrinking loses rows for good: from 4 sets to 2 and back to 4, rows 3 and 4 are copies of row
   * 2.
   */
  protected onExerciseSetsChange(type: string, count: number): void {
    this.type.set(type);
    this.count.set(count);
    this.exerciseSetsData.update((grid) => fitRows(grid, type, count));
    this.subExerciseSetsData.update((subs) =>
      subs.map((sub) => ({ ...sub, exerciseSetsData: fitRows(sub.exerciseSetsData, type, count) })),
    );
  }

  protected changeSub(index: number, exerciseSetsData: SetGrid): void {
    this.subExerciseSetsData.update((subs) => subs.with(index, { ...subs[index]!, exerciseSetsData }));
  }

  protected async removeSub(index: number): Promise<void> {
    if (await this.alert.confirm(REMOVE_EXERCISE)) this.subExerciseSetsData.update((subs) => subs.toSpliced(index, 1));
  }

  protected openDetails(exercise: Exercise): void {
    void this.dialogs.open(ExerciseDetailsModalComponent, { exercise });
  }

  /**
   * Only a missing argument gets the default clone. An explicit null passes through and means
   * removal. When the save gives nothing, the dialog stays open with its edits.
   */
  protected async onSave(exercise: Exercise | null = this.cloneExercise()): Promise<void> {
    if (await this.saveWorkout()(exercise)) this.dialog.close({ isSaved: true });
  }

  protected async openActions(): Promise<void> {
    const action = await this.openMenu(this.exercise().name, [
      { key: 'add', label: 'Add sub exercise', icon: 'add-outline' },
      { key: 'view', label: 'View exercise', icon: 'eye-outline' },
      { key: 'remove', label: 'Remove exercise', icon: 'trash-outline', isDanger: true },
    ]);
    if (action === 'add') await this.openChooseSubExercisesModal();
    if (action === 'view') this.openDetails(this.exercise());
    if (action === 'remove' && (await this.alert.confirm(REMOVE_EXERCISE))) await this.onSave(null);
  }

  private async openChooseSubExercisesModal(): Promise<void> {
    const chosen = await this.dialogs.open(ChooseExercisesModalComponent);
    if (!chosen) return;
    const { exercises, deletedCustomExerciseIds: deleted } = chosen;
    // Exercises deleted in the chooser must leave the plan at once, so this saves before the new
    // ones are appended. The snapshot moves on only if that save succeeds, and the additions below
    // still count as unsaved.
    if (deleted.length) {
      this.subExerciseSetsData.update((subs) => subs.filter((sub) => !deleted.includes(String(sub.subExercise.id))));
      const exercise = this.cloneExercise();
      if (await this.saveWorkout()(exercise)) this.saved.set(JSON.stringify(exercise));
    }
    const { defaults } = this.reference.setting;
    // A new sub-exercise takes the default sets in place of its own when there are defaults, then
    // is fitted to the current type and count to match the rows of the main exercise.
    const added = exercises.map((subExercise) => ({
      subExercise,
      exerciseSetsData: fitRows(
        readGrid(subExercise.with(defaults ? { sets: defaults } : {}), defaults),
        this.type(),
        this.count(),
      ),
    }));
    this.subExerciseSetsData.update((subs) => [...subs, ...added]);
  }

  private formatExerciseSetsData(defaults: ExerciseSets | undefined): void {
    const exercise = this.exercise();
    const subs = subsOf(exercise);
    this.exerciseSetsData.set(readGrid(exercise, defaults));
    this.subExerciseSetsData.set(subs.map((sub) => ({ subExercise: sub, exerciseSetsData: readGrid(sub, defaults) })));
    // A stored count wins over the number of rows: a count of 4 with two stored rows gives four
    // rows, the last two repeating row 2. This has to come before the snapshot, or the filled-up
    // rows would look like an edit.
    this.onExerciseSetsChange(this.type(), Number(exercise.exercises_count) || this.exerciseSetsData().length || 1);
    this.saved.set(JSON.stringify(this.cloneExercise()));
  }

  private cloneExercise(): Exercise {
    // `writeGrid` works out a count of its own, so the chosen count is laid over its result. Cells
    // not edited keep their stored text.
    return writeGrid(this.exercise(), this.exerciseSetsData()).with({
      type: this.type(),
      exercises_count: this.count(),
      sub_exercises: this.subExerciseSetsData().map((sub) => writeGrid(sub.subExercise, sub.exerciseSetsData)),
    });
  }
}
