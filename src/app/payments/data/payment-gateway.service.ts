/*
 * Sends the requests about payment gateways: the business's own settings, the clients' stored
 * methods, and their schedules and suspensions. The public members pick an action and shape a
 * body, and most hand it to a private helper. Of these, readClient is for reads that may find
 * nothing, set for plain changes, setNamed for replies wrapped under the action's name, and
 * changeSetting for settings. The service keeps no replies, so callers must read again after a
 * change.
 */
import { inject, Service } from '@angular/core';
import { toBit } from '#core/format/checks';
import {
  DebitMethods,
  DebitsuccessClientSettings,
  DebitsuccessSubAccount,
} from '#core/models/payments/debitsuccess-record';
import {
  EzidebitRecord,
  GocardlessRecord,
  PayMethodRecord,
  PaysmartRecord,
  StripeRecord,
} from '#core/models/payments/gateway-records';
import { PaymentGateway as Gateway } from '#core/models/payments/payment-gateway';
import {
  DebitsuccessSetting,
  EzidebitSetting,
  GatewaySettings,
  MerchantStatus,
  PaypalSetting,
  PaysmartSetting,
} from '#core/models/payments/payment-integration-settings';
import { ApiActionResult, orNone, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { BusinessService } from '#core/rules/business.service';
import {
  BankDetails,
  CardDetails,
  DebitsuccessMethodBody,
  DebitsuccessScheduleBody,
  DebitsuccessSuspensionBody,
  GocardlessAccountBody,
  PaysmartMethodBody,
  PaysmartSuspensionBody,
} from './method-bodies';
import { isNoClientCard } from './stored-method';

/**
 * Here `success` carries the data itself, not just a yes or no.
 */
type Wrapped<T> = { readonly success?: T };
/** What a form sends of one gateway's settings. */
type GatewaySetting = Partial<DebitsuccessSetting & EzidebitSetting & PaysmartSetting & PaypalSetting>;
type ForClient = { readonly client_id: string };

/**
 * The record is sent as it is, so these names are the keys of the request, "secont_microdeposit"
 * included.
 */
export interface MicroDeposits {
  readonly source_id: string;
  readonly first_microdeposit: number | string;
  readonly secont_microdeposit: number | string;
}

/**
 * Both codes must be given, with null for one that the query goes without.
 */
export interface BankNameQuery {
  readonly account_number: string;
  readonly branch_code: string | null;
  readonly bank_code: string | null;
}

const { GET_ACTION, ADD_ACTION, EDIT_ACTION, DELETE_ACTION, REPLACE_ACTION } = Gateway;
/**
 * Callers send the result under different keys: Debitsuccess as `action`, Ezidebit as `mode`.
 */
const addOrReplace = (isAdd: boolean) => (isAdd ? ADD_ACTION : REPLACE_ACTION);

/** The requests of all gateways. */
@Service()
export class PaymentGatewayService extends ApiService {
  private readonly business = inject(BusinessService);

  // The business's settings
  getSetting = () => this.hapiGet<GatewaySettings>(Gateway.SETTING_REQUEST);
  /** A false `success` says that no gateway has any. */
  getSettingDetails = async () =>
    orNone(await this.hapiQuery<Wrapped<GatewaySettings>>(Gateway.SETTING_REQUEST, { mode: GET_ACTION }));
  disconnectStripeSetting = () => this.changeSetting(Gateway.DISCONNECT_ACTION);
  /**
   * With is_connected off, the save becomes an enable request that carries the off value, and the
   * two charges on the form are not sent.
   */
  saveDebitsuccessSetting = (setting: GatewaySetting) =>
    toBit(setting.is_connected)
      ? this.changeSetting(EDIT_ACTION, {
          clientpay_debitsuccess_client_charge: setting.clientpay_debitsuccess_client_charge,
          clientpay_debitsuccess_late_fee: setting.clientpay_debitsuccess_late_fee,
        })
      : this.enableDebitsuccessSetting(setting);
  /**
   * Called directly, this can also switch the gateway on. The save above comes here only to switch
   * it off.
   */
  enableDebitsuccessSetting = ({ is_connected }: GatewaySetting) =>
    this.changeSetting(Gateway.ENABLE_ACTION, { clientpay_debitsuccess_enabled: toBit(is_connected) });
  /**
   * Branches as the Debitsuccess save does: the retry option is sent only while the gateway stays
   * connected.
   */
  saveEzidebitSetting = (setting: GatewaySetting) =>
    toBit(setting.is_connected)
      ? this.changeSetting(EDIT_ACTION, {
          clientpay_ezidebit_do_not_retry: toBit(setting.clientpay_ezidebit_do_not_retry),
        })
      : this.enableEzidebitSetting(setting);
  enableEzidebitSetting = ({ is_connected }: GatewaySetting) =>
    this.changeSetting(Gateway.ENABLE_ACTION, { clientpay_ezidebit_enabled: toBit(is_connected) });
  /**
   * Here the option goes out as the form holds it, without toBit.
   */
  savePaysmartSetting = (setting: GatewaySetting) =>
    toBit(setting.is_connected)
      ? this.changeSetting(EDIT_ACTION, {
          clientpay_paysmart_customer_pay_fees: setting.clientpay_paysmart_customer_pay_fees,
        })
      : this.enablePaysmartSetting(setting);
  enablePaysmartSetting = ({ is_connected }: GatewaySetting) =>
    this.changeSetting(Gateway.ENABLE_ACTION, { clientpay_paysmart_enabled: toBit(is_connected) });
  /**
   * Uses set rather than changeSetting, so no payment_type is sent; `paypal: 1` marks the gateway
   * instead.
   */
  savePaypalSetting = ({ online_payments, paypal_email }: GatewaySetting) =>
    this.set(Gateway.SETTING_REQUEST, {
      mode: EDIT_ACTION,
      paypal: 1,
      online_payments: toBit(online_payments),
      paypal_email,
    });

  // Stripe, and US bank accounts
  getStripePublicKey = async () =>
    withMember<{ readonly stripe_publishable_key?: string }>(
      await this.hapiGet(Gateway.PT_SETTINGS, { mode: 'pt', fields: ['stripe_publishable_key'] }),
      Gateway.PT_SETTINGS,
    );
  /**
   * The reply is returned as it came, without the orNone step that readClient adds for other
   * gateways.
   */
  getClientStripe = (client_id: string) =>
    this.hapiQuery<StripeRecord>(Gateway.MANAGE_STRIPE_REQUEST, { action: GET_ACTION, client_id });
  /**
   * The key for the card is stripe_card_id when adding, but card_id when choosing the default or
   * deleting.
   */
  saveStripeCard = (client_id: string, stripe_card_id: string) =>
    this.set(Gateway.MANAGE_STRIPE_REQUEST, { action: ADD_ACTION, client_id, stripe_card_id });
  setDefaultStripe = (client_id: string, card_id: string) =>
    this.set(Gateway.MANAGE_STRIPE_REQUEST, { action: Gateway.SET_DEFAULT_ACTION, client_id, card_id });
  deleteClientStripe = (client_id: string, card_id: string) =>
    this.set(Gateway.MANAGE_STRIPE_REQUEST, { action: DELETE_ACTION, client_id, card_id });
  onAddACHBankAccountStripe = (
    record: ForClient & { readonly account: unknown; readonly stripe_source_token: string },
  ) => this.setNamed(Gateway.ADD_ACH_STRIPE, record);
  /**
   * attempts_left sits inside the member that setNamed unwraps, next to the result.
   */
  onVerifyACH = (record: MicroDeposits) =>
    this.setNamed<ApiActionResult & { readonly attempts_left?: number }>(Gateway.VERIFICATE_BY_STRIPE, record);
  onAddPlaid = (
    record: ForClient & { readonly public_token: string; readonly account: unknown; readonly institution: unknown },
  ) => this.setNamed(Gateway.ATTACH_BANK_ACCOUNT_FROM_PLAID, record);
  /**
   * This is a read, yet its reply is wrapped under the action's name too, so it is unwrapped here.
   */
  getPlaidLinkToken = async (client_id: string) =>
    withMember<{ readonly link_token?: string }>(
      await this.hapiGet(Gateway.GET_PLAID_LINK_TOKEN, { client_id }),
      Gateway.GET_PLAID_LINK_TOKEN,
    );

  // DebitSuccess
  getClientDebitsuccess = (client_id: string) =>
    this.readClient<Wrapped<DebitsuccessClientSettings>>(Gateway.MANAGE_DEBITSUCCESS_REQUEST, {
      action: GET_ACTION,
      client_id,
    });
  getClientDebitsuccessContract = (client_id: string) =>
    this.hapiGet<readonly { readonly id: string }[]>(Gateway.GET_CLIENT_DEBITSUCCESS_CONTRACT_REQUEST, { client_id });
  emailContract = (client_id: string) => this.set('email_contract', { client_id });
  deleteClientDebitsuccess = (client_id: string) =>
    this.set(Gateway.MANAGE_DEBITSUCCESS_REQUEST, { action: DELETE_ACTION, client_id });
  getClientDebitsuccessSubAccounts = (client_id: string) =>
    this.hapiGet<readonly DebitsuccessSubAccount[]>(Gateway.DEBITSUCCESS_SUB_ACCOUNTS_REQUEST, { client_id });
  saveDebitSuccessPaymentCategory = (client_id: string, payment_category_id: string | null) =>
    this.set(Gateway.DEBITSUCCESS_PAYMENT_CATEGORY_REQUEST, { client_id, payment_category_id });
  saveDebitsuccessRecurringPayment = (record: DebitsuccessScheduleBody) =>
    this.set(Gateway.DEBITSUCCESS_RECURRING_PAYMENT_REQUEST, record);
  /**
   * Names one schedule by its id, whereas saveDebitsuccessSuspension sends dates and a fee for the
   * client.
   */
  suspendRecurringPayment = (client_id: string, ds_schedule_id: string) =>
    this.set(Gateway.DEBITSUCCESS_RECURRING_SUSPEND_REQUEST, { client_id, ds_schedule_id });
  /**
   * Adding a suspension, saving a note and deleting share one request and differ only in `mode`.
   * It is set after the spread, so a member of the record cannot replace it.
   */
  saveDebitsuccessSuspension = (record: DebitsuccessSuspensionBody) =>
    this.set(Gateway.MANAGE_DEBITSUCCESS_SUSPENSION_REQUEST, { ...record, mode: ADD_ACTION });
  saveDebitsuccessSuspensionNote = (client_id: string, ds_schedule_id: string, note: string) =>
    this.set(Gateway.MANAGE_DEBITSUCCESS_SUSPENSION_REQUEST, { mode: 'save_note', client_id, ds_schedule_id, note });
  deleteDebitsuccessSuspensionNote = (client_id: string, ds_schedule_id: string) =>
    this.set(Gateway.MANAGE_DEBITSUCCESS_SUSPENSION_REQUEST, { mode: 'delete', client_id, ds_schedule_id });
  /**
   * The record already uses `mode` for the kind of method, so adding or replacing has to travel as
   * `action`. Sending it as `mode` would overwrite the kind.
   */
  saveDebitsuccessCard = (record: DebitsuccessMethodBody, isAdd: boolean) =>
    this.set(Gateway.MANAGE_DEBITSUCCESS_REQUEST, { ...record, action: addOrReplace(isAdd) });

  // Ezidebit
  getClientEzidebit = (client_id: string) =>
    this.readClient<Wrapped<EzidebitRecord>>(Gateway.MANAGE_EZIDEBIT_REQUEST, { mode: GET_ACTION, client_id });
  deleteClientEzidebit = (client_id: string) =>
    this.set(Gateway.MANAGE_EZIDEBIT_REQUEST, { mode: DELETE_ACTION, client_id });
  /**
   * Cards and bank accounts go to two different requests here, while Debitsuccess takes both
   * through one. `mode` is free for adding or replacing, as these bodies have no such member.
   */
  saveEziDebitCard = (record: ForClient & CardDetails, isAdd: boolean) =>
    this.set(Gateway.MANAGE_EZIDEBIT_REQUEST, { ...record, mode: addOrReplace(isAdd) });
  saveEziDebitBankAccount = (record: ForClient & BankDetails, isAdd: boolean) =>
    this.set(Gateway.MANAGE_EZIDEBIT_BANK_ACCOUNT_REQUEST, { ...record, mode: addOrReplace(isAdd) });
  /**
   * In the client app the id is not sent, and cid is ignored.
   */
  getEzidebitRef = (isClientApp: boolean, cid: string) =>
    this.hapiGet<{ readonly ezi_ref?: string }>(
      isClientApp ? 'client_get_ezidebit_ref' : 'pt_get_ezidebit_ref',
      isClientApp ? {} : { cid },
    );

  // Paysmart
  getClientPaysmart = (client_id: string) =>
    this.readClient<Wrapped<PaysmartRecord>>(Gateway.MANAGE_PAYSMART_REQUEST, { action: GET_ACTION, client_id });
  /** Where the client has a method, this buys the membership, so it counts as a change. */
  getClientPaysmartStoreMembership = async (store_membership_id: string) =>
    orNone(
      await this.hapiSet<Wrapped<PaysmartRecord> & { readonly clientpay_data?: DebitMethods }>(
        Gateway.MANAGE_PAYSMART_REQUEST,
        { action: GET_ACTION, store_membership_id },
      ),
    );
  getPaysmartAdminFee = () => this.hapiQuery<readonly string[]>(Gateway.MANAGE_PAYSMART_ADMIN_FEES_REQUEST, {});
  savePaysmartSuspension = (record: PaysmartSuspensionBody) =>
    this.set(Gateway.MANAGE_PAYSMART_SUSPENSION_REQUEST, { ...record, action: ADD_ACTION });
  deletePaysmartSuspension = (client_id: string) =>
    this.set(Gateway.MANAGE_PAYSMART_SUSPENSION_REQUEST, { client_id, action: 'remove' });
  /**
   * The action is EDIT_ACTION even for a first method. What tells a new one from a replacement is
   * update_mode in the record, 0 or 1.
   */
  savePaysmartRecurringPayment = (record: PaysmartMethodBody) =>
    this.set(Gateway.MANAGE_PAYSMART_REQUEST, { ...record, action: EDIT_ACTION });

  // GoCardless
  getClientGoCardless = (cid: string) =>
    this.hapiGet<GocardlessRecord>(Gateway.GC_GET_SETTING_FOR_SCHEME_REQUEST, { cid });
  /**
   * The GoCardless reads name the client `cid`, not client_id; the type does not guard a query
   * that mixes them up.
   */
  getGoCardlessBankName = (query: BankNameQuery) =>
    this.hapiGet<{ readonly bank_name?: string }>(Gateway.GC_GET_BANK_NAME_REQUEST, query);
  /**
   * `success` holds a string here, not a flag.
   */
  getGoCardlessMandate = (cid: string) => this.hapiGet<Wrapped<string>>(Gateway.GC_GET_MANDATEATE_PDF_REQUEST, { cid });
  getGoCardlessSetting = () => this.hapiGet<MerchantStatus>(Gateway.GC_MERCHANT_ACCOUNT_STATUS_REQUEST);
  saveAutoRetryFailedGocardlessSetting = (days: number | string | null) =>
    this.set(Gateway.GC_SET_AUTO_RETRY_FAILED_PAYMENT_DAYS_REQUEST, { days });
  /**
   * Adding and replacing are two separate requests, so the body needs no mode and goes out
   * unchanged.
   */
  saveGocardlessCard = (record: GocardlessAccountBody, isAdd: boolean) =>
    this.set(isAdd ? Gateway.GC_ADD_BANK_ACCOUNT_REQUEST : Gateway.GC_REPLACE_BANK_ACCOUNT_REQUEST, record);
  deleteGocardlessCard = (clientId: string) =>
    this.hapiDelete<ApiActionResult>(Gateway.GC_DELETE_BANK_ACCOUNT_REQUEST, clientId);
  /**
   * There is no id to pass, as the request concerns the business's own connection.
   */
  disconnectGocardlessSetting = () =>
    this.hapiDelete<ApiActionResult>(Gateway.DISCONNECT_GOCARDLESS_REQUEST, undefined);

  // The signed-in client
  getClientPaymethods = () =>
    this.hapiGet<{ readonly paymethod_data?: PayMethodRecord }>(Gateway.CLIENT_PAYMETHODS_REQUEST);
  /**
   * The inner name is the imported function, not this member, so the call does not recurse. The
   * business is asked on each call; where it allows ACH, a Stripe record that still needs
   * verification counts as lacking a method.
   */
  isNoClientCard = (record: PayMethodRecord) => isNoClientCard(record, this.business.isAllowAchPayment());

  /** A client without a record there is answered with a false `success`. */
  private async readClient<T>(action: string, query: object) {
    return orNone(await this.hapiQuery<T>(action, query));
  }

  private set(action: string, record: object) {
    return this.hapiSet<ApiActionResult>(action, record);
  }

  /** For the actions that answer under their own name, whatever `message` says. */
  private async setNamed<T = ApiActionResult>(action: string, record: object) {
    // Works only for an action whose constant equals the name of the member in the reply.
    return withMember<T>(await this.hapiSet(action, record), action);
  }

  /** The server expects `payment_type` "stripe" whichever gateway is changed. */
  private changeSetting(mode: string, fields: object = {}) {
    // The order matters: payment_type comes after the fields, so they cannot replace it, but a
    // `mode` among the fields would win over the argument. Without fields, as for Stripe's
    // disconnection, just the mode and the type are sent.
    return this.set(Gateway.SETTING_REQUEST, { mode, ...fields, payment_type: Gateway.STRIPE });
  }
}
