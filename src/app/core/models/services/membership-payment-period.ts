import { businessTime } from '../../format/business-time';
import { Flag, take } from '../record';
import { toInt } from '../value-parsers';

/** One period of a client's membership, or of a recurring payment, with its payment status. */
export class MembershipPaymentPeriod {
  static readonly FAILED_LABEL = 'Failed';
  static readonly PAID_LABEL = 'Paid';
  static readonly PENDING_LABEL = 'Pending';
  static readonly COMPLETED_LABEL = 'Completed';
  static readonly SUBMITED_LABEL = 'Submited';

  declare id: string;
  declare membership_owing_id: string;
  /** Unix seconds; `to` is where the next period begins. */
  declare from: number | string;
  declare to: number | string;
  /** The days of the two for the business. */
  declare period_start: Date;
  declare period_end: Date;
  declare amount: number;
  declare payment_amount: number;
  declare susp_fee: number;

  declare failed: Flag;
  declare paid: Flag;
  declare pending: Flag;
  /** Charged, and nobody collects it. */
  declare completed: boolean;
  /** Handed to a direct-debit provider. */
  declare submited: Flag;
  declare deleted: boolean;
  declare skip_credits: boolean;
  declare skip_charge: boolean;
  declare is_skipped_period: Flag;
  declare is_paused_period: boolean;
  declare recurring_item_paid: Flag;
  declare disable_retry: Flag;
  declare stop_failed_charges: Flag;
  declare final_date_of_retry: string;
  declare membership_is_not_editable: Flag;

  constructor(record?: object | null) {
    take<MembershipPaymentPeriod>(this, record, {
      amount: 'decimal',
      payment_amount: 'decimal',
      susp_fee: 'decimal',
      completed: 'flag',
      deleted: 'flag',
      skip_credits: 'flag',
      skip_charge: 'flag',
      is_paused_period: 'flag',
      period_start: (_, { from }) => businessTime(toInt(from)),
      period_end: (_, { to }) => businessTime(toInt(to)),
    });
  }
}
