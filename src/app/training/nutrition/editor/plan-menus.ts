import { inject } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { NutritionPlan } from '#core/models/training/nutrition';
import { mayHaveChanged } from '#core/state/topics';
import { injectMenu } from '#core/ui/layout/menu';
import { SharedDocumentService } from '#documents/data/shared-document.service';
import { WorkoutDuplicateModalComponent } from '#workouts/widgets/duplicate.dialog';
import { injectTrainingDialogs } from '#workouts/widgets/training-dialogs';
import { NutritionService } from '../../data/nutrition.service';

/** What the plan dialog closes with. All but `isUpdate` leave the work to its opener. */
export interface NutritionResult {
  readonly isUpdate?: true;
  readonly isDelete?: true;
  /** The library plan under the copy's name. */
  readonly duplicatedNutrition?: NutritionPlan;
  /** What is wanted for the previewed assignment. */
  readonly next?: 'edit' | 'unassign';
}

const EXPORT = { key: 'export', label: 'Export', icon: 'download-outline', isInTap: true } as const;
const REMOVE = { label: 'Remove', icon: 'trash-outline', isDanger: true } as const;
const REMOVE_PLAN = {
  header: 'Remove nutrition plan',
  message: 'Are you sure you want to remove this nutrition plan?',
  no: 'Close',
  yes: 'Remove forever',
  isDanger: true,
  isLocked: true,
};

/** The menus of a plan's preview. Each closes the preview where it must. */
export function injectPlanMenus(dialog: DialogRef<NutritionResult>) {
  const alert = inject(AlertService);
  const ask = injectTrainingDialogs();
  const dialogs = inject(DialogService);
  const downloadService = inject(SharedDocumentService);
  const nutritionService = inject(NutritionService);
  const openMenu = injectMenu();

  const exportNutrition = (plan: NutritionPlan) =>
    downloadService.download(nutritionService.getDownloadNutrition(plan), true);

  /** Of a library plan. */
  async function openActionsMenu(plan: NutritionPlan): Promise<void> {
    let name: string | undefined;
    const texts = {
      title: `Duplicate - ${plan.name}`,
      action: 'Duplicate nutrition plan',
      missing: 'Enter a nutrition plan name',
    };
    const askName = async () => !!(name = await dialogs.open(WorkoutDuplicateModalComponent, texts));
    const key = await openMenu(plan.name, [
      EXPORT,
      { key: 'duplicate', label: 'Duplicate', icon: 'copy-outline', attempt: askName },
      { ...REMOVE, key: 'remove', attempt: async () => !!(await alert.confirm(REMOVE_PLAN)) },
    ]);
    if (key === 'export') await exportNutrition(plan);
    else if (key === 'remove') dialog.close({ isDelete: true });
    else if (key) dialog.close({ duplicatedNutrition: plan.with({ name }) });
  }

  /** Of a client's assignment. */
  async function openTrainerActionsMenu(plan: NutritionPlan): Promise<void> {
    const { nutrition_assign_id, name, assigned_date: date } = plan;
    const key = await openMenu(name, [
      { key: 'shift', label: 'Shift assigned date', icon: 'swap-horizontal-outline' },
      { key: 'edit', label: 'Edit', icon: 'create-outline' },
      EXPORT,
      { ...REMOVE, key: 'unassign' },
    ]);
    if (key === 'export') await exportNutrition(plan);
    else if (key === 'shift') {
      const item = { kind: 'nutrition', id: nutrition_assign_id, name, date, label: 'Nutrition name' } as const;
      if (await mayHaveChanged(ask.shift(item))) dialog.close({ isUpdate: true });
    } else if (key) dialog.close({ next: key });
  }

  return { exportNutrition, openActionsMenu, openTrainerActionsMenu };
}
