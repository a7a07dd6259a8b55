import { Component, inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { isTrue } from '#core/format/checks';
import { Exercise } from '#core/models/training/exercise';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { ExerciseCategoryService } from '../../data/exercise-category.service';
import { injectExerciseSearch } from '../../data/exercise-search';
import { ExerciseDetailsModalComponent } from '../../widgets/exercise/legacy-exercise.dialog';
import { WorkoutExerciseDetailsModalComponent } from '../../widgets/exercise/qz-exercise.dialog';
import { AddButton } from '../planner/add-button';
import { CustomExerciseFormComponent } from './custom-exercise.dialog';
import { injectDeleteCustomExercise } from './delete-custom-exercise';

/** The Exercises tab: both libraries in one list. */
@Component({
  selector: 'app-workout-exercises',
  imports: [Badge, List, ListRow, Row, Search],
  template: `
    <app-search class="sticky" [debounce]="500" [(text)]="exercises.searchStr" />
    <app-list
      emptyText="No exercises yet"
      emptyImage="assets/img/client_workouts_empty.svg"
      moreText="Loading more exercises..."
      [load]="search.load"
      [query]="exercises.searchStr"
    >
      <app-list-row
        *appRow="let exercise of exercises"
        [title]="exercise.name"
        isButton
        (open)="openExPreview(exercise)"
      >
        @if (isTrue(exercise.is_custom_exercise)) {
          <app-badge tone="brand">custom</app-badge>
        }
      </app-list-row>
    </app-list>
  `,
})
export class WorkoutExercisesComponent {
  private readonly deleteCustom = injectDeleteCustomExercise();
  private readonly dialogs = inject(DialogService);
  private readonly exerciseCategoryService = inject(ExerciseCategoryService);
  private readonly loader = inject(LoaderService);
  protected readonly search = injectExerciseSearch();
  protected readonly exercises = this.search.exercises;
  protected readonly isTrue = isTrue;

  readonly addButton: AddButton = { label: 'Add exercise', open: () => this.openQzDetails() };

  protected openExPreview(exercise: Exercise): void {
    if (isTrue(exercise.is_qz_exercise)) return void this.openQzDetails(exercise);
    void this.dialogs.open(ExerciseDetailsModalComponent, {
      exercise,
      isPreview: true,
      openEditLegacy: (shown) => this.openLegacyCustomExerciseForm(shown),
      openDeleteLegacy: (id) => this.openLegacyDeleteConfirmation(id),
    });
  }

  private async openQzDetails(exercise?: Exercise): Promise<void> {
    if (!(await this.dialogs.open(WorkoutExerciseDetailsModalComponent, { exercise, isPreview: !!exercise }))) return;
    this.exercises.searchStr = '';
    this.exercises.markStale();
  }

  private async openLegacyCustomExerciseForm(exercise: Exercise): Promise<void> {
    const exerciseCategories = (await this.loader.hold(() => this.exerciseCategoryService.getAll())) ?? [];
    const inputs = { exercise, exerciseCategories } as const;
    if (await this.dialogs.open(CustomExerciseFormComponent, inputs)) this.exercises.markStale();
  }

  private async openLegacyDeleteConfirmation(id: string): Promise<void> {
    if (await this.deleteCustom(id)) this.exercises.markStale();
  }
}
