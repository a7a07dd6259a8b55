/*
 * Builds nutrition plans out of named foods and assigns two of them to dana. meal turns names and
 * amounts into items by searching foods, so the custom foods have to be in that list before the
 * first meal is built. plan stores the meals with a note and a target, and assign turns day
 * offsets into the dates that assignPlan takes. The plan that covers today is returned.
 */
import type { Food, MealRecord, NutritionPlanRecord } from '../../records/nutrition';
import { assignPlan } from '../../rules/training/assignments';
import type { BaseSample } from '../base';
import { FOODS } from '../foods';

/** Four plans and two custom foods. Dana has a daily series around today, and one single day. */
export function addNutritionSample({ db, clock, staff, clients: { dana } }: BaseSample) {
  // units is empty, so these foods can only be used in grams. A meal that asked for fewer than 10
  // of one would fail, as there is no first unit to take.
  const custom = (name: string, gram: number, figures: Food['figures']) =>
    db.custom_foods.add({ name, gram, figures, units: [], pt_id: staff.mara.id, is_deleted: 0 });
  const foods = [
    ...FOODS,
    custom('Northside oat bar', 50, {
      energy: 198,
      protein: 12,
      carbohydrates: 22,
      carbohydrates_sugar: 7.5,
      fat: 6.5,
      fat_saturated: 1.5,
      fibres: 3.5,
      sodium: 0.06,
    }),
    custom('Recovery shake mix', 25, {
      energy: 94,
      protein: 15,
      carbohydrates: 6.5,
      carbohydrates_sugar: 4,
      fat: 0.9,
      fat_saturated: 0.5,
      fibres: 0.3,
      sodium: 0.05,
    }),
  ];

  /** Small amounts count the food's first unit, larger ones grams. */
  const meal = (name: string, amounts: Record<string, number>, note = ''): MealRecord => ({
    name,
    note,
    items: Object.entries(amounts).map(([foodName, amount]) => {
      // The name has to match exactly, commas included: for an unknown one find returns undefined,
      // and taking it apart throws.
      const { id, units } = foods.find((food) => food.name === foodName)!;
      // The limit is 10. 'Milk, skimmed' with 1 gets the id of its first unit, while 'Oats,
      // rolled' with 60 gets '0' and means 60 grams. An amount below 10 grams cannot be written
      // this way.
      return { food_id: id, amount, unit_id: amount < 10 ? units[0]!.id : '0' };
    }),
  });
  // target comes before the meals because these are a rest parameter, so a plan without targets
  // has to pass null.
  const plan = (name: string, note: string, target: NutritionPlanRecord['target'], ...meals: MealRecord[]) =>
    db.nutrition_plans.add({ name, note, target, meals, in_library: 1 });

  const nutritionPlan = plan(
    'Balanced training day',
    'For days with one session. Drink water with every meal.',
    { energy: 1900, protein: 130, carbohydrates: 220, fat: 60 },
    meal('Breakfast', { 'Oats, rolled': 60, 'Milk, skimmed': 1, Blueberries: 80 }, 'Soak the oats overnight.'),
    meal('Lunch', { 'Chicken breast, grilled': 150, 'Rice, brown, boiled': 1, 'Broccoli, steamed': 1, 'Olive oil': 2 }),
    meal('Snack', { 'Northside oat bar': 50, Banana: 1 }),
    meal('Dinner', { 'Salmon, baked': 1, 'Sweet potato, baked': 200, Spinach: 60 }),
  );
  // Only energy and protein have a figure above zero here, in contrast to the plan whose whole
  // target is null.
  const restDay = plan(
    'Light rest day',
    '',
    { energy: 1500, protein: 100, carbohydrates: 0, fat: 0 },
    meal('Breakfast', { 'Egg, scrambled': 3, 'Bread, rye': 2 }),
    meal('Lunch', { 'Tuna in water': 1, 'Chickpeas, boiled': 1, Tomato: 2 }),
    meal('Dinner', { 'Cod, baked': 1, 'Potato, baked': 1, 'Green beans, boiled': 1, 'Olive oil': 3 }),
  );
  // The shake mix is given as 50, twice the gram value of 25 it was created with.
  plan(
    'Muscle gain (2,800)',
    'Eat the largest meal after lifting.',
    { energy: 2800, protein: 180, carbohydrates: 330, fat: 85 },
    meal('Breakfast', { Granola: 110, 'Yoghurt, Greek, fat free': 2, Honey: 2 }),
    meal('Lunch', { 'Beef mince, lean, cooked': 180, 'Pasta, wholemeal, boiled': 3, 'Cheese, parmesan': 2 }),
    meal('After training', { 'Recovery shake mix': 50, Banana: 1 }),
    meal('Dinner', { 'Chicken thigh, roasted': 2, 'Rice, white, boiled': 2, Avocado: 1 }),
  );
  plan(
    'Plant based starter',
    'No targets yet: we set them after the first week.',
    null,
    meal('Breakfast', { 'Bread, sourdough': 2, 'Peanut butter': 2, 'Oat drink': 1 }),
    meal('Lunch', { 'Lentils, boiled': 1, 'Quinoa, boiled': 1, Kale: 50 }),
    meal('Dinner', { 'Tofu, firm': 1, 'Rice, brown, boiled': 1, Edamame: 1 }),
  );

  // Hands all dates to assignPlan in one call, so that a run of days is made as one assignment
  // rather than day by day.
  const assign = ({ id }: NutritionPlanRecord, offsets: readonly number[]) =>
    assignPlan(
      db,
      { client_id: dana.id, kind: 'nutrition', plan_id: id },
      offsets.map((offset) => clock.day(offset)),
    );
  // Nine days in a row, three before today and five after. The rest day takes day 6, the first one
  // free, so no date gets two plans here.
  assign(nutritionPlan, [-3, -2, -1, 0, 1, 2, 3, 4, 5]);
  assign(restDay, [6]);
  return { nutritionPlan };
}
