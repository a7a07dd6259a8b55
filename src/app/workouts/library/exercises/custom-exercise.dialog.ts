import { Component, computed, inject, input } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { Exercise, ExerciseCategory } from '#core/models/training/exercise';
import { injectDraft } from '#core/feedback/draft';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ExerciseService } from '../../data/exercise.service';
import { ALWAYS_TRY_AGAIN } from '../../data/plan-labels';
import { ExerciseCategorySelectionModalComponent } from './category-selection.dialog';
import { ExerciseVideoLink } from './video-link.widget';

const formOf = (stored: Exercise | undefined, firstCategory = '') => ({
  /** Its video link is saved apart from the form. */
  stored,
  name: plainText(stored?.name),
  category_id: stored?.category_id ?? firstCategory,
  equipment: stored?.equipment ?? '',
  level: stored?.level ?? '',
  type: stored?.type ?? '',
  description: stored?.description ?? '',
});

/** Creates or edits one of the business's own first-generation exercises, and closes with it once it has changed. */
@Component({
  selector: 'app-custom-exercise-form',
  imports: [Card, ExerciseVideoLink, Field, Frame, TapRow, TextDirective],
  templateUrl: './custom-exercise.dialog.html',
})
export class CustomExerciseFormComponent {
  readonly exercise = input<Exercise>();
  readonly exerciseCategories = input.required<readonly ExerciseCategory[]>();
  readonly dialog = inject<DialogRef<{ readonly exerciseChanged: Exercise }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly exerciseService = inject(ExerciseService);

  protected readonly draft = injectDraft({
    first: () => formOf(this.exercise(), this.exerciseCategories()[0]?.id),
    load: async () => {
      const id = this.exercise()?.id;
      return formOf(
        id ? await this.exerciseService.readCustomExercise(id) : undefined,
        this.exerciseCategories()[0]?.id,
      );
    },
  });
  protected readonly selectedCategory = computed(() =>
    findById(this.exerciseCategories(), this.draft.record().category_id),
  );
  protected readonly marks = injectMarks<ReturnType<typeof formOf>>([
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Please enter custom exercise name field' },
    { field: 'category_id', isBroken: (form) => !String(form.category_id).trim(), message: 'Please choose a category' },
  ]);

  protected async openExerciseCategorySelectionModal(): Promise<void> {
    const inputs = { categories: this.exerciseCategories(), selectedId: this.selectedCategory()?.id };
    const result = await this.dialogs.open(ExerciseCategorySelectionModalComponent, inputs);
    if (result) this.draft.record().category_id = result.category.id;
  }

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    const id = this.exercise()?.id;
    const changed = ({ stored, ...form }: ReturnType<typeof formOf>) => new Exercise(stored).with(form);
    void this.draft.save({
      once: !id && ['new exercise'],
      send: (form) => this.exerciseService.saveCustomExercise(changed(form)),
      // The new id.
      expect: id ? undefined : 'success',
      done: `Custom exercise has been ${id ? 'updated' : 'created'}`,
      ...ALWAYS_TRY_AGAIN,
      next: ({ success }) =>
        this.dialog.close({ exerciseChanged: changed(this.draft.record()).with({ id: id ?? String(success) }) }),
    });
  }

  /** The link is saved already, also when the form is left without saving. */
  protected keepLink(stored: Exercise): void {
    const { draft } = this;
    draft.slice.hold({ ...draft.slice.setting, stored });
    this.dialog.kept = { exerciseChanged: stored };
  }
}
