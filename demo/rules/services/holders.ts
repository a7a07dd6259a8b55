/*
 * Lists who holds a given package, membership or product, as rows ready to show. Each list looks
 * up the request's service_id, keeps the records that the trainer's sees accepts and reshapes
 * them. Packages and memberships go through the fuller answers first, which work out names and
 * remaining credits; products come straight from their records.
 */
import { format } from 'date-fns';
import { toPeriodName } from '#core/models/value-parsers';
import type { ByTrainer } from '../../engine/action';
import type { ClientMembershipRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import { fromText } from '../dates';
import { priceText } from '../payments/money';
import { scheduleOf } from '../payments/periods';
import { storedMethod } from '../payments/stored-methods';
import { text } from '../texts';
import { clientMembershipAnswer, clientPackageAnswer, creditText, nameOf } from './holdings';

/**
 * An empty day stays empty, as there is nothing to parse or format.
 */
const dayText = (day: string, pattern = 'dd MMM yyyy') => (day ? format(fromText(day), pattern) : '');

export const packageHolders = ({ db, business, body, sees }: ByTrainer) =>
  db.client_packages
    .where({ package_id: text(body.service_id), type: 'active' })
    .filter(sees)
    .map((record) => {
      // Adds what the record itself lacks, such as the client's name and the credits left.
      const held = clientPackageAnswer(db, record);
      return {
        id: held.id,
        client_id: held.client_id,
        client_name: held.client_name,
        cost: priceText(business, held.owing),
        date_added: dayText(held.created),
        description: held.package_description,
        expiry_date: dayText(held.expiry_date, 'dd/MM/yyyy'),
        is_renew: held.renew,
        renew_make_payment: held.text_for_collect_pay_for_auto_renew,
        sessions: creditText(held.count_sessions_leave, held.count_sessions),
        classes: creditText(held.count_classes_leave, held.count_classes),
      };
    });

export const membershipHolders = ({ db, clock, body, sees }: ByTrainer) =>
  db.client_memberships
    .where({ membership_id: text(body.service_id), type: 'active' })
    .filter(sees)
    .map((record) => {
      // The remaining credits and the pause are those of today, so the same membership can give
      // other numbers tomorrow.
      const held = clientMembershipAnswer(db, record, clock.day());
      const term = `${held.term_count} ${toPeriodName(held.term_period)}${held.term_count > 1 ? 's' : ''}`;
      // The whole answer is spread first, so that the texts below replace its fields of the same
      // name, if there are any.
      return {
        ...held,
        date_added: dayText(held.created_date),
        duration: held.unlimited_membership ? 'unlimited' : term,
        sessions: creditText(held.count_sessions_leave, held.count_sessions),
        classes: creditText(held.count_classes_leave, held.count_classes),
        recurring_connected: linkText(db, record),
        recurring_paused: held.is_paused ? '(Paused)' : '',
      };
    });

/**
 * The order decides: payment in advance hides any schedule, and an existing schedule hides the
 * offer to set one up. That offer needs a stored payment method; without one the text is empty.
 */
function linkText(db: Db, held: ClientMembershipRecord): string {
  if (held.upfront_paid) return '(paid in advance)';
  if (scheduleOf(db, held.id)) return 'Linked payment options';
  return storedMethod(db, held.client_id) ? 'Setup linked payment schedule' : '';
}

/**
 * No type is asked for here, unlike in the two lists above, so each product record of the item is
 * listed.
 */
export const productHolders = ({ db, business, body, sees }: ByTrainer) =>
  db.client_products
    .where({ product_id: text(body.service_id) })
    .filter(sees)
    .map(({ id, client_id, product_price }) => ({
      id,
      client_id,
      client_name: nameOf(db, client_id),
      price: priceText(business, product_price),
      sub_name_description: { is_paused: 0 },
    }));
