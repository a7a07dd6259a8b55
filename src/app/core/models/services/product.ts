import { Purchasing, PURCHASING_FIELDS } from './purchasing';
import { Flag, take } from '../record';
import { toBoolean } from '../value-parsers';

/** A product as the business offers it, or as a client holds it. */
export class Product implements Purchasing {
  static readonly GET_ALL_SERVICES_REQUEST = 'services_products';
  static readonly SERVICE_REQUEST = 'service_product';
  static readonly CLIENT_REQUEST = 'client_products';
  static readonly MANAGE_REQUEST = 'product_management';
  static readonly ASSIGN_CLIENT_REQUEST = 'assign_product';
  static readonly MANAGE_DELETE_MODE = 'delete';

  declare id: string;
  declare name: string;
  /** HTML. */
  declare description: string;
  declare photo: string;
  declare product_price: number;
  declare order: number;
  declare service_category_id: string;
  declare payment_category_id: string;
  declare assigned_by_trainer_id: string;
  /** Of a product that a client holds: the server's text about its assignment. */
  declare assigned?: string;
  /** A purchase becomes credit of the client, which takes no discount. */
  declare increase_client_balance: boolean;
  declare disableAllowDisccount: boolean;
  declare stock_turned_on: Flag;
  declare stock_quantities: number;
  declare stock_alert: Flag;

  declare allow_purchase: boolean;
  declare allowDiscount: boolean;
  declare discounts_ids: Purchasing['discounts_ids'];
  declare allowLimitDisccountPerClient: boolean;
  declare active_clients: number;
  allow_limit_discount = 0;

  constructor(record?: object | null) {
    take<Product>(this, record, {
      ...PURCHASING_FIELDS,
      photo: 'photo',
      product_price: 'decimal',
      increase_client_balance: 'flag',
      disableAllowDisccount: (_, { increase_client_balance }) => toBoolean(increase_client_balance),
      stock_turned_on: 'set',
      stock_quantities: 'int',
      stock_alert: 'set',
    });
    this.discounts_ids ??= [];
  }

  // No screen uses what follows.

  static readonly PRODUCT_PHOTO = 'product_photo';
}
