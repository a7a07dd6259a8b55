import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Room, trainer } from '../engine/action';

export const directDebit: Room = {
  get: {
    // SEAM direct-debit: sub-accounts have no table yet, so nobody has any.
    [PaymentGateway.DEBITSUCCESS_SUB_ACCOUNTS_REQUEST]: trainer('CLIENTS', () => []),
  },
};
