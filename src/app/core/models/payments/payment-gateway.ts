/** Constants of the payment gateways: ids, kinds of stored method, sub-actions and actions. */
export class PaymentGateway {
  /**
   * `PaymentType.STRIPE` and `PaymentType.GOCARDLESS` are this id and the next, and `Payment`
   * looks up a payment's `type_id` among them. With a changed text, payments that carry the old
   * one would no longer match and would lose the locks on their amount and type.
   */
  static readonly STRIPE = 'stripe';
  static readonly GOCARDLESS = 'gocardless';
  /**
   * Names a pair, not a gateway: under this key `PaymentIntegrationSettings` holds a plain boolean
   * instead of an object with access flags.
   */
  static readonly STRIPE_GOCARDLESS = 'stripe_and_gocardless';
  static readonly DEBITSUCCESS = 'debitsuccess';
  static readonly EZIDEBIT = 'ezidebit';
  static readonly PAYSMART = 'paysmart';
  static readonly PAYPAL = 'paypal';
  /**
   * Doubles as a payment type: `PaymentType` counts it as client-pay but leaves its amount
   * editable.
   */
  static readonly SEPA = 'sepa';

  /**
   * The endings have an underscore that the kinds below lack, so an id cannot be built from the
   * two: 'debitsuccess_' with `CREDIT_CARD` gives 'debitsuccess_creditcard', which matches nothing
   * here.
   */
  static readonly CLIENT_DEBITSUCCESS_CREDIT_CARD_TYPE = 'debitsuccess_credit_card';
  static readonly CLIENT_DEBITSUCCESS_BANK_ACCOUNT_TYPE = 'debitsuccess_direct_debit';
  static readonly CLIENT_EZIDEBIT_CREDIT_CARD_TYPE = 'ezidebit_credit_card';
  static readonly CLIENT_EZIDEBIT_BANK_ACCOUNT_TYPE = 'ezidebit_direct_debit';
  static readonly CLIENT_PAYSMART_CREDIT_CARD_TYPE = 'paysmart_credit_card';
  static readonly CLIENT_PAYSMART_BANK_ACCOUNT_TYPE = 'paysmart_direct_debit';

  static readonly CREDIT_CARD = 'creditcard';
  static readonly BANK_ACCOUNT = 'directdebit';
  /** A US bank account kept at Stripe. */
  static readonly ACH_BANK = 'ach';
  /**
   * The keys repeat the values of the three constants above as literals, so a new kind or a
   * changed value has to be entered in both places. Looking up `BANK_ACCOUNT` reads the key
   * 'directdebit' and gives 'Bank Account'.
   */
  static readonly CARD_TYPES = {
    creditcard: 'Credit Card',
    directdebit: 'Bank Account',
    ach: 'US Bank Account',
  } as const;
  static readonly BANK_ACCOUNT_TYPE: readonly { value: string; text: string }[] = [
    { value: 'checking', text: 'Checking' },
    { value: 'savings', text: 'Savings' },
  ];
  static readonly DEFAULT_CARD_ICON = 'assets/img/card/default.svg';
  static readonly MAX_ATTEMPS_ACH = 3;
  static readonly DEFAULT_ATTEMPS_ACH = 0;

  /**
   * Australia and New Zealand both call their scheme BECS, so the second carries a suffix. The
   * euro zone's 'sepa_core' is a different text from the gateway id 'sepa', and the two never
   * match in a comparison.
   */
  static readonly GOCARDLESS_SCHEME = {
    AUSTRALIA: 'becs',
    NEW_ZEALAND: 'becs_nz',
    UK: 'bacs',
    EURO_ZONE: 'sepa_core',
  } as const;

  static readonly MOBILE_EXTRA_FIELD_KEY = 'mobile';
  static readonly STATE_EXTRA_FIELD_KEY = 'state';
  /** Paysmart writes its field names in capitals. */
  static readonly MOBILE2_EXTRA_FIELD_KEY = 'Mobile';
  /**
   * Property names are case-sensitive in JavaScript, so this key needs its capital, while
   * 'birthday_year' has none.
   */
  static readonly BIRTHDAY_EXTRA_FIELD_KEY = 'Birthday';
  static readonly BIRTHDAY_YEAR_EXTRA_FIELD_KEY = 'birthday_year';

  static readonly GET_ACTION = 'get';
  static readonly ADD_ACTION = 'add';
  static readonly EDIT_ACTION = 'edit';
  static readonly REPLACE_ACTION = 'replace';
  static readonly DELETE_ACTION = 'delete';
  static readonly ENABLE_ACTION = 'enable';
  static readonly DISCONNECT_ACTION = 'disconnect';
  static readonly SET_DEFAULT_ACTION = 'set_default';

  /**
   * From here on the wording of constant and value often differs: `ADD_ACH_STRIPE` holds
   * 'attach_bank_account_from_stripe_js', so search for the value when you start from a request.
   */
  static readonly ADD_ACH_STRIPE = 'attach_bank_account_from_stripe_js';
  static readonly ATTACH_BANK_ACCOUNT_FROM_PLAID = 'attach_bank_account_from_plaid';
  static readonly CLIENT_PAYMETHODS_REQUEST = 'client_load_paymethods';
  static readonly DEBITSUCCESS_PAYMENT_CATEGORY_REQUEST = 'debitsuccess_payment_category';
  static readonly DEBITSUCCESS_RECURRING_PAYMENT_REQUEST = 'debitsuccess_recurring_payment';
  static readonly DEBITSUCCESS_RECURRING_SUSPEND_REQUEST = 'debitsuccess_recurring_suspend';
  static readonly DEBITSUCCESS_SUB_ACCOUNTS_REQUEST = 'debitsuccess_sub_accounts';
  static readonly DISCONNECT_GOCARDLESS_REQUEST = 'disconnect_gocardless';
  static readonly GC_ADD_BANK_ACCOUNT_REQUEST = 'gocardless_add_bank_account';
  static readonly GC_DELETE_BANK_ACCOUNT_REQUEST = 'gocardless_delete_bank_account';
  static readonly GC_GET_BANK_NAME_REQUEST = 'gocardless_bank_name';
  static readonly GC_GET_MANDATEATE_PDF_REQUEST = 'gocardless_mandate_pdf';
  static readonly GC_GET_SETTING_FOR_SCHEME_REQUEST = 'gocardless_client_settings';
  static readonly GC_MERCHANT_ACCOUNT_STATUS_REQUEST = 'gocardless_merchant_status';
  static readonly GC_REPLACE_BANK_ACCOUNT_REQUEST = 'gocardless_replace_bank_account';
  static readonly GC_SET_AUTO_RETRY_FAILED_PAYMENT_DAYS_REQUEST = 'gocardless_auto_retry_days';
  static readonly GET_CLIENT_DEBITSUCCESS_CONTRACT_REQUEST = 'client_debitsuccess_contracts';
  static readonly GET_PLAID_LINK_TOKEN = 'plaid_link_token';
  static readonly MANAGE_DEBITSUCCESS_REQUEST = 'manage_debitsuccess';
  static readonly MANAGE_DEBITSUCCESS_SUSPENSION_REQUEST = 'manage_debitsuccess_suspension';
  static readonly MANAGE_EZIDEBIT_BANK_ACCOUNT_REQUEST = 'manage_ezidebit_bank_account';
  static readonly MANAGE_EZIDEBIT_REQUEST = 'manage_ezidebit';
  static readonly MANAGE_PAYSMART_ADMIN_FEES_REQUEST = 'manage_paysmart_admin_fees';
  static readonly MANAGE_PAYSMART_REQUEST = 'manage_paysmart';
  static readonly MANAGE_PAYSMART_SUSPENSION_REQUEST = 'manage_paysmart_suspension';
  static readonly MANAGE_STRIPE_REQUEST = 'manage_stripe';
  static readonly PT_SETTINGS = 'pt_settings';
  static readonly SETTING_REQUEST = 'clientpay_settings';
  static readonly VERIFICATE_BY_STRIPE = 'verificate_by_stripe_js';
}
