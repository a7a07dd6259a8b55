import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';

/** What a trainer may see of a client's services and money. */
export function profileGates(user: User, client: Pick<Client, 'parent_family_account_id'>) {
  const isSubAccount = !!client.parent_family_account_id;
  const seesFinances = user.isAllowed(Trainer.FINANCES_CLIENTS_PERMISSION);
  const seesPaymentMethod = !user.isRestricted(Trainer.CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION);
  return {
    isSubAccount,
    seesFinances,
    seesPaymentMethod,
    isHideServiceManager: user.isRestricted(Trainer.HIDE_CLIENT_SERVICES),
    isFinancePermission: seesFinances && !isSubAccount,
    isPaymentMethodPermission: seesPaymentMethod && !!user.has_clientpay_no_paypal && !isSubAccount,
  };
}

/** Staff go by their permission, the owner by the kiosk settings. */
export function isAllowKioskMode(user: User, isKioskBrand: boolean, isKioskEnabled: boolean): boolean {
  return isKioskBrand && (user.trainer_id ? user.isAllowed(Trainer.KIOSK_PERMISSION) : isKioskEnabled);
}
