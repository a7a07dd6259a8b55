import { Component, inject, input } from '@angular/core';
import { isSameId } from '#core/base/records-by-id';
import { DialogRef } from '#core/feedback/dialog.service';
import { ExerciseCategory } from '#core/models/training/exercise';
import { listState } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';

/** Picks a body part. It closes with the tap, also on the one that was chosen before. */
@Component({
  selector: 'app-exercise-category-selection-modal',
  imports: [Frame, List, ListRow, Row, Search],
  template: `
    <app-frame title="Choose Your Category">
      <app-search below [(text)]="list.searchStr" />
      <app-list
        emptyText="No category found"
        emptyImage="assets/img/search_empty.svg"
        [load]="load"
        [textsOf]="textsOf"
        [first]="isChosen"
        [step]="15"
        [canPull]="false"
      >
        <app-list-row
          *appRow="let category of list"
          [title]="category.name"
          isButton
          [isChosen]="isChosen(category)"
          (open)="dialog.close({ category })"
        />
      </app-list>
    </app-frame>
  `,
})
export class ExerciseCategorySelectionModalComponent {
  readonly categories = input.required<readonly ExerciseCategory[]>();
  readonly selectedId = input<string>();
  readonly dialog = inject<DialogRef<{ readonly category: ExerciseCategory }>>(DialogRef);

  protected readonly list = listState<ExerciseCategory>({ pageSize: 0 });
  protected readonly load = () => Promise.resolve(this.categories());
  protected readonly textsOf = ({ name }: ExerciseCategory) => [name];
  protected readonly isChosen = ({ id }: ExerciseCategory) => isSameId(id, this.selectedId());
}
