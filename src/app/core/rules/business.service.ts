import { inject, Service } from '@angular/core';
import { isBefore } from 'date-fns';
import { isSameId } from '../base/records-by-id';
import { businessNow } from '../format/business-time';
import { DATE_TIME_PATTERN, parseDate } from '../format/dates';
import { Client } from '../models/clients/client';
import { Country } from '../models/account/country';
import { Event } from '../models/calendar/event';
import { PaymentGateway } from '../models/payments/payment-gateway';
import { Trainer } from '../models/account/trainer';
import { User } from '../models/account/user';
import { StateService } from '../state/state.service';
import { StorageService } from '../storage/storage.service';

const KIOSK_BRANDS = [
  User.DEFAULT_BRAND_NAME,
  User.DEFAULT_BRAND_NAME_DEV,
  User.DEFAULT_BRAND_NAME_PRE_PROD,
  User.HALVORA_BRAND_NAME,
];

/** The signed-in user's permissions, and how the business takes payments. Computed on each call. */
@Service()
export class BusinessService {
  private readonly storage = inject(StorageService);
  private readonly state = inject(StateService);

  trainerAllowed(key: string): boolean {
    return this.storage.getUser().isAllowed(key);
  }

  /** Not all staff may see what clients pay for their bookings. */
  isBookingPriceHidden(): boolean {
    return !!this.storage.getUser().trainer_id && this.trainerAllowed(Trainer.CALENDAR_HIDE_BOOKING_PRICES_PERMISSION);
  }

  /** For one's own events only the "own" permission counts. */
  isAllowTrainerReconcile(trainerId: string): boolean {
    const { trainer_id } = this.storage.getUser();
    if (!trainer_id) return true;
    return this.trainerAllowed(
      isSameId(trainer_id, trainerId)
        ? Trainer.CALENDAR_OWN_RECONCILE_PERMISSION
        : Trainer.CALENDAR_ALL_RECONCILE_PERMISSION,
    );
  }

  isReconciledStatus(status: unknown): boolean {
    return parseFloat(String(status)) === parseFloat(Event.RECONCILE_STATUS);
  }

  isEventReconciled(event: Event | null | undefined, isTrainerChecked = false): boolean {
    if (!event || !this.isReconciledStatus(event.reconcile_status)) return false;
    return !isTrainerChecked || this.isAllowTrainerReconcile(event.trainer_id);
  }

  /** From its start on, an event can be reconciled. */
  isAllowReconcile(event: Event | null | undefined): boolean {
    return (
      !!event &&
      !this.isReconciledStatus(event.reconcile_status) &&
      isBefore(parseDate(event.date, DATE_TIME_PATTERN), businessNow()) &&
      this.isAllowTrainerReconcile(event.trainer_id)
    );
  }

  isIncludeDebitSuccess(): boolean {
    return this.includes(PaymentGateway.DEBITSUCCESS);
  }

  isIncludeEzidebit(): boolean {
    return this.includes(PaymentGateway.EZIDEBIT);
  }

  isIncludeStripe(): boolean {
    return this.includes(PaymentGateway.STRIPE);
  }

  isIncludeGocardless(): boolean {
    return this.includes(PaymentGateway.GOCARDLESS);
  }

  isIncludePaysmart(): boolean {
    return this.includes(PaymentGateway.PAYSMART);
  }

  /** These two run the schedules themselves, so several fields are locked. */
  isSpecialPaymentGateway(): boolean {
    return [PaymentGateway.PAYSMART, PaymentGateway.DEBITSUCCESS].some((gateway) => gateway === this.gateway);
  }

  isAllowKioskMode(brand: string | undefined): boolean {
    return KIOSK_BRANDS.some((name) => name === brand?.toLowerCase());
  }

  /** How a sentence names the method that a client pays with. */
  getMethodTypeByClient({ force_clientpay_type: type }: Pick<Client, 'force_clientpay_type'>): string {
    if (!type) return '';
    const unlessBank = (bank: string) => (type === bank ? 'bank account' : 'card');
    switch (this.gateway) {
      case PaymentGateway.STRIPE:
        return 'card';
      case PaymentGateway.GOCARDLESS:
      case PaymentGateway.PAYSMART:
        return 'bank account';
      case PaymentGateway.STRIPE_GOCARDLESS:
        return unlessBank(PaymentGateway.GOCARDLESS);
      case PaymentGateway.EZIDEBIT:
        return unlessBank(PaymentGateway.CLIENT_EZIDEBIT_BANK_ACCOUNT_TYPE);
      case PaymentGateway.DEBITSUCCESS:
        return unlessBank(PaymentGateway.CLIENT_DEBITSUCCESS_BANK_ACCOUNT_TYPE);
      default:
        return '';
    }
  }

  /** The button label after "Pay with ". */
  getMethodTypeByUser(): string {
    switch (this.gateway) {
      case PaymentGateway.GOCARDLESS:
      case PaymentGateway.PAYSMART:
        return 'Bank Account';
      case PaymentGateway.STRIPE_GOCARDLESS:
      case PaymentGateway.EZIDEBIT:
      case PaymentGateway.DEBITSUCCESS:
        return 'Card or Bank Account';
      default:
        return this.isAllowAchPayment() ? 'Card or Bank Account' : 'Card';
    }
  }

  isAllowAchPayment(): boolean {
    return isSameId(this.state.globalState.user.country_id, Country.USA);
  }

  private get gateway(): string | undefined {
    return this.state.globalState.user.payment_gateway;
  }

  private includes(gateway: string): boolean {
    return (this.gateway ?? '').toLowerCase().includes(gateway);
  }
}
