/*
 * Loads the settings of all payment providers, hands each card its part and carries out the
 * changes the cards emit. Each handler describes its change as data, and `change` runs it: send,
 * merge into the loaded settings, update the signed-in user, load again, leave the page. The
 * GoCardless merchant status is fetched apart and laid over the settings in `gateways`, so `slice`
 * keeps the plain server data.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientService } from '#core/data/client.service';
import { changedFields } from '#core/feedback/draft';
import { injectRun, Step } from '#core/feedback/run';
import { User } from '#core/models/account/user';
import {
  DebitsuccessSetting,
  GocardlessSetting,
  MerchantStatus,
  PaymentIntegrationSettings,
  PaypalSetting,
} from '#core/models/payments/payment-integration-settings';
import { NavParamsService } from '#core/page/nav-params.service';
import { ApiActionResult, content, Refused } from '#core/models/api-reply';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { OwnUserService } from '#session/data/own-user.service';
import { DebitsuccessCard } from './debitsuccess-card.widget';
import { EzidebitCard } from './ezidebit-card.widget';
import { GocardlessCard } from './gocardless-card.widget';
import {
  checkAvailableGateways,
  DebitProvider,
  gatewayOf,
  mergePaymentIntegrationData,
  isSavedAt,
  withMerchantStatus,
} from './integrations';
import { PaypalCard } from './paypal-card.widget';
import { PaysmartCard } from './paysmart-card.widget';
import { StripeCard } from './stripe-card.widget';

const CHANGES_SAVED_MESSAGE = 'Your profile changes successfully saved';
const NOT_SAVED = 'Unable to save your profile';
const NO_DATA = 'Cannot get data!';

/**
 * One change for `change` to run. `saved` is merged before `user` is called, so `user` sees the
 * settings with the change in them.
 */
interface Change {
  readonly send: Step<ApiActionResult>['send'];
  readonly expect?: Step<ApiActionResult>['expect'];
  readonly done?: string;
  readonly saved?: Partial<PaymentIntegrationSettings>;
  /** What the settings then mean for the signed-in user's record, by which all other pages go. */
  readonly user?: (settings: PaymentIntegrationSettings) => Partial<User>;
  /**
   * Taken as true when left out. With false the page is left without loading the settings again.
   */
  readonly isReloaded?: boolean;
}

/**
 * Derives both user fields from one source so that they agree: with only Paysmart connected they
 * are 'paysmart' and true, with only PayPal connected '' and false.
 */
const byGateway = (settings: PaymentIntegrationSettings) => {
  const payment_gateway = gatewayOf(settings);
  return { payment_gateway, has_clientpay_no_paypal: !!payment_gateway };
};

@Component({
  selector: 'app-setting-payment-integration',
  imports: [DebitsuccessCard, EzidebitCard, Frame, GocardlessCard, Loaded, PaypalCard, PaysmartCard, StripeCard],
  template: `
    <app-frame title="Payment Integration" [back]="onBack">
      <app-loaded [slice]="slice" [load]="getSetting" [placeholders]="4">
        <ng-template>
          @let shown = gateways();
          @let available = availableGateways();
          <app-payment-gateway-stripe-setting
            [gateway]="shown.stripe"
            [disabled]="!available.stripe"
            (gatewayDisconect)="onStripeSettingDisconect()"
          />
          <app-payment-gateway-debitsuccess-setting
            [gateway]="shown.debitsuccess"
            [disabled]="!available.debitsuccess"
            (gatewayChange)="onDebitSettingChange('debitsuccess', $event)"
          />
          <app-payment-gateway-paysmart-setting
            [gateway]="shown.paysmart"
            [disabled]="!available.paysmart"
            (gatewayChange)="onDebitSettingChange('paysmart', $event)"
          />
          <app-payment-gateway-ezidebit-setting
            [gateway]="shown.ezidebit"
            [disabled]="!available.ezidebit"
            (gatewayChange)="onDebitSettingChange('ezidebit', $event)"
          />
          <app-payment-gateway-gocardless-setting
            [gateway]="shown.gocardless"
            [disabled]="!available.gocardless"
            (gatewayChange)="onGocardlessSettingChange($event)"
            (gatewayDisconect)="onGocardlessSettingDisconect()"
          />
          <app-payment-gateway-paypal-setting
            [gateway]="shown.paypal"
            (gatewayChange)="onPaypalSettingChange($event)"
          />
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class SettingPaymentIntegrationPage {
  private readonly clientService = inject(ClientService);
  private readonly navParams = inject(NavParamsService);
  private readonly ownUser = inject(OwnUserService);
  private readonly service = inject(PaymentGatewayService);
  private readonly state = inject(StateService);
  private readonly run = injectRun();

  protected readonly slice = itemState<PaymentIntegrationSettings>({ timeRefresh: 0 });
  private readonly merchant = signal<MerchantStatus | null>(null);
  private readonly businessGateway = computed(() => this.state.globalState.user.payment_gateway);
  protected readonly gateways = computed(() =>
    withMerchantStatus(this.slice.setting, this.merchant(), this.businessGateway()),
  );
  /** The merchant status comes late: it changes what the cards say, never which are dimmed. */
  protected readonly availableGateways = computed(() =>
    checkAvailableGateways(this.slice.setting, this.businessGateway()),
  );

  protected readonly onBack = () => this.navParams.backTo('/setting-menu');
  /**
   * An arrow function, because it is handed to `app-loaded` and to `slice.load` without its
   * object.
   */
  protected readonly getSetting = async () => {
    const replies = await Promise.all([this.service.getSetting(), this.service.getSettingDetails()]);
    const settings = dataOf(replies[0], null);
    const details = dataOf(replies[1], null);
    // Either reply without data fails the whole load, so no card is drawn from half of the
    // settings.
    if (!settings || !details) throw new Refused(NO_DATA);
    // Not awaited, so the cards need not wait for the merchant status. It starts on each load,
    // including the one made by `renewed`.
    void this.getGoCardlessSetting();
    return mergePaymentIntegrationData(settings, details.success || {});
  };

  protected onDebitSettingChange(provider: DebitProvider, record: PaymentIntegrationSettings[DebitProvider]) {
    const { service } = this;
    // The service methods are picked here and called without their object, so they have to work
    // without `this`. Only a DebitSuccess save fetches the record again first; its `enable` sends
    // the card's record as it stands.
    const { save, enable } = {
      debitsuccess: {
        save: async (setting: DebitsuccessSetting) =>
          service.saveDebitsuccessSetting(await this.renewed('debitsuccess', setting)),
        enable: service.enableDebitsuccessSetting,
      },
      ezidebit: { save: service.saveEzidebitSetting, enable: service.enableEzidebitSetting },
      paysmart: { save: service.savePaysmartSetting, enable: service.enablePaysmartSetting },
    }[provider];
    // A changed `is_connected` marks a connect or disconnect. If the provider is connected and the
    // card emits false, `enable` is called with that record; if the flag is the same, only options
    // were edited and `save` is called.
    const send = record.is_connected === this.gateways()[provider].is_connected ? save : enable;
    return this.change({
      send: () => send(record),
      expect: isSavedAt(provider),
      saved: { [provider]: record },
      user: byGateway,
    });
  }

  protected onStripeSettingDisconect() {
    return this.change({
      send: this.service.disconnectStripeSetting,
      done: "You've disconnected stripe account",
      saved: { stripe: { ...this.slice.setting.stripe, is_connected: false } },
      user: byGateway,
    });
  }

  protected onGocardlessSettingDisconect() {
    return this.change({
      send: this.service.disconnectGocardlessSetting,
      done: "You've disconnected GoCardless",
      saved: { gocardless: { ...this.slice.setting.gocardless, is_connected: false } },
      user: byGateway,
    });
  }

  protected onGocardlessSettingChange({ auto_retry_failed_payment_days: days }: GocardlessSetting) {
    // No `saved` and no `user`: the new value shows through the reload, and the user's record is
    // left alone.
    return this.change({ send: () => this.service.saveAutoRetryFailedGocardlessSetting(days ?? null) });
  }

  protected onPaypalSettingChange(paypal: PaypalSetting) {
    return this.change({
      send: async () => this.service.savePaypalSetting(await this.renewed('paypal', paypal)),
      saved: { paypal },
      // PayPal does not count as the business's gateway, so `byGateway` would miss this change; it
      // has a flag of its own.
      user: (settings) => ({ has_paypal_clientpay: !!settings.paypal.online_payments }),
      isReloaded: false,
    });
  }

  /** As it is by now, with what the card has edited: the request holds more than that. */
  private async renewed<K extends 'debitsuccess' | 'paypal'>(provider: K, record: PaymentIntegrationSettings[K]) {
    // Compared before the await, against the settings the card was showing. After the fetch, a
    // field changed elsewhere would look like an edit and be overwritten with the old value.
    const edits = changedFields(record, this.gateways()[provider]);
    // The edits come last to win over the fetched record. If the fetch fails this rejects, and the
    // save request is not made.
    return { ...(await this.getSetting())[provider], ...edits };
  }

  private async getGoCardlessSetting(): Promise<void> {
    const send = () => this.service.getGoCardlessSetting();
    // All messages are null because this is a side request that the user did not start. Without a
    // usable answer `merchant` keeps its value, and while that is null the cards show the plain
    // settings.
    const answer = await this.run.outcome({ send, expect: content, done: null, refused: null, lost: null, busy: null });
    // A status may come with an `error` that tells what is wrong with the account.
    if (answer.is === 'done' || (answer.is === 'refused' && answer.data?.status)) this.merchant.set(answer.data!);
  }

  private async change({
    send,
    expect = 'success',
    done = CHANGES_SAVED_MESSAGE,
    saved,
    user,
    isReloaded = true,
  }: Change): Promise<void> {
    await this.run({
      send,
      expect,
      done,
      // An error of blanks only counts as none and gives the general message.
      refused: (error) => error.trim() || NOT_SAVED,
      lost: NOT_SAVED,
      then: async () => {
        // Has to come before the user's record is derived, since that reads `slice.setting`. A
        // change without `saved` spreads undefined, which adds nothing.
        this.slice.setting = { ...this.slice.setting, ...saved };
        if (user) {
          await this.ownUser.saved(user(this.slice.setting));
          // A disconnected provider takes the clients' stored methods with it.
          await this.clientService.refreshStorage();
        }
        if (isReloaded) await this.reload();
      },
      // A failed reload gives true and skips `onBack`, so the page stays open although the change
      // itself was saved. Without a reload the first part is false and the page is left.
      next: () => (isReloaded && this.slice.isFailed) || this.onBack(),
    });
  }

  /** Waited for, since the page is left only when it succeeds. Until then the old settings take no taps. */
  private reload(): Promise<void> {
    // Marked before the load starts, so that the settings on screen count as outdated while it
    // runs.
    this.slice.markStale();
    return this.slice.load(this.getSetting);
  }
}

export const SettingPaymentIntegrationPageModule: Routes = [{ path: '', component: SettingPaymentIntegrationPage }];
