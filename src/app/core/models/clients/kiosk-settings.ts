import { take } from '../record';

/** The business's switches for on-site check-in and the kiosk mode. */
export class KioskSettings {
  static readonly GET_SETTING_REQUEST = 'get_kiosk_settings';
  static readonly SET_SETTING_REQUEST = 'set_kiosk_settings';
  static readonly SET_KIOSK_RECORD_REQUEST = 'set_kiosk_record';
  static readonly GET_KIOSK_RECORD_REQUEST = 'get_kiosk_records';
  static readonly DELETE_KIOSK_RECORD_REQUEST = 'kiosk_record';

  declare enabled: boolean;
  declare onsite_check_in: boolean;
  declare check_in_by_qr_code: boolean;
  declare check_in_by_client_name: boolean;
  declare account_sign_up: boolean;
  declare class_check_in: boolean;
  declare book_a_class: boolean;
  declare book_a_session: boolean;
  declare store: boolean;
  /** Clients may have codes of their own. */
  declare qr_code_id: boolean;
  /** The statuses whose clients may use the kiosk. */
  declare client_statuses: readonly string[];

  constructor(record?: object | null) {
    take<KioskSettings>(this, record, {
      enabled: 'flag',
      onsite_check_in: 'flag',
      check_in_by_qr_code: 'flag',
      check_in_by_client_name: 'flag',
      account_sign_up: 'flag',
      class_check_in: 'flag',
      book_a_class: 'flag',
      book_a_session: 'flag',
      store: 'flag',
      qr_code_id: 'flag',
      client_statuses: (statuses) => (statuses as readonly string[]) || [],
    });
  }
}

/** Entries of the menu that kiosk mode shows. */
export enum KioskRecordType {
  /** @public */
  ONSITE_CHECK_IN = 'ONSITE_CHECK_IN',
  EXIST = 'EXIST',
}
