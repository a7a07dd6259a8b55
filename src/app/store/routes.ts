import type { StoreTrip } from '#bookings/data/store-trip';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/tabs/stores': page('client', unbuilt('StoresMenuPageModule')),
  '/stores-categories': page('client', unbuilt('StoreCategoriesPageModule')),
  '/stores-product-list': page('client', unbuilt('StoreProductListPageModule')),
  '/stores-product-details': page('client', unbuilt('ProductDetailModule')),
  '/stores-package-list': page('client', unbuilt('StorePackageListPageModule')),
  '/stores-package-details': page('client', unbuilt('PackageDetailModule')),
  '/stores-membership-list': page('client', unbuilt('StoreMembershipListPageModule')),
  '/stores-membership-details': page('client', unbuilt('MembershipDetailModule')),
  '/stores-booking-menu': page<StoreTrip>('client', unbuilt('StoresBookingMenuPageModule'), { needs: ['bookingType'] }),
};

declare module '#core/page/pages' {
  interface Rooms {
    store: typeof routes;
  }
}
