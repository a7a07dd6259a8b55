import { Component, inject, input, signal } from '@angular/core';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { FoodItem } from '#core/models/training/nutrition';
import { listState, LoadPage, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { ALWAYS_TRY_AGAIN } from '#workouts/data/plan-labels';
import { NutritionFoodService } from '../../data/nutrition-food.service';
import { NutritionCustomFoodFormModalComponent } from './custom-food.dialog';
import { NutritionFoodDetailsModalComponent } from './food-details.dialog';

const PAGE_LIMIT = 20;
const DEBOUNCE_TIME = 1000;
const SEARCH_FOODS_TAB = 'search_foods_tab';
const CUSTOM_FOODS_TAB = 'custom_foods_tab';
const CHOOSE_FOODS_TABS = [
  { key: SEARCH_FOODS_TAB, title: 'Search foods' },
  { key: CUSTOM_FOODS_TAB, title: 'My custom foods' },
];

/** Finds a food for a meal, and manages the trainer's custom foods. */
@Component({
  selector: 'app-choose-food-item-modal',
  imports: [Face, Frame, List, ListRow, Row, Search, TabStrip],
  template: `
    @let isSearch = activatedTab() === SEARCH_FOODS_TAB;
    <app-frame
      title="Add food item"
      [addLabel]="isSearch ? '' : 'Add custom food'"
      (add)="openNutritionCustomFoodFormModal()"
    >
      <app-tab-strip below [tabs]="CHOOSE_FOODS_TABS" [(active)]="activatedTab" />
      @if (isSearch) {
        <app-search
          below
          placeholder="Enter food name to search..."
          [debounce]="DEBOUNCE_TIME"
          [text]="keySearch() ?? ''"
          (textChange)="keySearch.set($event)"
        />
      }
      @if (!isSearch) {
        <app-list
          [load]="loadCustomFoods"
          emptyText="You haven't added any custom food items yet"
          [emptyImage]="PICTURE"
        >
          <app-list-row
            *appRow="let food of customFoods"
            isButton
            hasMenu
            [title]="food.name ?? ''"
            (open)="openActions(food)"
            (menu)="openActions(food)"
          />
        </app-list>
      } @else if (keySearch() === undefined) {
        <app-face [image]="PICTURE" text="Search for a food by its name" />
      } @else {
        <app-list
          [load]="fetchFoods"
          [query]="keySearch()"
          emptyText="No foods found"
          [emptyImage]="PICTURE"
          moreText="Loading more foods..."
        >
          <app-list-row
            *appRow="let food of foods"
            isButton
            [title]="food.details?.ingredient?.name ?? food.name ?? ''"
            (open)="openNutritionFoodDetailsModal(food)"
          />
        </app-list>
      }
    </app-frame>
  `,
})
export class ChooseFoodItemModalComponent {
  /** Called at once, without a food after a deletion: the phone's back button closes the dialog with no result. */
  readonly onCustomFoodChange = input.required<(id: string, changed?: FoodItem) => void>();
  readonly dialog = inject<DialogRef<{ readonly food: FoodItem }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly nutritionFoodService = inject(NutritionFoodService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  protected readonly CHOOSE_FOODS_TABS = CHOOSE_FOODS_TABS;
  protected readonly SEARCH_FOODS_TAB = SEARCH_FOODS_TAB;
  protected readonly DEBOUNCE_TIME = DEBOUNCE_TIME;
  protected readonly PICTURE = 'assets/img/client_nutritions_empty.svg';
  protected readonly activatedTab = signal(SEARCH_FOODS_TAB);
  protected readonly keySearch = signal<string | undefined>(undefined);
  protected readonly foods = listState<FoodItem>({ pageSize: PAGE_LIMIT });
  protected readonly customFoods = listState<FoodItem>({ pageSize: 0 });

  protected readonly fetchFoods: LoadPage<FoodItem> = async ({ offset }) =>
    rowsOf(await this.nutritionFoodService.getList({ search: this.keySearch(), limit: PAGE_LIMIT, offset })).map(
      (record) => new FoodItem(record),
    );
  protected readonly loadCustomFoods = async () =>
    rowsOf(await this.nutritionFoodService.getCustomFoods()).map((record) => new FoodItem(record));

  protected async openNutritionFoodDetailsModal(food: FoodItem): Promise<void> {
    const result = await this.dialogs.open(NutritionFoodDetailsModalComponent, { food });
    if (result) this.dialog.close(result);
  }

  protected async openActions(food: FoodItem): Promise<void> {
    const key = await this.openMenu(food.name ?? '', [
      { key: 'add', label: 'Add', icon: 'add-outline' },
      { key: 'edit', label: 'Edit', icon: 'create-outline' },
      { key: 'delete', label: 'Delete', icon: 'trash-outline', isDanger: true },
    ]);
    if (key === 'add') await this.openNutritionFoodDetailsModal(food);
    else if (key === 'edit') await this.openNutritionCustomFoodFormModal(food);
    else if (key === 'delete') await this.openDeleteConfirmation(String(food.id));
  }

  protected async openNutritionCustomFoodFormModal(food?: FoodItem): Promise<void> {
    const { customFoods } = this;
    const onSaved = (changedFood: FoodItem, id?: string) => {
      if (food) {
        customFoods.put(changedFood);
        this.onCustomFoodChange()(String(food.id), changedFood);
      } else if (id && customFoods.isInit) customFoods.items = [...customFoods.items, changedFood.with({ id })];
      else customFoods.markStale();
    };
    await this.dialogs.open(NutritionCustomFoodFormModalComponent, { food, foods: customFoods, onSaved });
  }

  private openDeleteConfirmation(id: string) {
    return this.run({
      removes: true,
      ask: {
        header: 'Confirmation',
        message: 'Are you sure to remove this custom food item?',
        no: 'Cancel',
        yes: 'OK',
        isLocked: true,
      },
      send: () => this.nutritionFoodService.deleteCustomFood(id),
      done: 'Custom food item has been deleted',
      ...ALWAYS_TRY_AGAIN,
      then: () => {
        this.customFoods.remove(id);
        this.onCustomFoodChange()(id);
      },
    });
  }
}
