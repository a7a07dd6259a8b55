import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { withChanged } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { FoodItem, NutritionPlan } from '#core/models/training/nutrition';
import { injectDraft } from '#core/feedback/draft';
import { dataOf } from '#core/state/loaded-state';
import { mayHaveChanged } from '#core/state/topics';
import { StorageService } from '#core/storage/storage.service';
import { Field } from '#core/ui/form/field';
import { ReadRow } from '#core/ui/form/read-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectReveal } from '#core/ui/layout/reveal';
import { Loaded } from '#core/ui/lists/loaded';
import { Order } from '#core/ui/lists/order.directive';
import { ALWAYS_TRY_AGAIN } from '#workouts/data/plan-labels';
import { injectTrainingDialogs } from '#workouts/widgets/training-dialogs';
import { withCustomFood } from '../../data/food-amounts';
import { isValidPlan, MealForm, newMeal, toPlanForm, toPlanRequest } from '../../data/nutrition-form';
import { NutritionService } from '../../data/nutrition.service';
import { NutritionAssignClientModalComponent } from '../assign/assign-clients.dialog';
import { ChooseFoodItemModalComponent } from '../foods/choose-food.dialog';
import { Meal } from './meal.widget';
import { injectPlanMenus, NutritionResult } from './plan-menus';
import { NutritionSummary } from './summary.widget';

/** Creates, edits or previews a nutrition plan: one of the library, or a client's assignment. */
@Component({
  selector: 'app-nutrition-details-modal',
  imports: [
    Card,
    Field,
    Frame,
    IonButton,
    IonIcon,
    IonReorderGroup,
    Loaded,
    Meal,
    NutritionSummary,
    Order,
    ReadRow,
    TextDirective,
  ],
  templateUrl: './plan.dialog.html',
  styles: `
    .name {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: center;
    }

    .add {
      margin-inline: var(--gutter);
    }
  `,
})
export class NutritionDetailsModalComponent {
  readonly nutrition = input<NutritionPlan>();
  /** Reads it anew from the list that it stands in. */
  readonly renew = input<(plan: NutritionPlan) => Promise<NutritionPlan>>();
  readonly isPreview = input(false);
  /** A preview without the library's buttons. */
  readonly noEdit = input(false);
  /** A preview with the trainer's menu of an assignment. */
  readonly clientManage = input(false);
  /** Whose assignment is edited. */
  readonly client = input<Pick<Client, 'id' | 'first' | 'last'>>();
  readonly dialog = inject<DialogRef<NutritionResult>>(DialogRef);

  private readonly ask = injectTrainingDialogs();
  private readonly dialogs = inject(DialogService);
  private readonly nutritionService = inject(NutritionService);
  private readonly reveal = injectReveal();
  private readonly toast = inject(ToastService);
  protected readonly menus = injectPlanMenus(this.dialog);
  protected readonly isClientApp = inject(StorageService).isClientApp();

  protected readonly draft = injectDraft({
    load: async () => {
      const row = this.nutrition();
      const plan = row && ((!this.isPreview() && (await this.renew()?.(row))) || row);
      const [details, defaultMeals] = await Promise.all([
        plan && this.nutritionService.getNutritionDetails(plan.id).then((reply) => dataOf(reply)),
        // A plan can be written without them.
        this.nutritionService.getDefaultFoodItems().catch(this.toast.failure),
      ]);
      return toPlanForm(plan?.with({ foods: details?.['foods'] }), defaultMeals ?? []);
    },
  });
  protected readonly isTouched = signal(false);
  protected readonly isChecked = signal(false);
  protected readonly isLibraryPreview = computed(() => this.isPreview() && !this.noEdit());
  protected readonly title = computed(
    () => `${this.isPreview() ? 'Preview' : this.nutrition() ? 'Edit' : 'New'} nutrition plan`,
  );
  protected readonly action = computed(() =>
    this.isPreview() ? (this.noEdit() ? undefined : 'Assign to client') : 'Save',
  );

  protected onAddMeal(): void {
    const form = this.draft.record();
    form.meal = [...form.meal, newMeal()];
  }

  protected readonly putMeal = (meal: MealForm, change: (current: MealForm) => MealForm): void => {
    const form = this.draft.record();
    form.meal = withChanged(form.meal, meal, change);
  };

  protected readonly removeMeal = ({ key }: MealForm): void => {
    const form = this.draft.record();
    form.meal = form.meal.filter((meal) => meal.key !== key);
  };

  protected async addFoodItem(meal: MealForm): Promise<void> {
    const onCustomFoodChange = (id: string, changed?: FoodItem) => {
      const inMeals = (meals: readonly MealForm[]) =>
        meals.map((meal) => ({ ...meal, items: withCustomFood(meal.items, id, changed) }));
      const { slice } = this.draft;
      // That a food has gone is an edit of the plan; new figures are none.
      if (changed) slice.setting = { ...slice.setting, meal: inMeals(slice.setting.meal) };
      const form = this.draft.record();
      form.meal = inMeals(form.meal);
    };
    const result = await this.dialogs.open(ChooseFoodItemModalComponent, { onCustomFoodChange });
    if (result) this.putMeal(meal, (current) => ({ ...current, items: [...current.items, result.food] }));
  }

  protected async onSave(): Promise<void> {
    if (!this.draft.slice.isInit) return;
    this.isChecked.set(true);
    if (!isValidPlan(this.draft.record())) {
      this.toast.danger('Please enter all required fields');
      return this.reveal('.has-error');
    }
    const client = this.client();
    const reach = client
      ? await this.ask.confirm('update', 'nutrition', client, !!this.nutrition()?.is_recurring)
      : { isRecurring: false };
    if (reach) await this.updateNutritionPlan(reach.isRecurring);
  }

  private updateNutritionPlan(isRecurring: boolean) {
    const isNew = !this.nutrition();
    return this.draft.save({
      once: isNew && ['new nutrition plan'],
      send: (form) =>
        this.nutritionService.updateOrCreateNutrition(toPlanRequest(form, this.client()?.id, isRecurring)),
      expect: 'success',
      done: `Nutrition plan has been ${isNew ? 'created' : 'updated'}`,
      ...ALWAYS_TRY_AGAIN,
      then: () => this.nutritionService.refreshStorageTime(NutritionPlan.CODE),
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }

  protected async openNutritionEditModal(): Promise<void> {
    const edit = this.dialogs.open(NutritionDetailsModalComponent, {
      nutrition: this.nutrition(),
      renew: this.renew(),
    });
    // The preview's copy has the old name and targets, which a second edit would write back.
    if (await mayHaveChanged(edit)) this.dialog.close({ isUpdate: true });
  }

  protected async onAssignToClient(): Promise<void> {
    await this.dialogs.open(NutritionAssignClientModalComponent, { nutrition: this.nutrition() });
  }
}
