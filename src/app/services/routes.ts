/*
 * Maps the addresses of the services area to their pages, with the permissions for each and, where
 * a page depends on one, the value it must be handed. The pages sit behind `import()`, so their
 * code is not loaded together with this table. The type argument of `page` describes the hand-over
 * for the compiler, while `needs` lists key names as plain data. The declaration at the end makes
 * the same table known to the types of the page module.
 */
import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';
import type { Membership } from '#core/models/services/membership';
import type { Product } from '#core/models/services/product';
import type { ServiceMembership } from '#core/models/services/service-membership';
import type { ServicePackage } from '#core/models/services/service-package';
import type { EventTemplate } from '#core/state/slices/services';
import type { Named } from '#core/ui/names/name-kind';
import type { CatalogueHandOver } from '#core/data/service-cate.service';
import type { Assigning } from './data/assigning';

/**
 * Handed to '/services-event-template', which serves sessions and classes alike and therefore
 * lists both template permissions. Only `template` is named in that route's `needs`; the two lists
 * are demanded by this type alone.
 */
interface EventTemplateHandOver {
  readonly template: EventTemplate;
  readonly categories: readonly Named[];
  readonly locations: readonly Named[];
  /**
   * May be left out, so undefined has to be expected beside true and false.
   */
  readonly isClass?: boolean;
}

/**
 * For the menu and the discount pages, which belong to no single kind of service. It does not hold
 * the permission for assigning to clients, which the three sets below do.
 */
const ANY_SERVICE = {
  permissions: [
    Trainer.PACKAGES_PERMISSION,
    Trainer.MEMBERSHIPS_PERMISSION,
    Trainer.PRODUCTS_PERMISSION,
    Trainer.SESSION_TEMPLATES_PERMISSION,
    Trainer.CLASS_TEMPLATES_PERMISSION,
  ],
};
// Whoever may assign to a client comes through the same pages.
const PACKAGES = { permissions: [Trainer.PACKAGES_PERMISSION, Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION] };
/**
 * The list and the editor share this set, so access to the two cannot drift apart. The editor
 * spreads it into a new object to add `needs`, which leaves this one unchanged.
 */
const MEMBERSHIPS = { permissions: [Trainer.MEMBERSHIPS_PERMISSION, Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION] };
/**
 * The second permission counts for products too, although its name speaks of packages and
 * memberships.
 */
const PRODUCTS = { permissions: [Trainer.PRODUCTS_PERMISSION, Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION] };

/**
 * Shared by the routes for a new and an existing discount, which differ only in their address. As
 * a function it imports nothing until it is called, and a repeated call gets the module that is
 * already loaded.
 */
const discountDetails = () => import('./discounts/discount-details.page').then((m) => m.DiscountDetailsModule);

/**
 * Has no type annotation on purpose of inference: a general record type would lose the exact
 * addresses and hand-overs that `typeof routes` passes on below. `CatalogueHandOver | undefined`
 * lets the three catalogue lists open without a hand-over, while the categories page requires one
 * with a `type`.
 */
export const routes = {
  '/tabs/services': page(
    'trainer',
    () => import('./menu/services-menu.page').then((m) => m.ServicesMenuPageModule),
    ANY_SERVICE,
  ),
  '/services-discount-list': page(
    'trainer',
    () => import('./discounts/discount-list.page').then((m) => m.DiscountListModule),
    ANY_SERVICE,
  ),
  '/services-discount-list/new': page('trainer', discountDetails, ANY_SERVICE),
  '/services-discount-list/details/:id': page('trainer', discountDetails, ANY_SERVICE),
  '/services-categories': page<CatalogueHandOver>(
    'trainer',
    () => import('./categories/services-categories.page').then((m) => m.ServicesCategoriesPageModule),
    {
      needs: ['type'],
      permissions: [
        Trainer.PACKAGES_PERMISSION,
        Trainer.MEMBERSHIPS_PERMISSION,
        Trainer.PRODUCTS_PERMISSION,
        Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION,
      ],
    },
  ),
  '/services-package-list': page<CatalogueHandOver | undefined>(
    'trainer',
    () => import('./list/catalogue-lists.page').then((m) => m.ServicePackageListPageModule),
    PACKAGES,
  ),
  '/services-package': page<{ package: ServicePackage } & Assigning>(
    'trainer',
    () => import('./editors/package/package.page').then((m) => m.ServicesPackagePageModule),
    {
      ...PACKAGES,
      needs: ['package'],
    },
  ),
  '/services-membership-list': page<CatalogueHandOver | undefined>(
    'trainer',
    () => import('./list/catalogue-lists.page').then((m) => m.ServicesMembershipListPageModule),
    MEMBERSHIPS,
  ),
  '/services-membership': page<{ membership: ServiceMembership | Membership } & Assigning>(
    'trainer',
    () => import('./editors/membership/membership.page').then((m) => m.ServicesMembershipPageModule),
    { ...MEMBERSHIPS, needs: ['membership'] },
  ),
  '/services-product-list': page<CatalogueHandOver | undefined>(
    'trainer',
    () => import('./list/catalogue-lists.page').then((m) => m.ServiceProductListPageModule),
    PRODUCTS,
  ),
  '/services-product': page<{ product: Product } & Assigning>(
    'trainer',
    () => import('./editors/product/product.page').then((m) => m.ServicesProductPageModule),
    {
      ...PRODUCTS,
      needs: ['product'],
    },
  ),
  '/services-session-template-list': page(
    'trainer',
    () => import('./event-templates/template-lists.page').then((m) => m.ServicesSessionTemplateListPageModule),
    {
      permissions: [Trainer.SESSION_TEMPLATES_PERMISSION],
    },
  ),
  '/services-class-template-list': page(
    'trainer',
    () => import('./event-templates/template-lists.page').then((m) => m.ServicesClassTemplateListPageModule),
    {
      permissions: [Trainer.CLASS_TEMPLATES_PERMISSION],
    },
  ),
  '/services-event-template': page<EventTemplateHandOver>(
    'trainer',
    () => import('./event-templates/event-template.page').then((m) => m.ServicesEventTemplatePageModule),
    {
      needs: ['template'],
      permissions: [Trainer.SESSION_TEMPLATES_PERMISSION, Trainer.CLASS_TEMPLATES_PERMISSION],
    },
  ),
};

/**
 * Merges into the `Rooms` interface of the page module. This exists for the compiler only and does
 * not register the routes at run time.
 */
declare module '#core/page/pages' {
  interface Rooms {
    /**
     * Derived from the constant, so a route added above needs no second entry here. The key must
     * stay unique among the merged declarations, as a second `services` of another type would not
     * compile.
     */
    services: typeof routes;
  }
}
