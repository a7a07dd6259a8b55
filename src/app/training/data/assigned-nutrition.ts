/*
 * Turns a raw nutrition record into a plan with the day fields that `onDay` derives from its date,
 * and names the tabs for such plans.
 */
import { NutritionPlan } from '#core/models/training/nutrition';
import { onDay, OnDay } from '#workouts/data/training-days';

export type AssignedNutrition = NutritionPlan & OnDay;

export const NUTRITION_TABS = [
  { key: 'upcoming', title: 'Upcoming' },
  { key: 'past', title: 'Past' },
] as const;

export function toAssignedNutrition(record: object): AssignedNutrition {
  const plan = new NutritionPlan(record);
  // Assigning onto the instance keeps its class methods, which a spread would lose.
  return Object.assign(plan, onDay(plan.assigned_date));
}
