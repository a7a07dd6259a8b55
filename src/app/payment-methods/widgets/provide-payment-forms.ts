import { inject, Injector, Provider } from '@angular/core';
import type { PayMethodRecord } from '#core/models/payments/gateway-records';
import { ADD_PAYMENT_METHOD, Payer } from '#payments/data/add-payment-method';
import type { PaymentFormsService } from './payment-forms.service';

type Load = () => Promise<{ readonly PaymentFormsService: typeof PaymentFormsService }>;

/** Lets the payment editor open the add forms, whose code is loaded on first use. */
export const providePaymentForms = (load: Load): Provider => ({
  provide: ADD_PAYMENT_METHOD,
  useFactory: () => {
    const injector = inject(Injector);
    return async (payer: Payer, record: PayMethodRecord) => {
      const { PaymentFormsService } = await load();
      return !!(await injector.get(PaymentFormsService).openClientPaymentGateway(payer, record));
    };
  },
});
