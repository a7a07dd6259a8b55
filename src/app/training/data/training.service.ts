import { Service } from '@angular/core';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

type RemovedItem = ({ readonly workout_id: string } | { readonly nutrition_id: string }) & {
  readonly assigned_date: string | null;
  readonly client_id: string;
  /** "1" removes the later ones of the series too. */
  readonly is_recurring_deletion: '0' | '1';
};

@Service()
export class TrainingService extends ApiService {
  deleteTrainingItem = (item: RemovedItem) => this.hapiSet<ApiActionResult>('delete_training_item', item);
}
