import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';
import type { CatalogueHandOver } from '#core/data/service-cate.service';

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
const MEMBERSHIPS = { permissions: [Trainer.MEMBERSHIPS_PERMISSION, Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION] };
const PRODUCTS = { permissions: [Trainer.PRODUCTS_PERMISSION, Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION] };

export const routes = {
  '/tabs/services': page('trainer', unbuilt('ServicesMenuPageModule'), ANY_SERVICE),
  '/services-discount-list': page('trainer', unbuilt('DiscountListModule'), ANY_SERVICE),
  '/services-categories': page<CatalogueHandOver>('trainer', unbuilt('ServicesCategoriesPageModule'), {
    needs: ['type'],
    permissions: [
      Trainer.PACKAGES_PERMISSION,
      Trainer.MEMBERSHIPS_PERMISSION,
      Trainer.PRODUCTS_PERMISSION,
      Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION,
    ],
  }),
  '/services-package-list': page<CatalogueHandOver | undefined>(
    'trainer',
    unbuilt('ServicePackageListPageModule'),
    PACKAGES,
  ),
  '/services-package': page('trainer', unbuilt('ServicesPackagePageModule'), PACKAGES),
  '/services-package-actives': page('trainer', unbuilt('ServicesPackageActivesClientPageModule'), PACKAGES),
  '/services-membership-list': page<CatalogueHandOver | undefined>(
    'trainer',
    unbuilt('ServicesMembershipListPageModule'),
    MEMBERSHIPS,
  ),
  '/services-membership': page('trainer', unbuilt('ServicesMembershipPageModule'), MEMBERSHIPS),
  '/services-membership-actives': page('trainer', unbuilt('ServicesMembershipActivesClientPageModule'), MEMBERSHIPS),
  '/services-product-list': page<CatalogueHandOver | undefined>(
    'trainer',
    unbuilt('ServiceProductListPageModule'),
    PRODUCTS,
  ),
  '/services-product': page('trainer', unbuilt('ServicesProductPageModule'), PRODUCTS),
  '/services-product-actives': page('trainer', unbuilt('ServicesProductActivesClientPageModule'), PRODUCTS),
  '/services-session-template-list': page('trainer', unbuilt('ServicesSessionTemplateListPageModule'), {
    permissions: [Trainer.SESSION_TEMPLATES_PERMISSION],
  }),
  '/services-class-template-list': page('trainer', unbuilt('ServicesClassTemplateListPageModule'), {
    permissions: [Trainer.CLASS_TEMPLATES_PERMISSION],
  }),
  '/services-event-template': page('trainer', unbuilt('ServicesEventTemplatePageModule'), {
    permissions: [Trainer.SESSION_TEMPLATES_PERMISSION, Trainer.CLASS_TEMPLATES_PERMISSION],
  }),
};

declare module '#core/page/pages' {
  interface Rooms {
    services: typeof routes;
  }
}
