/*
 * Fetches the templates and categories of a kind and turns the templates into models. The kind
 * selects both the service that is asked and the model class, so the two tables need the same
 * keys. Templates are only returned, for the caller to keep, whereas categories are also written
 * to the kind's slice, together with a correction of the chosen category.
 */
import { inject, Service } from '@angular/core';
import { isSameId } from '#core/base/records-by-id';
import { ServiceCategory, ServiceCateService, ServiceType } from '#core/data/service-cate.service';
import { Product } from '#core/models/services/product';
import { ServiceMembership } from '#core/models/services/service-membership';
import { ServicePackage } from '#core/models/services/service-package';
import { Services } from '#core/models/services/services';
import { rowsOf } from '#core/state/list-state';
import { CatalogueItem } from '#core/state/slices/services';
import { StateService } from '#core/state/state.service';
import { MembershipService } from './membership.service';
import { PackageService } from './package.service';
import { ProductService } from './product.service';

const MODELS = { package: ServicePackage, membership: ServiceMembership, product: Product };

/** Loads the templates and categories that the categories page and the list of a kind share. Refusals are thrown. */
@Service()
export class CatalogueService {
  private readonly serviceCateService = inject(ServiceCateService);
  private readonly state = inject(StateService);
  private readonly services = {
    package: inject(PackageService),
    membership: inject(MembershipService),
    product: inject(ProductService),
  };

  /** Products keep the order in which they come. */
  async getItems(type: ServiceType): Promise<CatalogueItem[]> {
    const items = rowsOf(await this.services[type].getAllServices()).map((record) => new MODELS[type](record));
    // The sort works in place, which is harmless here because `map` has just made the array.
    return type === Services.PRODUCT_TYPE ? items : items.sort((a, b) => a.order - b.order);
  }

  /** Stores them too. When the chosen category is gone, "Other" takes its place. */
  async getCategories(type: ServiceType): Promise<readonly ServiceCategory[]> {
    const slice = this.state.servicesState[type];
    const categories = rowsOf(await this.serviceCateService.getAll(type));
    slice.categories.hold(categories);
    // With categories 3 and 4 loaded, a chosen 3 stays and a chosen 5 falls back. "Other" itself
    // isn't in the list, so it is simply set again.
    if (!categories.some(({ id }) => isSameId(id, slice.currentCategoryId)))
      slice.currentCategoryId = Services.OTHER_CATEGORY_ID;
    return categories;
  }

  async getItemsAndCategories(type: ServiceType): Promise<CatalogueItem[]> {
    // Both requests run at once, and one rejection rejects the whole. The other request still runs
    // on, so the categories may be stored although the items failed.
    const [items] = await Promise.all([this.getItems(type), this.getCategories(type)]);
    return items;
  }
}
