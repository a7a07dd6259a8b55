/*
 * Maps the client details path to a page whose module is imported on demand, and adds the table's
 * type to the shared `Rooms`.
 */
import { Trainer } from '#core/models/account/trainer';
import type { Client } from '#core/models/clients/client';
import { page } from '#core/page/pages';

export const routes = {
  '/clients-details': page<{ readonly client: Client }>(
    'trainer',
    async () => (await import('./editor/clients-details.page')).ClientsDetailsPageModule,
    {
      needs: ['client'],
      permissions: [Trainer.CLIENTS_PERMISSION],
    },
  ),
};

/**
 * `typeof routes` keeps this type in step with the table above.
 */
declare module '#core/page/pages' {
  interface Rooms {
    clients: typeof routes;
  }
}
