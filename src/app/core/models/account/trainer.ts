import { take } from '../record';

/** How a staff member is paid for one kind of work, or was during a range of dates. */
export interface TrainerRate {
  readonly id: string | null;
  readonly trainer_id: string;
  readonly rate_type: string;
  readonly rate: string | number;
  readonly mode: 'number' | 'percentage';
  readonly salary_frequency: 'weekly' | 'fortnightly' | 'monthly' | null;
  readonly start_date: string;
  /** Empty while the rate is the current one. */
  readonly end_date: string;
  readonly min_start_date: string;
  readonly max_start_date: string;
}

/** A member of the staff, the owner included. */
export class Trainer {
  static readonly CODE = 'trainers';
  static readonly TRAINER = 'trainer';
  static readonly DEACTIVATE_TRAINER = 'deactivate_trainer';
  static readonly SEND_INVITATION_EMAIL = 'trainer_invitation_email';
  static readonly TRAINER_RATE_HISTORY = 'trainer_rate_history';
  static readonly UPDATE_TRAINER_RATE = 'trainer_rate';

  static readonly DEACTIVE_TITLE = 'deactivated';
  static readonly NO_ASSIGNED_TRAINER = { id: 'NULL', first_name: 'No trainer assigned', sign: '?' } as const;

  static readonly CLASS_RATE = 'class_rate';
  static readonly CLASS_ASSISSTANT_RATE = 'class_assistant_rate';
  static readonly SESSION_RATE = 'session_rate';
  static readonly SERVICE_RATE = 'service_rate';
  static readonly HOURLY_RATE = 'hourly_rate';
  static readonly SALARY = 'salary';
  static readonly RATE_TYPE: Readonly<Record<string, string>> = {
    [Trainer.CLASS_RATE]: 'class',
    [Trainer.CLASS_ASSISSTANT_RATE]: 'class assistant',
    [Trainer.SESSION_RATE]: 'session',
    [Trainer.SERVICE_RATE]: 'service',
    [Trainer.HOURLY_RATE]: 'hourly',
    [Trainer.SALARY]: 'salary',
  };

  /** Keys of a staff member's permissions. Those marked restrictive take a right away; the owner passes every test. */
  static readonly CLIENTS_PERMISSION = 'CLIENTS';
  /** Restrictive. */
  static readonly CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION = 'ACCESS_ASSIGNED_CLIENTS_DATA';
  /** Restrictive. */
  static readonly CLIENTS_ONLY_SHOW_ASSIGNED_CLIENTS_INFO_PERMISSION = 'ONLY_SHOW_ASSIGNED_CLIENTS_INFO';
  static readonly CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION = 'CLIENTS_PACKAGES_MEMBERSHIPS';
  /** Restrictive. */
  static readonly CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION = 'HIDE_PAYMENT_INTEGRATION_TAB';
  /** Restrictive. */
  static readonly CLIENTS_PREVENT_CHANGING_CLIENT_STATUS_PERMISSION = 'PREVENT_CHANGING_CLIENT_STATUS';
  /** Restrictive. */
  static readonly HIDE_CLIENT_SERVICES = 'HIDE_CLIENT_SERVICES';
  static readonly FINANCES_PERMISSION = 'FINANCES';
  static readonly FINANCES_CLIENTS_PERMISSION = 'CLIENTS_FINANCE';
  static readonly MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION = 'MAKE_PAYMENT_ON_RECONCILE_FORM';
  static readonly CALENDAR_ALL_PERMISSION = 'CALENDAR_ALL';
  static readonly CALENDAR_ALL_EDIT_PERMISSION = 'CALENDAR_ALL_EDIT';
  static readonly CALENDAR_OWN_EDIT_PERMISSION = 'CALENDAR_OWN_EDIT';
  /** Restrictive. */
  static readonly CALENDAR_HIDE_BOOKING_PRICES_PERMISSION = 'HIDE_BOOKING_PRICES';
  static readonly CALENDAR_OWN_RECONCILE_PERMISSION = 'CALENDAR_OWN_RECONCILE';
  static readonly CALENDAR_ALL_RECONCILE_PERMISSION = 'CALENDAR_ALL_RECONCILE';
  static readonly PACKAGES_PERMISSION = 'PACKAGES';
  static readonly MEMBERSHIPS_PERMISSION = 'MEMBERSHIPS';
  static readonly PRODUCTS_PERMISSION = 'PRODUCTS';
  static readonly SESSION_TEMPLATES_PERMISSION = 'SESSION_TEMPLATES';
  static readonly CLASS_TEMPLATES_PERMISSION = 'CLASS_TEMPLATES';
  static readonly MESSAGING_PERMISSION = 'MESSAGING';
  static readonly KIOSK_PERMISSION = 'KIOSK';
  static readonly SETTINGS_PERMISSION = 'SETTINGS';
  static readonly PERMISSIONS = 'PERMISSIONS';

  declare id: string;
  declare first_name: string;
  declare last_name?: string;
  declare email: string;
  declare mobile: string;
  declare address: string;
  declare notes: string;
  declare photo: string;
  declare avatar_color: string;
  declare is_owner: boolean;
  declare is_deactivated: boolean;
  /** Set by the staff list on the deactivated members that it keeps. */
  declare deactiveStr?: string;
  declare login_enabled: boolean;
  declare passw_exists: boolean;
  /** Permission names. A member without this list counts as a trainer. */
  declare permissions?: readonly string[] | Readonly<Record<string, string>>;
  declare birthday: string;
  /** Unix seconds. */
  declare enrollment_date: number | string;
  declare activation_date: string;
  declare sent_activation_email_date: string;
  declare is_percent_rate: boolean;
  declare rate: string | number;
  declare current_payroll_rates?: Readonly<Record<string, Pick<TrainerRate, 'rate' | 'mode' | 'salary_frequency'>>>;

  constructor(record?: object | null) {
    take(this, record, {
      photo: 'photo',
      is_owner: 'flag',
      is_deactivated: 'flag',
      login_enabled: 'flag',
      passw_exists: 'flag',
      activation_date: 'set',
      sent_activation_email_date: 'set',
      is_percent_rate: 'flag',
    });
  }

  get fullName(): string {
    return [this.first_name, this.last_name].filter(Boolean).join(' ');
  }

  // No screen uses what follows.

  /** Sentinel stored among the ids of the selected trainers. */
  static readonly ALL_TRAINER_KEY = 'all_trainer';
}

/** Staff who are not trainers are left out of trainer pickers. */
export function isTrainer({ permissions }: Pick<Trainer, 'permissions'>): boolean {
  return !permissions || Object.values(permissions).includes('IS_TRAINER');
}
