import { Component, inject, input } from '@angular/core';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { NutritionPlan } from '#core/models/training/nutrition';
import { listState } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { NutritionService } from '../../data/nutrition.service';
import { NutritionDetailsModalComponent } from '../editor/plan.dialog';

/** Chooses a plan of the library. Where none shows, one can be created. */
@Component({
  selector: 'app-nutrition-selection',
  imports: [Frame, List, ListRow, Row, Search],
  template: `
    @let isEmpty = (plans.isInit || plans.isFailed) && !list.rows().length;
    <app-frame
      title="Nutrition selection"
      [addLabel]="isEmpty ? 'Add nutrition plan' : ''"
      (add)="openAddNutritionModal()"
    >
      <app-search below [(text)]="plans.searchStr" />
      <app-list
        #list
        [load]="load"
        [textsOf]="textsOf"
        [first]="isSelected"
        [step]="15"
        emptyText="No nutrition plans found"
        moreText="Loading more..."
      >
        <app-list-row
          *appRow="let plan of plans"
          isButton
          [title]="plan.name"
          [isChosen]="isSelected(plan)"
          (open)="dialog.close({ selectedNutrition: plan })"
        />
      </app-list>
    </app-frame>
  `,
})
export class NutritionSelectionComponent {
  readonly selectedNutritionId = input<string>();
  readonly dialog = inject<DialogRef<{ readonly selectedNutrition: NutritionPlan }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly nutritionService = inject(NutritionService);
  protected readonly plans = listState<NutritionPlan>({ pageSize: 0 });
  protected readonly load = () => this.nutritionService.getAll(true);
  protected readonly textsOf = ({ name }: NutritionPlan) => [name];
  protected readonly isSelected = ({ id }: NutritionPlan) => id === this.selectedNutritionId();

  protected async openAddNutritionModal(): Promise<void> {
    if (await this.dialogs.open(NutritionDetailsModalComponent)) this.plans.markStale();
  }
}
