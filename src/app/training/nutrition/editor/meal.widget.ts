import { Component, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { withExchanged } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { FoodItem } from '#core/models/training/nutrition';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { ReadRow } from '#core/ui/form/read-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Order } from '#core/ui/lists/order.directive';
import { formatFigure } from '../../data/food-amounts';
import { MealForm } from '../../data/nutrition-form';
import { NutritionFoodDetailsModalComponent } from '../foods/food-details.dialog';
import { MACRO_COLUMNS } from './macro-columns';

/** One meal of a plan, with its foods. */
@Component({
  selector: 'app-nutrition-meal',
  imports: [Field, IonButton, IonIcon, IonReorder, IonReorderGroup, Order, PlainPipe, ReadRow, TextDirective],
  host: { class: 'card', role: 'group', '[attr.aria-label]': 'meal().name' },
  templateUrl: './meal.widget.html',
  styleUrls: ['./figures.scss', './meal.widget.scss'],
})
export class Meal {
  readonly meal = input.required<MealForm>();
  /** No output: while a dialog is open the plan may load again, and leave this component without its meal. */
  readonly put = input.required<(meal: MealForm, change: (current: MealForm) => MealForm) => void>();
  readonly isPreview = input.required<boolean>();
  /** A save was tried, so a missing name is marked. */
  readonly isChecked = input.required<boolean>();
  readonly remove = input.required<(meal: MealForm) => void>();
  readonly addFood = output();

  private readonly alert = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  protected readonly COLUMNS = MACRO_COLUMNS;
  protected readonly formatFigure = formatFigure;
  protected readonly isTouched = signal(false);
  protected readonly isCollapsed = signal(false);
  /** The empty field for notes shows. */
  protected readonly isNoting = signal(false);

  protected change(changes: Partial<MealForm>): void {
    this.put()(this.meal(), (meal) => ({ ...meal, ...changes }));
  }

  /** Hiding the notes discards them. */
  protected toggleShowedNotes(): void {
    this.isNoting.set(!this.isNoting() && !this.meal().note);
    this.change({ note: '' });
  }

  protected async onRemoveMeal(): Promise<void> {
    if (await this.confirm('Are you sure to remove this meal?')) this.remove()(this.meal());
  }

  protected async onRemoveFood(food: FoodItem, place: number): Promise<void> {
    if (await this.confirm('Are you sure you want to remove this food item from the meal plan?'))
      this.exchange(food, place, []);
  }

  protected async openNutritionFoodDetailsModal(food: FoodItem, place: number): Promise<void> {
    const result = await this.dialogs.open(NutritionFoodDetailsModalComponent, { food, readonly: this.isPreview() });
    if (result) this.exchange(food, place, [result.food]);
  }

  private exchange(food: FoodItem, place: number, by: readonly FoodItem[]): void {
    this.put()(this.meal(), (meal) => ({ ...meal, items: withExchanged(meal.items, food, place, () => by) }));
  }

  private confirm(message: string) {
    return this.alert.confirm({
      header: 'Confirmation',
      message,
      no: 'No',
      yes: 'Yes',
      isDanger: true,
      isLocked: true,
    });
  }
}
