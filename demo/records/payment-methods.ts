import type { PaymentGatewayId } from './business';
import type { Flag, NewTable, Row } from './table';

/** A gateway as the business has set it up. No real key or password is ever held. */
export interface GatewaySettingRecord extends Row {
  gateway: PaymentGatewayId;
  is_allowed: Flag;
  is_connected: Flag;
  options: Readonly<Record<string, unknown>>;
}

/** A client's card or bank account: its last digits, never the whole number. */
export interface PaymentMethodRecord extends Row {
  client_id: string;
  gateway: PaymentGatewayId;
  kind: 'card' | 'ach' | 'bank';
  brand: string;
  last_digits: string;
  exp_month: number | '';
  exp_year: number | '';
  holder: string;
  is_default: Flag;
  need_stripe_js_verification: Flag;
  failed_verification_attempts: number;
  bank: string;
  branch: string;
  mandate_status: string;
  /** The address and the like, where the gateway asks for them. */
  billing?: Readonly<Record<string, string>>;
}

export const paymentMethodTables = (table: NewTable) => ({
  gateway_settings: table<GatewaySettingRecord>(),
  payment_methods: table<PaymentMethodRecord>(),
});
