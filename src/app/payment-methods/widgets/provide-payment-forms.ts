import { inject, Injector, Provider } from '@angular/core';
import { ADD_PAYMENT_METHOD, Payer } from '#payments/data/add-payment-method';
import type { PayMethodRecord } from '#payments/data/gateway-records';

/** Lets the payment editor open the add forms, whose code is loaded on first use. */
export const providePaymentForms = (): Provider => ({
  provide: ADD_PAYMENT_METHOD,
  useFactory: () => {
    const injector = inject(Injector);
    return async (payer: Payer, record: PayMethodRecord) => {
      const { PaymentFormsService } = await import('./payment-forms.service');
      return !!(await injector.get(PaymentFormsService).openClientPaymentGateway(payer, record));
    };
  },
});
