import { computed, inject } from '@angular/core';
import { SettingService } from '#core/data/setting.service';
import { VaccineService } from '#core/data/vaccine.service';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { LiveUpdateService } from '#core/native/live-update.service';
import { Failed } from '#core/models/api-reply';
import { BusinessService } from '#core/rules/business.service';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { isPresent } from '#payments/data/stored-method';
import { OtherAccount } from '#session/data/account.service';
import { UserService } from '#session/data/user.service';
import { familyEntries, smsBalanceTexts } from './menu-rules';

class MenuFacts {
  /** Undefined until the list has arrived. */
  accounts: readonly OtherAccount[] | undefined = undefined;
  smsBalance = '';
  smsBalanceInfo = '';
  isHidePaymentMethod = false;
  isShowVerification = false;
  isAvailableUpdate = false;
}

/** What the menu loads on each visit. The requests are independent: after a failed one, its old value stays. */
export function injectMenuFacts() {
  const business = inject(BusinessService);
  const deploy = inject(LiveUpdateService);
  const paymentGatewayService = inject(PaymentGatewayService);
  const settingService = inject(SettingService);
  const state = inject(StateService);
  const storage = inject(StorageService);
  const userService = inject(UserService);
  const vaccineService = inject(VaccineService);

  // Emptied together with the state's slices when the session ends.
  const facts = computed(() => state.globalState && live(new MenuFacts()));

  async function getUserLogined(into: MenuFacts): Promise<void> {
    const user = await userService.getUserLogined();
    if (!storage.isClientApp() || !business.isIncludeDebitSuccess()) return;
    if (!user.disallow_register_payment_info_without_purchases) return;
    const methods = dataOf(await paymentGatewayService.getClientPaymethods()).paymethod_data;
    into.isHidePaymentMethod = ![methods?.card_data, methods?.bank_account_data].some(isPresent);
  }

  async function getMobileKiosSetting(): Promise<void> {
    const { globalState } = state;
    globalState.mobileKioskSettings = new KioskSettings(dataOf(await userService.getMobileKioskSettings(), null));
  }

  async function getSmsBalance(into: MenuFacts): Promise<void> {
    Object.assign(into, smsBalanceTexts(await userService.getSmsBalance()));
  }

  async function getAccounts(into: MenuFacts): Promise<void> {
    into.accounts = familyEntries(dataOf(await userService.getMultipleUsers()));
  }

  async function getBusinessContact(): Promise<void> {
    const { brand } = state;
    if (brand.contact || !brand.name) return;
    const lines = Object.values(dataOf(await settingService.getBusinessContact(brand.name)));
    if (lines.length) brand.contact = lines;
  }

  function load(): void {
    const into = facts();
    const requests: readonly unknown[] = [
      deploy.checkForUpdate().then((isAvailable) => (into.isAvailableUpdate = isAvailable)),
      getUserLogined(into),
      getAccounts(into),
      ...(storage.isClientApp()
        ? [
            getBusinessContact(),
            userService.getClientSettings(),
            vaccineService.isEnabled().then((isEnabled) => (into.isShowVerification = isEnabled)),
          ]
        : [getMobileKiosSetting(), getSmsBalance(into)]),
    ];
    for (const request of requests) {
      void Promise.resolve(request).catch((error: unknown) => {
        if (!(error instanceof Failed)) throw error;
      });
    }
  }

  return { facts, load };
}
