import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById, isSameId, withoutRecord } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { isTrue } from '#core/format/checks';
import { Exercise, ExerciseCategory } from '#core/models/training/exercise';
import { Refused } from '#core/models/api-reply';
import { listState, LoadPage } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { ExerciseCategoryService } from '../../data/exercise-category.service';
import { toExercises } from '../../data/exercise-search';
import { ExerciseService } from '../../data/exercise.service';
import { ExerciseImage } from '../../widgets/exercise/exercise-image.widget';
import { ExerciseDetailsModalComponent } from '../../widgets/exercise/legacy-exercise.dialog';
import { ExerciseCategorySelectionModalComponent } from '../exercises/category-selection.dialog';
import { CustomExerciseFormComponent } from '../exercises/custom-exercise.dialog';
import { injectDeleteCustomExercise } from '../exercises/delete-custom-exercise';
import { withDefaultSets } from './set-grid';

const SEARCH_EXERCISES_TAB = 'search_exercises_tab';
const BROWSE_BY_BODY_PART_TAB = 'browse_by_body_part_tab';
const CUSTOM_EXERCISES_TAB = 'custom_exercises_tab';

const CHOOSE_EXERCISES_TABS = [
  { key: SEARCH_EXERCISES_TAB, title: 'Search Exercises' },
  { key: BROWSE_BY_BODY_PART_TAB, title: 'Browse by body part' },
  { key: CUSTOM_EXERCISES_TAB, title: 'Custom Exercises' },
];

interface Chosen {
  readonly exercises: readonly Exercise[];
  /** The opener drops these from its plan. */
  readonly deletedCustomExerciseIds: readonly string[];
}

/** One tab's list. It starts anew when `query` changes. */
const sourceOf = (query: () => unknown, load: LoadPage<Exercise>) => ({
  query,
  load,
  list: listState<Exercise>({ endsOnEmptyPage: true }),
});

/** Picks exercises of the first generation for a plan, and manages the business's own. */
@Component({
  selector: 'app-choose-exercises-modal',
  imports: [Card, ExerciseImage, Frame, IonButton, IonIcon, List, ListRow, Row, Search, TabStrip, TapRow],
  templateUrl: './choose-exercises.dialog.html',
})
export class ChooseExercisesModalComponent {
  readonly dialog = inject<DialogRef<Chosen>>(DialogRef);

  private readonly deleteCustom = injectDeleteCustomExercise();
  private readonly dialogs = inject(DialogService);
  private readonly exerciseCategoryService = inject(ExerciseCategoryService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly loader = inject(LoaderService);
  private readonly openMenu = injectMenu();

  protected readonly TABS = CHOOSE_EXERCISES_TABS;
  protected readonly SEARCH = SEARCH_EXERCISES_TAB;
  protected readonly BROWSE = BROWSE_BY_BODY_PART_TAB;
  protected readonly CUSTOM = CUSTOM_EXERCISES_TAB;

  protected readonly activatedTab = signal(SEARCH_EXERCISES_TAB);
  protected readonly keySearch = signal('');
  /** A cleared search keeps its results. */
  protected readonly searched = linkedSignal<string, string>({
    source: this.keySearch,
    computation: (text, before) => (text.trim() ? text : (before?.value ?? '')),
  });
  private readonly pickedCategory = signal<ExerciseCategory | undefined>(undefined);
  private readonly firstCategory = signal<ExerciseCategory | undefined>(undefined);
  protected readonly selectedCategory = computed(() => this.pickedCategory() ?? this.firstCategory());
  protected readonly selectedExercises = signal<readonly Exercise[]>([]);
  private readonly deletedCustomExerciseIds = signal<readonly string[]>([]);

  private readonly sources = {
    [SEARCH_EXERCISES_TAB]: sourceOf(this.searched, ({ offset }) =>
      this.exerciseService.getAll({ search: this.searched(), offset }).then(toExercises),
    ),
    [BROWSE_BY_BODY_PART_TAB]: sourceOf(this.pickedCategory, async ({ offset }) => {
      if (!this.selectedCategory()) {
        const categories = await this.exerciseCategoryService.getAll();
        if (!categories) throw new Refused();
        this.firstCategory.set(categories[0]);
      }
      const category_id = this.selectedCategory()?.id;
      return category_id ? toExercises(await this.exerciseService.getAll({ category_id, offset })) : [];
    }),
    [CUSTOM_EXERCISES_TAB]: sourceOf(
      () => null,
      ({ offset }) => this.exerciseService.getCustomExercises({ offset }).then(toExercises),
    ),
  };
  protected readonly source = computed(() => this.sources[this.activatedTab() as keyof typeof this.sources]);

  protected readonly isSelected = ({ id }: Exercise) => !!findById(this.selectedExercises(), id);
  protected readonly onDismiss = (exercises: readonly Exercise[] = []) =>
    this.dialog.close({ exercises, deletedCustomExerciseIds: this.deletedCustomExerciseIds() });

  protected async onDone(): Promise<void> {
    if (!this.selectedExercises().length) return this.onDismiss();
    const defaults = await this.loader.hold(() => this.exerciseService.getDefaultMeasurementValues());
    this.onDismiss(this.selectedExercises().map((exercise) => withDefaultSets(exercise, defaults?.all)));
  }

  protected async openCategorySelection(): Promise<void> {
    const inputs = { categories: await this.categories(), selectedId: this.selectedCategory()?.id };
    const result = await this.dialogs.open(ExerciseCategorySelectionModalComponent, inputs);
    if (result) this.pickedCategory.set(result.category);
  }

  protected async openActions(exercise: Exercise): Promise<void> {
    const isOwn = this.activatedTab() === CUSTOM_EXERCISES_TAB || isTrue(exercise.is_custom_exercise);
    const action = await this.openMenu(exercise.name, [
      this.isSelected(exercise)
        ? { key: 'unselect', label: 'Unselect', icon: 'close-circle-outline' }
        : { key: 'select', label: 'Select', icon: 'checkmark-circle-outline' },
      { key: 'view', label: 'View', icon: 'eye-outline' },
      ...(isOwn ? EDIT_OR_REMOVE : []),
    ]);
    if (action === 'select') this.selectedExercises.update((chosen) => [...chosen, exercise]);
    if (action === 'unselect') this.selectedExercises.update((chosen) => withoutRecord(chosen, exercise.id));
    if (action === 'view') this.replace(await this.dialogs.open(ExerciseDetailsModalComponent, { exercise }));
    if (action === 'edit') await this.openCustomExerciseForm(exercise);
    if (action === 'remove') await this.openDeleteConfirmation(String(exercise.id));
  }

  protected async openCustomExerciseForm(exercise?: Exercise): Promise<void> {
    const inputs = { exercise, exerciseCategories: await this.categories() };
    const result = await this.dialogs.open(CustomExerciseFormComponent, inputs);
    const { list } = this.sources[CUSTOM_EXERCISES_TAB];
    if (result && !exercise) list.items = [...list.items, result.exerciseChanged];
    else this.replace(result);
  }

  private async openDeleteConfirmation(id: string): Promise<void> {
    if (!(await this.deleteCustom(id))) return;
    this.deletedCustomExerciseIds.update((ids) => [...ids, id]);
    this.selectedExercises.update((chosen) => withoutRecord(chosen, id));
    for (const { list } of Object.values(this.sources)) list.remove(id);
  }

  private replace(result: { readonly exerciseChanged: Exercise } | undefined): void {
    if (!result) return;
    const { exerciseChanged: changed } = result;
    this.source().list.change(changed.id, () => changed);
    this.selectedExercises.update((chosen) => chosen.map((one) => (isSameId(one.id, changed.id) ? changed : one)));
  }

  private async categories(): Promise<readonly ExerciseCategory[]> {
    return (await this.loader.hold(() => this.exerciseCategoryService.getAll())) ?? [];
  }
}
