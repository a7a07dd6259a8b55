import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/clients-details': page('trainer', unbuilt('ClientsDetailsPageModule'), {
    permissions: [Trainer.CLIENTS_PERMISSION],
  }),
};

declare module '#core/page/pages' {
  interface Rooms {
    clients: typeof routes;
  }
}
