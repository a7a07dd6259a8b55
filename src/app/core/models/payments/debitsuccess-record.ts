import type { Amount } from '../../format/money';

/** The server writes yes and no as booleans, numbers or texts. */
export type AnyFlag = boolean | number | string;
export type Texts = Readonly<Record<string, string | null | undefined>>;
/** A list, or a record keyed by position. */
export type Keyed<T> = readonly T[] | Readonly<Record<number, T>> | null;

/** What is stored of a card or a bank account. Numbers are cut to their last digits. */
export interface StoredDetails {
  readonly name?: string;
  readonly ccnumber?: number | string;
  /** Ezidebit hides a part with 0. */
  readonly exp_month?: number | string;
  readonly exp_year?: number | string;
  readonly account_name?: string;
  readonly account_no?: number | string;
  readonly bsb?: string;
}

/** What is stored at DebitSuccess, Ezidebit or Paysmart. */
export interface DebitMethods {
  readonly credit_card?: StoredDetails;
  readonly direct_debit?: StoredDetails;
}

export interface DebitsuccessSuspension {
  readonly ds_id: string;
  readonly start_date?: string;
  readonly end_date?: string;
  readonly installment?: Amount;
}

export interface DebitsuccessSchedule extends DebitsuccessSuspension {
  readonly payment_frequency?: string;
  readonly is_active_today?: AnyFlag;
  readonly has_connected_membership?: AnyFlag;
  readonly membership_minimal_term?: string;
  readonly membership_client_id?: string;
}

export interface DebitsuccessCustomer {
  readonly AccountReferenceNo?: string;
  readonly Term?: number | string;
  readonly TermType?: string;
  readonly DateAccountStarted?: string;
  /** The method as the provider itself has it. */
  readonly Paymethod?: {
    readonly AccountHolder?: string;
    readonly AccountNo?: number | string;
    readonly CreditCardType?: string;
  };
}

/** A client's account, with what the forms for a method need. */
export interface DebitsuccessClientSettings {
  readonly clientpay_data?: DebitMethods;
  readonly debitsuccess_allow_sub_accounts?: AnyFlag;
  readonly debitsuccess_default_extra_client_fields?: Texts;
  readonly debitsuccess_extra_fields?: Texts;
  readonly debitsuccess_clientpay_extra_fields?: Texts;
  readonly debitsuccess_extra_fields_values?: Texts;
  readonly debitsuccess_terms_direct_debit?: string;
  readonly debitsuccess_terms_credit_card?: string;
  readonly debitsuccess_agreed_notice?: string;
  readonly ds_customer?: DebitsuccessCustomer;
  readonly ds_schedules?: Keyed<DebitsuccessSchedule>;
  readonly ds_suspensions?: Keyed<DebitsuccessSuspension>;
  readonly ds_susp_notes?: Texts | null;
  readonly has_membership_connected?: AnyFlag;
  readonly payment_category_id?: string | null;
  readonly payment_category_name?: string;
}

export interface DebitsuccessSubAccount {
  readonly id?: string;
  readonly status?: string;
  readonly clientpay_debitsuccess_data?: {
    readonly customer_data?: DebitsuccessCustomer & {
      readonly CancelReason?: string;
      readonly AccountNotes?: string;
      readonly MinTermTotalValue?: Amount;
      readonly OutstandingBalance?: Amount;
      readonly FixedTerm?: AnyFlag;
      readonly RecurringSchedules?: Keyed<{
        readonly StartDate?: string;
        readonly EndDate?: string;
        readonly Installment?: Amount;
        readonly PaymentFrequency?: string;
        readonly Active?: AnyFlag;
      }>;
    };
  };
}
