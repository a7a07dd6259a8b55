/*
 * Holds the summary's tabs in display order, with the page each one leads to, and filters them by
 * the profile gates.
 */
import { profileGates } from '../data/profile-gates';

const SUMMARY_TABS = [
  { key: 'client_summary_services_tab', title: 'Services', path: '/clients-services/packages' },
  { key: 'client_summary_payments_tab', title: 'Payments', path: '/clients-payments/transactions' },
  { key: 'client_summary_bookings_tab', title: 'Bookings', path: '/clients-events' },
  { key: 'client_summary_training_tab', title: 'Training', path: '/clients-training' },
] as const;

export function summaryTabs({ isHideServiceManager, seesFinances }: ReturnType<typeof profileGates>) {
  // The titles are literal types, so they index this record directly. Bookings and Training are
  // always true, which keeps the result from being empty.
  const isShown = { Services: !isHideServiceManager, Payments: seesFinances, Bookings: true, Training: true };
  return SUMMARY_TABS.filter(({ title }) => isShown[title]);
}
