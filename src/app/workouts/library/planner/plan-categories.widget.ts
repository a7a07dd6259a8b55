/*
 * Shows the workout categories as folders that lead to their plans, or the plan list itself while
 * there is no category. The list state decides both what is drawn and which add button the
 * surrounding page gets. One set of callbacks loads the categories for this list and is also
 * handed to the dialog that manages them. A change made there marks the list stale.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { ServiceCategory, ServiceCateService } from '#core/data/service-cate.service';
import { DialogService } from '#core/feedback/dialog.service';
import { Services } from '#core/models/services/services';
import { NavParamsService } from '#core/page/nav-params.service';
import { listState, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ManageNamesDialog } from '#core/ui/names/manage-names.dialog';
import { NameKind } from '#core/ui/names/name-kind';
import { AddButton } from './add-button';
import { NO_CATEGORY, WorkoutPlansComponent } from './plans.widget';

/** The Plans tab: the categories, or the plans themselves while there are none. */
@Component({
  selector: 'app-workout-plans-categories',
  imports: [List, ListRow, Row, WorkoutPlansComponent],
  template: `
    @if (categories.isNoItem) {
      <app-workout-plans showCatButton (openCategoriesManage)="openCategoriesManage()" />
    } @else {
      <app-list [load]="load" emptyText="">
        <app-list-row
          *appRow="let category of categories"
          icon="folder-outline"
          [title]="category.name"
          isButton
          (open)="open(category.id)"
        />
      </app-list>
    }
  `,
})
export class WorkoutPlansCategoriesComponent {
  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);
  private readonly serviceCategory = inject(ServiceCateService);
  /**
   * Present only while the template draws the plan list, so it is undefined as long as folders are
   * shown.
   */
  private readonly plans = viewChild(WorkoutPlansComponent);
  protected readonly categories = listState<ServiceCategory>({ pageSize: 0 });

  /**
   * With categories the button manages them; without, it is the plan list's own button. It is
   * undefined when there are no categories and the plan list is not drawn either, which the page
   * has to cope with.
   */
  readonly addButton = computed((): AddButton | undefined =>
    this.categories.items.length
      ? { label: 'Manage categories', icon: 'menu-outline', open: () => this.openCategoriesManage() }
      : this.plans()?.addButton(),
  );

  /**
   * Its load returns the stored categories without the "Other" row, so the dialog is not given
   * that row to rename or remove.
   */
  private readonly kind: NameKind = {
    title: 'Manage Workout Categories',
    titleNoun: 'Workout Category',
    noun: 'Workout category',
    shortNoun: 'category',
    emptyText: 'No workout categories found',
    emptyImage: 'assets/img/client_workouts_empty.svg',
    addLabel: 'New workout category',
    load: async () => rowsOf(await this.serviceCategory.getAll(Services.WORKOUT)),
    add: (name) => this.serviceCategory.addCategory(Services.WORKOUT, { name }),
    rename: (id, name) => this.serviceCategory.editCategory(id, { name }),
    remove: (id) => this.serviceCategory.removeCategory(id),
  };

  protected readonly load = async () => {
    const categories = await this.kind.load();
    // "Other" leads to the plans without a category and is added only beside real ones: two
    // categories give three rows. With none the list has to stay empty, or the template would show
    // a lone folder instead of the plans.
    return categories.length ? [...categories, { id: NO_CATEGORY, name: 'Other' }] : [];
  };

  protected open(id: string): void {
    // The id becomes one segment of the path, so a slash or question mark in it must be encoded.
    void this.navParams.open(`/workout-planner/workouts-by-categories/${encodeURIComponent(id)}`);
  }

  protected async openCategoriesManage(): Promise<void> {
    // A dialog that closes without a result leaves the list as it is.
    if (await this.dialogs.open(ManageNamesDialog, { kind: this.kind })) this.categories.markStale();
  }
}
