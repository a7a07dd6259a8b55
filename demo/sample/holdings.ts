/*
 * Gives the sample clients their memberships and packages, each with a payment dated the same day.
 * `payUpfront` and `buyPackage` pair the two records, and what they return is collected in
 * `memberships` and `packages`. The closures `membershipOn` and `packageOn` search those lists
 * later, so that callers can ask what a client held on a date. Both lists must hold each client's
 * records oldest first, because the searches take the last match.
 */
import type { Clock } from '../engine/clock';
import type { Db } from '../records/db';
import { newPayment } from '../records/finances';
import { giveMembership, givePackage } from '../rules/services/selling';
import { joined, SampleClients } from './clients';
import type { SampleServices } from './services';
import type { SampleStaff } from './staff';

/** Members who fill the timetable with Dana. */
const REGULARS = { first: 14, last: 38 } as const;
const HALF_A_YEAR = 26 * 7;
const MEANS = ['stripe', 'eftpos', 'bank_transfer', 'stripe', 'cash'];

const WORKDAYS = ['1', '2', '3', '4', '5'];

/** Who trains with their trainer on a weekday. */
export const pupilOn = <T>(group: readonly T[], weekday: string): T | undefined =>
  group[(Number(weekday) - 1) % group.length];

/** What clients hold, with what it cost them. */
export function addHoldings(
  db: Db,
  clock: Clock,
  { mara, tom, jonas }: SampleStaff,
  clients: SampleClients,
  services: SampleServices,
) {
  const { dana, ana, lia, teo, kim, others } = clients;
  const [member, onlinePayer] = [others[10]!, others[11]!];
  const category_id = db.payment_categories.find({ name: 'Training' })!.id;
  const pay = (client_id: string, date: string, amount: string, notes: string, pt_id = '') => {
    // Takes turns by the number of payments already stored: with 7 in the records, 7 % 5 = 2 gives
    // 'bank_transfer'. Adding a payment earlier shifts the means of all later ones.
    const type = MEANS[db.payments.all().length % MEANS.length]!;
    db.payments.add({ ...newPayment(`${date} 00:00:00`), client_id, amount, type, notes, pt_id, category_id });
  };

  /** Paid in full on the first day, so that it has no periods. */
  const payUpfront = (client_id: string, start: number) => {
    const start_date = clock.day(start);
    const upfront = { start_date, upfront_paid: 1, upfront_paid_amount: '520.00' } as const;
    pay(client_id, start_date, upfront.upfront_paid_amount, services.halfYear.name);
    // A start 182 days ago gives -182 + 182 = 0 and counts as finished; 181 days ago is still
    // active.
    const type = start + HALF_A_YEAR > 0 ? 'active' : 'finished';
    return giveMembership(db, clock, client_id, services.halfYear, { ...upfront, type });
  };
  // The end is exclusive, so these are positions 14 to 37. `joined` is asked by position among all
  // the others, hence `REGULARS.first + index` below.
  const regulars = others.slice(REGULARS.first, REGULARS.last);
  // From the day they joined, and again whenever it ends.
  const memberships = regulars.flatMap(({ id }, index) =>
    [0, HALF_A_YEAR]
      .map((later) => joined(REGULARS.first + index) + later)
      .filter((start) => start <= 0)
      .map((start) => payUpfront(id, start)),
  );
  memberships.push(payUpfront(dana.id, -HALF_A_YEAR - 7));
  // Compares the start alone: a date after the end still gives the latest membership that had
  // begun.
  const membershipOn = (client_id: string, date: string) =>
    memberships.findLast((held) => held.client_id === client_id && held.start_date <= date);

  const buyPackage = (
    client_id: string,
    offer: SampleServices['fiveClasses'],
    days: number,
    details = {},
    pt_id = '',
  ) => {
    const created = `${clock.day(days)} 10:00:00`;
    pay(client_id, clock.day(days), offer.total_cost, offer.name, pt_id);
    return givePackage(db, clock, client_id, offer, { created, ...details });
  };
  // Their trainer's weekdays, in turns: twice a week ten sessions last for five weeks, once a week for ten.
  const pupils = new Map([
    [jonas.id, others.slice(0, 4)],
    [mara.id, others.slice(4, 7)],
    [tom.id, others.slice(7, 10)],
  ]);
  const packages = [...pupils].flatMap(([trainer, group]) =>
    group.flatMap(({ id }, index) => {
      // With four pupils, the weekdays go to 0, 1, 2, 3, 0: the first pupil's ten sessions last 70
      // / 2 = 35 days, the others' 70. A group of at most five leaves nobody without a day, which
      // would divide by zero.
      const lasts = 70 / WORKDAYS.filter((day) => pupilOn(group, day)?.id === id).length;
      // Spreads the latest purchases over the group, each less than one span ago: for four pupils
      // 4, 26, 44 and 61 days.
      const newest = -Math.round(((index + 0.5) * lasts) / group.length);
      const days = Array.from({ length: Math.floor(350 / lasts) }, (_, term) => newest - term * lasts).reverse();
      return days.map((day) =>
        buyPackage(id, services.tenSessions, day, { type: day === newest ? 'active' : 'finished' }, trainer),
      );
    }),
  );
  // `created` ends in 10:00:00, so a bare day sorts before a purchase made on that day; pass a
  // time too.
  const packageOn = (client_id: string, date: string) =>
    packages.findLast((held) => held.client_id === client_id && held.created <= date);

  buyPackage(dana.id, services.fiveClasses, -20);
  buyPackage(dana.id, services.tenSessions, -30);
  buyPackage(kim.id, services.fiveClasses, -10, { package_name: '5 morning classes' });
  buyPackage(ana.id, services.tenSessions, -15, { share_with: [lia.id, teo.id] });
  // These memberships, like the four packages above, stay out of the lists that `membershipOn` and
  // `packageOn` search.
  for (const { id } of [dana, member]) {
    giveMembership(db, clock, id, services.twoClasses, { start_date: clock.day(-6) });
    pay(id, clock.day(-6), services.twoClasses.payment_amount, services.twoClasses.name);
  }
  return { regulars, membershipOn, pupils, packageOn, member, onlinePayer };
}

export type SampleHoldings = ReturnType<typeof addHoldings>;
