import { Service } from '@angular/core';
import { listOf, modelsOf } from '#core/format/lists';
import { plainText } from '#core/format/plain-text';
import { SharedDocument } from '#core/models/clients/shared-document';
import { Raw } from '#core/models/record';
import { NutritionPlan } from '#core/models/training/nutrition';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { Environment } from '#core/base/environment';
import { rowsOf } from '#core/state/list-state';
import { StorageKeys } from '#core/base/storage-keys';
import { TrainingRecurrence } from '#workouts/data/training-recurrence';
import { NutritionPlanRequest } from './nutrition-form';

type Plan = Pick<NutritionPlan, 'id' | 'name'>;

/** Nutrition plans: the library with its cache, assignments, and a client's own plans. */
@Service()
export class NutritionService extends ApiService {
  /** Cached for 30 minutes. A forced read leaves the cache's timestamp alone, and throws a refusal. */
  async getAll(force = false, query?: Raw): Promise<NutritionPlan[]> {
    const reply = force && (await this.hapiGet<readonly Raw[]>(NutritionPlan.CODE, query));
    if (!reply)
      return modelsOf(
        NutritionPlan,
        await this.getStorageData(NutritionPlan.CODE, StorageKeys.TIME_REFRESH_30MINS, query),
      );
    const records = rowsOf(reply);
    await this.storage.set(NutritionPlan.CODE, records);
    return modelsOf(NutritionPlan, records);
  }

  updateOrCreateNutrition = (plan: NutritionPlanRequest) =>
    this.hapiSet<ApiActionResult & { readonly nutrition_id?: string }>(
      NutritionPlan.MANAGE_NUTRITION_PLAN_REQUEST,
      plan,
    );
  deleteNutrition = (id: string) => this.hapiDelete(NutritionPlan.MANAGE_NUTRITION_PLAN_REQUEST, id);
  /** Takes the plan under the copy's name. */
  duplicateNutrition = ({ id, name }: Plan) =>
    this.hapiSet<ApiActionResult>(NutritionPlan.NUTRITION_PLAN_DUPLICATE_REQUEST, { id, name });
  setNutritionRecurring = (recurrence: TrainingRecurrence) =>
    this.hapiSet<ApiActionResult>(NutritionPlan.NUTRITION_RECURRING, recurrence);
  getMyNutrionPlans = () => this.hapiGet<readonly Raw[]>('get_client_nutrition_plans', { offset: 0, limit: 100_000 });
  getNutritionDetails = (nutrition_id: string) => this.hapiGet<Raw>('nutrition_plan_details', { nutrition_id });

  /** The names of the meals that a new plan starts with. */
  async getDefaultFoodItems(): Promise<readonly string[]> {
    const names = await this.getStorageData<string[]>(
      NutritionPlan.DEFAULT_FOOD_ITEMS_REQUEST,
      StorageKeys.INFINITY_TIME_REFRESH,
    );
    return listOf(names);
  }

  /** The address holds the session token: fetch it, never open or show it. */
  getDownloadNutrition({ id, name }: Plan): SharedDocument {
    const query = new URLSearchParams({ id, mode: 'pdf', hapi_token: this.storage.getToken() ?? '' });
    return SharedDocument.pdf(
      `nutrition ${plainText(name)}.pdf`,
      `${Environment.BASE_URL}/pts/clientnutrition/export/?${query}`,
    );
  }
}
