import { keysOf } from '#core/base/records-by-id';
import { listOf } from '#core/format/lists';
import { plainText } from '#core/format/plain-text';
import { withoutNoise } from '#core/format/rounding';
import { FoodItem, Macro, MACROS, NutritionPlan } from '#core/models/training/nutrition';
import { foodIdOf, toFigure } from './food-amounts';

export interface MealForm {
  /** Tells meals apart while they are edited and moved. */
  readonly key: symbol;
  readonly name: string;
  readonly note: string;
  readonly items: readonly FoodItem[];
}

/** As typed; null while the plan has no targets and the field is untouched. */
export type TargetForm = Record<Macro, string | null>;

export interface PlanForm {
  /** The plan as the server has it; nothing for a new one. */
  readonly stored: NutritionPlan | undefined;
  name: string;
  description: string;
  target: TargetForm;
  meal: readonly MealForm[];
}

export interface NutritionPlanRequest {
  readonly name: string;
  readonly note: string;
  readonly target: Readonly<Record<Macro, number | null>>;
  readonly meal: readonly {
    readonly name: string;
    readonly note: string;
    readonly items: readonly {
      readonly ingredient_id?: string;
      readonly amount?: number | string;
      readonly weight_unit_id: number | string;
    }[];
  }[];
  /** The client whose assignment is edited. */
  readonly cid?: string;
  readonly id?: string;
  readonly assigned_date?: string;
  readonly is_recurring?: 0 | 1;
  readonly nutrition_assign_id?: number | null;
}

const mapMacros = <T>(valueOf: (macro: Macro) => T) =>
  Object.fromEntries(MACROS.map((macro) => [macro, valueOf(macro)])) as Record<Macro, T>;

export const newMeal = (name = '', note = '', items: readonly FoodItem[] = [], key = Symbol()): MealForm => ({
  key,
  name,
  note,
  items,
});

/** A new plan, and one without meals, starts with the default meals. */
export function toPlanForm(plan: NutritionPlan | undefined, defaultMeals: readonly string[]): PlanForm {
  const foods = listOf(plan?.foods);
  const names = foods.length ? foods.map(({ name }) => plainText(name)) : defaultMeals;
  const keys = keysOf(names);
  return {
    stored: plan,
    name: plainText(plan?.name),
    description: plan?.note ?? '',
    target: mapMacros((macro) => (plan && !plan.target ? null : String(toFigure(plan?.target?.[macro])))),
    meal: names.map((name, index) => newMeal(name, foods[index]?.note ?? '', listOf(foods[index]?.items), keys[index])),
  };
}

export function calculateTotalRow(meals: readonly Pick<MealForm, 'items'>[]): Record<Macro, number> {
  const foods = meals.flatMap(({ items }) => items);
  return mapMacros((macro) => withoutNoise(foods.reduce((sum, { values }) => sum + toFigure(values?.[macro]), 0)));
}

/** Nothing where no target is set. */
export const remainingOf = (target: string | null, total: number): number | undefined =>
  toFigure(target) ? withoutNoise(toFigure(target) - total) : undefined;

export const isValidTarget = (target: string | null): boolean => /^\d*$/.test(target ?? '');

export const isValidPlan = ({ name, meal, target }: PlanForm): boolean =>
  !!name.trim() && meal.every(({ name }) => name.trim()) && MACROS.every((macro) => isValidTarget(target[macro]));

export function toPlanRequest(form: PlanForm, cid?: string, isRecurring = false): NutritionPlanRequest {
  const plan = form.stored;
  return {
    name: form.name,
    note: form.description,
    target: mapMacros((macro) => (form.target[macro] === null ? null : Number(form.target[macro]))),
    meal: form.meal.map(({ name, note, items }) => ({
      name,
      note,
      items: items.map((food) => {
        const selected = food.details?.selected_weight_unit;
        return {
          ingredient_id: foodIdOf(food),
          amount: selected?.amount,
          weight_unit_id: selected?.weight_unit?.id || 0,
        };
      }),
    })),
    ...(cid && { cid }),
    ...(plan && {
      id: plan.id,
      assigned_date: plan.assigned_date,
      is_recurring: isRecurring ? 1 : 0,
      nutrition_assign_id: Number(plan.nutrition_assign_id) || null,
    }),
  };
}
