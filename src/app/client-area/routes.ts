import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';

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
    { needsClient: true, permissions: [Trainer.CLIENTS_PERMISSION] },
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
