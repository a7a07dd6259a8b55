import { Service } from '@angular/core';
import { Product } from '#core/models/services/product';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { TemplateRecord } from './answers';
import { ProductAssignment, ProductBody } from './service-bodies';

/** The products on offer, and those that clients hold. */
@Service()
export class ProductService extends ApiService {
  getAllServices = () => this.hapiGet<readonly TemplateRecord[]>(Product.GET_ALL_SERVICES_REQUEST, { all_items: 1 });
  getClientProducts = (client_id: string) =>
    this.hapiGet<readonly object[]>(Product.CLIENT_REQUEST, { client_id, page: 1 });
  saveService = (template: ProductBody) =>
    this.hapiSet<ApiActionResult & { readonly id?: string }>(Product.SERVICE_REQUEST, template);
  deleteService = (id: string) => this.hapiDelete(Product.SERVICE_REQUEST, id);
  saveForClient = (assignment: ProductAssignment) =>
    this.hapiSet<ApiActionResult>(Product.ASSIGN_CLIENT_REQUEST, assignment);
  manage = (store_product_client_id: string, mode: string) =>
    this.hapiSet<ApiActionResult>(Product.MANAGE_REQUEST, { store_product_client_id, mode });
  /** Also removes the charge of its sale. */
  deleteClientProduct = (id: string) => this.manage(id, Product.MANAGE_DELETE_MODE);
}
