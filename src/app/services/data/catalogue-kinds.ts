import { ServiceType } from '#core/data/service-cate.service';
import { Trainer } from '#core/models/account/trainer';

/** What the catalogue's pages differ in for packages, memberships and products. */
export const CATALOGUE_KINDS = {
  package: {
    word: 'Package',
    title: 'Packages',
    permission: Trainer.PACKAGES_PERMISSION,
    listRoute: '/services-package-list',
    categoriesTitle: 'Package categories',
    manageTitle: 'Manage package categories',
    search: 'Search package',
    emptyImage: 'assets/img/packages_empty.svg',
    emptyText: 'No package templates',
    newLabel: 'New package',
  },
  membership: {
    word: 'Membership',
    title: 'Memberships',
    permission: Trainer.MEMBERSHIPS_PERMISSION,
    listRoute: '/services-membership-list',
    categoriesTitle: 'Membership categories',
    manageTitle: 'Manage membership categories',
    search: 'Search membership',
    emptyImage: 'assets/img/memberships_empty.svg',
    emptyText: 'No membership templates',
    newLabel: 'New membership',
  },
  product: {
    word: 'Product',
    title: 'Products',
    permission: Trainer.PRODUCTS_PERMISSION,
    listRoute: '/services-product-list',
    categoriesTitle: 'Product categories',
    manageTitle: 'Manage product categories',
    search: 'Search product',
    emptyImage: 'assets/img/products_empty.svg',
    emptyText: 'No products',
    newLabel: 'New product',
  },
} as const satisfies Record<ServiceType, object>;
