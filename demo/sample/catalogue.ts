import { storeFile } from '../engine/files';
import type { Db } from '../records/db';
import type { ProductRecord } from '../records/services';
import { shirt } from './files';

/** The categories and places that the other rooms' records stand in. */
export function addCatalogue(db: Db): void {
  for (const name of ['Main studio', 'Garden', 'Harbour pool', 'Running track', 'Online']) db.locations.add({ name });

  const colors = ['#99ccff', '#ffd28a', '#b9e3c6', '#f4b6c2', '#cbb8f5', '#a8e0e0'];
  ['Yoga', 'Strength', 'Running', 'Personal training', 'Assessment', 'Rehab'].forEach((name, index) =>
    db.event_categories.add({ name, is_class: index < 3 ? 1 : 0, color: colors[index]!, color_text: '#2e3947' }),
  );

  const services = {
    membership: ['Classes', 'All inclusive'],
    package: ['Sessions', 'Trials'],
    product: ['Gear', 'Vouchers'],
    workout: ['Beginners', 'Strength'],
  } as const;
  for (const [service, names] of Object.entries(services)) {
    names.forEach((name, order) =>
      db.service_categories.add({ service: service as keyof typeof services, name, order }),
    );
  }
  for (const name of ['Training', 'Products', 'Other']) db.payment_categories.add({ name });
  for (const name of ['Rent', 'Equipment', 'Marketing']) db.expense_categories.add({ name });
}

export function addProducts(db: Db): void {
  const gear = db.service_categories.find({ service: 'product', name: 'Gear' })!;
  const add = (name: string, product_price: string, order: number, details: Partial<ProductRecord> = {}) =>
    db.products.add({
      name,
      description: `${name} of the studio`,
      photo: '',
      product_price,
      order,
      service_category_id: gear.id,
      payment_category_id: '',
      increase_client_balance: 0,
      allow_purchase: 1,
      allow_limit_discount: 0,
      stock_turned_on: 0,
      stock_quantities: 0,
      stock_alert: 0,
      ...details,
    });
  add('Towel', '18.00', 1, { stock_turned_on: 1, stock_quantities: 3, stock_alert: 1 });
  add('Bottle', '24.00', 2, { stock_turned_on: 1 });
  add('Balance top-up', '50.00', 3, { increase_client_balance: 1, service_category_id: '' });
  add('T-shirt', '35.00', 4, { photo: storeFile(db, 't-shirt.png', shirt(0.72)) });
}
