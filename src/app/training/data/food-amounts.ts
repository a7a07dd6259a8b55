import { roundTo, withoutNoise } from '#core/format/rounding';
import { withPoint } from '#core/ui/form/number-rules';
import {
  FoodItem,
  Ingredient,
  Nutrient,
  NUTRIENTS,
  NutritionTotals,
  WeightUnit,
} from '#core/models/training/nutrition';

export const FOOD_MAX_WEIGHT = 1000;
export const FOOD_DEFAULT_WEIGHT = 100;

export interface Quantity {
  readonly amount: number;
  /** 0 stands for grams. */
  readonly unit_id: number;
}

const FIGURE = new Intl.NumberFormat('en-US', { maximumFractionDigits: 3 });

/** A figure of the server, or a typed one. What is no number counts as 0. */
export function toFigure(value: unknown): number {
  const figure = Number(typeof value === 'string' ? withPoint(value) : value);
  return Number.isFinite(figure) ? figure : 0;
}

export const typedFigure = (text: unknown): number => Math.max(0, toFigure(text));

/** "1,234.568" */
export const formatFigure = (value: unknown): string => FIGURE.format(withoutNoise(toFigure(value)));

export const mapNutrients = <T>(valueOf: (nutrient: Nutrient) => T) =>
  Object.fromEntries(NUTRIENTS.map((nutrient) => [nutrient, valueOf(nutrient)])) as Record<Nutrient, T>;

/** The figures of `from` grams for `to` grams, to three decimals. */
export const rescale = (figures: NutritionTotals, from: number, to: number) =>
  mapNutrients((nutrient) => roundTo((typedFigure(figures[nutrient]) * to) / from, 3));

/** A custom food with numbers in all its numeric fields. */
export const formatData = (food: FoodItem): FoodItem =>
  food.with({
    ...mapNutrients((nutrient) => typedFigure(food[nutrient])),
    pt_id: toFigure(food.pt_id),
    gram: toFigure(food.gram) || FOOD_DEFAULT_WEIGHT,
  });

/** A food in a meal may carry its id among its values only. */
export const foodIdOf = (food: FoodItem): string | undefined => food.id ?? food.values?.id;

export const defaultQuantity = (unit_id: number): Quantity => ({ unit_id, amount: unit_id ? 1 : FOOD_DEFAULT_WEIGHT });

export function quantityOf(food: FoodItem): Quantity {
  const selected = food.details?.selected_weight_unit;
  if (!selected) return defaultQuantity(0);
  return { amount: parseFloat(String(selected.amount)) || 0, unit_id: toFigure(selected.weight_unit?.id) };
}

/** The food with a quantity and that quantity's figures. Without new figures it keeps those that it came with. */
export function measured(food: FoodItem, { amount, unit_id }: Quantity, ingredient?: Ingredient): FoodItem {
  const weight_unit = food.unitOf(unit_id) ?? new WeightUnit({ id: 0 });
  return food.with({
    id: foodIdOf(food),
    ...(ingredient && { ...ingredient, values: ingredient }),
    details: { ...food.details, ...(ingredient && { ingredient }), selected_weight_unit: { amount, weight_unit } },
  });
}

/** A search result, a custom food or a food of a meal, in the shape that a meal holds. */
export function toPortion(food: FoodItem): FoodItem {
  if (food.details) return measured(food.with(food.details.ingredient ?? {}), quantityOf(food));
  const amount = toFigure(food.gram) || FOOD_DEFAULT_WEIGHT;
  return measured(food.with({ details: { weight_unit: [] } }), { amount, unit_id: 0 }, Object.assign({}, food));
}

/** A meal's foods after a custom food was changed or, without `changed`, deleted. Portions keep their grams. */
export function withCustomFood(items: readonly FoodItem[], id: string, changed?: FoodItem): FoodItem[] {
  return items.flatMap((food) => {
    if (String(foodIdOf(food)) !== id) return food;
    if (!changed) return [];
    const quantity = quantityOf(food);
    const figures = rescale(changed, toFigure(changed.gram), quantity.amount);
    return measured(food, quantity, { name: changed.name, ...figures });
  });
}
