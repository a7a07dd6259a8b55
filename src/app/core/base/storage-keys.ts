/** Local storage keys, and how long cached server data stays fresh, in milliseconds. */
export class StorageKeys {
  static readonly TIME_REFRESH_1MINS = 60_000;
  static readonly TIME_REFRESH_3MINS = 180_000;
  static readonly TIME_REFRESH_5MINS = 300_000;
  static readonly TIME_REFRESH_10MINS = 600_000;
  static readonly TIME_REFRESH_15MINS = 900_000;
  static readonly TIME_REFRESH_30MINS = 1_800_000;
  static readonly TIME_REFRESH_60MINS = 3_600_000;
  /** A cache entry read with this value stays until its timestamp is set to 0 or the user signs out. */
  static readonly INFINITY_TIME_REFRESH = 'infinity_time_refresh';

  static readonly TOKEN_KEY = 'korvane_token';
  static readonly MODULE_KEY = 'korvane_module';
  static readonly USER_LOGINED_KEY = 'korvane_user_logined';
  static readonly DEVICE_UNIQUE_ID = 'korvane_device_unique_id';
  static readonly DEVICE_INFO = 'korvane_device_info';
  static readonly USER_INTERCOM_KEY = 'korvane_user_intercom';
  static readonly INTERCOM_HASH_SAVED_KEY = 'korvane_intercom_hash_saved';
  static readonly TRAINER_LOGINED_KEY = 'korvane_trainer_logined';
  static readonly TRAINER_FILTER_UPCOMING_KEY = 'korvane_trainer_filter_upcoming';
  static readonly TRAINER_FILTER_PAST_KEY = 'korvane_trainer_filter_past';
  static readonly TRAINER_FILTER_CALENDAR_KEY = 'korvane_trainer_filter_calendar';
  static readonly CLIENT_FILTER_CLASSESS_KEY = 'korvane_client_filter_classes';
  /** Set while the device serves as a kiosk. */
  static readonly KIOSK_KEY = 'korvane_kiosk';
  /** The cached lists that are older than this time are stale. */
  static readonly CACHE_START_KEY = 'korvane_cache_start';
  static readonly DOUBTS_KEY = 'korvane_doubts';
  /** Set while the database may hold older lists than the app has shown, or another user's: then it opens empty. */
  static readonly OLD_COPIES_KEY = 'korvane_old_copies';
  static readonly CLIENT_CLASSESS_TAB_KEY = 'korvane_client_classes_tab';
  static readonly CLIENT_FORCE_QUESTIONS_FILLED_KEY = 'korvane_client_force_questions_filled';
  static readonly CALENDER_REMEMBER_OTHERS_FILTER_KEY = 'korvane_calendar_remember_others_filter';
  static readonly CALENDER_CATEGORY_FILTER_KEY = 'korvane_calendar_category_filter_ids';
  static readonly CALENDER_LOCATION_FILTER_KEY = 'korvane_calendar_location_filter_ids';
  static readonly CALENDER_CLIENT_FILTER_KEY = 'korvane_calendar_client_filter_ids';
  static readonly WORKOUT_RECORDS_KEY = 'korvane_workout_records';

  // No screen uses what follows.

  static readonly TIME_REFRESH_15SECONDS = 15_000;
  static readonly CALENDER_CATEGORY_NAME_FILTER_KEY = 'korvane_calendar_category_name_filter_ids';
  static readonly CALENDER_LOCATION_NAME_FILTER_KEY = 'korvane_calendar_location_name_filter_ids';
  static readonly CALENDER_CLIENT_NAME_FILTER_KEY = 'korvane_calendar_client_name_filter_ids';
}
