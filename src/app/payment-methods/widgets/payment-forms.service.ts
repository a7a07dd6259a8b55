import { inject, Service } from '@angular/core';
import { isSameId } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { fullName } from '#core/format/words';
import { GocardlessSettings, MethodKind, PayMethodRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { toBoolean } from '#core/models/value-parsers';
import { BusinessService } from '#core/rules/business.service';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Payer } from '#payments/data/add-payment-method';
import {
  DebitsuccessSettings,
  EzidebitSettings,
  PaysmartSettings,
  preClientDebitsuccessSettings,
  preClientEziDebitSettings,
  preClientPaysmartSettings,
} from '#payments/data/gateway-forms';
import { preClientGocardlessSetting } from '#payments/data/gocardless-settings';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { isPresent } from '#payments/data/stored-method';
import { Added, BuyItem, CaptureOptions, ContractClient } from '../data/capture';

const { STRIPE, GOCARDLESS, STRIPE_GOCARDLESS, DEBITSUCCESS, EZIDEBIT } = PaymentGateway;

const usable = (result: unknown): Added | undefined => (result ? 'usable' : undefined);

/** Opens the forms that add a card or bank account. Each resolves with nothing when its form was left unsaved. */
@Service()
export class PaymentFormsService {
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly business = inject(BusinessService);
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly run = injectRun();

  /** True when the signed-in client can pay now. One who has no usable method is asked to add one first. */
  async openClientPay(buyItem?: BuyItem, isPaysmartPurchase = false): Promise<boolean> {
    if (isPaysmartPurchase) return !!buyItem && this.openPaysmartClientPay(buyItem);
    const answer = await this.run.load(() => this.paymentGatewayService.getClientPaymethods());
    if (!answer) return false;
    const record = answer.paymethod_data ?? {};
    if (!this.paymentGatewayService.isNoClientCard(record)) return true;
    if (toBoolean(record.is_disabled_debitsuccess_gateway_for_non_store) && !buyItem) {
      this.toast.danger('You can enter payment details only for purchases in online store');
      return false;
    }
    return (await this.openClientPaymentGateway(this.state.globalState.user, record, buyItem)) === 'usable';
  }

  async openClientPaymentGateway(user: Payer, record: PayMethodRecord, buyItem?: BuyItem): Promise<Added | undefined> {
    const { gateway_name: gateway, stripe_publishable_key: key } = record;
    switch (gateway) {
      case STRIPE:
        if (this.business.isAllowAchPayment()) return this.openStripeAndAchForm(user.id, key, fullName(user));
        return usable(await this.openStripeForm(user.id, key));
      case DEBITSUCCESS:
        return usable(await this.openDebitsuccessForm(user.id, preClientDebitsuccessSettings(record), { buyItem }));
      case EZIDEBIT:
        return usable(await this.openEziDebitForm(user, preClientEziDebitSettings(record)));
      case STRIPE_GOCARDLESS:
      case GOCARDLESS:
        return usable(await this.openStripeOrGocardlessPay(user.id, record));
      default:
        return undefined;
    }
  }

  /** Resolves with the new card's token id. */
  async openStripeForm(clientId: string, publicKey: string | undefined) {
    const { PaymentGatewayStripeFormComponent } = await import('../stripe/stripe-form.dialog');
    return this.dialogs.open(PaymentGatewayStripeFormComponent, { clientId, publicKey });
  }

  async openAchForm(clientId: string, publicKey: string | undefined) {
    const { PaymentGatewayAchFormComponent } = await import('../ach/ach-form.dialog');
    const added = await this.dialogs.open(PaymentGatewayAchFormComponent, { clientId, publicKey });
    if (added === 'unverified') await this.openAchVerifyNotify();
    return added;
  }

  async openAchVerifyNotify(): Promise<void> {
    const { PaymentGatewayAchVerifyNotifyModal } = await import('../ach/ach-verify-notify.dialog');
    await this.dialogs.open(PaymentGatewayAchVerifyNotifyModal, {}, { shape: 'popup' });
  }

  async openStripeAndAchForm(
    clientId: string,
    publicKey: string | undefined,
    clientName = '',
  ): Promise<Added | undefined> {
    const { PaymentGatewayStripeAchFormComponent } = await import('../ach/stripe-ach-form.dialog');
    return this.dialogs.open(PaymentGatewayStripeAchFormComponent, { clientId, publicKey, clientName });
  }

  /** After a trainer has set up a recurring payment with it, the managed client's contract is offered. */
  async openDebitsuccessForm(
    clientId: string,
    settings: DebitsuccessSettings,
    { type, membership, buyItem }: CaptureOptions = {},
  ): Promise<boolean> {
    const { PaymentGatewayDebitsuccessFormComponent } = await import('../debitsuccess/debitsuccess-form.dialog');
    const inputs = { clientId, settings, type, membership, buyItem };
    const saved = await this.dialogs.open(PaymentGatewayDebitsuccessFormComponent, inputs);
    const client = this.state.clientsState.management.currentItem;
    if (saved?.hasContract && client && isSameId(client.id, clientId)) void this.openDebitContract(client);
    return !!saved;
  }

  /** Without `isAdd` it replaces the stored method. */
  async openEziDebitForm(client: Payer, settings: EzidebitSettings, isAdd = true, type?: MethodKind) {
    const { PaymentGatewayEzidebitFormComponent } = await import('../ezidebit/ezidebit-form.dialog');
    return !!(await this.dialogs.open(PaymentGatewayEzidebitFormComponent, { client, settings, type, isAdd }));
  }

  async openPaysmartForm(clientId: string, settings: PaysmartSettings, buyItem?: BuyItem) {
    const { PaymentGatewayPaysmartFormComponent } = await import('../paysmart/paysmart-form.dialog');
    return !!(await this.dialogs.open(PaymentGatewayPaysmartFormComponent, { clientId, settings, buyItem }));
  }

  async openGocardlessForm(clientId: string, settings: GocardlessSettings, isAdd = true) {
    const { PaymentGatewayGocardlessFormComponent } = await import('../gocardless/gocardless-form.dialog');
    return !!(await this.dialogs.open(PaymentGatewayGocardlessFormComponent, { clientId, settings, isAdd }));
  }

  /** Resolves with the gateway at which a method was saved. With `type` only that gateway is offered. */
  async openStripeAndGocardlessForm(
    clientId: string,
    gocardlessSetting: GocardlessSettings,
    stripeSetting: { readonly stripe_publishable_key?: string },
    type?: typeof STRIPE | typeof GOCARDLESS,
  ) {
    const { PaymentGatewayStripeGocardlessFormComponent } = await import('../stripe/stripe-gocardless-form.dialog');
    const inputs = { clientId, gocardlessSetting, stripeSetting, type };
    return this.dialogs.open(PaymentGatewayStripeGocardlessFormComponent, inputs);
  }

  /** Offers to e-mail the contract of a direct debit that was just set up. */
  async openDebitContract(client: ContractClient): Promise<void> {
    const load = async () => dataOf(await this.paymentGatewayService.getClientDebitsuccessContract(client.id));
    // It is only an offer: without it, the toast of what was set up stays.
    const contracts = await this.loader.hold(load).catch(this.toast.failure);
    if (!Array.isArray(contracts) || !contracts.length) return;
    const { PaymentGatewayDebitsuccessContractComponent } = await import('../contract/contract.dialog');
    if (!(await this.dialogs.open(PaymentGatewayDebitsuccessContractComponent, { client, contracts }))) return;
    await this.run({
      once: ['contract email', client.id],
      send: () => this.paymentGatewayService.emailContract(client.id),
      expect: 'success',
      done: 'Email has been sent',
      refused: 'Sorry, something went wrong.',
    });
  }

  private async openPaysmartClientPay(buyItem: BuyItem): Promise<boolean> {
    // With a stored method, this request is the purchase.
    const answer = await this.run({
      once: buyItem.deed,
      send: () => this.paymentGatewayService.getClientPaysmartStoreMembership(buyItem.id),
      done: null,
    });
    if (!answer) return false;
    if (isPresent(answer.data.clientpay_data)) return true;
    const settings = preClientPaysmartSettings(answer.data.success ?? {});
    return this.openPaysmartForm(this.state.globalState.user.id, settings, buyItem);
  }

  private async openStripeOrGocardlessPay(clientId: string, record: PayMethodRecord): Promise<boolean> {
    const answer = await this.run.load(() => this.paymentGatewayService.getClientGoCardless(clientId));
    if (!answer) return false;
    const settings = preClientGocardlessSetting(answer);
    if (record.gateway_name === GOCARDLESS) return this.openGocardlessForm(clientId, settings);
    return !!(await this.openStripeAndGocardlessForm(clientId, settings, record));
  }
}
