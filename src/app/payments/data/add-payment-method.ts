import { InjectionToken } from '@angular/core';
import type { PayMethodRecord } from '#core/models/payments/gateway-records';

export interface Payer {
  readonly id: string;
  readonly first?: string;
  readonly last?: string;
}

/**
 * Opens the add form of the record's gateway, and tells whether a method was added. The forms stand in a later room,
 * so the shell provides this.
 */
export const ADD_PAYMENT_METHOD = new InjectionToken<(payer: Payer, record: PayMethodRecord) => Promise<boolean>>(
  'ADD_PAYMENT_METHOD',
);
