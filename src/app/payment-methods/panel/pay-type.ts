import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ClientService } from '#core/data/client.service';
import { Client } from '#core/models/clients/client';
import { GatewayRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { StateService } from '#core/state/state.service';
import { StoredMethod } from './panel-view';

const { STRIPE_GOCARDLESS, CREDIT_CARD } = PaymentGateway;

/** Keeps the managed client's pay type in step with the record that a trainer's panel shows. */
export function injectNotePayType() {
  const clientService = inject(ClientService);
  const navigation = inject(NavController);
  const state = inject(StateService);

  return (client: Client, gateway: string, record: GatewayRecord, method: StoredMethod | undefined): void => {
    // Cards without a default stay on this page: the page for both gateways would send them straight back.
    const isLeaving = !method && !record.cards?.length && state.globalState.user.payment_gateway === STRIPE_GOCARDLESS;
    clientService.refreshClientPay(
      client,
      !method,
      method?.kind === CREDIT_CARD,
      isLeaving ? STRIPE_GOCARDLESS : gateway,
    );
    // That page finds a method at the other gateway.
    if (isLeaving)
      void navigation.navigateRoot('/clients-payments/stripe-gocardless', { animated: false, replaceUrl: true });
  };
}
