/*
 * Copies the WELCOME10 code, a package and a membership into seven other businesses, and links the
 * code to both there. The discounts sample has to run first, as the code is looked up without a
 * check.
 */
import { recordsOf } from '../../records/db';
import type { Row } from '../../records/table';
import type { BaseSample } from '../base';

const SHOPS = ['harbour', 'lakeside', 'westgate', 'bridge', 'dunes', 'ferny', 'orchard'];

/**
 * Drops the id and the business, which belong to the original row, so that the copy can be added
 * elsewhere as a new one.
 */
const copyOf = <T extends Row>({ id, business_id, ...fields }: T) => fields;

/** A small store at a business of each gateway: a package and a membership, which take the code WELCOME10. */
export function addStoreSample({ all, db, services }: BaseSample) {
  const welcome = db.discounts.find({ promocode: 'WELCOME10' })!;
  for (const webaddr of SHOPS) {
    const shop = recordsOf(all, all.businesses.find({ webaddr })!.id);
    const discount_id = shop.discounts.add(copyOf(welcome)).id;
    // The category is emptied because its id refers to a category of the studio.
    const offers = [
      ['package', shop.packages.add({ ...copyOf(services.fiveClasses), service_category_id: '' })],
      ['membership', shop.memberships.add({ ...copyOf(services.halfYear), service_category_id: '' })],
    ] as const;
    for (const [service_type, { id: service_id }] of offers) {
      shop.service_discounts.add({ discount_id, service_id, service_type, is_enabled: 1 });
    }
  }
  return {};
}
