import { joinBirthday } from '#core/format/birthday';
import { isNull, isTrue } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';

/** Sent as they were edited. */
export const TEXT_FIELDS = [
  'first',
  'last',
  'client_business_name',
  'email',
  'phone1',
  'phone2',
  'emergency_contact',
  'sign_up_date',
  'address',
  'city',
  'state',
  'zip',
  'status',
  'occupation',
  'important_notes',
  'gender',
] as const;
export const GOAL_FIELDS = ['goals', 'injuries', 'medical_conditions', 'plan', 'nutrition'] as const;
export const BILLING_FIELDS = ['billing_address', 'billing_city', 'billing_state', 'billing_zip'] as const;

const OTHER_FIELDS = [
  'business_name_receipt_enabled',
  'use_billing_address',
  'custom_fields',
  'custom_qr_code',
  'force_status_former_at',
  'photo_filename_webpath',
  'sent_activation_email_date',
] as const;

export const hasNoTrainer = ({ trainer_id }: Pick<Client, 'trainer_id'>) =>
  isNull(trainer_id) || String(trainer_id) === '0';

/** The working copy of a client, or a new one. It never becomes the managed client, and is never cached. */
export class ClientRecord extends Client {
  /** "yyyy-MM-dd"; in the current year when the year of birth is unknown. */
  birthday = joinBirthday(this);
  readonly shownBirthday = this.birthday;
  /** The amount field starts blank, not with 0. */
  sessionCost: number | null = this.default_session_cost || null;
  password = '';
  isSetLogin = isTrue(this.is_not_suspended_account);
  /** Login was on at the start, and has stayed on. */
  isSetLoginCore = this.isSetLogin;
  isSendActivationEmail = false;
  isSendResetPasswordEmail = false;
  isSetCustomPassword = false;
  /** The id of a new client that a save has created, so that saving again makes no second one. */
  savedId = '';
  /** The picture chosen for a new client, uploaded once there is an id. */
  pendingPhoto = '';

  constructor(record?: object | null) {
    super(record);
    // `live` follows only fields that exist. One that the server left out stays undefined, and is not sent.
    for (const field of [...TEXT_FIELDS, ...GOAL_FIELDS, ...BILLING_FIELDS, ...OTHER_FIELDS])
      Object.assign(this, { [field]: this[field] });
    this.groups_id ||= [];
    this.sign_up_date = toDay(this.sign_up_date) || toDay(this.created_date) || formatDate();
    if (hasNoTrainer(this)) this.trainer_id = Trainer.NO_ASSIGNED_TRAINER.id;
  }
}
