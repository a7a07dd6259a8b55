import { FoodItem, NutritionPlan } from '#core/models/training/nutrition';
import { formatData, formatFigure, measured, rescale, toPortion } from './food-amounts';
import { calculateTotalRow, isValidPlan, newMeal, remainingOf, toPlanForm, toPlanRequest } from './nutrition-form';

const CUP = { id: 3, nutrition_weight_unit_name: 'cup' };
const oats = (amount: string, weight_unit: unknown) => ({
  id: '7',
  name: 'Oats',
  details: { weight_unit: [CUP], selected_weight_unit: { amount, weight_unit } },
});

describe('food amounts', () => {
  it.each([
    [{ name: ' Oats ' }, 'Oats'],
    [oats('150.0', 9), 'Oats - 150 g'],
    [oats('100.50', null), 'Oats - 100.5 g'],
    [oats('2', '3'), 'Oats - 2 cup'],
  ])('names %j as "%s", also after a trip through the cache', (record, title) => {
    const food = new FoodItem(record);
    expect([food.formatFoodTitle, new FoodItem(structuredClone(food)).formatFoodTitle]).toEqual([title, title]);
  });

  it.each([
    [1234.5, '1,234.5'],
    ['0.50000', '0.5'],
    [1.0005, '1.001'],
    [-1.0005, '-1.001'],
    [0.3 - (0.1 + 0.2), '0'],
    [undefined, '0'],
  ])('shows %s as %s', (figure, text) => expect(formatFigure(figure)).toBe(text));

  it.each([
    [123, 100, 50, 61.5],
    [0.333, 100, 50, 0.167],
    [1.005, 100, 50, 0.503],
    [0.001, 100, 25, 0],
    ['1,5', 25, 100, 6],
  ])('rescales %s from %i to %i grams as %s', (fat, from, to, expected) =>
    expect(rescale({ fat }, from, to).fat).toBe(expected),
  );

  it('fills the gaps of a custom food', () => {
    expect(formatData(new FoodItem({ energy: '12.50', fat: '', gram: '0' }))).toMatchObject({
      energy: 12.5,
      fat: 0,
      sodium: 0,
      gram: 100,
      pt_id: 0,
    });
  });

  it('opens a custom food at its own quantity, and measures it anew', () => {
    const bar = toPortion(new FoodItem({ id: '5', name: 'Bar', gram: '50', energy: 198 }));
    expect([bar.formatFoodTitle, bar.values?.energy]).toEqual(['Bar - 50 g', 198]);
    const half = toPortion(measured(bar, { amount: 25, unit_id: 0 }, { name: 'Bar', energy: 99 }));
    expect([half.id, half.formatFoodTitle, half.values?.energy]).toEqual(['5', 'Bar - 25 g', 99]);
  });

  it('keeps the values of a search result that was not calculated', () => {
    const found = toPortion(
      new FoodItem({ values: { id: '8', energy: 52 }, details: { ingredient: { name: 'Apple' } } }),
    );
    expect([found.id, found.formatFoodTitle, found.values?.energy]).toEqual(['8', 'Apple - 100 g', 52]);
  });
});

describe('plan form', () => {
  const plan = (changes: object = {}) =>
    new NutritionPlan({ id: '1', name: 'Cut', foods: [{ name: 'Lunch', items: [oats('2.0', '3')] }], ...changes });

  it('adds the foods of all meals', () => {
    const meals = [100, '250.25'].map((energy) =>
      newMeal('Meal', '', [new FoodItem({ values: { energy, fat: 0.1 } })]),
    );
    expect(calculateTotalRow(meals)).toEqual({ energy: 350.25, protein: 0, carbohydrates: 0, fat: 0.2 });
  });

  it.each([
    ['2000', -150.5],
    ['0', undefined],
    ['', undefined],
    [null, undefined],
  ])('leaves of the target %j: %s', (target, left) => expect(remainingOf(target, 2150.5)).toBe(left));

  it('gives the default meals only to a plan without meals', () => {
    const namesOf = (each?: NutritionPlan) => toPlanForm(each, ['Breakfast']).meal.map(({ name }) => name);
    expect([undefined, plan({ foods: false }), plan()].map(namesOf)).toEqual([['Breakfast'], ['Breakfast'], ['Lunch']]);
  });

  it.each([
    [{ target: { energy: '2000.00' } }, true],
    [{ target: { fat: 12.5 } }, false],
    [{ foods: [{ name: ' ' }] }, false],
    [{ name: '' }, false],
  ])('judges %j as valid: %s', (changes, isValid) => expect(isValidPlan(toPlanForm(plan(changes), []))).toBe(isValid));

  it('sends an emptied target as 0 and one that never was as null', () => {
    const form = toPlanForm(plan(), []);
    form.target.fat = '';
    expect(toPlanRequest(form)).toEqual({
      id: '1',
      name: 'Cut',
      note: '',
      target: { energy: null, protein: null, carbohydrates: null, fat: 0 },
      meal: [{ name: 'Lunch', note: '', items: [{ ingredient_id: '7', amount: '2.0', weight_unit_id: '3' }] }],
      is_recurring: 0,
      nutrition_assign_id: null,
    });
  });
});
