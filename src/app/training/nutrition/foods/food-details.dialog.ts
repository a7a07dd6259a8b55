import { Component, computed, DestroyRef, inject, input, linkedSignal, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { plainText } from '#core/format/plain-text';
import { FoodItem, Nutrient } from '#core/models/training/nutrition';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { TRY_AGAIN } from '#workouts/data/plan-labels';
import {
  defaultQuantity,
  FOOD_MAX_WEIGHT,
  foodIdOf,
  formatFigure,
  measured,
  quantityOf,
  toPortion,
  typedFigure,
} from '../../data/food-amounts';
import { NutritionFoodService } from '../../data/nutrition-food.service';

const QUIET_TIME = 1000;

/** Measures a food. The server calculates the figures, and the dialog never closes with those of another quantity. */
@Component({
  selector: 'app-nutrition-food-details-modal',
  imports: [Card, Choice, Facts, Field, Frame, OnlyNumberDirective, TextDirective],
  template: `
    <app-frame [title]="portion().name ?? ''" [action]="readonly() ? undefined : 'Save'" (confirm)="onSave()">
      <app-card>
        <div class="side-by-side">
          <app-field label="Quantity">
            <input
              inputmode="decimal"
              appOnlyNumber
              allowInputDecimal
              allowComma
              [disabled]="isClientApp"
              [text]="amount()"
              (textChange)="onAmountChange($event)"
            />
          </app-field>
          <app-field label="Unit">
            <app-choice
              [options]="weightUnits()"
              [disabled]="readonly()"
              [chosen]="unitId()"
              (chosenChange)="onUnitChange($event)"
            />
          </app-field>
        </div>
      </app-card>
      <app-card heading="Macronutrients"><app-facts [facts]="figures().macronutrients" /></app-card>
      <app-card heading="Others"><app-facts [facts]="figures().others" /></app-card>
    </app-frame>
  `,
})
export class NutritionFoodDetailsModalComponent {
  readonly food = input.required<FoodItem>();
  readonly readonly = input(false);
  readonly dialog = inject<DialogRef<{ readonly food: FoodItem }>>(DialogRef);

  private readonly nutritionFoodService = inject(NutritionFoodService);
  private readonly run = injectRun();
  private readonly toast = inject(ToastService);
  private readonly timer = signal<ReturnType<typeof setTimeout> | undefined>(undefined);
  private readonly opened = computed(() => toPortion(this.food()));
  protected readonly isClientApp = inject(StorageService).isClientApp();

  /** The food as last calculated. */
  protected readonly portion = linkedSignal(this.opened);
  protected readonly amount = linkedSignal(() => String(quantityOf(this.opened()).amount));
  protected readonly unitId = linkedSignal(() => String(quantityOf(this.opened()).unit_id));
  private readonly quantity = computed(() => ({ amount: typedFigure(this.amount()), unit_id: Number(this.unitId()) }));

  protected readonly weightUnits = computed(() => [
    { id: '0', name: 'g' },
    ...this.opened().units.map(({ id, nutrition_weight_unit_name, gram }) => ({
      id: String(id),
      name: plainText(nutrition_weight_unit_name) + (gram ? ` (${gram}g)` : ''),
    })),
  ]);
  protected readonly figures = computed(() => {
    const fact = (label: string, nutrient: Nutrient, isIndented = false) => {
      const figure = this.portion()[nutrient] ?? this.portion().values?.[nutrient];
      return { label, isIndented, value: `${formatFigure(figure)} ${nutrient === 'energy' ? 'cal' : 'g'}` };
    };
    return {
      macronutrients: [
        fact('Calories', 'energy'),
        fact('Protein', 'protein'),
        fact('Carbohydrates', 'carbohydrates'),
        fact('Sugar content in carbohydrates', 'carbohydrates_sugar', true),
        fact('Fat', 'fat'),
        fact('Saturated fat content in fats', 'fat_saturated', true),
      ],
      others: [fact('Fibre', 'fibres'), fact('Sodium', 'sodium')],
    };
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer()));
  }

  protected onAmountChange(amount: string): void {
    this.amount.set(amount);
    clearTimeout(this.timer());
    this.timer.set(setTimeout(() => void this.calculate(), QUIET_TIME));
  }

  protected onUnitChange(id: string): void {
    this.unitId.set(id);
    this.amount.set(String(defaultQuantity(Number(id)).amount));
    void this.calculate();
  }

  protected async onSave(): Promise<void> {
    if (await this.calculate()) this.dialog.close({ food: this.portion() });
  }

  /** Resolves with whether the figures are now those of what was entered. */
  private async calculate(): Promise<boolean> {
    clearTimeout(this.timer());
    const isTooMuch = this.quantity().amount > FOOD_MAX_WEIGHT;
    if (isTooMuch) {
      this.toast.danger('Ensure that there are no more than 3 digits before the decimal point');
      this.amount.set(String(defaultQuantity(this.quantity().unit_id).amount));
    }
    const quantity = this.quantity();
    const known = quantityOf(this.portion());
    if (known.amount === quantity.amount && known.unit_id === quantity.unit_id) return !isTooMuch;

    const food_item_id = Number(foodIdOf(this.food()));
    const answer = await this.run({
      send: () => this.nutritionFoodService.calculateFoodItem({ food_item_id, ...quantity }),
      done: null,
      busy: 'isLoading',
    });
    if (!answer || quantity !== this.quantity()) return false;
    const { ingredient } = answer.data;
    if (ingredient) this.portion.update((food) => measured(food, quantity, ingredient));
    else this.toast.danger(TRY_AGAIN);
    return !!ingredient && !isTooMuch;
  }
}
