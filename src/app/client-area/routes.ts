import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';
import { PROFILE_PAGE } from '#core/page/profile-page';

export const routes = {
  '/setting-client-area': page(
    'trainer',
    () => import('./settings/client-area.page').then((m) => m.SettingClientAreaPageModule),
    {
      permissions: [Trainer.SETTINGS_PERMISSION],
    },
  ),
  '/clients-form': page(
    'trainer',
    () => import('./submissions/clients-form.page').then((m) => m.ClientsFormPageModule),
    PROFILE_PAGE,
  ),
  '/my-client-form': page('client', () =>
    import('./submissions/my-client-form.page').then((m) => m.ClientsFormPageModule),
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    clientArea: typeof routes;
  }
}
