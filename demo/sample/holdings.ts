import type { Clock } from '../engine/clock';
import type { ClientMembershipRecord } from '../records/client-services';
import type { Db } from '../records/db';
import { newPayment } from '../records/finances';
import { giveMembership, givePackage } from '../rules/services/selling';
import type { SampleClients } from './clients';
import type { SampleServices } from './services';

/** Members who fill the timetable with Dana. */
const REGULARS = { first: 14, last: 38 } as const;

/** What clients hold, with what it cost them. */
export function addHoldings(db: Db, clock: Clock, clients: SampleClients, services: SampleServices) {
  const { dana, ana, lia, teo, kim, others } = clients;
  const [member, onlinePayer] = [others[10]!, others[11]!];
  const pay = (client_id: string, date: string, amount: string) =>
    db.payments.add({ ...newPayment(`${date} 00:00:00`), client_id, amount });

  /** Paid in full on the first day, so that it has no periods. */
  const payUpfront = (client_id: string, start: number, details: Partial<ClientMembershipRecord> = {}) => {
    const start_date = clock.day(start);
    const upfront = { start_date, upfront_paid: 1, upfront_paid_amount: '520.00' } as const;
    pay(client_id, start_date, upfront.upfront_paid_amount);
    return giveMembership(db, clock, client_id, services.halfYear, { ...upfront, ...details });
  };
  const regulars = others.slice(REGULARS.first, REGULARS.last);
  const memberships = new Map(regulars.map(({ id }, index) => [id, payUpfront(id, -100 - (index % 20))]));
  memberships.set(dana.id, payUpfront(dana.id, -189, { type: 'finished' }));

  const buyPackage = (client_id: string, offer: SampleServices['fiveClasses'], days: number, details = {}) => {
    const created = `${clock.day(days)} 10:00:00`;
    pay(client_id, clock.day(days), offer.total_cost);
    return givePackage(db, clock, client_id, offer, { created, ...details });
  };
  buyPackage(dana.id, services.fiveClasses, -20);
  buyPackage(dana.id, services.tenSessions, -30);
  buyPackage(kim.id, services.fiveClasses, -10, { package_name: '5 morning classes' });
  buyPackage(ana.id, services.tenSessions, -15, { share_with: [lia.id, teo.id] });
  for (const { id } of [dana, member]) {
    giveMembership(db, clock, id, services.twoClasses, { start_date: clock.day(-6) });
    pay(id, clock.day(-6), services.twoClasses.payment_amount);
  }
  return { regulars, memberships, member, onlinePayer };
}

export type SampleHoldings = ReturnType<typeof addHoldings>;
