import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { FoodItem, NutritionPlan } from '#core/models/training/nutrition';
import { itemState } from '#core/state/item-state';
import { live } from '#core/state/live';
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
import { isValidPlan, MealForm, newMeal, PlanForm, toPlanForm, toPlanRequest } from '../../data/nutrition-form';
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
  private readonly run = injectRun();
  private readonly toast = inject(ToastService);
  protected readonly menus = injectPlanMenus(this.dialog);
  protected readonly isClientApp = inject(StorageService).isClientApp();

  protected readonly content = itemState<PlanForm>();
  private readonly openedWith = signal('');
  protected readonly isTouched = signal(false);
  protected readonly isChecked = signal(false);
  protected readonly isLibraryPreview = computed(() => this.isPreview() && !this.noEdit());
  protected readonly title = computed(
    () => `${this.isPreview() ? 'Preview' : this.nutrition() ? 'Edit' : 'New'} nutrition plan`,
  );
  protected readonly action = computed(() =>
    this.isPreview() ? (this.noEdit() ? undefined : 'Assign to client') : 'Save',
  );

  /** Pulling down must not replace what was typed. */
  protected readonly load = async () =>
    this.content.isInit && !this.isPreview() ? this.content.setting : this.loadDetails();

  constructor() {
    this.dialog.guard(injectMayLeave(() => !this.isPreview() && this.content.isInit && this.isChanged()));
  }

  private isChanged(): boolean {
    return JSON.stringify(toPlanRequest(this.content.setting)) !== this.openedWith();
  }

  private async loadDetails(): Promise<PlanForm> {
    const plan = this.nutrition();
    const [details, defaultMeals] = await Promise.all([
      plan && this.nutritionService.getNutritionDetails(plan.id).then((reply) => dataOf(reply)),
      // A plan can be written without them.
      this.nutritionService.getDefaultFoodItems().catch(this.toast.failure),
    ]);
    const form = toPlanForm(plan?.with({ foods: details?.['foods'] }), defaultMeals ?? []);
    this.openedWith.set(JSON.stringify(toPlanRequest(form)));
    return live({ ...form, meal: form.meal.map((meal) => live(meal)) });
  }

  protected onAddMeal(): void {
    const form = this.content.setting;
    form.meal = [...form.meal, live(newMeal())];
  }

  protected removeMeal(removed: MealForm): void {
    const form = this.content.setting;
    form.meal = form.meal.filter((meal) => meal !== removed);
  }

  protected async addFoodItem(meal: MealForm): Promise<void> {
    const onCustomFoodChange = (id: string, changed?: FoodItem) => {
      for (const each of this.content.setting.meal) each.items = withCustomFood(each.items, id, changed);
    };
    const result = await this.dialogs.open(ChooseFoodItemModalComponent, { onCustomFoodChange });
    if (result) meal.items = [...meal.items, result.food];
  }

  protected async onSave(): Promise<void> {
    if (!this.content.isInit) return;
    this.isChecked.set(true);
    if (!isValidPlan(this.content.setting)) {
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
    const form = this.content.setting;
    const plan = this.nutrition();
    const client = this.client();
    const request = toPlanRequest(form, plan, client?.id, isRecurring);
    return this.run({
      once: !plan && ['new nutrition plan'],
      send: () => this.nutritionService.updateOrCreateNutrition(request),
      expect: 'success',
      done: `Nutrition plan has been ${plan ? 'updated' : 'created'}`,
      ...ALWAYS_TRY_AGAIN,
      then: async ({ nutrition_id }) => {
        // A client's variant is no plan of the library.
        if (client) return;
        const foods = form.meal.map(({ name, note, items }) => ({ name, note, items }));
        const saved = new NutritionPlan({
          id: nutrition_id || plan?.id,
          name: request.name,
          note: request.note,
          target: request.target,
          foods,
        });
        await this.nutritionService.updateNutritionsInStorage(saved, plan ? 'update' : 'create');
      },
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }

  protected async openNutritionEditModal(): Promise<void> {
    const edit = this.dialogs.open(NutritionDetailsModalComponent, { nutrition: this.nutrition() });
    // The preview's copy has the old name and targets, which a second edit would write back.
    if (await mayHaveChanged(edit)) this.dialog.close({ isUpdate: true });
  }

  protected async onAssignToClient(): Promise<void> {
    await this.dialogs.open(NutritionAssignClientModalComponent, { nutrition: this.nutrition() });
  }
}
