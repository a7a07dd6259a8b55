import { Component, computed, inject, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { isTrue } from '#core/format/checks';
import { Exercise } from '#core/models/training/exercise';
import { listState } from '#core/state/list-state';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Choice, plainOptions } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { injectExerciseSearch, toExercises } from '../../data/exercise-search';
import { ExerciseService } from '../../data/exercise.service';
import { fieldOptionsOf } from '../../data/static-data';
import { injectExerciseDetails } from '../exercise-details';

const SEARCH = 'search_exs';

/** The keys after the first are those of the optional fields, and the server's names of the sections. */
const TABS = [
  { key: SEARCH, title: 'Search' },
  { key: 'qz_type_of_movement', title: 'Type' },
  { key: 'qz_primary_muscles', title: 'Primary Muscles' },
  { key: 'qz_movement_patterns', title: 'Patterns' },
  { key: 'qz_plan_movements', title: 'Planes' },
];

/** Picks an exercise for the builder, by search or by category. */
@Component({
  selector: 'app-selection-exercise-by-category',
  imports: [Badge, Card, Choice, Field, Frame, IonIcon, List, ListRow, PlainPipe, Row, Search, TabStrip],
  template: `
    <app-frame title="Browse exercises">
      <app-tab-strip below [tabs]="TABS" [(active)]="activeTab" />
      @if (isSearch()) {
        <app-search below [debounce]="500" [(text)]="search.exercises.searchStr" />
      }
      @if (!isSearch()) {
        <app-card>
          <app-field label="Category">
            <app-choice [options]="exCategories()" [chosen]="category() ?? ''" (chosenChange)="choose($event)" />
          </app-field>
        </app-card>
      }
      <app-list
        emptyText="No exercises found"
        emptyImage="assets/img/upcoming_events_empty.svg"
        moreText="Loading more exercises..."
        [placeholders]="5"
        [load]="isSearch() ? search.load : getExercises"
        [query]="isSearch() ? search.exercises.searchStr : [activeTab(), category()]"
      >
        <app-list-row
          *appRow="let exercise of isSearch() ? search.exercises : ofCategory"
          [title]="exercise.name"
          isButton
          [isChosen]="false"
          (open)="dialog.close({ exercise })"
        >
          @if (isTrue(exercise.is_custom_exercise)) {
            <app-badge tone="brand">custom</app-badge>
          }
          <button
            end
            type="button"
            class="icon-button"
            [attr.aria-label]="'Preview ' + (exercise.name | plain)"
            (click)="openPreviewEx(exercise, { isPreview: true, hideAllActions: true })"
          >
            <ion-icon name="videocam-outline" aria-hidden="true" />
          </button>
        </app-list-row>
      </app-list>
    </app-frame>
  `,
})
export class SelectionExerciseByCategoryComponent {
  readonly dialog = inject<DialogRef<{ readonly exercise: Exercise }>>(DialogRef);

  private readonly exerciseService = inject(ExerciseService);
  protected readonly openPreviewEx = injectExerciseDetails();
  protected readonly search = injectExerciseSearch();
  protected readonly TABS = TABS;
  protected readonly isTrue = isTrue;

  protected readonly activeTab = signal(SEARCH);
  protected readonly isSearch = computed(() => this.activeTab() === SEARCH);
  protected readonly ofCategory = listState<Exercise>({ pageSize: 0 });
  private readonly selectedCategory = signal<Readonly<Record<string, string>>>({});
  protected readonly exCategories = computed(() =>
    plainOptions(fieldOptionsOf(this.exerciseService.staticData(), this.activeTab())),
  );
  protected readonly category = computed(
    (): string | null => this.selectedCategory()[this.activeTab()] ?? this.exCategories()[0]?.id ?? null,
  );

  protected readonly getExercises = async () =>
    toExercises(
      await this.exerciseService.getQzExercisesByCategory({ section: this.activeTab(), category: this.category() }),
    );

  constructor() {
    this.exerciseService.preloadStaticData(true);
  }

  protected choose(category: string): void {
    this.selectedCategory.update((selected) => ({ ...selected, [this.activeTab()]: category }));
  }
}
