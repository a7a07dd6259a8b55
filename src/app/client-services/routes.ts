import { page } from '#core/page/pages';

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
};

declare module '#core/page/pages' {
  interface Rooms {
    clientServices: typeof routes;
  }
}
