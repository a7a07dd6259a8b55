import { inject, Injector } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { ADD_PAYMENT_METHOD, Payer } from './add-payment-method';
import { PaymentGatewayService } from './payment-gateway.service';
import { needsStripeMethod } from './stored-method';

/**
 * Lets a trainer add a card or bank account for a client who seems to have none. Resolves with true when there is one
 * now, also when it had been added elsewhere meanwhile.
 */
export function injectAddStripeMethod() {
  const injector = inject(Injector);
  const paymentGatewayService = inject(PaymentGatewayService);
  const run = injectRun();

  return async (payer: Payer): Promise<boolean> => {
    const stripe = await run.load(() => paymentGatewayService.getClientStripe(payer.id));
    if (!stripe) return false;
    if (!needsStripeMethod(stripe)) return true;
    return injector.get(ADD_PAYMENT_METHOD)(payer, { gateway_name: PaymentGateway.STRIPE, ...stripe });
  };
}
