import { Membership } from './membership';
import { take } from '../record';
import { toBoolean } from '../value-parsers';

/** A membership that a client holds. */
export class ClientMembership extends Membership {
  declare membership_id: string;
  declare client_id: string;
  declare client_name: string;
  declare membership_name: string;
  declare original_name: string;
  declare description: string;
  declare type: string;
  declare typeStyle: 'success' | 'danger' | 'energized';
  /** The price of one period. */
  declare owing: number;
  declare start_date: string;
  declare end_date: string;
  declare created_date: string;
  declare updated_date: string;
  declare date_added: string;
  declare duration: string;
  declare period_title: string;
  declare payment_payment_period_title: string;
  declare minimal_term_period: string;
  declare count_sessions_leave: number;
  declare count_classes_leave: number;
  declare subscription_discount: number;

  declare is_paused: boolean;
  declare pause_date_from: string;
  declare pause_date_to: string;
  declare schedule_cancellation_date: string;
  declare upfront_paid: boolean;
  declare upfront_paid_amount: number;
  declare assigned_by_trainer_id: string;
  /** Ids of the family members, as a list or as its JSON text. */
  declare share_with: readonly string[] | string | null;
  declare share_with_account_name: readonly string[];

  /** Texts of the credits, only in the list of a template's holders. */
  declare sessions?: string;
  declare classes?: string;

  declare recurring_connected: string;
  declare recurring_paused: string;
  declare clientpay_connected: boolean;
  declare clientpay_recurring_payment_id: string;
  declare clientpay_debitsuccess_schedule_id: string;

  constructor(record?: object | null) {
    super(record);
    if (!record) return;
    take<ClientMembership>(this, this, {
      owing: 'decimal',
      count_sessions_leave: 'decimal',
      count_classes_leave: 'decimal',
      subscription_discount: 'decimal',
      upfront_paid_amount: 'decimal',
      term_count: 'decimal',
      clientpay_connected: 'flag',
      upfront_paid: 'flag',
      is_paused: 'flag',
      type: (type) => (toBoolean(this.is_paused) || this.isPauseSet() ? Membership.PAUSED_TYPE : (type as string)),
      // The style reflects the status before an upcoming pause renames it, so a copy keeps the style it was given.
      typeStyle: () =>
        this.typeStyle ?? this.getTypeStyleByType(toBoolean(this.is_paused) ? Membership.PAUSED_TYPE : this.type),
    });
  }

  getTypeStyleByType(type: string): 'success' | 'danger' | 'energized' {
    if (type === Membership.ACTIVE_TYPE) return this.isPauseSet() ? 'danger' : 'success';
    return type === Membership.PAUSED_TYPE || type === Membership.CANCELLED_TYPE ? 'danger' : 'energized';
  }

  private isPauseSet(): boolean {
    return !!this.pause_date_from && !!this.pause_date_to;
  }
}

export class ClientMembershipDetail extends ClientMembership {
  declare sub_name_description: Readonly<Record<string, unknown>>;

  /** Added by `getMembershipClientsFormat`. */
  declare costInteger: string;
  declare costDecimal?: string;
  declare isLinkedPaymentGateway: boolean;
  /** HTML: the lines of duration, start and end. */
  declare durationStr: string;
  declare isExpired?: boolean;
  declare warning: string;
  declare isSetupLinked?: boolean;

  constructor(record?: object | null) {
    super(record);
    this.sub_name_description ??= {};
  }
}
