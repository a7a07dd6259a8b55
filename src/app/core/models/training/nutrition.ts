import { modelsOf } from '../../format/lists';
import { take } from '../record';

export const NUTRIENTS = [
  'energy',
  'protein',
  'carbohydrates',
  'carbohydrates_sugar',
  'fat',
  'fat_saturated',
  'fibres',
  'sodium',
] as const;
export type Nutrient = (typeof NUTRIENTS)[number];

/** The nutrients that a plan has targets for. */
export const MACROS = ['energy', 'protein', 'carbohydrates', 'fat'] as const;
export type Macro = (typeof MACROS)[number];

type Figure = number | string | null;
/** Energy in calories, the others in grams; numbers or numeric text. */
export type NutritionTotals = Readonly<Partial<Record<Nutrient, Figure>>>;
export type Ingredient = NutritionTotals & { readonly id?: string; readonly name?: string };

/** A list of records becomes a list of models; any other value stays as it came. */
const modelsIfList = <T>(value: unknown, Model: new (record: object) => T) =>
  (Array.isArray(value) ? modelsOf(Model, value) : value) as readonly T[] | undefined;

export class WeightUnit {
  /** 0 stands for grams. */
  declare id: string | number;
  declare nutrition_weight_unit_name?: string;
  declare gram?: number | string;

  constructor(record?: object | null) {
    take(this, record);
  }
}

interface FoodDetails {
  /** The name and figures for the selected quantity. */
  readonly ingredient?: Ingredient;
  readonly weight_unit?: readonly WeightUnit[];
  readonly selected_weight_unit?: { readonly amount: number | string; readonly weight_unit?: WeightUnit };
}

function toDetails(value: unknown): FoodDetails | undefined {
  if (!value) return undefined;
  const details = value as FoodDetails;
  const selected = details.selected_weight_unit;
  const unit: unknown = selected?.weight_unit;
  return {
    ...details,
    weight_unit: modelsIfList(details.weight_unit, WeightUnit),
    // The server sends the bare id; a copy or a cached food holds the unit's record.
    selected_weight_unit: selected && {
      ...selected,
      weight_unit: new WeightUnit(unit && typeof unit === 'object' ? unit : { id: unit }),
    },
  };
}

/** A food of the database, a custom food, or a food placed in a meal. */
export class FoodItem {
  static readonly CODE = 'food_items';
  static readonly CALCULATED_FOOD_ITEM_REQUEST = 'calculated_food_item';
  static readonly CUSTOM_FOOD_ITEMS_REQUEST = 'custom_food_items';
  static readonly MANAGE_CUSTOM_FOOD_ITEM_REQUEST = 'custom_food_item';

  declare id?: string;
  declare name?: string;
  declare energy?: Figure;
  declare protein?: Figure;
  declare carbohydrates?: Figure;
  declare carbohydrates_sugar?: Figure;
  declare fat?: Figure;
  declare fat_saturated?: Figure;
  declare fibres?: Figure;
  declare sodium?: Figure;
  /** The quantity that the figures of a custom food describe. */
  declare gram?: number | string;
  declare pt_id?: number | string;
  declare details?: FoodDetails;
  /** The figures as placed in a meal. */
  declare values?: Ingredient;

  constructor(record?: object | null) {
    take<FoodItem>(this, record, { name: 'text', ...(record && 'details' in record && { details: toDetails }) });
  }

  /** "Oats - 40 g" */
  get formatFoodTitle(): string {
    const selected = this.details?.selected_weight_unit;
    if (!selected) return (this.name ?? '').trim();
    const unit = this.unitOf(selected.weight_unit?.id)?.nutrition_weight_unit_name ?? 'g';
    return `${this.name ?? ''} - ${parseFloat(String(selected.amount))} ${unit}`.trim();
  }

  get units(): readonly WeightUnit[] {
    const units = this.details?.weight_unit;
    return Array.isArray(units) ? (units as readonly WeightUnit[]) : [];
  }

  unitOf(id: unknown): WeightUnit | undefined {
    return this.units.find((unit) => Number(unit.id) === Number(id));
  }

  with(changes: object): FoodItem {
    return new FoodItem(Object.assign({}, this, changes));
  }
}

export class NutritionMeal {
  declare name?: string;
  declare note?: string;
  declare items?: readonly FoodItem[];

  constructor(record?: object | null) {
    take<NutritionMeal>(this, record, { name: 'text', note: 'text', items: (items) => modelsIfList(items, FoodItem) });
  }
}

/** A plan of the library, or one day's assignment of it to a client. */
export class NutritionPlan {
  static readonly CODE = 'nutrition_plans';
  static readonly MANAGE_NUTRITION_PLAN_REQUEST = 'nutrition_plan';
  static readonly NUTRITION_PLAN_DUPLICATE_REQUEST = 'nutrition_plan_duplicate';
  static readonly DEFAULT_FOOD_ITEMS_REQUEST = 'default_food_items';
  static readonly NUTRITION_RECURRING = 'nutrition_recurring';

  declare id: string;
  declare name: string;
  declare note?: string;
  declare target?: NutritionTotals | null;
  /** The meals. */
  declare foods?: readonly NutritionMeal[];
  declare foods_summ: NutritionTotals;

  // Only on an assignment.
  declare assigned_date?: string;
  declare nutrition_assign_id?: string | number;
  declare is_recurring?: unknown;

  constructor(record?: object | null) {
    take<NutritionPlan>(this, record, {
      name: 'text',
      note: 'text',
      is_recurring: 'set',
      foods: (foods) => modelsIfList(foods, NutritionMeal),
    });
    this.foods_summ ??= {
      energy: 0,
      protein: 0,
      carbohydrates: 0,
      carbohydrates_sugar: 0,
      fat: 0,
      fibres: 0,
      sodium: 0,
    };
  }

  with(changes: object): NutritionPlan {
    return new NutritionPlan(Object.assign({}, this, changes));
  }
}
