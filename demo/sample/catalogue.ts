/*
 * Adds the lists that other sample records look up by name, and the shop's products. addCatalogue
 * has to run before addProducts, which turns category names into ids through the service
 * categories stored by the first. It also has to run before events are made, since these find
 * their category and location by name. Renaming an entry here therefore means renaming it there.
 */
import type { Db } from '../records/db';
import type { ProductRecord } from '../records/services';
import { storeDrawing } from './files';
import { PRODUCT_PICTURES } from './product-pictures';

/** The categories and places that the other rooms' records refer to. By name the main studio comes first, as in the app. */
export function addCatalogue(db: Db): void {
  for (const name of ['Main studio', 'Roof garden', 'Running track', 'Swimming pool', 'Online'])
    db.locations.add({ name });

  const colors = ['#99ccff', '#ffd28a', '#b9e3c6', '#f4b6c2', '#cbb8f5', '#a8e0e0'];
  // The first three, Yoga, Strength and Running, are for classes, the rest are not. Colours go by
  // position, so a seventh name needs a seventh colour.
  ['Yoga', 'Strength', 'Running', 'Personal training', 'Assessment', 'Rehab'].forEach((name, index) =>
    db.event_categories.add({ name, is_class: index < 3 ? 1 : 0, color: colors[index]!, color_text: '#2e3947' }),
  );

  const services = {
    membership: ['Classes', 'All inclusive'],
    package: ['Sessions', 'Trials'],
    product: ['Gear', 'Vouchers'],
    workout: ['Beginners', 'Strength'],
  } as const;
  // Object.entries gives plain string keys, hence the cast. `order` starts at 0 again for each
  // service.
  for (const [service, names] of Object.entries(services)) {
    names.forEach((name, order) =>
      db.service_categories.add({ service: service as keyof typeof services, name, order }),
    );
  }
  for (const name of ['Training', 'Products', 'Other']) db.payment_categories.add({ name });
  for (const name of ['Rent', 'Equipment', 'Marketing']) db.expense_categories.add({ name });
}

export function addProducts(db: Db): void {
  // A category name that is not in this map gives the product an empty id rather than an error, so
  // a misspelt one goes unnoticed.
  const categories = new Map(db.service_categories.where({ service: 'product' }).map(({ name, id }) => [name, id]));
  let order = 0;
  const add = (
    name: string,
    product_price: string,
    category: string,
    picture: keyof typeof PRODUCT_PICTURES,
    description: string,
    details: Partial<ProductRecord> = {},
  ) =>
    db.products.add({
      name,
      description,
      photo: storeDrawing(db, picture, PRODUCT_PICTURES[picture]),
      product_price,
      order: ++order,
      service_category_id: categories.get(category) ?? '',
      payment_category_id: '',
      increase_client_balance: 0,
      allow_purchase: 1,
      allow_limit_discount: 0,
      stock_turned_on: 0,
      stock_quantities: 0,
      stock_alert: 0,
      ...details,
    });
  // A product without this keeps stock counting off, so its 0 says nothing; the Bottle's 0, with
  // counting on, means none left.
  const stock = (stock_quantities: number) => ({ stock_turned_on: 1, stock_quantities, stock_alert: 1 }) as const;
  add('Towel', '18.00', 'Gear', 'towel', 'Soft cotton, and small enough for the gym bag.', stock(3));
  add('Bottle', '24.00', 'Gear', 'bottle', 'Keeps 750 ml cold through the longest class.', stock(0));
  const credit = { increase_client_balance: 1 } as const;
  add('Balance top-up', '50.00', 'Vouchers', 'balance', 'Credit on your account, for whatever you book next.', credit);
  add('T-shirt', '35.00', 'Gear', 'shirt', 'Light and quick to dry, with the studio’s dumbbell.');
  add('Resistance bands', '29.00', 'Gear', 'band', 'A light and a firm one, for training at home.', stock(14));
  add('Yoga mat', '65.00', 'Gear', 'mat', 'Six millimetres of natural rubber that does not slip.', stock(6));
  add('Gift voucher', '100.00', 'Vouchers', 'voucher', 'For a friend who keeps saying “next month”.');
}
