import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { FoodItem } from '#core/models/training/nutrition';
import { injectDraft } from '#core/feedback/draft';
import { ListState } from '#core/state/list-state';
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

/** The figures are those of that many grams, so they go together. */
function formOf(food?: FoodItem) {
  const stored = formatData(new FoodItem(food).with({ name: plainText(food?.name) }));
  const figures = { gram: String(stored.gram), ...mapNutrients((nutrient) => String(stored[nutrient])) };
  return { stored, name: stored.name ?? '', figures };
}
type FoodForm = ReturnType<typeof formOf>;

const foodOf = ({ stored, name, figures }: FoodForm) => formatData(stored.with({ name, ...figures }));

@Component({
  selector: 'app-nutrition-custom-food-form-modal',
  imports: [Card, Choice, Field, Frame, OnlyNumberDirective, TextDirective],
  template: `
    @let typed = draft.record();
    @let figures = typed.figures;
    <app-frame title="Custom food item" action="Save" (confirm)="onSave()">
      <app-card>
        <app-field label="Name" isRequired [isWrong]="marks.wrong().has('name')"
          ><input [(text)]="typed.name"
        /></app-field>
        <div class="side-by-side">
          <app-field label="Measurement type"><app-choice [options]="UNITS" chosen="g" /></app-field>
          <app-field label="Gram"
            ><app-choice [options]="GRAMS" [chosen]="figures.gram" (chosenChange)="onGramChanged($event)"
          /></app-field>
        </div>
      </app-card>
      <app-card>
        @for (row of FIGURE_ROWS; track $index) {
          <div class="side-by-side">
            @for (figure of row; track $index) {
              <app-field [label]="figure[1]"
                ><input inputmode="decimal" appOnlyNumber allowInputDecimal allowComma [(text)]="figures[figure[0]]"
              /></app-field>
            }
          </div>
        }
      </app-card>
    </app-frame>
  `,
})
export class NutritionCustomFoodFormModalComponent {
  /** Nothing for a new one. */
  readonly food = input<FoodItem>();
  /** The list that it stands in. */
  readonly foods = input.required<ListState<FoodItem>>();
  /** Called also when the dialog was closed before the answer came. */
  readonly onSaved = input.required<(changedFood: FoodItem, id?: string) => void>();
  readonly dialog = inject(DialogRef);

  private readonly nutritionFoodService = inject(NutritionFoodService);

  protected readonly FIGURE_ROWS = FIGURE_ROWS;
  protected readonly UNITS = [{ id: 'g', name: 'g' }];
  protected readonly GRAMS = plainOptions(['100', '50', '25']);
  protected readonly draft = injectDraft({
    first: () => formOf(this.food()),
    load: async () => formOf(await this.foods().renew(this.food())),
  });
  protected readonly marks = injectMarks<{ name: string }>([
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Please enter food name field' },
  ]);

  protected onGramChanged(gram: string): void {
    const { figures } = this.draft.record();
    const rescaled = rescale(figures, Number(figures.gram), Number(gram));
    Object.assign(figures, { gram, ...mapNutrients((nutrient) => String(rescaled[nutrient])) });
  }

  protected async onSave(): Promise<void> {
    if (!this.marks.check(this.draft.record)) return;
    if (!this.draft.isChanged()) return this.dialog.close();
    const isEdit = !!this.food();
    await this.draft.save({
      once: !isEdit && ['new food'],
      send: (form) => this.nutritionFoodService.updateOrCreateCustomFood(foodOf(form)),
      expect: 'success',
      done: `Custom food item has been ${isEdit ? 'updated' : 'added'}`,
      ...ALWAYS_TRY_AGAIN,
      then: ({ id }) => this.onSaved()(foodOf(this.draft.record()), id),
      next: () => this.dialog.close(),
    });
  }
}
