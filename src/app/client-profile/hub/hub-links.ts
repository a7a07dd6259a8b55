/*
 * Builds the profile menu of a client as plain data, in the order in which it is shown. The rules
 * about services and money come from profileGates and the kiosk rule from isAllowKioskMode, while
 * the rest of the conditions arrive in the context. Because nothing is injected here, the result
 * depends on the arguments alone.
 */
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { Link } from '#core/ui/layout/link-menu';
import { isAllowKioskMode, profileGates } from '../data/profile-gates';

/**
 * Holds what neither the user nor the client can tell. The page fills it from its services and the
 * spec from fixed values.
 */
export interface HubContext {
  readonly isKioskBrand: boolean;
  /**
   * Counts only for a user without a trainer_id, since staff go by their permission.
   */
  readonly isKioskEnabled: boolean;
  readonly enableVaccineVerified: boolean;
  readonly goToAssessments: () => unknown;
}

/**
 * Hidden links are returned too, with a false when, so the caller has to filter them. A link
 * without when has no condition.
 */
export function hubLinks(user: User, client: Client, context: HubContext): readonly Link[] {
  // For a client with parent id 1, isSubAccount is true and both money gates are false, so
  // Services, Messaging, Finances and Family Accounts are hidden.
  const { isSubAccount, isHideServiceManager, isFinancePermission, isPaymentMethodPermission } = profileGates(
    user,
    client,
  );
  return [
    { label: 'Info', icon: 'person-outline', path: '/clients-info' },
    { label: 'Summary', icon: 'stats-chart-outline', path: '/clients-summary' },
    {
      label: 'Services',
      icon: 'pricetags-outline',
      path: '/clients-services',
      when: !isSubAccount && !isHideServiceManager,
    },
    { label: 'Bookings', icon: 'calendar-outline', path: '/clients-events' },
    { label: 'Training', icon: 'barbell-outline', path: '/clients-training' },
    { label: 'Assessments', icon: 'clipboard-outline', open: context.goToAssessments },
    { label: 'Messaging', icon: 'mail-outline', path: '/clients-messaging', when: !isSubAccount },
    {
      label: 'Finances',
      icon: 'wallet-outline',
      path: '/clients-payments',
      when: isFinancePermission || isPaymentMethodPermission,
    },
    { label: 'Client Form', icon: 'reader-outline', path: '/clients-form' },
    { label: 'Family Accounts', icon: 'people-outline', path: '/clients-family-account', when: !isSubAccount },
    { label: 'Notes', icon: 'document-text-outline', path: '/clients-notes' },
    { label: 'Uploads', icon: 'cloud-upload-outline', path: '/clients-document-photos' },
    {
      label: 'Onsite Check-In',
      icon: 'qr-code-outline',
      path: '/clients-onsite-check-in',
      when: isAllowKioskMode(user, context.isKioskBrand, context.isKioskEnabled),
    },
    {
      label: 'Vaccine Verification',
      icon: 'shield-checkmark-outline',
      path: '/clients-vaccine-verification',
      when: context.enableVaccineVerified,
    },
  ];
}
