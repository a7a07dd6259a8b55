import { Service } from '@angular/core';
import { Raw } from '#core/models/record';
import { FoodItem, Ingredient } from '#core/models/training/nutrition';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { Quantity } from './food-amounts';

/** The food database and the trainer's custom foods. */
@Service()
export class NutritionFoodService extends ApiService {
  getList = (query: { readonly search?: string; readonly limit?: number; readonly offset?: number } = {}) =>
    this.hapiGet<readonly Raw[]>(FoodItem.CODE, { search: '', limit: 20, offset: 0, ...query });
  getCustomFoods = (query?: Raw) => this.hapiGet<readonly Raw[]>(FoodItem.CUSTOM_FOOD_ITEMS_REQUEST, query);
  updateOrCreateCustomFood = ({ id, name, ...fields }: FoodItem) =>
    this.hapiSet<ApiActionResult & { readonly id?: string }>(FoodItem.MANAGE_CUSTOM_FOOD_ITEM_REQUEST, {
      ...fields,
      f_id: id ?? '',
      f_name: name,
      f_gram: fields.gram,
    });
  deleteCustomFood = (id: string) => this.hapiDelete(FoodItem.MANAGE_CUSTOM_FOOD_ITEM_REQUEST, id);
  calculateFoodItem = (request: Quantity & { readonly food_item_id: number }) =>
    this.hapiGet<{ readonly ingredient?: Ingredient }>(FoodItem.CALCULATED_FOOD_ITEM_REQUEST, request);
}
