import { take } from '../record';

/** A category of classes or of sessions, which gives its events their colours. */
export class EventCategory {
  static readonly CODE = 'eventscategories';
  static readonly EVENT_CATEGORY_REQUEST = 'event_category';

  static readonly DEFAULT_COLOR = '#99ccff';
  static readonly DEFAULT_COLOR_TEXT = '#2e3947';
  static readonly NO_ASSIGNED_CATEGORY = { id: '', name: 'No category assigned' } as const;

  declare id: string;
  declare name: string;
  declare is_class: boolean;
  declare color: string;
  declare color_text: string;

  constructor(record?: object | null) {
    take(this, record, { is_class: 'flag' });
  }

  // No screen uses what follows.

  /** Sentinel stored among the ids of the selected categories. */
  static readonly ALL_CATEGORY_KEY = 'all_category';
}
