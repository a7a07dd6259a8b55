import { take } from '../record';
import { isUnlimitedCount, toCreditCount } from '../value-parsers';

/** What the packages on offer and those that clients hold have in common. */
export class Package {
  static readonly GET_ALL_SERVICES_REQUEST = 'services_packages';
  static readonly SERVICE_REQUEST = 'service_package';
  static readonly CLIENT_REQUEST = 'client_packages';
  static readonly MANAGEMENT_REQUEST = 'package_management';
  static readonly ASSIGN_CLIENT_REQUEST = 'assign_package';
  static readonly UPDATE_CLIENT_REQUEST = 'update_client_package';
  static readonly GET_SCHEDULE_DATA_REQUEST = 'get_package_schedule_data';

  /** Modes of `MANAGEMENT_REQUEST`. */
  static readonly MANAGE_EXPIRY_DATE_MODE = 'set_expiry_date';
  static readonly MANAGE_AUTO_RENEW_MODE = 'renew';
  static readonly MANAGE_CANCEL_MODE = 'cancel';
  static readonly MANAGE_DELETE_MODE = 'delete';
  static readonly MANAGE_RESTORE_MODE = 'restore';
  static readonly MANAGE_CREDIT_MODE = 'update_credits_count';

  static readonly EVENT_SESSIONS_TYPE = 'sessions';
  static readonly EVENT_CLASSES_TYPE = 'classes';

  static readonly ACTIVE_TYPE = 'active';
  static readonly PAUSED_TYPE = 'paused';
  static readonly CANCELLED_TYPE = 'cancelled';
  static readonly FINISHED_TYPE = 'finished';

  /** Lists of a client's packages; `ALL_MODE` asks for both to be loaded again. */
  static readonly ACTIVE_MODE = 'active';
  static readonly HISTORY_MODE = 'history';
  static readonly ALL_MODE = 'all_mode';

  declare id: string;
  declare name: string;
  /** A count of -1 means unlimited. */
  declare count_sessions: number;
  declare count_classes: number;
  declare sessionUnlimited: boolean;
  declare classUnlimited: boolean;

  constructor(record?: object | null) {
    take<Package>(this, record, {
      count_sessions: toCreditCount,
      count_classes: toCreditCount,
      sessionUnlimited: (_, { count_sessions }) => isUnlimitedCount(count_sessions),
      classUnlimited: (_, { count_classes }) => isUnlimitedCount(count_classes),
    });
  }

  // No screen uses what follows.

  static readonly UNKNOW_CREDIT = '0 left from 0';
}
