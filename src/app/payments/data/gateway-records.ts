import type { PaymentGateway } from '#core/models/payments/payment-gateway';
import type { Raw } from '#core/models/record';

/** The server writes yes and no as booleans, numbers or texts. */
type Flag = boolean | number | string;
type Texts = Readonly<Record<string, string | null | undefined>>;

export type MethodKind = typeof PaymentGateway.CREDIT_CARD | typeof PaymentGateway.BANK_ACCOUNT;

export interface StripeCard extends Raw {
  readonly id: string;
  readonly is_default?: Flag;
  readonly card_brand?: string;
  readonly card_last4?: string;
  readonly card_exp_month?: number | string;
  readonly card_exp_year?: number | string;
  readonly name?: string;
  readonly expired_card?: Flag;
  readonly stripe_source_type?: string;
  readonly need_stripe_js_verification?: Flag;
  readonly failed_verification_attempts?: number | string;
  /** JSON text. */
  readonly ach_account?: string;
}

export interface StripeRecord extends Raw {
  readonly cards?: readonly StripeCard[];
  readonly card_details?: { readonly stripe_source_type?: string; readonly need_stripe_js_verification?: Flag };
  readonly stripe_publishable_key?: string;
}

/** What is stored at DebitSuccess, Ezidebit or Paysmart. */
export interface DebitMethods extends Raw {
  readonly credit_card?: Raw;
  readonly direct_debit?: Raw;
}

export interface DebitsuccessRecord extends Raw {
  readonly clientpay_data?: DebitMethods;
  readonly debitsuccess_default_extra_client_fields?: Texts;
  readonly debitsuccess_extra_fields?: Texts;
  readonly debitsuccess_clientpay_extra_fields?: Texts;
  readonly debitsuccess_extra_fields_values?: Texts;
  readonly debitsuccess_terms_direct_debit?: string;
  readonly debitsuccess_terms_credit_card?: string;
  readonly debitsuccess_agreed_notice?: string;
}

export interface EzidebitFee {
  readonly FeeName: string;
  readonly FeeAmount: string;
}

export interface EzidebitRecord extends DebitMethods {
  readonly clientpay_ezidebit_service_agreement_date?: string;
  /** By group; a group is a list or a keyed set. */
  readonly customerFees?: Readonly<Record<string, readonly EzidebitFee[] | Readonly<Record<string, EzidebitFee>>>>;
  readonly ezidebit_endpoint?: string;
  readonly ezidebit_public_key?: string;
}

export interface PaysmartRecord extends Raw {
  readonly clientpay_data?: DebitMethods;
  readonly clientpay_form_data?: {
    readonly clientpay_extra_fields?: Texts;
    readonly authorisation?: Texts;
    readonly fees?: readonly string[];
  };
}

export interface GocardlessMandate extends Raw {
  readonly mandate_status?: string;
  readonly next_possible_charge_date?: string;
  readonly account_number?: string;
  readonly iban?: string;
  readonly bank_code?: string;
  readonly bank_name?: string;
  readonly branch_code?: string;
  readonly reference?: string;
}

export interface GocardlessRecord extends Raw {
  readonly scheme?: string;
  readonly client?: Readonly<Partial<Record<'email' | 'phone1' | 'phone2' | 'address' | 'city' | 'zip', string>>>;
  readonly creditor_info?: { readonly gc_cr_id?: string; readonly gc_name?: string; readonly reference?: string };
  readonly gocardless_info?: GocardlessMandate;
  readonly show_account_holder_name?: Flag;
  readonly show_confirm_checkbox?: Flag;
  readonly show_confirm_multi_account_checkbox?: Flag;
  readonly show_privacy_notice?: Flag;
  readonly account_holder_name?: string;
  readonly account_number_text?: string;
  readonly confirm_modal_title?: string;
  readonly direct_debit_gc_id_label?: string;
  readonly guarantee_url?: string;
  readonly next_possible_charge_date?: string;
  readonly tooltip_pt_info?: string;
  readonly uk_already_setup_dd_text?: string;
}

/** The signed-in client's stored methods, with what the add form of the business's gateway needs. */
export interface PayMethodRecord extends DebitsuccessRecord, EzidebitRecord {
  readonly gateway_name?: string;
  readonly cards?: readonly StripeCard[];
  readonly card_data?: Raw & { readonly source_type?: string; readonly need_stripe_js_verification?: Flag };
  readonly bank_account_data?: Raw;
  readonly stripe_publishable_key?: string;
  readonly is_disabled_debitsuccess_gateway_for_non_store?: Flag;
}

export interface DebitsuccessScheduleBody {
  readonly client_id: string;
  readonly MinimumEffectiveDatePicker: string;
  readonly MinimumEffectiveDate: string;
  readonly PreviousScheduleEndDatePicker: string | null;
  readonly PreviousScheduleEndDate: string;
  readonly Installment: number | null;
  readonly PaymentFrequency: string;
}

export interface DebitsuccessSuspensionBody {
  readonly client_id: string;
  readonly EffectiveDate: string;
  readonly effective_date: string;
  readonly susp_fee: number;
  readonly SuspensionFeeFrequency: string;
  readonly ds_suspension_cycle_mode?: number;
  readonly NumberOfPaymentCycles?: number | null;
}

export interface PaysmartSuspensionBody {
  readonly client_id: string;
  readonly is_unlimited_suspension?: boolean;
  readonly suspension_start_date: string;
  readonly suspension_end_date?: string;
  readonly show_suspension_fee?: boolean;
  readonly suspension_fee: number;
  readonly suspension_fee_frequency: string;
}

/** One gateway of the business's integration settings. */
export interface GatewaySetting {
  readonly is_connected?: Flag;
  readonly clientpay_debitsuccess_client_charge?: number | string | null;
  readonly clientpay_debitsuccess_late_fee?: number | string | null;
  readonly clientpay_ezidebit_do_not_retry?: Flag;
  readonly clientpay_paysmart_customer_pay_fees?: Flag;
  readonly online_payments?: Flag;
  readonly paypal_email?: string;
}
