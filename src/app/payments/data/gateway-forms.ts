import { DebitsuccessClientSettings } from '#core/models/payments/debitsuccess-record';
import { EzidebitRecord, PaysmartRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { isNoClientCard, isPresent } from './stored-method';

/** A billing field that the provider asks for. Exactly one of the flags is true. */
export interface ExtraField {
  readonly key: string;
  readonly label: string;
  readonly value: string | null;
  readonly isMobile: boolean;
  readonly isState?: boolean;
  readonly isBirthDay?: boolean;
  readonly isDefault: boolean;
}

/** What a provider asks of a client who stores a method there. */
export interface MethodSettings {
  readonly extraFields: readonly ExtraField[];
  /** The new method takes the place of a stored one. */
  readonly hasMethod: boolean;
}

export interface DebitsuccessSettings extends MethodSettings {
  readonly debitTerm?: string;
  readonly creditCardTerm?: string;
  readonly agreedNotice?: string;
}

export interface Fee {
  readonly name: string;
  readonly amount: string;
}

export interface EzidebitSettings {
  readonly agreementDate?: string;
  readonly debitFees: readonly Fee[];
  readonly creditCardFees: readonly Fee[];
  readonly endPoint?: string;
  readonly publicKey?: string;
}

export interface PaysmartSettings extends MethodSettings {
  readonly terms: readonly { readonly key: string; readonly label: string }[];
  readonly fees: readonly string[];
}

const PAYSMART_FIELDS = { Suburb: null, State: null, PostCode: null, Address: null, Mobile: null, Birthday: null };

export function preClientDebitsuccessSettings(record: DebitsuccessClientSettings): DebitsuccessSettings {
  const labels = record.debitsuccess_default_extra_client_fields || record.debitsuccess_extra_fields || {};
  const values = record.debitsuccess_clientpay_extra_fields || record.debitsuccess_extra_fields_values || {};
  return {
    extraFields: Object.entries(labels).map(([key, label]) => {
      const isMobile = key === PaymentGateway.MOBILE_EXTRA_FIELD_KEY;
      const isState = key === PaymentGateway.STATE_EXTRA_FIELD_KEY;
      return {
        key,
        label: label ?? '',
        value: values[key] || null,
        isMobile,
        isState,
        isDefault: !isMobile && !isState,
      };
    }),
    hasMethod: !isNoClientCard({ ...record, gateway_name: PaymentGateway.DEBITSUCCESS }, false),
    debitTerm: record.debitsuccess_terms_direct_debit,
    creditCardTerm: record.debitsuccess_terms_credit_card,
    agreedNotice: record.debitsuccess_agreed_notice,
  };
}

export function preClientEziDebitSettings(record: EzidebitRecord): EzidebitSettings {
  const feesOf = (group: string) =>
    Object.values(record.customerFees?.[group] ?? {}).map((fee) => ({ name: fee.FeeName, amount: fee.FeeAmount }));
  return {
    agreementDate: record.clientpay_ezidebit_service_agreement_date,
    debitFees: feesOf('Direct Debit Bank Account'),
    creditCardFees: feesOf('Direct Debit Card Account'),
    endPoint: record.ezidebit_endpoint,
    publicKey: record.ezidebit_public_key,
  };
}

export function preClientPaysmartSettings(record: PaysmartRecord): PaysmartSettings {
  const form = record.clientpay_form_data;
  return {
    hasMethod: isPresent(record.clientpay_data),
    extraFields: Object.entries<string | null | undefined>({ ...PAYSMART_FIELDS, ...form?.clientpay_extra_fields })
      .filter(([key]) => key !== PaymentGateway.BIRTHDAY_YEAR_EXTRA_FIELD_KEY)
      .map(([key, value]) => {
        const isMobile = key === PaymentGateway.MOBILE2_EXTRA_FIELD_KEY;
        const isBirthDay = key === PaymentGateway.BIRTHDAY_EXTRA_FIELD_KEY;
        const label = isMobile ? 'Mobile Phone' : key;
        return { key, label, value: value ?? null, isMobile, isBirthDay, isDefault: !isMobile && !isBirthDay };
      }),
    terms: Object.entries(form?.authorisation ?? {}).map(([key, text]) => ({
      key,
      label: (text ?? '').replace('href="#"', ''),
    })),
    fees: form?.fees || [],
  };
}
