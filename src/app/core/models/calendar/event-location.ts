import { take } from '../record';

/** A place of the business where sessions and classes are held. */
export class EventLocation {
  static readonly CODE = 'event_locations';
  static readonly EVENT_LOCATION_REQUEST = 'event_location';

  declare id: string;
  declare name: string;

  constructor(record?: object | null) {
    take(this, record);
  }

  // No screen uses what follows.

  /** Sentinel stored among the ids of the selected locations. */
  static readonly ALL_LOCATIO_KEY = 'all_location';
}
