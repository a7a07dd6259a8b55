/*
 * Reads the exercise categories through the storage cache and turns the records into models.
 */
import { Service } from '@angular/core';
import { modelsOf } from '#core/format/lists';
import { ExerciseCategory } from '#core/models/training/exercise';
import { ApiService } from '#core/remote/api.service';
import { StorageKeys } from '#core/base/storage-keys';

@Service()
export class ExerciseCategoryService extends ApiService {
  /** Cached for 30 minutes. Nothing when the server refuses. */
  async getAll(): Promise<readonly ExerciseCategory[] | undefined> {
    const records = await this.getStorageData(ExerciseCategory.CODE, StorageKeys.TIME_REFRESH_30MINS);
    // An empty list passes this check, so a caller can tell "no categories" from undefined, which
    // means no answer.
    if (!records) return undefined;
    return modelsOf(ExerciseCategory, records);
  }
}
