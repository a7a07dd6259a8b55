/*
 * Adds seven discount codes and links five of them to services through service_discounts. The
 * codes come first because the links need their ids. The links cover what offersOf finds for each
 * offer type at that moment, so the services and products have to be there before this runs.
 */
import type { DiscountRecord } from '../../records/discounts';
import { OFFER_TYPES, offersOf } from '../../rules/services/offers';
import type { BaseSample } from '../base';

/** Codes in every state. The first two apply to everything that has a price, apart from the balance top-up. */
export function addDiscountsSample({ db, clock, services }: BaseSample) {
  // order is the number of discounts before this one is added, so each new code goes to the end of
  // the list.
  const add = (name: string, promocode: string, discount: string, details: Partial<DiscountRecord> = {}) =>
    db.discounts.add({
      name,
      promocode,
      discount,
      type: 'percent',
      is_active: 1,
      is_archived: 0,
      order: db.discounts.all().length,
      allow_limit_discount: 0,
      start_date: '',
      end_date: '',
      ...details,
    });
  const discounts = {
    welcome: add('Welcome', 'WELCOME10', '10'),
    friend: add('Bring a friend', 'FRIEND5', '5', { type: 'amount' }),
    freePass: add('Free pass', 'FREEPASS', '100'),
    ended: add('Winter special', 'WINTER20', '20', { start_date: clock.day(-90), end_date: clock.day(-30) }),
    once: add('First purchase', 'FIRST15', '15', { allow_limit_discount: 1 }),
    inactive: add('Open day', 'OPENDAY', '25', { is_active: 0 }),
    archived: add('Opening week', 'OPENING', '30', { is_archived: 1 }),
  };

  // The inactive and archived codes are left out here, so they get no links.
  const { welcome, friend, freePass, ended, once } = discounts;
  for (const service_type of OFFER_TYPES) {
    for (const { id: service_id } of offersOf(db, service_type).all()) {
      if (service_id === services.trial.id || db.products.get(service_id)?.increase_client_balance) continue;
      // The five classes package takes all five codes, such as the full discount and the ended
      // one; other services take just two.
      const codes = [welcome, friend, ...(service_id === services.fiveClasses.id ? [freePass, ended, once] : [])];
      for (const { id } of codes)
        db.service_discounts.add({ discount_id: id, service_id, service_type, is_enabled: 1 });
    }
  }
  return { discounts };
}
