/*
 * Decides, without any service or state of its own, which links the settings menu offers and how
 * some account texts read. The caller gathers the facts about the viewer and passes two callbacks;
 * the result is a list of links in display order, where a `when` of false marks an entry that
 * `shownLinks` leaves out. Trainers and clients get separate lists that share a few entries. The
 * two remaining functions prepare a list of family accounts and the texts for an SMS balance.
 */
import { isSet, isTrue } from '#core/format/checks';
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { ClientSettings } from '#core/models/settings/client-settings';
import type { Link } from '#core/ui/layout/link-menu';
import type { OtherAccount } from '#session/data/account.service';

export interface Viewer {
  readonly user: User;
  readonly isClientApp: boolean;
  readonly isSsoLoginEnabled: boolean;
  readonly clientSettings: Partial<Pick<ClientSettings, 'quests_enabled' | 'hide_shared'>>;
  readonly isHidePaymentMethod: boolean;
  readonly isContactAvailable: boolean;
  readonly isShowVerification: boolean;
}

/**
 * The return type is `unknown`, so callers may pass asynchronous callbacks as well as plain ones.
 */
type Actions = Readonly<Record<'openIntercom' | 'openVerification', () => unknown>>;

const SETTINGS: readonly Link[] = [
  { label: 'Account', icon: 'business-outline', path: '/setting-account' },
  { label: 'Client Area', icon: 'globe-outline', path: '/setting-client-area' },
  { label: 'Payment Integration', icon: 'card-outline', path: '/setting-payment-integration' },
  { label: 'Invoicing', icon: 'receipt-outline', path: '/setting-invoice-receipts-tax' },
  { label: 'Notifications', icon: 'mail-outline', path: '/setting-notifications' },
  { label: 'Other', icon: 'options-outline', path: '/setting-miscellaneous' },
];

/**
 * Holds only label and icon, because the trainer list and the client list spread it and add a path
 * and condition of their own.
 */
const PROFILE = { label: 'My Profile', icon: 'person-outline' };
const SHARED = { label: 'Shared Items', icon: 'folder-open-outline' };
const PUSH: Link = { label: 'Push Notifications', icon: 'notifications-outline', path: '/setting-push-notifications' };

export const menuEntries = (viewer: Viewer, actions: Actions): readonly Link[] =>
  viewer.isClientApp ? clientEntries(viewer, actions) : trainerEntries(viewer, actions);

function trainerEntries({ user, isSsoLoginEnabled }: Viewer, { openIntercom }: Actions): readonly Link[] {
  // One right governs both the settings group and the shared items, while the staff entry has a
  // separate right. Push notifications and help carry no condition, so they remain for a staff
  // member with neither right.
  const isShowSetting = user.isAllowed(Trainer.SETTINGS_PERMISSION);
  return [
    { ...PROFILE, path: '/setting-personal', when: !isSsoLoginEnabled },
    { label: 'Settings', icon: 'settings-outline', links: SETTINGS, when: isShowSetting },
    { label: 'Staff', icon: 'people-outline', path: '/trainer-management', when: user.isAllowed(Trainer.PERMISSIONS) },
    { ...SHARED, path: '/setting-shared-documents', when: isShowSetting },
    PUSH,
    { label: 'Help', icon: 'help-circle-outline', open: openIntercom },
  ];
}

function clientEntries(viewer: Viewer, { openVerification }: Actions): readonly Link[] {
  const { user, clientSettings } = viewer;
  // An account with a parent id, such as '4', is a sub-account of a family and loses payment
  // methods, communication preferences and the family entry together.
  const isMain = !user.parent_family_account_id;
  return [
    { ...PROFILE, path: '/setting-personal-settings', when: !viewer.isSsoLoginEnabled },
    { label: 'Personal Info', icon: 'heart-outline', path: '/personal-info' },
    {
      label: 'Payment Method',
      icon: 'card-outline',
      path: '/setting-payment-methods',
      when: isMain && !viewer.isHidePaymentMethod && !!user.payment_gateway,
    },
    { label: 'Communication Preferences', icon: 'mail-outline', path: '/communication-preferences', when: isMain },
    {
      label: 'Client Form',
      icon: 'clipboard-outline',
      path: '/my-client-form',
      when: isTrue(clientSettings.quests_enabled),
    },
    { label: 'Family Account', icon: 'people-outline', path: '/setting-family-account', when: isMain },
    PUSH,
    { ...SHARED, path: '/shared-documents', when: !isTrue(clientSettings.hide_shared) },
    {
      label: 'Business contact info',
      icon: 'call-outline',
      path: '/setting-business-contact',
      when: viewer.isContactAvailable,
    },
    {
      label: 'Vaccine Verification',
      icon: 'shield-checkmark-outline',
      open: openVerification,
      when: viewer.isShowVerification,
    },
  ];
}

/** The server sends a list, or an object of the same entries. */
export function familyEntries(
  answer: readonly OtherAccount[] | Readonly<Record<string, OtherAccount>>,
): OtherAccount[] {
  // `Object.values` gives the elements of a list and the entries of an object alike, so both forms
  // of the answer take the same path.
  return Object.values(answer).map((account) => {
    const { login_as, parent_family_account_id, has_sub_family_accounts, user_name } = account;
    // A missing `has_sub_family_accounts` becomes NaN, which is not greater than 0, so such an
    // account gets no suffix.
    const isMaster = login_as === 'client' && !isSet(parent_family_account_id) && Number(has_sub_family_accounts) > 0;
    // Renames a copy and leaves the entry in the answer as it was; otherwise a second pass over
    // the same answer would add the suffix twice.
    return isMaster ? { ...account, user_name: `${user_name} (master account)` } : account;
  });
}

/** The badge is empty for the number 0. */
export function smsBalanceTexts(balance: string | number) {
  // `parseInt` needs only leading digits: '12' counts as a number, while 'n/a' gives NaN and the
  // badge falls back to '0'. The text '0' is truthy and stays '0', unlike the number 0.
  const isNumber = !Number.isNaN(parseInt(String(balance), 10));
  return {
    smsBalance: isNumber ? String(balance || '') : '0',
    smsBalanceInfo: `${balance || 0} SMS credits remaining`,
  };
}
