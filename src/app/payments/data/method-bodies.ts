import type { MethodKind } from '#core/models/payments/gateway-records';

// What the forms send to store a method. These hold whole numbers: they are sent once, and never kept or logged.

export interface CardDetails {
  readonly name: string;
  readonly ccnumber: string;
  readonly exp_month: number;
  readonly exp_year: number;
}

export interface BankDetails {
  readonly bsb1: string;
  readonly bsb2: string;
  readonly account_name: string;
  readonly account_no: string;
}

/** The recurring payment that is set up together with a method. */
export interface FirstPaymentBody {
  readonly payment_start_date: string;
  readonly payment_term_count: number;
  readonly unlimited_payment?: boolean;
  readonly payment_term_period: string;
  readonly term_period_unlimited: string;
  readonly payment_amount: number | null;
}

/** The business's billing fields stand beside these members, under the provider's own keys. */
export type DebitsuccessMethodBody = (CardDetails | BankDetails) &
  Partial<FirstPaymentBody> & {
    readonly client_id: string;
    readonly mode: MethodKind;
    readonly membership_client_id?: string;
    readonly assign_client_membership_id?: string;
    readonly store_membership_id?: string;
    readonly store_membership_start_date?: string;
  };

export interface PaysmartMethodBody {
  readonly client_id: string;
  readonly recpayment: FirstPaymentBody & { readonly payment_name: string; readonly minimal_term?: number };
  /** 1 replaces the stored method and its payment. */
  readonly update_mode: 0 | 1;
  readonly start_date: string;
  readonly discount_id: string;
  readonly extra: Readonly<Record<string, string>>;
  readonly paydetails: CardDetails | BankDetails;
  /** The server spells the second key so. */
  readonly authorisation: { readonly 'authorisation-first': 1; readonly accept_onditions: 1 };
  readonly store_membership_id?: string;
}

type HolderField = 'account_holder_name' | 'client_email' | 'phone_number' | 'address' | 'city' | 'zip';
type NumberField = 'iban' | 'bank_code' | 'branch_code' | `bsb${1 | 2}` | `account_number${'' | 1 | 2}`;

/** Which of the fields are sent depends on the scheme. */
export type GocardlessAccountBody = Readonly<{ cid: string } & Partial<Record<HolderField | NumberField, string>>>;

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
