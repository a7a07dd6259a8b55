/*
 * Holds the record of the signed-in person and answers what that person may do, beside constants
 * for requests, refresh times, brands and default images. The constructor hands the server's
 * record to `take`, which fills the declared members. Both permission methods read `trainer_id`
 * and `trainer_permissions` from the instance at each call, so their answers hold only once the
 * record is in. Without a `trainer_id`, the permission list is not consulted.
 */
import { isSet } from '../../format/checks';
import { StorageKeys } from '../../base/storage-keys';
import { Country } from './country';
import { take } from '../record';

/** The signed-in person, trainer or client, and the account-wide constants. */
export class User {
  /** Paths below the server's base URL; all others are action names. */
  static readonly LOGIN_REQUEST = '/login/';
  static readonly LOGOUT_REQUEST = '/logout/';
  static readonly REGISTER_REQUEST = 'register_trainer';
  static readonly RESET_PASSWORD_REQUEST = 'restore_password';
  /** Also the key of local storage that holds the list. */
  static readonly REMEMBER_USERS_REQUEST = 'remember_users';
  static readonly REMEMBERME_RESTORE_REQUEST = 'rememberme_restore';
  static readonly REMEMBERME_CLEAR_REQUEST = 'rememberme_clear';
  static readonly GET_USER_PROFILE_REQUEST = 'user_profile';
  static readonly GET_CLIENT_PROFILE_REQUEST = 'client_profile';
  static readonly GET_CLIENT_AREA_REQUEST = 'client_area_check';
  static readonly GET_UNREAD_MESSAGING_REQUEST = 'unread_messages';
  static readonly GET_INTERCOM_HASH_REQUEST = 'support_chat_hash';
  static readonly UPDATE_USER_PROFILE_REQUEST = 'update_user_profile';
  static readonly UPDATE_CLIENT_ACCOUNT_SETTINGS_REQUEST = 'client_account_settings';
  static readonly UPDATE_CLIENT_PERSONAL_SETTINGS_REQUEST = 'client_personal_settings';
  static readonly CHECK_TRAINER_PASS_REQUEST = 'check_trainer_password';
  static readonly CHECK_CLIENT_PASS_REQUEST = 'check_client_password';
  static readonly MULTIPLE_USERS = 'multiple_users';
  static readonly PT_CANCEL_ACCOUNT = 'cancel_account';
  static readonly SET_CLIENT_AVATAR_REQUEST = 'client_photo';
  static readonly SET_TRAINER_AVATAR_REQUEST = 'trainer_photo';

  /**
   * The codes in this group are each paired with a refresh time. Those times are read from
   * `StorageKeys` when the class is defined, so that module must have finished loading before this
   * one runs; an import back from there would break this.
   */
  static readonly USER_LOGINED_CODE = 'user_logined';
  static readonly USER_LOGINED_REFRESH = StorageKeys.TIME_REFRESH_5MINS;
  static readonly COUNTRY_CODE = 'countries';
  static readonly COUNTRY_TIME_REFRESH = StorageKeys.TIME_REFRESH_60MINS;
  static readonly STATE_CODE = 'states';
  static readonly STATE_TIME_REFRESH = StorageKeys.TIME_REFRESH_60MINS;
  static readonly SIGNUP_CURRENCY_CODE = 'signup_currencies';
  static readonly SIGNUP_CURRENCY_TIME_REFRESH = StorageKeys.TIME_REFRESH_60MINS;
  static readonly GET_COUNTRY_IP_CODE = 'country_by_ip';
  static readonly GET_COUNTRY_IP_CODE_TIME_REFRESH = StorageKeys.TIME_REFRESH_5MINS;
  static readonly SMS_BALANCES_CODE = 'sms_balances';
  static readonly SMS_BALANCES_REFRESH = StorageKeys.TIME_REFRESH_1MINS;

  static readonly PUSH_TOKEN = 'push_token';
  static readonly CLIENT_MODULE = 'clients';

  static readonly DEFAULT_BRAND_NAME = 'korvane';
  static readonly DEFAULT_BRAND_NAME_DEV = 'korvane_dev';
  static readonly DEFAULT_BRAND_NAME_PRE_PROD = 'korvane_pre_prod';
  static readonly HALVORA_BRAND_NAME = 'halvora';

  static readonly DEFAULT_AVATAR = 'assets/img/avatar.svg';
  static readonly DEFAULT_ALL_USERS_AVATAR = 'assets/img/all-users.svg';
  static readonly DEFAULT_IMAGE = 'assets/img/image.svg';

  /**
   * The country number, not the dialling code: Australia is '36' here and '61' as a phone code,
   * the USA '840' and '1'. All are strings, so a strict comparison with a number fails.
   */
  static readonly AUSTRALIA_CODE = Country.AUSTRALIA;
  static readonly AUSTRALIA_PHONE_CODE = '61';
  static readonly USA_CODE = Country.USA;
  static readonly USA_PHONE_CODE = '1';

  static readonly DEFAULT_TRAINER_PLAN = 'trial';
  static readonly PAYPAL_SANBOX_ENV = 'sandbox';

  /** In client mode the client's id. */
  declare id: string;
  /**
   * `declare` only states a type and creates no property, so the class itself gives these members
   * no default. One that was never filled in reads undefined, even where its type says string.
   */
  declare user_id: string;
  /** Staff only; the owner has none and may do everything. */
  declare trainer_id?: string;
  /**
   * Keyed by permission name. The type leaves the values open, and `isSet` decides whether one
   * counts.
   */
  declare trainer_permissions?: Readonly<Record<string, unknown>>;
  declare account_owner_trainer_id?: string;
  declare client_id?: string;
  declare client_trainer_id?: string;
  declare parent_family_account_id?: string;
  declare custom_qr_code?: string;
  declare vaccine_verified: boolean;
  /** Set by the app from the login's mode, whatever the server says. */
  declare is_client: boolean;

  declare first: string;
  declare last: string;
  declare email: string;
  declare phone: string;
  declare phone1: string;
  declare phone2: string;
  declare phone_code: string;
  declare address: string;
  declare emergency_contact: string;
  declare birthday: string;
  declare gender: string;
  declare photo: string;
  declare avatar_color: string;

  declare business_name: string;
  declare country_id: string;
  declare country_name: string;
  declare dial_code: string;
  declare currency: string;
  declare currency_sign: string;
  declare date_format: string;
  declare timezone: string;
  declare measurement: string;
  declare default_cost: string;
  /** Seconds. */
  declare default_session_duration: number;
  declare default_class_duration: number;
  declare billing_plan: string;
  declare payment_gateway: string;
  declare has_clientpay_no_paypal: boolean;
  declare has_paypal_clientpay: boolean;
  declare disallow_register_payment_info_without_purchases: boolean;
  declare hide_schedule_rate: boolean;
  declare redirect_after_login: string;
  declare redirect_after_signup: string;

  constructor(record?: object | null) {
    // Declared types are not checked at run time, so this map has to agree with them: booleans are
    // 'flag', durations 'int'. `is_client`, which the app sets itself, is not in it. `trainer_id`
    // is later tested for truthiness, so a text such as "0" left in it would count as staff.
    take(this, record, {
      photo: 'photo',
      trainer_id: 'set',
      parent_family_account_id: 'set',
      vaccine_verified: 'flag',
      has_clientpay_no_paypal: 'flag',
      has_paypal_clientpay: 'flag',
      disallow_register_payment_info_without_purchases: 'flag',
      hide_schedule_rate: 'flag',
      default_session_duration: 'int',
      default_class_duration: 'int',
    });
  }

  /** The owner may do everything, and so passes restrictive keys too: apply those to staff only. */
  isAllowed(permission: string): boolean {
    // A missing `trainer_id` ends the test before the list is read. For staff the answer is what
    // `isSet` says of the entry; with no list at all, `?.` hands it undefined instead of throwing.
    return !this.trainer_id || isSet(this.trainer_permissions?.[permission]);
  }

  /** For the keys that take something away: these bind staff only. */
  isRestricted(permission: string): boolean {
    // With a `trainer_id` present, `isAllowed` comes down to the entry itself. For the owner and
    // the key 'HIDE_BOOKING_PRICES', `isAllowed` gives true but this gives false.
    return !!this.trainer_id && this.isAllowed(permission);
  }

  // No screen uses what follows.

  static readonly USA_ISO_CODE = 'us';
}
