import { inject, signal } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { isSameId } from '#core/base/records-by-id';
import { injectRun } from '#core/feedback/run';
import { formatDate } from '#core/format/dates';
import { Client } from '#core/models/clients/client';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { PaymentType } from '#core/models/payments/payment-type';
import { BusinessService } from '#core/rules/business.service';
import { injectAddStripeMethod } from '../data/add-stripe-method';
import { PaymentGatewayService } from '../data/payment-gateway.service';
import { clientOffer, manualOffer, stripeOffer, TypeOffer, usableStripeSource } from '../data/payment-type-rules';
import { PaymentTypeService } from '../data/payment-type.service';
import { PaymentForm } from './payment-form';

/** Keeps the type of a new payment in step with its client's stored card or bank account. */
export function injectTypeChoice(form: () => PaymentForm) {
  const business = inject(BusinessService);
  const clientService = inject(ClientService);
  const paymentGatewayService = inject(PaymentGatewayService);
  const paymentType = inject(PaymentTypeService);
  const stripeMethod = injectAddStripeMethod();
  const run = injectRun();
  const isAddOffered = signal(false);

  /** A stored method is charged now, so the payment is dated today. */
  function useStored(isOn: boolean): void {
    if (isOn) Object.assign(form(), { type_id: form().storedType, date: formatDate() });
    else Object.assign(form(), { type_id: '', isTypeLocked: false });
  }

  function choose(type_id: string): void {
    const isStored = !!type_id && type_id === form().storedType;
    Object.assign(form(), { type_id, isTypeLocked: isStored, isStoredOffered: isStored });
    if (isStored) useStored(true);
  }

  function apply(offer: TypeOffer, stripeSource = ''): void {
    Object.assign(form(), offer, { stripeSource, storedType: offer.isStoredOffered ? offer.type_id : '' });
    if (offer.isStoredOffered) useStored(true);
  }

  async function offerFor(client: Client): Promise<void> {
    isAddOffered.set(false);
    const all = await paymentType.getAll();
    if (!isSameId(form().client?.id, client.id)) return;
    const stored = client.force_clientpay_type || '';
    if (client.paymentGateway === PaymentGateway.PAYSMART) return apply(manualOffer(all));
    // In the USA, Stripe may hold a bank account that can't be charged yet: only Stripe knows.
    const asksStripe = business.isAllowAchPayment() && (!stored || stored === PaymentType.STRIPE);
    apply(asksStripe ? manualOffer(all) : clientOffer(all, stored));
    if (asksStripe) await offerStripe(client);
    else isAddOffered.set(stripeMethod.isAllowed && !stored);
  }

  async function offerStripe(client: Client): Promise<void> {
    const all = await paymentType.getAll();
    const methods = await run.load(() => paymentGatewayService.getClientStripe(client.id));
    if (!methods || !isSameId(form().client?.id, client.id)) return;
    const source = usableStripeSource(methods);
    clientService.refreshClientPay(client, !source, source === 'card', PaymentGateway.STRIPE);
    isAddOffered.set(stripeMethod.isAllowed && !source);
    if (source) apply(stripeOffer(all), source);
  }

  async function addMethod(): Promise<void> {
    const { client } = form();
    if (client && (await stripeMethod.add(client))) await offerStripe(client);
  }

  return { useStored, choose, offerFor, isAddOffered: isAddOffered.asReadonly(), addMethod };
}
