import { Trainer } from '#core/models/account/trainer';
import type { Product } from '#core/models/services/product';
import type { ServiceMembership } from '#core/models/services/service-membership';
import type { ServicePackage } from '#core/models/services/service-package';
import { page } from '#core/page/pages';

/** The holders are reached through a list of the catalogue, which has the same rights. */
const listRights = (own: string) => [own, Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION];

export const routes = {
  '/clients-services/packages': page('trainer', () =>
    import('./tabs/packages.page').then((m) => m.ClientsPackagesPageModule),
  ),
  '/clients-services/memberships': page('trainer', () =>
    import('./tabs/memberships.page').then((m) => m.ClientsMembershipsPageModule),
  ),
  '/clients-services/products': page('trainer', () =>
    import('./tabs/products.page').then((m) => m.ClientsProductsPageModule),
  ),
  '/services-package-actives': page<{ package: ServicePackage }>(
    'trainer',
    () => import('./holders/package-actives.page').then((m) => m.ServicesPackageActivesClientPageModule),
    { needs: ['package'], permissions: listRights(Trainer.PACKAGES_PERMISSION) },
  ),
  '/services-membership-actives': page<{ membership: ServiceMembership }>(
    'trainer',
    () => import('./holders/membership-actives.page').then((m) => m.ServicesMembershipActivesClientPageModule),
    { needs: ['membership'], permissions: listRights(Trainer.MEMBERSHIPS_PERMISSION) },
  ),
  '/services-product-actives': page<{ product: Product }>(
    'trainer',
    () => import('./holders/product-actives.page').then((m) => m.ServicesProductActivesClientPageModule),
    { needs: ['product'], permissions: listRights(Trainer.PRODUCTS_PERMISSION) },
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    clientServices: typeof routes;
  }
}
