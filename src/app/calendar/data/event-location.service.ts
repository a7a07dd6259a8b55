import { Service } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { modelsOf } from '#core/format/lists';
import { EventLocation } from '#core/models/calendar/event-location';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { StorageKeys } from '#core/base/storage-keys';

/** The places where sessions and classes are held, kept for 30 minutes. */
@Service()
export class EventLocationService extends ApiService {
  async getAll(): Promise<EventLocation[]> {
    const records = await this.getStorageData<object[]>(EventLocation.CODE, StorageKeys.TIME_REFRESH_30MINS);
    return modelsOf(EventLocation, records);
  }

  getNameById = (locations: readonly EventLocation[], id: string) => findById(locations, id)?.name ?? '';

  /** For a new location, which has no id yet, `success` is its id. */
  setLocation = (location: Partial<EventLocation>) =>
    this.hapiSet<ApiActionResult>(EventLocation.EVENT_LOCATION_REQUEST, location);
  deleteLocation = ({ id }: Pick<EventLocation, 'id'>) => this.hapiDelete(EventLocation.EVENT_LOCATION_REQUEST, id);

  refreshStorage = () => this.refreshStorageTime(EventLocation.CODE);

  // No screen uses what follows.

  getLocationById = (locations: readonly EventLocation[], id: string) => findById(locations, id);
}
