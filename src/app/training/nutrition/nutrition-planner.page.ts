import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { NutritionPlan } from '#core/models/training/nutrition';
import { listState, LoadPage } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { ALWAYS_TRY_AGAIN } from '#workouts/data/plan-labels';
import { NutritionService } from '../data/nutrition.service';
import { NutritionDetailsModalComponent } from './editor/plan.dialog';

/** The business's library of nutrition plans. */
@Component({
  selector: 'app-nutrition-planner',
  imports: [Frame, List, ListRow, Row, Search],
  template: `
    <app-frame
      title="Nutrition Planner"
      home="/tabs/clients"
      addLabel="Add nutrition plan"
      (add)="openNutritionCreateModal()"
    >
      <app-search below [(text)]="keySearch" />
      <app-list
        [load]="fetchNutritions"
        [show]="isMatch()"
        [placeholders]="3"
        [emptyText]="nutritions.isNoItem ? 'You have no nutrition plans' : 'No nutrition plans found'"
        [emptyImage]="nutritions.isNoItem ? 'assets/img/client_nutritions_empty.svg' : ''"
      >
        <app-list-row
          *appRow="let plan of nutritions"
          isButton
          [title]="plan.name"
          (open)="openPreviewNutritionModal(plan)"
        />
      </app-list>
    </app-frame>
  `,
})
export class NutritionPlannerPage {
  private readonly dialogs = inject(DialogService);
  private readonly nutritionService = inject(NutritionService);
  private readonly run = injectRun();
  protected readonly nutritions = listState<NutritionPlan>({ pageSize: 0 });
  protected readonly keySearch = signal('');
  protected readonly isMatch = computed(() => {
    const wanted = this.keySearch().toLowerCase();
    return ({ name }: NutritionPlan) => !wanted.trim() || plainText(name).toLowerCase().includes(wanted);
  });

  protected readonly fetchNutritions: LoadPage<NutritionPlan> = ({ isForced }) => {
    if (isForced) this.keySearch.set('');
    return this.nutritionService.getAll(true);
  };

  protected async openNutritionCreateModal(): Promise<void> {
    if (await this.dialogs.open(NutritionDetailsModalComponent)) this.doRefresh();
  }

  protected async openPreviewNutritionModal(nutrition: NutritionPlan): Promise<void> {
    const result = await this.dialogs.open(NutritionDetailsModalComponent, {
      nutrition,
      renew: (plan: NutritionPlan) => this.nutritions.renew(plan),
      isPreview: true,
    });
    if (result?.isUpdate) this.doRefresh();
    else if (result?.isDelete) await this.deleteNutrition(nutrition);
    else if (result?.duplicatedNutrition) await this.duplicateNutrition(result.duplicatedNutrition);
  }

  private doRefresh(): void {
    this.keySearch.set('');
    this.nutritions.markStale();
  }

  private deleteNutrition(plan: NutritionPlan) {
    return this.run({
      removes: true,
      send: () => this.nutritionService.deleteNutrition(plan.id),
      done: 'Nutrition plan removed',
      ...ALWAYS_TRY_AGAIN,
      then: () => this.nutritionService.refreshStorageTime(NutritionPlan.CODE),
      stale: () => this.doRefresh(),
    });
  }

  private duplicateNutrition(copy: NutritionPlan) {
    return this.run({
      once: ['copy nutrition plan'],
      send: () => this.nutritionService.duplicateNutrition(copy),
      expect: 'success',
      done: 'Nutrition plan duplicated',
      ...ALWAYS_TRY_AGAIN,
      then: () => this.nutritionService.refreshStorageTime(NutritionPlan.CODE),
      stale: () => this.doRefresh(),
    });
  }
}

export const NutritionPlannerPageModule: Routes = [{ path: '', component: NutritionPlannerPage }];
