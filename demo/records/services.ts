import type { NewTable } from './db';
import type { Flag, Row } from './table';

export interface ServiceCategoryRecord extends Row {
  service: 'membership' | 'package' | 'product' | 'workout';
  name: string;
  order: number;
}

export interface ProductRecord extends Row {
  name: string;
  description: string;
  photo: string;
  product_price: string;
  order: number;
  service_category_id: string;
  payment_category_id: string;
  /** Its price is paid into the client's balance. */
  increase_client_balance: Flag;
  allow_purchase: Flag;
  allow_limit_discount: number;
  stock_turned_on: Flag;
  stock_quantities: number;
  stock_alert: number;
}

export const serviceTables = (table: NewTable) => ({
  service_categories: table<ServiceCategoryRecord>(),
  products: table<ProductRecord>(),
});
