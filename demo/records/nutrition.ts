import type { Macro, Nutrient } from '#core/models/training/nutrition';
import type { Flag, NewTable, Row } from './table';

export type Figures = Record<Nutrient, number>;

export interface Food {
  readonly id: string;
  name: string;
  /** The quantity that the figures describe. */
  gram: number;
  figures: Figures;
  readonly units: readonly {
    readonly id: string;
    readonly nutrition_weight_unit_name: string;
    readonly gram: number;
  }[];
}

export interface CustomFoodRecord extends Row, Food {
  pt_id: string;
  /** A deleted food stays for the plans that hold it. */
  is_deleted: Flag;
}

export interface PortionRecord {
  readonly food_id: string;
  readonly amount: number;
  /** "0" stands for grams. */
  readonly unit_id: string;
}

export interface MealRecord {
  readonly name: string;
  readonly note: string;
  readonly items: readonly PortionRecord[];
}

export interface NutritionPlanRecord extends Row {
  name: string;
  note: string;
  target: Record<Macro, number> | null;
  meals: readonly MealRecord[];
  /** 0 for a client's variant, and for a deleted plan that assignments still hold. */
  in_library: Flag;
  /** Whose variant it is. */
  client_id?: string;
}

export const nutritionTables = (table: NewTable) => ({
  custom_foods: table<CustomFoodRecord>(),
  nutrition_plans: table<NutritionPlanRecord>(),
});
