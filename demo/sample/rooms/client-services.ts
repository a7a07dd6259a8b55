/*
 * Sells and gives services so that one client holds cards in many states, a second has a card that
 * is declined, and two neighbouring businesses have memberships waiting to start. Sales go through
 * the sales rules with a clock set in the past, while given memberships use the present clock and
 * carry their dates as details.
 */
import { Clock } from '../../engine/clock';
import type { ClientMembershipRecord } from '../../records/client-services';
import { recordsOf } from '../../records/db';
import { fullName } from '../../rules/accounts/people';
import { cancelMembership } from '../../rules/services/held-memberships';
import { sellMembership, sellPackage, sellProduct, STORED } from '../../rules/services/sales';
import { giveMembership } from '../../rules/services/selling';
import type { BaseSample } from '../base';
import { addMethod, CARD } from '../payment-methods';

export function addClientServicesSample({ all, db, clock, clients, services }: BaseSample) {
  // Positions 40 and 41 lie beyond the pupils and regulars, who get their holdings elsewhere.
  const [holder, latePayer] = [clients.others[40]!, clients.others[41]!];

  // One client shows a card of every kind.
  addMethod(db, holder.id, fullName(holder), CARD);
  const sale = { client_id: holder.id, pay: STORED };
  // A clock standing at 17:40 on another day, so that a sale is made as if on that day.
  const on = (days: number) => new Clock(`${clock.day(days)} 17:40`);
  sellPackage(db, on(-40), sale, services.tenSessions, { type: 'cancelled' });
  sellPackage(db, on(-13), sale, services.fiveClasses, { renew: 1, collects_on_renewal: 1 });
  sellMembership(db, on(-10), sale, services.unlimited, { schedule_cancellation_date: clock.day(90) });
  sellPackage(db, on(-6), sale, services.monthOfClasses);
  const product = (name: string) => db.products.find({ name })!;
  sellProduct(db, on(-3), sale, product('T-shirt'));
  // Codes that are given out get used.
  const sold = ['Yoga mat', 'T-shirt', 'Resistance bands', 'Yoga mat', 'T-shirt'];
  // Regulars 15, 19, 23, 27 and 31 buy 4, 13, 22, 31 and 40 days ago; the first and fourth use
  // 'FRIEND5', the others 'WELCOME10'.
  sold.forEach((name, index) => {
    const client_id = clients.others[15 + 4 * index]!.id;
    const promocode = index % 3 ? 'WELCOME10' : 'FRIEND5';
    sellProduct(db, on(-9 * index - 4), { client_id, promocode, pay: 'eftpos' }, product(name));
  });
  const give = (start: number, details: Partial<ClientMembershipRecord>) =>
    giveMembership(db, clock, holder.id, services.twoClasses, { start_date: clock.day(start), ...details });
  // Three states in turn: paused now, starting in a week with a later pause, and cancelled before
  // its start in three days.
  give(-2, { membership_name: 'Evening classes', pause_date_from: clock.day(-2), pause_date_to: clock.day(12) });
  give(7, { pause_date_from: clock.day(21), pause_date_to: clock.day(35), created_date: clock.time() });
  cancelMembership(db, clock, give(3, { created_date: clock.time({ days: -5 }) }));

  // This card is always declined.
  addMethod(db, latePayer.id, fullName(latePayer), { ...CARD, last_digits: '0002' });
  giveMembership(db, clock, latePayer.id, services.twoClasses, { start_date: clock.day(-1) }, { isLinked: true });

  // At the direct-debit gateways, memberships that have yet to start and to be linked.
  for (const business of all.businesses.where(({ webaddr }) => ['dunes', 'ferny'].includes(webaddr))) {
    const own = recordsOf(all, business.id);
    // Copies the main studio's offer; the later spreads must follow it to replace the id and the
    // business it belongs to.
    const offer = own.memberships.add({
      ...services.unlimited,
      ...{ id: undefined, business_id: business.id, name: 'Open gym', minimal_term: null },
      ...{ allow_purchase: 0 as const, service_category_id: '' },
    });
    for (const { id } of own.clients.where(({ email }) => /^(paid|new)@/.test(email)))
      giveMembership(own, clock, id, offer, { start_date: clock.day(7), created_date: clock.time() });
  }
  return { holder, latePayer };
}
