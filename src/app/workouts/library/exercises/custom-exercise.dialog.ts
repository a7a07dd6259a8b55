import { Component, computed, inject, input, linkedSignal, OnInit } from '@angular/core';
import { findById } from '#core/data/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { getChanges } from '#core/format/objects';
import { plainText } from '#core/format/plain-text';
import { Exercise, ExerciseCategory } from '#core/models/training/exercise';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectRun } from '#core/feedback/run';
import { ExerciseService } from '../../data/exercise.service';
import { ALWAYS_TRY_AGAIN } from '../../data/plan-labels';
import { ExerciseCategorySelectionModalComponent } from './category-selection.dialog';
import { ExerciseVideoLink } from './video-link.widget';

const formOf = (exercise?: Exercise) => ({
  name: plainText(exercise?.name),
  category_id: exercise?.category_id ?? '',
  equipment: exercise?.equipment ?? '',
  level: exercise?.level ?? '',
  type: exercise?.type ?? '',
  description: exercise?.description ?? '',
});

/** Creates or edits one of the business's own first-generation exercises, and closes with it once it has changed. */
@Component({
  selector: 'app-custom-exercise-form',
  imports: [Card, ExerciseVideoLink, Field, Frame, TapRow, TextDirective],
  templateUrl: './custom-exercise.dialog.html',
})
export class CustomExerciseFormComponent implements OnInit {
  readonly exercise = input<Exercise>();
  readonly exerciseCategories = input.required<readonly ExerciseCategory[]>();
  readonly dialog = inject<DialogRef<{ readonly exerciseChanged: Exercise }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly run = injectRun();

  /** The exercise as the server has it: its video link is saved apart from the form. */
  protected readonly stored = linkedSignal(this.exercise);
  protected readonly form = live(formOf());
  protected readonly selectedCategory = computed(() => findById(this.exerciseCategories(), this.form.category_id));
  protected readonly marks = injectMarks<typeof this.form>([
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Please enter custom exercise name field' },
    { field: 'category_id', isBroken: (form) => !String(form.category_id).trim(), message: 'Please choose a category' },
  ]);

  private readonly initial = computed(() =>
    this.exercise() ? formOf(this.exercise()) : { ...formOf(), category_id: this.exerciseCategories()[0]?.id ?? '' },
  );
  private readonly isChanged = () => Object.keys(getChanges({ ...this.form }, this.initial())).length > 0;
  private readonly mayLeave = injectMayLeave(this.isChanged);

  protected readonly onDismiss = async () => {
    if (!(await this.mayLeave())) return;
    const stored = this.stored();
    this.dialog.close(stored && stored !== this.exercise() ? { exerciseChanged: stored } : undefined);
  };

  ngOnInit(): void {
    Object.assign(this.form, this.initial());
  }

  protected async openExerciseCategorySelectionModal(): Promise<void> {
    const inputs = { categories: this.exerciseCategories(), selectedId: this.selectedCategory()?.id };
    const result = await this.dialogs.open(ExerciseCategorySelectionModalComponent, inputs);
    if (result) this.form.category_id = result.category.id;
  }

  protected onSave(): void {
    if (!this.marks.check(this.form)) return;
    const stored = this.stored();
    if (stored && !this.isChanged()) return void this.onDismiss();
    const changed = new Exercise(stored).with(this.form);
    void this.run({
      once: !stored && ['new exercise'],
      send: () => this.exerciseService.saveCustomExercise(changed),
      // The new id.
      expect: stored ? undefined : 'success',
      done: `Custom exercise has been ${stored ? 'updated' : 'created'}`,
      ...ALWAYS_TRY_AGAIN,
      next: ({ success }) =>
        this.dialog.close({ exerciseChanged: changed.with({ id: stored?.id ?? String(success) }) }),
    });
  }
}
