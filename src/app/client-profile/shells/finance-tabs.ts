import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { profileGates } from '../data/profile-gates';

const CLIENT_PAYMENTS_TABS = [
  { key: 'transactions', title: 'Transactions' },
  { key: 'invoices', title: 'Invoices' },
];

/** The provider's tab is the last one; for staff who see no finances it gives the page its title. */
export function financeTabs(user: User, client: Client) {
  const { seesFinances, seesPaymentMethod } = profileGates(user, client);
  const provider = {
    key: client.gatewayRoute || 'payment-integration',
    title: client.gatewayName || 'Payment Integration',
  };
  return {
    title: seesFinances ? 'Finances' : provider.title,
    tabs: [...(seesFinances ? CLIENT_PAYMENTS_TABS : []), ...(seesPaymentMethod ? [provider] : [])],
  };
}
