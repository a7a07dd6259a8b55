import type { StoreTrip } from '#bookings/data/store-trip';
import { Load, page } from '#core/page/pages';
import type { ItemHandOver, KindHandOver, ListHandOver } from './data/hand-overs';

const lists = () => import('./list/store-list.page');
const details = () => import('./detail/store-detail.page');
const list = (load: Load) => page<ListHandOver>('client', load, { needs: ['type', 'currentCategoryId'] });
const detail = (load: Load) => page<ItemHandOver>('client', load, { needs: ['type', 'item'] });

export const routes = {
  '/tabs/stores': page('client', () => import('./menu/stores-menu.page').then((m) => m.StoresMenuPageModule)),
  '/stores-booking-menu': page<StoreTrip>(
    'client',
    () => import('./menu/stores-booking-menu.page').then((m) => m.StoresBookingMenuPageModule),
    { needs: ['bookingType'] },
  ),
  '/stores-categories': page<KindHandOver>(
    'client',
    () => import('./categories/store-categories.page').then((m) => m.StoreCategoriesPageModule),
    { needs: ['type'] },
  ),
  '/stores-product-list': list(() => lists().then((m) => m.StoreProductListPageModule)),
  '/stores-product-details': detail(() => details().then((m) => m.ProductDetailModule)),
  '/stores-package-list': list(() => lists().then((m) => m.StorePackageListPageModule)),
  '/stores-package-details': detail(() => details().then((m) => m.PackageDetailModule)),
  '/stores-membership-list': list(() => lists().then((m) => m.StoreMembershipListPageModule)),
  '/stores-membership-details': detail(() => details().then((m) => m.MembershipDetailModule)),
};

declare module '#core/page/pages' {
  interface Rooms {
    store: typeof routes;
  }
}
