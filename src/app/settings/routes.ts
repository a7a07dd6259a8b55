/*
 * Maps the paths of the settings area to their pages and registers the map's type with the page
 * registry. Every page sits behind a dynamic import inside a function, so its code is requested
 * when that function is called and not when this map is read.
 */
import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';

/**
 * The first argument names the audience: trainer, client or both. Some entries also list
 * permissions, and the two staff management paths use a different one from the settings pages. The
 * type argument on the push page describes its hand-over value, which that page reads as
 * isEnabled.
 */
export const routes = {
  '/setting-menu': page('both', () => import('./menu/settings-menu.page').then((m) => m.SettingMenuPageModule)),
  '/setting-push-notifications': page<{ isEnabled?: boolean } | undefined>('both', () =>
    import('./push/push-settings.page').then((m) => m.SettingPushNotificationPageModule),
  ),
  '/setting-personal': page('trainer', () =>
    import('./account/personal.page').then((m) => m.SettingPersonalPageModule),
  ),
  '/setting-account': page('both', () => import('./account/account.page').then((m) => m.SettingAccountPageModule), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/setting-notifications': page(
    'trainer',
    () => import('./notifications/notifications.page').then((m) => m.SettingNotificationPageModule),
    {
      permissions: [Trainer.SETTINGS_PERMISSION],
    },
  ),
  '/setting-miscellaneous': page(
    'trainer',
    () => import('./other/miscellaneous.page').then((m) => m.SettingMiscellaneousPageModule),
    {
      permissions: [Trainer.SETTINGS_PERMISSION],
    },
  ),
  '/trainer-management': page(
    'trainer',
    () => import('./staff/trainer-management.page').then((m) => m.TrainerManagementModule),
    { permissions: [Trainer.PERMISSIONS] },
  ),
  '/trainer-management/:id': page(
    'trainer',
    () => import('./staff/trainer-details.page').then((m) => m.TrainerDetailsPageModule),
    { permissions: [Trainer.PERMISSIONS] },
  ),
  '/personal-info': page('client', () =>
    import('./client-profile/personal-info.page').then((m) => m.PersonalInfoPageModule),
  ),
  '/communication-preferences': page('client', () =>
    import('./client-profile/communication-preferences.page').then((m) => m.CommunicationPreferencesPageModule),
  ),
  '/setting-personal-settings': page('client', () =>
    import('./client-profile/personal-settings.page').then((m) => m.PersonalSettingsModule),
  ),
  '/setting-business-contact': page('client', () =>
    import('./menu/business-contact.page').then((m) => m.SettingsBusinessContactPageModule),
  ),
};

/**
 * Declaration merging adds this map's type to Rooms, so the key must not clash with one of another
 * type declared elsewhere.
 */
declare module '#core/page/pages' {
  interface Rooms {
    settings: typeof routes;
  }
}
