import { inject, Service } from '@angular/core';
import { injectRun } from '../feedback/run';
import { Client } from '../models/clients/client';
import { Membership } from '../models/services/membership';
import { Product } from '../models/services/product';
import { ServicePackage } from '../models/services/service-package';
import { Services } from '../models/services/services';
import { NavParamsService } from '../page/nav-params.service';
import { ApiActionResult } from '../models/api-reply';
import { ApiService } from '../remote/api.service';

/** The kinds that clients hold, and that are sorted into categories. */
export type ServiceType = 'package' | 'membership' | 'product';

type ListRoute = `/services-${ServiceType}-list`;

/** What the categories and the list of a kind are opened with. */
export interface CatalogueHandOver {
  readonly package: ServicePackage;
  readonly membership: Membership;
  readonly product: Product;
  /** Something is being assigned to this client. */
  readonly client?: Client;
  readonly type: ServiceType;
  readonly specialRoute: ListRoute;
}

export const catalogueHandOver = (type: ServiceType, specialRoute: ListRoute, client?: Client): CatalogueHandOver => ({
  package: new ServicePackage(),
  membership: new Membership(),
  product: new Product(),
  client,
  type,
  specialRoute,
});

export interface ServiceCategory {
  readonly id: string;
  /** HTML. */
  readonly name: string;
}

/** Categories of the service catalogue, and the navigation to and from them. */
@Service()
export class ServiceCateService extends ApiService {
  private readonly navParams = inject(NavParamsService);
  private readonly run = injectRun();

  /** `type` is one of the type constants of `Services`, here and in the methods below. */
  getAll = (type: string) =>
    this.hapiGet<readonly ServiceCategory[]>(Services.SERVICE_CATEGORY_REQUEST, { service: type });
  getActiveClients = (type: string, service_id: string) =>
    this.hapiGet<readonly object[]>(Services.GET_ACTIVCE_CLIENTS, { mode: `${type}s`, service_id });
  /** Takes the services of a category in their new order. */
  setServiceSortOrder = (type: string, categoryId: string, services: readonly { readonly id: string }[]) =>
    this.hapiSet<ApiActionResult>(Services.SET_SORT_ORDER, {
      name: `${type}s`,
      category_id: categoryId === Services.OTHER_CATEGORY_ID ? '' : categoryId,
      data: services.map(({ id }, index) => ({ id, order: index + 1 })),
    });
  addCategory = (type: string, category: { readonly name: string }) =>
    this.hapiSet<ApiActionResult>(Services.SERVICE_CATEGORY_REQUEST, { ...category, service: type });
  editCategory = (id: string, category: { readonly name: string }) =>
    this.hapiSet<ApiActionResult>(Services.SERVICE_CATEGORY_REQUEST, { ...category, id });
  removeCategory = (id: string) => this.hapiDelete(Services.SERVICE_CATEGORY_REQUEST, id);

  /** Opens the categories of a kind, or its list while there are none. With `client`, to assign something to them. */
  async getServiceCategories(type: ServiceType, listRoute: ListRoute, client?: Client): Promise<void> {
    const { categories } = this.state.servicesState[type];
    if (!categories.isExpired()) return this.gotoServiceCategories(type, listRoute, client);
    await this.run({
      send: () => this.getAll(type),
      done: null,
      then: (answer) => categories.hold(answer),
      next: () => this.gotoServiceCategories(type, listRoute, client),
    });
  }

  gotoServiceCategories(type: ServiceType, listRoute: ListRoute, client?: Client): void {
    const slice = this.state.servicesState[type];
    const handOver = catalogueHandOver(type, listRoute, client);
    if (!slice.categories.setting.length) slice.currentCategoryId = Services.OTHER_CATEGORY_ID;
    void this.navParams.open(slice.categories.setting.length ? '/services-categories' : listRoute, handOver);
  }

  /** Back to the services, or to the client that something was to be assigned to. */
  onBackRoute(
    type: ServiceType,
    isChanged = false,
    hasClient = !!this.navParams.read('/services-categories').client,
  ): void {
    if (!hasClient) return void this.navParams.backTo('/tabs/services');
    const { memberships, packages, products } = this.state.clientsState.management;
    const held = { membership: memberships.active, package: packages.active, product: products }[type];
    if (isChanged) held.markStale();
    void this.navParams.backTo(`/clients-services/${type}s`);
  }
}
