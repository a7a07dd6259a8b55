import { Component, computed, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { FoodItem } from '#core/models/training/nutrition';
import { live } from '#core/state/live';
import { Choice, plainOptions } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ALWAYS_TRY_AGAIN } from '#workouts/data/plan-labels';
import { formatData, mapNutrients, rescale } from '../../data/food-amounts';
import { NutritionFoodService } from '../../data/nutrition-food.service';

// prettier-ignore
const FIGURE_ROWS = [
  [['energy', 'Calories(cal)'], ['protein', 'Protein(g)']],
  [['carbohydrates', 'Carbs(g)'], ['carbohydrates_sugar', 'Sugar(g)']],
  [['fat', 'Fat(g)'], ['fibres', 'Fibre(g)']],
  [['sodium', 'Sod.(g)'], ['fat_saturated', 'Saturated fat']],
] as const;

@Component({
  selector: 'app-nutrition-custom-food-form-modal',
  imports: [Card, Choice, Field, Frame, OnlyNumberDirective, TextDirective],
  template: `
    @let typed = form();
    <app-frame title="Custom food item" action="Save" (confirm)="onSave()">
      <app-card>
        <app-field label="Name" isRequired [isWrong]="marks.wrong().has('name')"
          ><input [(text)]="typed.name"
        /></app-field>
        <div class="side-by-side">
          <app-field label="Measurement type"><app-choice [options]="UNITS" chosen="g" /></app-field>
          <app-field label="Gram"
            ><app-choice [options]="GRAMS" [chosen]="typed.gram" (chosenChange)="onGramChanged($event)"
          /></app-field>
        </div>
      </app-card>
      <app-card>
        @for (row of FIGURE_ROWS; track $index) {
          <div class="side-by-side">
            @for (figure of row; track $index) {
              <app-field [label]="figure[1]"
                ><input inputmode="decimal" appOnlyNumber allowInputDecimal allowComma [(text)]="typed[figure[0]]"
              /></app-field>
            }
          </div>
        }
      </app-card>
    </app-frame>
  `,
})
export class NutritionCustomFoodFormModalComponent {
  readonly food = input<FoodItem>();
  /** Called also when the dialog was closed before the answer came. */
  readonly onSaved = input.required<(changedFood: FoodItem, id?: string) => void>();
  readonly dialog = inject(DialogRef);

  private readonly nutritionFoodService = inject(NutritionFoodService);
  private readonly run = injectRun();

  protected readonly FIGURE_ROWS = FIGURE_ROWS;
  protected readonly UNITS = [{ id: 'g', name: 'g' }];
  protected readonly GRAMS = plainOptions(['100', '50', '25']);
  private readonly original = computed(() =>
    formatData(new FoodItem(this.food()).with({ name: plainText(this.food()?.name) })),
  );
  protected readonly form = computed(() => {
    const food = this.original();
    return live({
      name: food.name ?? '',
      gram: String(food.gram),
      ...mapNutrients((nutrient) => String(food[nutrient])),
    });
  });
  protected readonly marks = injectMarks<{ name: string }>([
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Please enter food name field' },
  ]);

  protected onGramChanged(gram: string): void {
    const form = this.form();
    const figures = rescale(form, Number(form.gram), Number(gram));
    Object.assign(form, { gram, ...mapNutrients((nutrient) => String(figures[nutrient])) });
  }

  protected async onSave(): Promise<void> {
    if (!this.marks.check(this.form())) return;
    const changedFood = formatData(this.original().with(this.form()));
    if (JSON.stringify(changedFood) === JSON.stringify(this.original())) return this.dialog.close();
    const isEdit = !!this.food();
    await this.run({
      once: !isEdit && ['new food'],
      send: () => this.nutritionFoodService.updateOrCreateCustomFood(changedFood),
      expect: 'success',
      done: `Custom food item has been ${isEdit ? 'updated' : 'added'}`,
      ...ALWAYS_TRY_AGAIN,
      then: ({ id }) => this.onSaved()(changedFood, id),
      next: () => this.dialog.close(),
    });
  }
}
