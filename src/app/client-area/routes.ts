import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/setting-client-area': page('trainer', unbuilt('SettingClientAreaPageModule'), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/clients-form': page('trainer', unbuilt('ClientsFormPageModule'), { needsClient: true }),
  '/my-client-form': page('client', unbuilt('ClientsFormPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    clientArea: typeof routes;
  }
}
