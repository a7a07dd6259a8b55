import type { AnyFlag, DebitMethods, DebitsuccessClientSettings, StoredDetails, Texts } from './debitsuccess-record';
import type { PaymentGateway } from './payment-gateway';

export type MethodKind = typeof PaymentGateway.CREDIT_CARD | typeof PaymentGateway.BANK_ACCOUNT;

export interface StripeCard {
  readonly id: string;
  readonly is_default?: AnyFlag;
  readonly card_brand?: string;
  readonly card_last4?: string;
  readonly card_exp_month?: number | string;
  readonly card_exp_year?: number | string;
  readonly name?: string;
  readonly expired_card?: AnyFlag;
  readonly stripe_source_type?: string;
  readonly need_stripe_js_verification?: AnyFlag;
  readonly failed_verification_attempts?: number | string;
  /** JSON text. */
  readonly ach_account?: string;
  // The same under other names, which count where those above are missing.
  readonly source_type?: string;
  readonly ccnumber?: number | string;
  readonly last4?: string;
  readonly exp_month?: number | string;
  readonly exp_year?: number | string;
}

export interface StripeRecord {
  readonly cards?: readonly StripeCard[];
  readonly card_details?: { readonly stripe_source_type?: string; readonly need_stripe_js_verification?: AnyFlag };
  readonly stripe_publishable_key?: string;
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

export interface PaysmartRecord {
  readonly clientpay_data?: DebitMethods;
  readonly clientpay_form_data?: {
    readonly clientpay_extra_fields?: Texts;
    readonly authorisation?: Texts;
    readonly fees?: readonly string[];
  };
  /** Markup, for the panel. The row "agreement" is a text of its own. */
  readonly clientpay_paysmart_prepared_data?: readonly { readonly name: string; readonly value: string }[];
  /** A suspension that is set. */
  readonly clientpay_paysmart_data?: { readonly suspension_date?: string; readonly suspension_end_date?: string };
}

export interface GocardlessMandate {
  readonly mandate_status?: string;
  readonly next_possible_charge_date?: string;
  readonly account_number?: string;
  readonly iban?: string;
  readonly bank_code?: string;
  readonly bank_name?: string;
  readonly branch_code?: string;
  readonly reference?: string;
}

export interface GocardlessRecord {
  readonly scheme?: string;
  readonly client?: Readonly<Partial<Record<'email' | 'phone1' | 'phone2' | 'address' | 'city' | 'zip', string>>>;
  readonly creditor_info?: { readonly gc_cr_id?: string; readonly gc_name?: string; readonly reference?: string };
  readonly gocardless_info?: GocardlessMandate;
  readonly show_account_holder_name?: AnyFlag;
  readonly show_confirm_checkbox?: AnyFlag;
  readonly show_confirm_multi_account_checkbox?: AnyFlag;
  readonly show_privacy_notice?: AnyFlag;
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
export interface PayMethodRecord extends DebitsuccessClientSettings, EzidebitRecord {
  readonly gateway_name?: string;
  readonly cards?: readonly StripeCard[];
  readonly card_data?: StoredDetails & {
    readonly source_type?: string;
    readonly need_stripe_js_verification?: AnyFlag;
  };
  readonly bank_account_data?: StoredDetails;
  readonly stripe_publishable_key?: string;
  readonly is_disabled_debitsuccess_gateway_for_non_store?: AnyFlag;
}

type ClientField = 'email' | 'phone_number' | 'address' | 'city' | 'zip_code';
type CreditorField = 'gc_cr_id' | 'gc_name' | 'reference' | 'direct_debit_logo' | 'gocardless_term_label';
type AccountField = 'bank_code' | 'bank_name' | 'branch_code' | `bsb${1 | 2}` | `account_number${'' | 1 | 2}`;

/** The client's GoCardless record with the fields that the form and the panel show. */
export type GocardlessSettings = GocardlessRecord &
  Readonly<Partial<Record<ClientField | CreditorField | AccountField | 'status', string>>>;

/** A client's record at any gateway, each of which reads its own members. All of them are optional. */
export type GatewayRecord = StripeRecord & GocardlessSettings & PayMethodRecord & PaysmartRecord;
