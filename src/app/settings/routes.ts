import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/setting-menu': page('both', () => import('./menu/settings-menu.page').then((m) => m.SettingMenuPageModule)),
  '/setting-push-notifications': page<{ isEnabled?: boolean } | undefined>('both', () =>
    import('./push/push-settings.page').then((m) => m.SettingPushNotificationPageModule),
  ),
  '/setting-personal': page('trainer', unbuilt('SettingPersonalPageModule')),
  '/setting-account': page('trainer', unbuilt('SettingAccountPageModule'), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/setting-notifications': page('trainer', unbuilt('SettingNotificationPageModule'), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/setting-miscellaneous': page('trainer', unbuilt('SettingMiscellaneousPageModule'), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/trainer-management': page('trainer', unbuilt('TrainerManagementModule'), { permissions: [Trainer.PERMISSIONS] }),
  '/personal-info': page('client', unbuilt('PersonalInfoPageModule')),
  '/communication-preferences': page('client', unbuilt('CommunicationPreferencesPageModule')),
  '/setting-personal-settings': page('client', unbuilt('PersonalSettingsModule')),
  '/setting-business-contact': page('client', () =>
    import('./menu/business-contact.page').then((m) => m.SettingsBusinessContactPageModule),
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    settings: typeof routes;
  }
}
