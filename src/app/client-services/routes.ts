import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/clients-services/packages': page('trainer', unbuilt('ClientsPackagesPageModule')),
  '/clients-services/memberships': page('trainer', unbuilt('ClientsMembershipsPageModule')),
  '/clients-services/products': page('trainer', unbuilt('ClientsProductsPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    clientServices: typeof routes;
  }
}
