/** Constants shared by the screens of the service catalogue. */
export class Services {
  static readonly SERVICE_CATEGORY_REQUEST = 'service_categories';
  static readonly SERVICE_WORKOUT_REQUEST = 'services_workouts';
  static readonly GET_ACTIVCE_CLIENTS = 'service_active_clients';
  static readonly SET_SORT_ORDER = 'service_sort_order';

  /** The group of the services without a category. */
  static readonly OTHER_CATEGORY_ID = 'otherId';

  static readonly PRODUCT_TYPE = 'product';
  static readonly MEMBERSHIP_TYPE = 'membership';
  static readonly WORKOUT = 'workout';
  static readonly SESSION_TEMPLATE_TYPE = 'session_template';
  static readonly CLASS_TEMPLATE_TYPE = 'class_template';

  static readonly PAUSED_STATUS_LABEL = 'Paused';
  static readonly PAUSED_STATUS_STYLE = 'danger';
  static readonly ACTIVE_STATUS_LABEL = 'Active';
  static readonly ACTIVE_STATUS_STYLE = 'success';

  // No screen uses what follows.

  static readonly PACKAGE_TYPE = 'package';
  static readonly DISCOUNT_TYPE = 'discount';
}
