import { inject, Injector } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { Trainer } from '#core/models/account/trainer';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { ADD_PAYMENT_METHOD, Payer } from './add-payment-method';
import { PaymentGatewayService } from './payment-gateway.service';
import { needsStripeMethod } from './stored-method';

/**
 * Lets a trainer add a card or bank account for a client who seems to have none, where the business has Stripe and the
 * trainer may see how clients pay. `add` resolves with true when there is one now, also when it had been added elsewhere
 * meanwhile.
 */
export function injectAddStripeMethod() {
  const injector = inject(Injector);
  const paymentGatewayService = inject(PaymentGatewayService);
  const run = injectRun();

  const isAllowed =
    inject(BusinessService).isIncludeStripe() &&
    !inject(StateService).globalState.user.isRestricted(Trainer.CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION);

  async function add(payer: Payer): Promise<boolean> {
    const stripe = await run.load(() => paymentGatewayService.getClientStripe(payer.id));
    if (!stripe) return false;
    if (!needsStripeMethod(stripe)) return true;
    return injector.get(ADD_PAYMENT_METHOD)(payer, { gateway_name: PaymentGateway.STRIPE, ...stripe });
  }

  return { isAllowed, add };
}
