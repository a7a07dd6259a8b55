import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { DialogService } from '#core/feedback/dialog.service';
import { NutritionPlan } from '#core/models/training/nutrition';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { NUTRITION_TABS } from '../data/assigned-nutrition';
import { NutritionService } from '../data/nutrition.service';
import { NutritionDays } from '../widgets/nutrition-days.widget';
import { NutritionDetailsModalComponent } from './editor/plan.dialog';

/** A client's own nutrition plans. */
@Component({
  selector: 'app-client-nutrition-planner',
  imports: [Frame, NutritionDays, TabStrip],
  template: `
    <app-frame title="Nutrition Plans">
      <app-tab-strip below [tabs]="NUTRITION_TABS" [(active)]="activatedTab" />
      <app-nutrition-days
        dayPattern="dd MMM, yyyy(EEEE)"
        [fetch]="nutritionService.getMyNutrionPlans"
        [tab]="activatedTab()"
        [emptyText]="'No ' + activatedTab() + ' nutrition plans assigned'"
        (open)="openNutritionSettings($event)"
      />
    </app-frame>
  `,
})
export class ClientNutritionPlannerPage {
  private readonly dialogs = inject(DialogService);
  protected readonly nutritionService = inject(NutritionService);
  protected readonly NUTRITION_TABS = NUTRITION_TABS;
  protected readonly activatedTab = signal('upcoming');

  protected async openNutritionSettings(nutrition: NutritionPlan): Promise<void> {
    await this.dialogs.open(NutritionDetailsModalComponent, { nutrition, isPreview: true, noEdit: true });
  }
}

export const ClientNutritionPlannerPageModule: Routes = [{ path: '', component: ClientNutritionPlannerPage }];
