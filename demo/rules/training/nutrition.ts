/*
 * Checks submitted foods, portions and nutrition plans, and works out their figures anew on each
 * read. A portion keeps only a food id, an amount and a unit id; `foodOf` finds the food and
 * `ingredientOf` scales its figures. The food answer, the plan totals and the PDF blocks all build
 * on that result. Input that fails a check throws a `Refusal`, which ends the whole conversion.
 */
import { roundTo } from '#core/format/rounding';
import { MACROS, Nutrient, NUTRIENTS } from '#core/models/training/nutrition';
import { Body, ByClient, ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import type { Figures, Food, NutritionPlanRecord, PortionRecord } from '../../records/nutrition';
import { FOODS } from '../../sample/foods';
import type { PdfBlock } from '../pdf';
import { rowsFrom, text } from '../texts';

/**
 * Unit id of an amount in plain grams, and the fallback when a portion comes without a unit.
 */
const GRAMS = '0';

/** To three decimals. */
export const figuresBy = (valueOf: (nutrient: Nutrient) => number) =>
  Object.fromEntries(NUTRIENTS.map((name) => [name, roundTo(valueOf(name), 3)])) as Figures;

export function figureFrom(value: unknown): number {
  // A missing value and an empty string both count as 0. Text such as 'abc' becomes NaN and is
  // refused, as are Infinity and negative numbers.
  const figure = Number(value ?? 0);
  if (!Number.isFinite(figure) || figure < 0) throw new Refusal('Please enter a number of 0 or more');
  return figure;
}

function foodOf(db: Db, id: unknown): Food {
  const food = FOODS.find((each) => each.id === text(id)) ?? db.custom_foods.get(id);
  if (!food) throw new Refusal('This food no longer exists');
  return food;
}

export function portionFrom(db: Db, foodId: unknown, amount: unknown, unitId: unknown): PortionRecord {
  const food = foodOf(db, foodId);
  const unit_id = text(unitId) || GRAMS;
  // Grams need no entry among the food's units, but another id must belong to this very food.
  if (unit_id !== GRAMS && !food.units.some(({ id }) => id === unit_id))
    throw new Refusal('This food has no such unit');
  // The limit applies to the amount in its own unit, not to its weight. Exactly 1000 still passes.
  if (figureFrom(amount) > 1000) throw new Refusal('The quantity is too large');
  return { food_id: food.id, amount: Number(amount), unit_id };
}

export function ingredientOf(db: Db, { food_id, amount, unit_id }: PortionRecord) {
  const { name, gram, figures, units } = foodOf(db, food_id);
  // A food's figures apply to `gram` grams of it. For 2 units of 30 g, `grams` is 60, and a food
  // with 50 calories per 100 g gives 50 * 60 / 100 = 30. An id that `units` does not hold counts
  // as 1 g, which plain grams rely on.
  const grams = amount * (units.find(({ id }) => id === unit_id)?.gram ?? 1);
  return { name, ...figuresBy((nutrient) => (figures[nutrient] * grams) / gram) };
}

export function foodAnswer(db: Db, portion: PortionRecord) {
  const ingredient = ingredientOf(db, portion);
  const selected_weight_unit = { amount: portion.amount.toFixed(3), weight_unit: portion.unit_id };
  const details = { ingredient, weight_unit: foodOf(db, portion.food_id).units, selected_weight_unit };
  return { id: portion.food_id, name: ingredient.name, details, values: ingredient };
}

export function totalsOf(db: Db, { meals }: NutritionPlanRecord): Figures {
  const ingredients = meals.flatMap(({ items }) => items.map((item) => ingredientOf(db, item)));
  // Adds up figures already rounded per item, then rounds again to remove floating-point residue.
  // A plan without items gives 0 for each nutrient.
  return figuresBy((nutrient) => ingredients.reduce((sum, each) => sum + each[nutrient], 0));
}

/** A client reaches only the plans that are assigned to it. */
export function nutritionPlanFor({ db, isClient, sees }: ByTrainer | ByClient, id: unknown): NutritionPlanRecord {
  const plan = db.nutrition_plans.get(id);
  if (!plan) throw new Refusal('This nutrition plan no longer exists');
  // For a client, one assignment of this plan that `sees` accepts is enough; a trainer is checked
  // against the plan record itself.
  const isAllowed = isClient ? db.training_assignments.where({ plan_id: plan.id }).some(sees) : sees(plan);
  if (!isAllowed) throw new Refusal(NO_PERMISSION);
  return plan;
}

export function nameFrom(value: unknown): string {
  if (!text(value)) throw new Refusal('Please enter a name');
  return text(value);
}

export function planFrom(db: Db, body: Body): Pick<NutritionPlanRecord, 'name' | 'note' | 'target' | 'meals'> {
  const sent = (body.target ?? {}) as Body;
  // Every macro is checked before the target is kept or dropped. If `text` finds nothing in any of
  // them the target is null; with only protein sent as 150, the others are kept as 0.
  const target = Object.fromEntries(MACROS.map((macro) => [macro, figureFrom(sent[macro])])) as Figures;
  return {
    name: nameFrom(body.name),
    note: text(body.note),
    target: MACROS.some((macro) => text(sent[macro])) ? target : null,
    meals: rowsFrom(body.meal).map((meal) => ({
      name: nameFrom(meal.name),
      note: text(meal.note),
      items: rowsFrom(meal.items).map((item) => portionFrom(db, item.ingredient_id, item.amount, item.weight_unit_id)),
    })),
  };
}

export function planBlocks(db: Db, plan: NutritionPlanRecord): PdfBlock[] {
  // The headings are fixed while the cells follow `MACROS`, so both must keep the same order and
  // length.
  const table = (rows: readonly (readonly [string, Figures])[]) => ({
    head: ['', 'Calories', 'Protein (g)', 'Carbs (g)', 'Fat (g)'],
    rows: rows.map(([title, figures]) => [title, ...MACROS.map((macro) => String(figures[macro]))]),
    figures: MACROS.length,
  });
  const rowOf = (item: PortionRecord) => {
    const { name, units } = foodOf(db, item.food_id);
    const unit = units.find(({ id }) => id === item.unit_id)?.nutrition_weight_unit_name ?? 'g';
    return [`${name} - ${item.amount} ${unit}`, ingredientOf(db, item)] as const;
  };
  // The final filter drops empty notes and the empty string given for a meal without items. The
  // heading of such a meal stays.
  return [
    plan.note,
    ...plan.meals.flatMap(({ name, note, items }) => [
      { heading: name },
      note,
      items.length ? table(items.map(rowOf)) : '',
    ]),
    { heading: 'Summary' },
    table([['Total', totalsOf(db, plan)]]),
  ].filter(Boolean);
}
