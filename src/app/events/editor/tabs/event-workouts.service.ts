import { Service } from '@angular/core';
import { Workout } from '#core/models/training/workout';
import { ApiActionResult } from '#core/remote/api-reply';
import { ApiService } from '#core/remote/api.service';
import { StorageKeys } from '#core/storage/storage-keys';

/** The workout plans of the business, and which of them belong to an event. */
@Service()
export class EventWorkoutsService extends ApiService {
  /** Both generations, kept for 30 minutes. */
  async getAll(): Promise<readonly Workout[]> {
    const records = await this.getStorageData<readonly object[]>(Workout.CODE, StorageKeys.TIME_REFRESH_30MINS);
    return (records ?? []).map((record) => new Workout(record));
  }

  /** The whole set: plans that are not in it are taken off the event. */
  assign = (workout_ids: readonly string[], eventId: string) =>
    this.hapiSet<ApiActionResult>(Workout.ASSIGN_WORKOUT_REQUEST, { workout_ids, type: 'event', event_ids: [eventId] });

  unassign = (workout_id: string, event_id: string) =>
    this.hapiSet<ApiActionResult>(Workout.MANAGE_WORKOUT_REQUEST, {
      mode: 'unassign',
      workout_id,
      type: 'event',
      event_id,
    });
}
